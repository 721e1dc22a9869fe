/*
 * Plays rooms and the lab machine with the mecha in them, and checks how pits, belts, lasers and
 * the lab treat it, its enemies and its loot. A visit loads a room and puts the mecha into it;
 * from then on places are converted between room and world, so the numbers in a test are places
 * within the room. Tests then let time pass in frames or seconds and compare where things have
 * ended up. The lab tests visit no room but build their scene by hand, so they work with world
 * positions.
 */
#include "abilities/gear_skill.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/animation/animator.h"
#include "engine/testing/authored.h"
#include "equipment/basic_engine.h"
#include "game/flow/loot/loot_manager.h"
#include "game/range/room_visits.h"
#include "game/range/testing/played_range.h"
#include "ui/controls/player_sticks.h"
#include "world/scenery/machine_lab_machine.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using engine::SceneObject;
using engine::Vec2;

namespace {

struct TrappedRooms : testing::Test, PlayedRange {
    using PlayedRange::Run;

    // Null until the first Visit, and replaced by each further one. Put, PlaceOf and CallUpMite
    // dereference it unchecked, so a test has to visit before it uses them.
    DungeonRoom* room = nullptr;

    void Visit(const char* key, Vec2 place) {
        room = &VisitRoom(engine::Catalogue::Get().Load<engine::Template>(key), Visit::InPeace);
        Put(Mecha(), place);
    }
    void Put(BasicAvatar& avatar, Vec2 place) const {
        avatar.AssignNewPosition(room->Object().ToWorld(place));
    }
    Vec2 PlaceOf(const BasicAvatar& avatar) const {
        return room->Object().ToLocal(avatar.Position().XY());
    }
    Enemy& CallUpMite(Vec2 place) const {
        Enemy& mite = *MainLevelScene::Instance()->SpawnEnemy(1101, room->Object().ToWorld(place));
        mite.AssignEnemyRelatedRoom(*room);
        mite.ActiveAndGetReady();
        mite.ForceToGetAvaAsTarget(&Mecha());
        return mite;
    }
};

// The pit of this room reaches from (-3.5, -1.5) to (3.5, 1.5).
TEST_F(TrappedRooms, EnemiesWalkAroundAPitUntilTheyAreKnockedInAndTheMechaStopsAtItsEdge) {
    Visit("Rooms/Desert/Small2", {5, -1});
    room->SetIsCleared(false);
    Mecha().MakeMeInvincible();
    // The straight way from (-5, 1) to the mecha at (5, -1) leads through (0, 0), the middle of
    // the pit, so the chaser needs a detour. The other mite stands 0.7 below the lower edge and is
    // thrown upward.
    Enemy &chaser = CallUpMite({-5, 1}), &knocked = CallUpMite({0, -2.2f});
    const engine::SpawnRef<Enemy> fallen = &knocked;
    Frames(2);
    knocked.StartHitBackForceMove({}, {0, 1}, 14, 0.15f, TypeOfBehavLimit::Lv1);

    float nearest = 99;
    // The least distance counts rather than the last, since a chaser that has arrived may move
    // away again.
    for (int frame = 0; frame < 360; frame++, Frames(1))
        nearest = std::min(nearest, Length(chaser.Position() - Mecha().Position()));
    EXPECT_LT(nearest, 2);
    EXPECT_TRUE(chaser.IsAlive());
    EXPECT_FALSE(fallen);
    EXPECT_EQ(room->TotalKilledEnemyNum, 1);

    Put(Mecha(), {0, -3});
    for (int frame = 0; frame < 60; frame++, Frames(1)) Mecha().BeForcedKeepMoving({0, 1}, 6);
    // The upper bound is the edge of the pit. The lower one proves that the mecha has walked at
    // all, as it started at y = -3.
    EXPECT_THAT(PlaceOf(Mecha()).y, testing::AllOf(testing::Gt(-2.1f), testing::Lt(-1.5f)));
}

TEST_F(TrappedRooms, AWarpCrossesAPitButNoSkillOfAnEngineEndsInOne) {
    // Places are x values in the room. From -3.9 a warp of 8 lands at 4.1, past the right edge at
    // 3.5, and is carried out. From -7 it would land at 1, inside the pit, so it has to stop short
    // of the left edge at -3.5. The warp of 5 from -5 would likewise end at 0.
    const struct {
        int engine;
        float from, least, most;
    } cases[] = {{3000410, -3.9f, 4, 4.2f}, // a warp of 8
                 {3000410, -7, -4.1f, -3.5f},
                 {3000910, -5, -4.1f, -3.5f},  // one of 5
                 {3000310, -5, -4.1f, -3.5f}}; // a dash
    for (const auto& [id, from, least, most] : cases) {
        Order(fmt::format("give {}; heal", id));
        Visit("Rooms/Desert/Small2", {from, 0});
        Run(0.3);
        // An earlier case may have left a skill cooling down, and the stick has to work at once.
        if (auto* skill = Mecha().EngineMode()->MyActiveAbility()) skill->FinishCoolDown();

        const Joystick& stick = Joystick::Get<EngineSkillStick>();
        Hold(1, stick);
        // Pulling the stick to the right aims along x, the only axis that the bounds speak of.
        Slide(1, CenterOf(stick) + Vec2(300, 0));
        Lift(1);
        Run(1.5);
        EXPECT_THAT(PlaceOf(Mecha()).x, testing::AllOf(testing::Gt(least), testing::Lt(most)))
            << id;
    }
}

// Time runs on while the player looks at a find, and the mecha takes no orders then.
TEST_F(TrappedRooms, LootFallsBesideTraps) {
    const struct {
        const char* room;
        Vec2 middle, half;
    } traps[] = {{"Rooms/Station/Middle1", {-0.5f, 2.5f}, {7, 1}},  // a belt
                 {"Rooms/Station/Small4", {-4, 1}, {1.4f, 1.4f}},   // a vent
                 {"Rooms/Station/Small3", {-4, 1}, {1.8f, 1.8f}},   // a generator
                 {"Rooms/Forest/Small3", {-4, 1}, {1.3f, 1.3f}},    // sap
                 {"Rooms/Cyber/Small4", {0.5f, -1.6f}, {3, 0.9f}}}; // a scanner
    for (const auto& [key, middle, half] : traps) {
        Visit(key, middle + Vec2(0, -1));
        Frames(2);
        for (int drop = 0; drop < 200; drop++) {
            const Vec2 off =
                room->Object().ToLocal(LootManager::SearchLootDropPosition(*room).XY()) - middle;
            // Being outside along one axis is enough. The belt covers x from -7.5 to 6.5 and y
            // from 1.5 to 3.5, so a find at (0, 4) passes: it is 1.5 above the middle, and the
            // half height is 1.
            ASSERT_TRUE(std::abs(off.x) > half.x || std::abs(off.y) > half.y) << key;
        }
    }
}

// Its upper belt runs to the right, from x = -7.5 on and between y = 1.5 and 3.5.
TEST_F(TrappedRooms, ABeltCarriesTheMechaButNotThroughAWallNorAfterTheRoomIsLeft) {
    Visit("Rooms/Station/Middle1", {-6, 2.5f});
    Run(0.1);
    const float start = PlaceOf(Mecha()).x;
    Run(1);
    EXPECT_NEAR(PlaceOf(Mecha()).x - start, 2, 0.1);

    SceneObject& wall = SceneObject::Create("Wall");
    wall.SetLayer(11);
    wall.SetPosition(room->Object().ToWorld({-2, 2.5f}));
    wall.Add<engine::BoxCollider>().SetSize({1, 4, 4});
    Run(2);
    // The wall is 1 wide, so its left face is at x = -2.5. At 2 units a second the mecha would
    // have passed it by now.
    EXPECT_LT(PlaceOf(Mecha()).x, -2.5f);

    wall.SetActive(false);
    room->OnExitRoom();
    Run(1);
    // With the wall gone, only the exit from the room can be what keeps the mecha here.
    EXPECT_LT(PlaceOf(Mecha()).x, -2.5f);
    room->OnPlayerEnterRoom();
    Run(1);
    EXPECT_GT(PlaceOf(Mecha()).x, -1);

    // Nobody reports that feet have left which are switched off, as they are in a warp.
    Mecha().ToggleSelfBasePointCollider(false);
    Put(Mecha(), {0, 0});
    Run(0.1);
    Mecha().ToggleSelfBasePointCollider(true);
    Run(1);
    // The place lies below the belt. A belt that still counted the mecha among its load would have
    // moved it by about 2.
    EXPECT_NEAR(PlaceOf(Mecha()).x, 0, 0.1);
}

TEST_F(TrappedRooms, TheLaserOfAKeyReachesTheMechaThatStaysOnIt) {
    Visit("Rooms/Cyber/Small1", {-2, 2});
    const int shield = Mecha().ShieldValue();
    Run(1);
    EXPECT_LT(Mecha().ShieldValue(), shield);
}

TEST_F(TrappedRooms, TheLabTakesTheMechaInOnceAndKeepsItUntilItIsLetOut) {
    SceneObject &root = SceneObject::Create("Lab"), &stand = SceneObject::Create("Stand", &root);
    stand.SetPosition({-3, 1});
    auto& lab = root.Add<MachineLabMachine>();
    for (const char* field : {"StandPos", "CameraPos"})
        engine::Authored<engine::Ref<SceneObject>>(lab, field) = &stand;

    // The second use comes while the mecha is already inside, and must neither move it off the
    // stand nor set it free.
    for (int use = 0; use < 2; use++) {
        lab.OnBeInteracted();
        Run(1.5);
    }
    EXPECT_LT(Length(Mecha().Position() - stand.Position()), 0.05f);
    EXPECT_FALSE(Mecha().IsFreeToAct());
    Mecha().ExitEquipmentActionMode(root);
    EXPECT_TRUE(Mecha().IsFreeToAct());
}

TEST_F(TrappedRooms, TheLabRefusesAMechaThatFiresOrReleasesASkill) {
    const auto& lab = SceneObject::Create("Lab").Add<MachineLabMachine>();
    Frames(1);
    EXPECT_TRUE(lab.CheckInteractCondition());

    Hold(1, Joystick::Get<FiringJoystick>());
    Frames(3);
    EXPECT_FALSE(lab.CheckInteractCondition());
    Lift(1);
    Run(1);
    EXPECT_TRUE(lab.CheckInteractCondition());

    // The state is set by hand, so the refusal is tested without an engine that has a skill to
    // release.
    Mecha().ReleaseAAbState = StateOfReleaseAAb::ReleasingSkill;
    EXPECT_FALSE(lab.CheckInteractCondition());
}

TEST_F(TrappedRooms, TheLabRunsOneProgrammeAtATimeAndOnlyFromAnOpenDoor) {
    engine::AnimationController clips(engine::Json::parse(R"({
        "parameters": { "Work01": false, "Work02": false, "Static": true },
        "states": { "Idle": { "to": { "Shut": "Work02" } }, "Shut": { "to": { "Idle": "!Work02" } } } })"));
    SceneObject& root = SceneObject::Create("Lab");
    auto& lab = root.Add<MachineLabMachine>();
    const auto addPart = [&](const char* field) -> engine::Animator& {
        auto& part = SceneObject::Create(field, &root).Add<engine::Animator>();
        part.SetController(&clips);
        return *(engine::Authored<engine::Ref<engine::Animator>>(lab, field) = &part);
    };
    const auto &door = addPart("DoorAnimator"), &bracket = addPart("BracketAnimator"),
               &bottom = addPart("BottomAnimator");

    lab.PlayShieldActionAnim();
    Frames(2);
    lab.PlayTransformWorkAnim();
    lab.PlayBracketWorkAnim();
    // The shield programme holds Work02, so the two programmes ordered after it must leave Work01
    // alone on the bracket and the door.
    EXPECT_TRUE(bracket.GetBool("Work02"));
    EXPECT_FALSE(bracket.GetBool("Work01") || door.GetBool("Work01"));

    lab.FinishShieldAction();
    lab.OnWorkAnimEnd();
    Frames(2);
    // Static starts as true in the controller, so a false value shows that it has been switched
    // since.
    EXPECT_FALSE(bracket.GetBool("Work02") || bottom.GetBool("Static"));
    lab.PlayTransformWorkAnim();
    EXPECT_TRUE(door.GetBool("Work01"));
    root.SetActive(false); // before its clips are gone
}

} // namespace
