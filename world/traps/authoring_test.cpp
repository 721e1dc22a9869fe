// What the classes of traps allow, but no author can have meant: all templates are searched.

#include "actors/testing/actor_test.h"
#include "data/definitions/definitions.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/dungeon_room.h"
#include "engine/animation/animator.h"
#include "engine/collision/body.h"
#include "game/range/room_visits.h"
#include "world/scenery/breakable_scenery.h"
#include "world/scenery/props.h"
#include "world/transport/transport_machine.h"
#include "world/traps/automatic_traps.h"
#include "world/traps/electric_generator.h"
#include "world/traps/ground_traps.h"
#include "world/traps/laser_plates.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

using engine::Authored;
using engine::SceneObject;
using engine::Vec2;

namespace {

using Slips = std::vector<std::string>;

// Whether that state's clip, or any, calls this.
bool Calls(const engine::Animator* animator, std::string_view method, std::string_view state = {}) {
    // An animator without a controller has no clips, and so calls nothing.
    if (!animator || !animator->Controller()) return false;
    return std::ranges::any_of(animator->Controller()->States(), [&](const auto& each) {
        // An empty name lets every state count; otherwise just the state of that name does. States
        // without a clip are passed over.
        return (state.empty() || each.name == state) && each.clip &&
               std::ranges::count(each.clip->Events(), method,
                                  &engine::AnimationClip::Event::method);
    });
}

// Looks for a direct transition; a way through a third state doesn't count. The animator must have
// a controller.
bool LeadsTo(const engine::Animator& animator, std::string_view from, std::string_view to) {
    const auto& controller = *animator.Controller();
    const size_t start = controller.FindState(from);
    // A name that no state has yields an index outside the list, which counts as no way.
    return start < controller.States().size() &&
           std::ranges::count(controller.States()[start].transitions, controller.FindState(to),
                              &engine::AnimationController::Transition::to);
}

class TrapInspector {
public:
    // The constructor does the whole search and leaves its findings in slips, so a test just
    // builds the inspector and reads them. The root may be one trap or a whole room, since
    // everything is looked for below it.
    explicit TrapInspector(const SceneObject& root) {
        for (BasicTrap* trap : root.FindAllBelow<BasicTrap>()) {
            InspectKind(*trap);
            for (const auto& ability :
                 Authored<std::vector<engine::Ref<BasicTrapAbility>>>(*trap, "TrapAbilitiesList"))
                InspectClips(*trap, *ability);
        }
        for (ExtraChecker* checker : root.FindAllBelow<ExtraChecker>()) {
            Need(Authored<bool>(*checker, "m_CheckByBasePoint"), *checker, "counts heads, too");
            NeedLayer(*checker);
        }
        for (BreakAbleGizmos* gizmo : root.FindAllBelow<BreakAbleGizmos>())
            Need(!Authored<bool>(*gizmo, "IfHasBrokenProgress") ||
                     Calls(gizmo->Object().FindBelow<engine::Animator>(), "EnterDestroyedState"),
                 *gizmo, "never ends its collapse");
        for (BillboardGiz* board : root.FindAllBelow<BillboardGiz>())
            Need(board->Object().FindBelow<engine::Animator>()->Controller()->States().size() + 1 ==
                     size_t(Authored<int>(*board, "RandomAnimNum")),
                 *board, "needs a number that is one more than its states");
    }

    Slips slips;

private:
    // Takes the condition that should hold and notes the slip when it doesn't, with the object's
    // name in front of it.
    void Need(bool holds, const engine::Component& who, const std::string& slip) {
        if (!holds) slips.push_back(who.Object().Name() + " " + slip);
    }
    void NeedLayer(const engine::Component& who) {
        const auto* trigger = who.Object().Find<engine::Collider>();
        // No collider, or one that isn't a trigger, passes. Just the object's own collider is
        // looked at, not those of its children.
        Need(!trigger || !trigger->IsTrigger() ||
                 who.Object().Layer() == Defination::LayerNTagDef::IGizmos,
             who, "has a trigger that meets no base point");
    }

