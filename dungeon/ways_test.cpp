/*
 * Plays stretches of a run and checks what happens on the ways between rooms: passages through
 * doors, tips, deaths on the way, landings, safe rooms and the reuse of rooms. The tests begin in
 * a run that is already under way or lay out their own with Play, SkipTo or Build, move the player
 * with WalkOn or GoOn, let time pass with Run or Frames and then look at the game's shared
 * objects. The waiting times are fitted to the lengths of the passages, so a change to those
 * lengths can move a check into another phase.
 */
#include "dungeon/doors/door.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/rooms/starting_rooms.h"
#include "dungeon/testing/played_run.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "game/effects/effect_anim_obj.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "npc/dungeon/safe_room_npcs.h"
#include "ui/framework/window.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/map/little_map_manager.h"
#include "world/breakable_gizmos.h"
#include "world/interactive/loot_boxes.h"
#include "world/scenery/acts.h"
#include "world/transport/transport_machine.h"

#include <gtest/gtest.h>

namespace {

using enum ZoDirovu::DungeonLevel;

// testing::Test has a private Run of its own; the using declaration settles the name on the one of
// PlayedRun.
struct Ways : PlayedRun, testing::Test {
    using PlayedRun::Run;

    // Takes the last opened area for the way on and needs at least one. In a room with a single
    // way the first and the last are the same.
    static RoomNewArea& WayOn() { return *Room().ActivedNewAreaList.back(); }

