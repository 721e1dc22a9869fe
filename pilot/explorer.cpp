/*
 * Decides once a turn what to do in the current room and hands the walking and shooting to
 * Fighter. TakeTurn tries things to use first, then the fight, a pause for loot, crates and at
 * last the way onward. What is worth using depends on whether the room is still fought over, so
 * the same checks serve battle and calm. GoOn searches the graph of rooms through their doors for
 * the next goal. Nothing is planned beyond the turn: the goal is chosen afresh each time from the
 * state of the rooms, the people met and a few timestamps.
 */
#include "pilot/explorer.h"

#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/generator/dungeon_generator.h"
#include "dungeon/under_rooms/under_room.h"
#include "engine/collision/queries.h"
#include "game/flow/level/main_level_scene.h"
#include "npc/dialogue/dialog_manager.h"
#include "npc/dungeon/safe_room_npcs.h"
#include "npc/dungeon/tester.h"
#include "pilot/fighter.h"
#include "pilot/hands.h"
#include "pilot/ways.h"
#include "world/breakable_gizmos.h"
#include "world/interactive/ax_switch.h"
#include "world/interactive/loot_boxes.h"
#include "world/interactive/pick_ups.h"
#include "world/transport/boss_room_door_portal.h"
#include "world/transport/transport_machine.h"
#include "world/transport/under_room_portal.h"

#include <deque>
#include <map>