    // A trap may be of several of these kinds at once, so each is asked for separately, without
    // else.
    void InspectKind(BasicTrap& trap) {
        NeedLayer(trap);
        if (trap.As<StepOnTrap>())
            Need(Authored<bool>(trap, "TriggerByBasePoint"), trap, "counts heads, too");
        if (trap.As<StepOnTriggerAbilityIndexOne>())
            Need(Authored<float>(trap, "TriggerDely") == 0, trap,
                 "rests, and so can have no delay");
        // One animator anywhere below the plate is enough, and either of the two events will do,
        // but it must lie in the clip of the state "End".
        if (trap.As<LaserPlate>())
            Need(std::ranges::any_of(trap.Object().FindAllBelow<engine::Animator>(),
                                     [](auto* it) {
                                         return Calls(it, "OnPillarDown", "End") ||
                                                Calls(it, "OnTriggerComplete", "End");
                                     }),
                 trap, "never comes up again");
        if (trap.As<Trap_DmgArea>()) InspectArea(trap);
        if (trap.As<BasicBreakableTrap>()) InspectBreakable(trap);
        if (const auto* belt = trap.As<Conveyor>())
            Need(belt->MoveVelocity < 4.3f, trap, "outruns the slowest legs");
    }

    void InspectArea(BasicTrap& area) {
        using Type = AbActAddOneBuff::TypeOfAddedBuff;
        Need(Authored<Type>(area, "AddedBuffType") == Type::PropertyNoSup, area,
             "can't place that buff");
        // Either a collider on the area itself or a body will do; the body is what brings it the
        // triggers of its children.
        Need(area.Object().Find<engine::Collider>() || area.Object().Find<engine::Body>(), area,
             "hears the triggers of its children only with a body");
    }

    void InspectBreakable(BasicTrap& trap) {
        const bool hasStages = Authored<bool>(trap, "IfHasBrokenProgress");
        Need(!hasStages || Calls(trap.Animator(), "EnterDestroyedState"), trap,
             "never ends its collapse");
        // Holds for generators alone: other breakable traps may do without stages.
        Need(hasStages || !trap.As<ElectricGenerator>(), trap, "explodes only with stages");
        Need(!trap.As<Pillar>() || !Calls(trap.Animator(), "SpecialAction"), trap,
             "has no special action");
        // Every piece in the list must carry a BasicGizmos, whose type says how long it stays. Any
        // type but Duration counts as debris left behind.
        for (const auto& piece :
             Authored<std::vector<engine::Ref<SceneObject>>>(trap, "PiecesList"))
            Need(piece->Find<BasicGizmos>()->ExistType == BasicGizmos::TypeOfExist::Duration, trap,
                 "leaves debris for the next sub-level");
    }

    void InspectClips(BasicTrap& trap, BasicTrapAbility& ability) {
        using enum BasicTrapAbility::TypeOfAbExecution;
        const auto state = [&](const char* field) { return Authored<std::string>(ability, field); };
        // An ability that names no state to execute has no clips to compare.
        if (state("AnimName_ExeAbility").empty()) return;

        const int index = Authored<int>(ability, "AnimContIndex");
        const engine::Animator* animator =
            index < 0 ? trap.Animator() : trap.As<IIndexAnimPlayer>()->PartAnimator(index);
        if (!animator || !animator->Controller()) return; // a parent of others

        // The strike has to come from the clip of the executing state itself; the same event in
        // another state doesn't help.
        Need(Calls(animator, "ExecuteAction", state("AnimName_ExeAbility")), trap, "never strikes");
        // The end must lead straight back to the idle state, or the trap would stay in its last
        // pose.
        Need(LeadsTo(*animator, state("AnimName_EndAbility"), state("AnimName_IdleAbility")), trap,
             "never rests again");
        // Just abilities that loop for one round need this event, and any state's clip may hold
        // it.
        if (Authored<BasicTrapAbility::TypeOfAbExecution>(ability, "AbExeType") == AutoLoop_Once)
            Need(Calls(animator, "FailAction"), trap, "never ends its round");
    }
};

// Where a trap notices somebody, and where one that works by itself warns.
class RoomInspector {
public:
    // The root itself must be the room, since its DungeonRoom is used without a test.
    explicit RoomInspector(const SceneObject& root)
        : m_root(root), m_room(*root.Find<DungeonRoom>()) {
        // First all ground is noted, as plates that wait for somebody or hazards that don't, and
        // then each place to spare is measured against both.
        for (BasicTrap* trap : root.FindAllBelow<BasicTrap>()) NoteGroundOf(*trap);
        for (auto* group : root.FindAllBelow<GroupLaserTrigger>())
            NoteTriggers(group->Object(), m_plates);
        if (root.FindBelow<TimeDelayActionGiz>()) slips.push_back("a parcel ticks from the start");
        using enum DungeonRoom::ClassOfRoom;
        if (root.FindBelow<Cliff>() &&
            (m_room.RoomClass == BossRoom || m_room.RoomClass == UnderRoom))
            slips.push_back("a pit would swallow whom this room is about");
        // With no dangerous ground there is nothing to measure, and a room without any listed
        // place is then accepted.
        if (m_plates.empty() && m_hazards.empty()) return;

        const std::vector<Vec2> places = PlacesToSpare();
        // The first place becomes the origin of all cells, so it must be set before ReachedSafely
        // and CellOf are used. A room with traps but no place at all makes at() throw.
        m_start = places.at(0);
        const std::set<Cell> safe = ReachedSafely();
        for (const Vec2 place : places) {
            const std::string where = std::to_string(place.x) + ", " + std::to_string(place.y);
            // The limit lies just below 2, so a place exactly 2 units from the edge of a trap
            // passes in spite of rounding.
            if (IsNear(m_plates, place, 1.99f) || IsNear(m_hazards, place, 1.99f))
                slips.push_back("a trap is too near to " + where);
            if (!safe.contains(CellOf(place))) slips.push_back("no safe way leads to " + where);
        }
    }