    void ExpectNothingBanned() {
        EXPECT_TRUE(Mecha().IsFreeToAct());
        EXPECT_FALSE(Mecha().IsInvisible());
        EXPECT_TRUE(Level().MainCamControl().CanFollowPlayer());
        EXPECT_TRUE(LittleMapManager::CanShowLMap());
        EXPECT_TRUE(BattleInfoShowMng::Instance()->IfOpenWeaponRotHUD());
        EXPECT_TRUE(world.FindObject("MiniMapWidget"));
        EXPECT_FALSE(world.FindObject("BottomCurtain"));
    }
};

TEST_F(Ways, ADoorwayCarriesThePlayerOverOnce) {
    DungeonRoom& origin = Room();
    RoomNewArea& way = WayOn();
    DungeonRoom& next = *way.LinkedRoom;
    int discoveries = 0;
    Generator().OnDiscoveredRoom.Connect(&next, [&](DungeonRoom&) {
        EXPECT_FALSE(origin.CurIfPlayerInRoom);
        discoveries++;
    });
    // With a foreign ban in place the passage must add its own and take back just that one: 2
    // requesters while it runs, 1 afterwards.
    Mecha().TogglePlayerActionPermit(false, origin.Object()); // somebody else's ban

    WalkOn();
    Run(0.3);
    // Touching the trigger again halfway must not start a second passage or bring a second
    // discovery.
    way.ExitTriggerArea->OnTriggerEnter(*Mecha().RigiCollider);
    // Counted from WalkOn, the old room still holds at 0.3 + 0.35 = 0.65 seconds, the new one at
    // 0.77, and at 0.89 the passage has given up its ban.
    Run(0.35);
    EXPECT_EQ(&Room(), &origin);
    Run(0.12);
    EXPECT_EQ(&Room(), &next);
    EXPECT_LT(Distance(Mecha().Position(), way.LinkedPos->Position()), 0.01f);
    EXPECT_EQ(Mecha().BanActPermitObjList().Requesters().size(), 2u);
    Run(0.12);
    EXPECT_EQ(Mecha().BanActPermitObjList().Requesters().size(), 1u);
    EXPECT_TRUE(Level().MainCamControl().CanFollowPlayer());
    Run(1);
    EXPECT_EQ(discoveries, 1);
}

TEST_F(Ways, TheCameraLooksIntoARoomAndNotAtTheDarkBehindItsDoor) {
    WalkOn();
    Run(1);
    const engine::Vec2 middle = Room().Object().Position().XY();
    const engine::Vec2 camera = Level().MainCamControl().Object().Position().XY();
    // The player stands near the door, so a camera drawn towards the middle is more than 1 unit
    // nearer to it; XY leaves the camera's depth out of the distance.
    EXPECT_GT(Distance(Mecha().Position().XY(), middle), Distance(camera, middle) + 1);
}

TEST_F(Ways, ShutDoorsOfAllSidesHoldThePlayerAndOpenOnesLetItThrough) {
    std::set<DirOfDoor> tried;
    // The side of the way on depends on the seed, so seeds are tried until four different sides
    // have come up; repeats are skipped.
    for (uint64_t seed = 0; tried.size() < 4; seed++) {
        engine::SeedChance(seed);
        Play(Row(Desert, 0));
        DungeonRoom& origin = Room();
        const DirOfDoor side = WayOn().Side();
        if (!tried.insert(side).second) continue;
        SCOPED_TRACE(engine::NameOf(side));

        const auto [x, y] = CellBeside({0, 0}, side);
        const auto pushOn = [&] {
            Mecha().AssignNewPosition(origin.ActivedNewAreaList[0]->PosForEnterRoom->Position());
            // Shut doors use up all 100 frames; open ones end the loop as soon as the player has
            // left the room.
            for (int frame = 0; frame < 100 && origin.CurIfPlayerInRoom; frame++) {
                Mecha().Move({float(x), float(y)});
                Frames(1);
            }
            Mecha().StopMoving();
        };
        origin.CloseRoomAllDoors();
        pushOn();
        // Being free to act tells that no passage has begun, since one would have banned the
        // player.
        EXPECT_TRUE(origin.CurIfPlayerInRoom && Mecha().IsFreeToAct());
        origin.OpenRoomAllDoors();
        pushOn();
        EXPECT_FALSE(origin.CurIfPlayerInRoom);
        Run(0.2);
    }
}

TEST_F(Ways, AClearedRoomPointsToItsDoorsThatAreOutOfSight) {
    DungeonConfigRecord row = Row(Desert, 0);
    row.normalRoomPrefabRefs = {Asset("Rooms/Desert/Large1")};
    Mecha().MakeMeInvincible();
    Play(row);
    GoOn();
    const auto isPointedTo = [](const RoomNewArea& way) { // nothing gets a second tip
        BattleInfoShowMng& display = *BattleInfoShowMng::Instance();
        // Asking for a tip that exists yields null. One that could be made was not there before
        // and is removed at once, so the question leaves the display as it was.
        if (!display.SpawnGenPosTip(way.RelativeDoor->Object())) return true;
        display.DespawnGenPosTip(way.RelativeDoor->Object());
        return false;
    };
    const RoomNewArea &back = *Room().ActivedNewAreaList.front(), &on = WayOn();
    EXPECT_FALSE(isPointedTo(on));
    Room().ClearThisRoom();
    Run(0.5);
    EXPECT_TRUE(isPointedTo(on));
    EXPECT_FALSE(isPointedTo(back));

    Mecha().AssignNewPosition(on.PosForEnterRoom->Position());
    Run(1);
    EXPECT_FALSE(isPointedTo(on));
    EXPECT_TRUE(isPointedTo(back));
    GoOn();
    EXPECT_FALSE(isPointedTo(back));
}

TEST_F(Ways, WhoDiesInADoorwayEntersNoRoom) {
    const engine::SpawnRef next = WayOn().LinkedRoom;
    WalkOn();
    Run(0.3);
    // At 0.3 seconds the passage has begun but the rooms have not changed yet, so the rest of it
    // must be dropped.
    Mecha().Death();
    Run(1);
    EXPECT_FALSE(next->CurIfPlayerInRoom);
    EXPECT_FALSE(CameraManager::Instance()->UI2dCamera().Enabled()); // or it could pause and leave
    WaitAtHome();
    EXPECT_TRUE(Mecha().IsFreeToAct());
}

// Whatever it has brought along still burns behind the curtain.
TEST_F(Ways, WhoDiesOnArrivingIsNotRaisedAgain) {
    int farewells = 0;
    MainLevelScene::OnLeaveDungeon.Connect(&Mecha(), [&](auto) { farewells++; });
    Level().MoveToNextSubLevel();
    WaitUntil([] { return Level().IsOngoing(); }, "arrived");
    Mecha().Death();
    // Gives the rest of the arrival time to go on; it must not bring the dead player back to life.
    Run(2);
    EXPECT_TRUE(Mecha().IsDead());
    WaitAtHome();
    EXPECT_TRUE(Mecha().IsAlive() && Mecha().IsFreeToAct());
    EXPECT_EQ(farewells, 2);
}

TEST_F(Ways, WhoDiesInABattleTakesNoneOfItsWidgetsHome) {
    GoOn();
    Mecha().Death();
    WaitAtHome();
    ASSERT_TRUE(Kelvane::Window::Current()) << "the rewards";
    EXPECT_FALSE(world.FindObject("AvatarWidget") || world.FindObject("PasueFunctionWidget"));

    Kelvane::Window::Current()->Leave();
    EXPECT_FALSE(world.FindObject("AvatarWidget"));
    EXPECT_TRUE(world.FindObject("PasueFunctionWidget"));
}

TEST_F(Ways, WhoIsLeftBehindWoundedIsNoKillOfTheNextRun) {
    GoOn();
    WaitUntil([] { return !Room().CurRoomAliveEnemyList.IsEmpty(); }, "met an enemy");
    // One point of damage makes the player the one who hit them. When the room is cleared away,
    // these enemies must not be booked as its kills.
    for (Enemy& enemy : Room().CurRoomAliveEnemyList)
        enemy.GetHittedJudgement(Mecha(), {.damage = 1});
    Mecha().Death();
    WaitAtHome();
    EXPECT_EQ(Mecha().KilledEnemyCount, 0);
}

TEST_F(Ways, NoBattleBeginsBehindTheWorkshop) {
    input.SetButton("I", true);
    Frames(2);
    input.SetButton("I", false);
    Run(0.2);
    ASSERT_TRUE(Kelvane::Window::Current());

    GoOn(); // as by a dash that is still under way
    EXPECT_FALSE(Kelvane::Window::Current());
    WinTheFight();
    Run(1);
    ExpectNothingBanned();
}

TEST_F(Ways, LeavingHalfwayLeavesNothingForTheNextRun) {
    DungeonConfigRecord row = Row(Desert, 0);
    row.normalRoomPrefabRefs = {Asset("Rooms/Desert/Small1")};
    for (const double afterTheContact : {0.3, 0.75, 1.1, 2.5}) { // doorway, arrival, effects, fight
        SCOPED_TRACE(afterTheContact);
        Play(row);
        Generator().NormalRooms()[0]->ExternalWaveSetting = true;
        WalkOn();
        Run(afterTheContact);
        // Only the wait of 2.5 seconds gets as far as the fight; three living enemies prove that
        // Leave breaks off a real one.
        if (afterTheContact > 2) EXPECT_EQ(Room().CurRoomAliveEnemyList.Count(), 3);
        Leave();
        EXPECT_FALSE(world.FindFirst<DungeonRoom>());
        Launch();
        ExpectNothingBanned();
    }
}

TEST_F(Ways, TheCabinLetsThePlayerOutWhenItHasLanded) {
    Leave();
    Level().LaunchRocketToStartLevel();
    Run(1.7);
    EXPECT_TRUE(Mecha().IsInvisible());
    Run(0.3);
    // 2.0 seconds after the launch the player can be seen but not act yet; control follows by 2.8.
    EXPECT_FALSE(Mecha().IsInvisible() || Mecha().IsFreeToAct());
    Run(0.8);
    ExpectNothingBanned();
    EXPECT_LT(
        Distance(Mecha().Position(), Room().As<OriginDungRoom>()->PlayerBornPoint().Position()),
        0.05f);
}

TEST_F(Ways, ARobotWavesTheCabinInAtEveryLanding) {
    for (int life = 1; life <= 2; life++) {
        Generator().Build(Row(Desert, 0));
        Generator().StageOnStartingRoom();
        Run(0.3);
        const auto& robot = *Room()
                                 .Object()
                                 .FindBelow<OriRoomPoorRobAnimEvent>()
                                 ->Object()
                                 .Find<engine::Animator>();
        EXPECT_EQ(robot.State().name, "Waving");
        EXPECT_TRUE(world.FindObject("CabinWhistle"));
        Run(4);
        EXPECT_EQ(robot.State().name, "Proud");
    }
}

TEST_F(Ways, ASafeRoomRewardsAndLeadsOnAtTheEndOfASubLevelButNotAtItsStart) {
    SkipTo(Cyberspace, 0);
    for (DungeonRoom* room : Generator().NormalRooms()) room->ClearRoomFunctionally();
    DungeonRoom& safe = *Generator().FinalRoom();
    while (&Room() != &safe) GoOn();
    const engine::SceneObject& guide = safe.Object().FindBelow<Yhoundeh>()->Object();
    EXPECT_TRUE(guide.Active());
    // Entering a second time must not drop a second reward, hence exactly one box below.
    safe.OnPlayerEnterRoom();
    EXPECT_EQ(Lying<RandomLootBox>().size(), 1u);

    GoOn();
    Run(0.8);
    EXPECT_TRUE(world.FindObject("BottomCurtain"));
    Run(1);
    EXPECT_EQ(&Room(), Generator().InitialRoom());
    EXPECT_FALSE(Room().Object().FindBelow<Yhoundeh>()->Object().Active());
    EXPECT_TRUE(Lying<RandomLootBox>().empty());
    ExpectNothingBanned();
}

TEST_F(Ways, TheLittleActsOfTheSafeRoomsPlayAnewInEachLifeAndLeaveNobodyBehind) {
    // A bin counts as gone once its sprite is switched off; its object may stay among the
    // children.
    const auto binsLeft = [] {
        return std::ranges::count_if(
            Room().Object().FindBelow<SpawnRecycleRobot>()->Object().Children(),
            [](const engine::SceneObject* part) {
                return part->Name().starts_with("Bin") &&
                       part->Find<engine::SpriteRenderer>()->Enabled();
            });
    };
    const auto collectors = [] {
        return std::ranges::count(EffectPool().Spawned(), "Collector", &engine::SceneObject::Name);
    };
    for (int life = 1; life <= 2; life++) {
        SkipTo(Desert, 1);
        EXPECT_EQ(binsLeft(), 2);
        EXPECT_GT(collectors(), 0);
        DungeonRoom& safe = Room();
        // Leaving in the middle of the act has to clear the collectors away; after the return they
        // finish the bins.
        GoOn();
        EXPECT_EQ(collectors(), 0);
        Room().ClearThisRoom();
        Level().TransportPlayerToARoomPos(&safe, safe.ArrivalPlace(), true);
        Run(8); // they come back for the others
        EXPECT_EQ(binsLeft(), 0);
        EXPECT_EQ(collectors(), 0);
    }
    for (int life = 1; life <= 2; life++) {
        SkipTo(Forest, 1);
        const engine::SceneObject& thief =
            *Room().Object().FindBelow<ShakeObj>()->Object().Child("Pilferer");
        EXPECT_TRUE(thief.Active());
        // In the second round this shows that the toast has been put back to where the act starts.
        EXPECT_GT(thief.Child("Toast")->LocalPosition().x, 1.5f); // still in the toaster
        Run(17);
        EXPECT_FALSE(thief.Active());
    }
}

TEST_F(Ways, ARoomsSecondLifeIsLikeItsFirst) {
    DungeonConfigRecord row = Row(Cyberspace, 1);
    row.normalRoomPrefabRefs = {Asset("Rooms/Cyber/Small1")};
    row.battleUnderRoomNumber = 0;
    Mecha().MakeMeInvincible();
    Play(row);
    GoOn();
    DungeonRoom& room = Room();
    auto& crate = *room.Object().FindBelow<BreakAbleGizmos>();
    const int pieces = room.NeedSortRenderObjList.Count();
    WinTheFight();
    crate.TakeDamage(9999);
    room.OnPlayerEnterRoom();
    Run(2);
    // These make sure that the first life has left its traces; without them the checks of the
    // second could pass on a room that was never used.
    ASSERT_NE(room.MyTPM->TPState(), TransportMachine::StateOfTP::Closed);
    ASSERT_GT(room.TotalKilledEnemyNum + room.LootBoxNum, 5);
    ASSERT_EQ(crate.BreakState(), BreakAbleGizmos::StateOfBreak::Destroyed);

    Play(row);
    // Has to be the same object again, or nothing below would say anything about reuse.
    ASSERT_TRUE(std::ranges::count(Generator().NormalRooms(), &room));
    EXPECT_EQ(room.TotalKilledEnemyNum + room.LootBoxNum, 0);
    EXPECT_FALSE(room.IsCleared() || room.HasBeenExplored);
    EXPECT_EQ(room.MyTPM->TPState(), TransportMachine::StateOfTP::Closed);
    // Links kept from the first life could leave fewer than two empty slots.
    EXPECT_EQ(std::ranges::count(room.LinkedDungRoomArray, nullptr), 2);
    EXPECT_NEAR(room.NeedSortRenderObjList.Count(), pieces, 2); // upper and lower doors count
    for (const auto& door : room.Doors) EXPECT_FALSE(door && door->IsOpened());
    EXPECT_EQ(crate.BreakState(), BreakAbleGizmos::StateOfBreak::Intact);

    // In the second run the room may lie further along, so the rooms before it are cleared and
    // passed.
    while (&Room() != &room) {
        Room().ClearThisRoom();
        GoOn();
    }
    WaitForEnemies();
    WinTheFight();
    GoOn();
}

} // namespace