namespace pilot {

namespace Layers = Defination::LayerNTagDef;
using Quest = UnderRoom::StateOfQuest;

// An under-room counts as fought only while its quest is going on, whether or not it is cleared.
static bool IsFought(const DungeonRoom& room) {
    if (const auto* under = dynamic_cast<const UnderRoom*>(&room))
        return under->QuestState == Quest::OnGoing;
    return !room.IsCleared();
}

// False also for a portal that leads to something other than an under-room, as the cast then gives
// null.
static bool HasNewsBelow(const DungeonRoom& room) {
    const auto* under =
        room.URPortal ? dynamic_cast<UnderRoom*>(room.URPortal->LinkedRoom()) : nullptr;
    return under && !under->HasBeenExplored;
}

static std::vector<InteractiveObj*> ThingsIn(const DungeonRoom& room) {
    // Grown so that things standing at the edge of the floor are found too. The box below takes
    // half sizes, hence the division.
    const engine::Bounds floor = FloorOf(room).Grown(2);
    std::vector<InteractiveObj*> things;
    // A thing may have several colliders in the layer; asking for its main trigger lists it once.
    for (const engine::Collider* trigger :
         engine::Overlaps(engine::Shape::Box(floor.Center(), floor.Size() / 2),
                          engine::LayerBits(Layers::IInteractiveObj)))
        if (auto* thing = trigger->Object().Find<InteractiveObj>();
            thing && thing->MainTrigger.Get() == trigger && thing->CanInteract())
            things.push_back(thing);
    return things;
}

// Of a maximum of 100, 79 is low enough for a package and 80 isn't. A package for the shield alone
// looks at the shield, any other at the structure.
static bool IsNeeded(const RepairPackage& package) {
    const Player& mecha = *Player::Current();
    return package.PackageHealType == TypeOfDmgOrHeal::OnlyShield
               ? mecha.ShieldValue() < mecha.CurMaxShieldV * 4 / 5
               : mecha.StructValue() < mecha.CurMaxStructV * 4 / 5;
}

static bool HoldsWhatIsNeeded(const Breakage& crate) {
    return std::ranges::any_of(crate.PickUps(), [](const engine::Ref<engine::SceneObject>& pickUp) {
        const auto* package = pickUp->Find<RepairPackage>();
        return package && IsNeeded(*package);
    });
}

// Who leaves the aim to the mecha doesn't think of them yet.
static const engine::Collider* NeededCrateIn(const DungeonRoom& room) {
    if (MainLevelScene::Instance()->GetAutoAim()) return nullptr;
    // The first match in the list is taken, not the nearest.
    for (BasicObj& piece : room.NeedSortRenderObjList)
        if (const auto* crate = piece.As<BreakAbleGizmos>();
            crate && crate->BreakState() != Breakage::StateOfBreak::Destroyed &&
            HoldsWhatIsNeeded(*crate))
            return piece.Object().Find<engine::Collider>();
    return nullptr;
}

void Explorer::TakeTurn(const DungeonRoom& room) {
    static constexpr double k_untilTheLootIsThere = 2.5, k_patience = 25;

    // Dating the calm back lets it skip the pause in a room that is peaceful on arrival. This has
    // to come before KeepWaysFresh, which overwrites m_room.
    if (m_room.Get() != &room) m_calmSince = m_hands.Played() - k_untilTheLootIsThere;
    // Pushed forward as long as there is fighting, so the calm is counted from its end.
    if (IsFought(room)) m_calmSince = m_hands.Played();
    KeepWaysFresh(room);

    // If the fight ends at 100, it stands still until 102.5, may go for crates until 125 and then
    // moves on, even if a needed crate is left. Things worth using come before all of that, the
    // pause included.
    if (InteractiveObj* thing = NextThingToUse(room))
        Use(*thing);
    else if (IsFought(room))
        m_fighter.Fight(room);
    else if (m_hands.Played() - m_calmSince < k_untilTheLootIsThere)
        m_hands.LetGo();
    else if (const engine::Collider* crate = NeededCrateIn(room);
             crate && m_hands.Played() - m_calmSince < k_patience)
        m_fighter.Break(*crate);
    else
        GoOn(room);
}

void Explorer::KeepWaysFresh(const DungeonRoom& room) {
    static constexpr double k_staleAfter = 2;

    // A new room always needs new ways; in the same one they are renewed every 2 seconds, as
    // obstacles may have gone.
    if (m_room.Get() == &room && m_hands.Played() - m_lookedAt < k_staleAfter) return;
    m_room = &room;
    m_lookedAt = m_hands.Played();
    m_ways.LookAnew(FloorOf(room));
}

bool Explorer::IsWorthUsing(InteractiveObj& thing, const DungeonRoom& room) const {
    // Switches are for the fight and everything else for the calm, so these two lines must stay
    // ahead of the others.
    if (thing.As<AXSwitch>()) return IsFought(room);
    if (IsFought(room)) return false;
    if (const auto* package = thing.As<RepairPackage>()) return IsNeeded(*package);
    // These are used whenever they allow it, while the people in the next line are left alone once
    // met.
    if (thing.As<RoomLootBox>() || thing.As<Bast>() || thing.As<AWCTesterNPC>()) return true;
    return thing.As<BasicNPC>() && !HasMet(thing);
}

bool Explorer::HasMet(const InteractiveObj& person) const {
    return std::ranges::count(m_met, &person, &engine::SpawnRef<InteractiveObj>::Get) > 0;
}

InteractiveObj* Explorer::NextThingToUse(const DungeonRoom& room) const {
    InteractiveObj* nearest = Player::Current()->CurInteractObj();
    // What the player already stands at wins over anything nearer, which spares it a walk back.
    if (nearest && nearest->CanInteract() && IsWorthUsing(*nearest, room)) return nearest;

    nearest = nullptr;
    const auto distance = [](const InteractiveObj* thing) {
        // No thing is endlessly far, so the first candidate wins without a case of its own.
        return thing ? Length(thing->Object().Position().XY() - Here()) : engine::k_endless;
    };
    for (InteractiveObj* thing : ThingsIn(room))
        if (IsWorthUsing(*thing, room) && distance(thing) < distance(nearest)) nearest = thing;
    return nearest;
}

// Meant to be called turn after turn: each call walks a bit, presses the button or steps aside.
void Explorer::Use(InteractiveObj& thing) {
    static constexpr Vec2 k_aside{4, -1};
    static constexpr int k_longestDetour = 20; // turns

    // Holds a reference that can be tested, because the thing may vanish while the hands wait
    // below.
    const auto standsAtIt = [used = engine::SpawnRef(&thing)] {
        return used && used->InterObjState() != InteractiveObj::StateOfInterObj::Inactive;
    };
    const Vec2 place = thing.MainTrigger->InWorld().center;
    if (!standsAtIt()) return m_fighter.WalkTo(place);

    // It presses in its stride, or a belt would carry it off.
    if (Player::Current()->CurInteractObj() == &thing && m_hands.Tap("InteractiveButton")) {
        // The stick is held for one more turn before it is let go. Only after the further wait
        // does it ask for a dialogue, and whoever started it is remembered so as not to be visited
        // again.
        m_hands.Wait(Fighter::k_turn);
        m_hands.LetGo();
        m_hands.Wait(0.3);
        if (DialogManager::IsInDialog()) m_met.emplace_back(DialogManager::StartNPC());
        return;
    }
    // What was freed under its feet, has talked or lies beside another thing gets the button when
    // it is stepped on anew.
    const Vec2 aside = place + k_aside * (std::exchange(m_side, -m_side));
    // For a trigger at (10, 5) the detour heads for (14, 4) and the next one for (6, 6), so a
    // blocked side isn't tried twice running. It ends as soon as the trigger is left, and the next
    // call walks back in.
    for (int turns = 0; turns < k_longestDetour && standsAtIt() && Player::Current()->IsFreeToAct();
         turns++) {
        m_fighter.WalkTo(aside);
        m_hands.Wait(Fighter::k_turn);
    }
}

// The first door on the way to the nearest room that is wanted; none when there is no such room.
static const RoomNewArea* DoorToward(const DungeonRoom& start, auto isWanted) {
    // A breadth-first search. Each room inherits the door by which its path left the start, and a
    // room that is already in the map isn't queued again, so loops end and the shortest path
    // counts. Null can also mean that the start itself is wanted.
    std::map<const DungeonRoom*, const RoomNewArea*> firstDoor{{&start, nullptr}};
    for (std::deque front{&start}; !front.empty(); front.pop_front()) {
        const DungeonRoom& room = *front.front();
        if (isWanted(room)) return firstDoor[&room];
        for (const auto& door : room.ActivedNewAreaList)
            if (const DungeonRoom* next = door->LinkedRoom.Get();
                next &&
                firstDoor.emplace(next, &room == &start ? door.Get() : firstDoor[&room]).second)
                front.push_back(next);
    }
    return nullptr;
}

// Under-rooms and unknown rooms first, the way out of the sub-level last.
void Explorer::GoOn(const DungeonRoom& room) {
    // The same portal leads down from a room with news below and back up from an under-room, which
    // therefore must have one.
    if (HasNewsBelow(room) || room.RoomClass == DungeonRoom::ClassOfRoom::UnderRoom)
        return Use(*room.URPortal);

    // The final room is kept out of the first search, so it isn't a goal while others are
    // unexplored.
    const DungeonRoom* last = QzDungeonGenerator::Instance()->FinalRoom();
    const RoomNewArea* door = DoorToward(room, [&](const DungeonRoom& other) {
        return &other != last && (!other.HasBeenExplored || HasNewsBelow(other));
    });
    if (!door)
        door = DoorToward(room, [&](const DungeonRoom& other) {
            return &other == last || other.MyBossRoomPortal;
        });
    if (door) return m_fighter.WalkTo(door->ExitTriggerArea->Object().Position().XY());
    // Reached when no door leads to a goal, as when the boss portal is in this very room.
    if (room.MyBossRoomPortal) return Use(*room.MyBossRoomPortal);

    // A cabin or the guide, when it has come.
    for (InteractiveObj* thing : ThingsIn(room))
        if (!thing->As<TransportMachine>() && !thing->As<RepairPackage>() && !thing->As<AXSwitch>())
            return Use(*thing);
    // Nothing to do yet; a later turn looks again.
    m_hands.LetGo();
}

} // namespace pilot