    Slips slips;

private:
    using Cell = std::pair<int, int>; // counted from the start, since cells lie on halves, too
    using Shapes = std::vector<engine::Shape>;

    Cell CellOf(Vec2 place) const {
        // From a start at (0.5, 2), the place (3.5, -1) is cell (3, -3). A place between two cells
        // goes to the nearest one.
        const Vec2 way = place - m_start;
        return {int(std::lround(way.x)), int(std::lround(way.y))};
    }
    static engine::Shape InPlane(const engine::Collider& collider) {
        engine::Shape shape = collider.InWorld();
        // Every shape gets the same depth around the plane of the floor, so its height can't hide
        // it from a place that is measured in x and y.
        shape.front = -1;
        shape.back = 1;
        return shape;
    }
    static bool IsNear(const Shapes& shapes, Vec2 place, float distance) {
        return std::ranges::any_of(shapes, [&](const engine::Shape& shape) {
            // Measured to the nearest point of the shape and not to its centre, so large traps
            // keep their distance, too.
            return Length(shape.ClosestPoint(place).XY() - place) <= distance;
        });
    }
    static void NoteTriggers(const SceneObject& piece, Shapes& shapes) {
        for (const auto* collider : piece.FindAllBelow<engine::Collider>())
            if (collider->IsTrigger() && collider->Object().Name() != "KeepClear")
                shapes.push_back(InPlane(*collider));
    }

    void NoteGroundOf(BasicTrap& trap) {
        // The pit's ground is taken from the collider of its parent, which must therefore exist.
        // Its own triggers are still noted below.
        if (trap.As<Cliff>())
            m_hazards.push_back(InPlane(*trap.Object().Parent()->Find<engine::Collider>()));
        // Belts and damage areas work on whoever is there, so they bar the safe way as hazards.
        // Plates have to keep their distance from the places, but may be walked over.
        NoteTriggers(trap.Object(),
                     trap.As<Conveyor>() || trap.As<Trap_DmgArea>() ? m_hazards : m_plates);
        // The rest concerns traps that work by themselves, whose drawn warning shows the ground
        // they strike.
        if (!trap.As<AutoActiveTrap>() && !trap.As<RayGenerator>()) return;

        for (const auto* sprite : trap.Object().FindAllBelow<engine::SpriteRenderer>()) {
            const engine::Rect warned = sprite->Bounds();
            // Dividing by 2.1 and not by 2 keeps the box a little inside the picture: a warning
            // 4.2 wide gives 2 instead of 2.1.
            if (sprite->Object().Name() == "Warning")
                m_hazards.push_back(engine::Shape::Box(warned.Center(), {warned.Size() / 2.1f, 1}));
        }
    }

    std::vector<Vec2> PlacesToSpare() const {
        // The order counts, since the first place that exists becomes the start of the walk.
        // Either of these two may be null and is dropped below.
        std::vector<const SceneObject*> places{m_room.m_UnderRoomPortalPos.Get(),
                                               m_room.MyTPM ? &m_room.MyTPM->Object() : nullptr};
        for (const auto* way : m_root.FindAllBelow<RoomNewArea>())
            places.push_back(way->PosForEnterRoom.Get());
        if (m_room.SpawnPosGroup)
            std::ranges::copy(m_room.SpawnPosGroup->Children(), std::back_inserter(places));

        std::vector<Vec2> points;
        for (const SceneObject* place : places)
            if (place) points.push_back(place->Position().XY());
        return points;
    }

    // Spreads from the start over cells one unit apart, in four directions and not diagonally.
    // What it returns are the cells that can be reached without touching a hazard or an obstacle.
    std::set<Cell> ReachedSafely() const {
        // Begins with a copy of the hazards, to which the obstacles are added; m_hazards itself
        // must stay as it is for the measuring of distances.
        Shapes floors, barriers = m_hazards;
        for (const auto* collider : m_root.FindAllBelow<engine::Collider>()) {
            const int layer = collider->Object().Layer();
            if (layer == Defination::LayerNTagDef::INavWalkable)
                floors.push_back(InPlane(*collider));
            // A machine's own obstacle is left out, because the machine stands on one of the
            // places that have to be reached.
            if (layer == Defination::LayerNTagDef::IObstacle &&
                !collider->Object().FindAbove<TransportMachine>())
                barriers.push_back(InPlane(*collider));
        }

        // The start counts as reached without being tested.
        std::set<Cell> reached{{0, 0}};
        for (std::vector<Cell> open{{0, 0}}; !open.empty();) {
            const auto [x, y] = open.back();
            open.pop_back();
            for (const Cell& next : {Cell{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}}) {
                const Vec2 place = m_start + Vec2(float(next.first), float(next.second));
                // A cell must lie on a floor, give or take 0.01, and more than 0.3 from any
                // barrier. The insert comes last, so just cells that pass are stored, and each is
                // opened once, which lets the loop end.
                if (IsNear(floors, place, 0.01f) && !IsNear(barriers, place, 0.3f) &&
                    reached.insert(next).second)
                    open.push_back(next);
            }
        }
        return reached;
    }

    const SceneObject& m_root;
    const DungeonRoom& m_room;
    // Origin of the cells, set by the constructor before the first cell is counted.
    Vec2 m_start;
    Shapes m_plates;  // wait for somebody
    Shapes m_hazards; // don't
};

struct TrapContent : ActorTest {
    static SceneObject& CopyOf(const std::string& key) {
        // A copy that a test may spoil, while the template that the other tests read stays whole.
        return engine::Instantiate(Template(key), &SceneObject::Templates());
    }
};

TEST_F(TrapContent, NoTrapHasASlip) {
    for (const auto* each : engine::Catalogue::Get().WithLabels<engine::Template>({"Traps"})) {
        if (each->Key().starts_with("Traps/Parts/")) continue;
        EXPECT_THAT(TrapInspector(each->Root()).slips, testing::IsEmpty()) << each->Key();
    }
}

TEST_F(TrapContent, NoRoomHasATrapInTheWrongPlace) {
    for (const auto* each : AllRooms()) {
        EXPECT_THAT(TrapInspector(each->Root()).slips, testing::IsEmpty()) << each->Key();
        EXPECT_THAT(RoomInspector(each->Root()).slips, testing::IsEmpty()) << each->Key();
    }
}

// Shows that the inspectors do find something: each copy gets one fault, and the matching slip
// must appear. Without this, an inspector that noticed nothing would pass the two tests above.
TEST_F(TrapContent, SlipsAreFoundInTrapsAndRoomsThatWereSpoiled) {
    using testing::Contains, testing::HasSubstr;
    const std::tuple<const char*, const char*, const char*> switchedOff[] = {
        {"Desert/Hammer", "TriggerByBasePoint", "counts heads"},
        {"Station/Generator", "IfHasBrokenProgress", "only with stages"}};
    for (const auto& [key, field, slip] : switchedOff) {
        SceneObject& trap = CopyOf(std::string("Traps/") + key);
        // Authored gives access to the field itself, so assigning to it changes the copy.
        Authored<bool>(*trap.FindBelow<BasicTrap>(), field) = false;
        EXPECT_THAT(TrapInspector(trap).slips, Contains(HasSubstr(slip)));
    }

    SceneObject& vent = CopyOf("Traps/Station/Vent");
    // Makes the ability end in the state "Strike", which has no direct way back to the idle one.
    Authored<std::string>(*vent.FindBelow<BasicTrapAbility>(), "AnimName_EndAbility") = "Strike";
    EXPECT_THAT(TrapInspector(vent).slips, Contains(HasSubstr("never rests")));

    SceneObject& room = CopyOf("Rooms/Station/Large2"); // a belt runs all around its middle
    // Moves the first spawn point to where the belt is both too close and in the way, so one
    // change brings out two slips.
    room.Find<DungeonRoom>()->SpawnPosGroup->Children()[0]->SetPosition({0, 3});
    EXPECT_THAT(RoomInspector(room).slips, Contains(HasSubstr("too near")));
    EXPECT_THAT(RoomInspector(room).slips, Contains(HasSubstr("no safe way")));
}

} // namespace
