/*
 * Plays the quests of the under-rooms from the way down to the way back up. A test generates a run
 * with one chosen under-room, climbs down, accepts, and then fights, waits or dies. Most finish in
 * a shared check that the quest ended once, with the right outcome, and lets the player go. A
 * passive ability lent on entering serves as the counter: it would run out too early if the end
 * were counted twice.
 */
#include "abilities/passive_ability.h"
#include "dungeon/actions/enemy_wave.h"
#include "dungeon/testing/played_run.h"
#include "dungeon/under_rooms/quests.h"
#include "enemies/regular/loot_box_thief.h"
#include "engine/testing/authored.h"
#include "game/flow/currency/currency_manager.h"
#include "npc/dialogue/testing/played_talk.h"
#include "ui/hud/battle/quest_gauges.h"
#include "ui/map/little_map_manager.h"
#include "world/interactive/loot_boxes.h"
#include "world/transport/under_room_portal.h"

#include <gtest/gtest.h>

namespace {

using enum UnderRoom::StateOfQuest;
using ZoDirovu::CurrencyType;

struct Quests : PlayedRun, testing::Test {
    using PlayedRun::Run;

    // Lent for two rooms.
    engine::SpawnRef<BasicPassiveAbility> lent;

    Quests() { Mecha().MakeMeInvincible(); }

    // Starts a new run whose only listed under-room is the named one. Rooms from an earlier call
    // should not be used after it.
    template <class T> T& Generate(const std::string& name) {
        DungeonConfigRecord row = Row(DungeonLevel::Cyberspace, 1);
        row.battleUnderRoomRefs = {Asset("Rooms/Cyber/" + name)};
        Play(row);
        return *Generator().UnderRooms().at(0)->As<T>();
    }
    void ClimbDown() {
        WalkDown();
        WaitUntil([] { return Room().As<UnderRoom>(); }, "came down");
    }
    template <class T> T& Enter(const std::string& name) {
        T& room = Generate<T>(name);
        ClimbDown();
        // Lent after the way down, so that nothing before the quest uses up one of its two rooms.
        lent = &AnyPassive().InstallOn(Mecha());
        Generator().RecordNewPAbFromUnderRoom(*lent, 2, 1);
        return room;
    }
    void Accept() {
        Order("accept");
        WaitUntil([] { return Room().As<UnderRoom>()->QuestState == OnGoing; }, "began");
    }

    static BasicPassiveAbility& AnyPassive() {
        for (auto* asset : engine::Catalogue::Get().WithLabels<engine::Template>({"AbilityGroup"}))
            if (auto* passive = asset->Root().Find<BasicPassiveAbility>()) return *passive;
        throw std::runtime_error("there is no passive ability");
    }
    static int AmountIn(const RoomLootBox& box) {
        return std::get<CurrencyLootData>(box.LootData()).Number;
    }
    template <class T> bool Shows() {
        // A gauge that was never made and one that is asleep both count as not shown.
        const T* gauge = world.FindFirst<T>();
        return gauge && gauge->Object().Active();
    }

    // The passive is lent for two rooms. The end of the quest takes one, so it is still there at
    // first, and the single reduction here takes the other. Ended twice, it would be gone too
    // early; not counted at all, it would outlast the reduction.
    void ExpectEndedOnceAndLetsThePlayerOut(UnderRoom& room, UnderRoom::StateOfQuest outcome) {
        EXPECT_EQ(room.QuestState, outcome);
        EXPECT_TRUE(lent);
        Generator().ReduceURoomPAbRemainTimes();
        EXPECT_FALSE(lent);

        EXPECT_TRUE(room.CheckRoomIfCleared());
        EXPECT_TRUE(Mecha().IsFreeToAct() && LittleMapManager::CanShowLMap());
        EXPECT_TRUE(world.FindObject("MiniMapWidget"));
        GoOn();
        EXPECT_EQ(&Room(), room.UpperRoom());
        EXPECT_FALSE(Shows<TimerUI>() || Shows<ProcessBarUI>());
    }
};

TEST_F(Quests, TheKennelHoldsThePlayerUntilItsPackIsBeatenInEachLife) {
    // The second round starts a new run, which shows that nothing of the first one is left over.
    for (int life = 0; life < 2; life++) {
        auto& room = Enter<UR_Doghouse>("Doghouse");
        Run(2);
        EXPECT_TRUE(room.CheckRoomIfCleared() && room.URPortal->IsOpened());
        EXPECT_FALSE(room.IconChanged());
        Accept();
        EXPECT_FALSE(room.URPortal->IsOpened() || LittleMapManager::CanShowLMap());
        WaitForEnemies();
        EXPECT_EQ(room.CurRoomAliveEnemyList.Count(), 6);

        WinTheFight();
        Run(0.7);
        // The loot comes between 0.7 and 0.9 seconds after the fight.
        EXPECT_TRUE(Lying<CurrencyLootBox>().empty());
        Run(0.2);
        EXPECT_EQ(Lying<CurrencyLootBox>().size(), 1u);
        // Starting a finished quest again must change nothing; the check below would see a new
        // state.
        room.StartRoomQuest();
        ExpectEndedOnceAndLetsThePlayerOut(room, Completed);
    }
}

TEST_F(Quests, TheCagesAreWonByLastingOrByBeatingThemAll) {
    for (const bool byLasting : {true, false}) {
        auto& room = Enter<UR_QuartetCage>("QuartetCage");
        Accept();
        WaitForEnemies();
        EXPECT_TRUE(Shows<ProcessBarUI>());
        if (byLasting) {
            // Jumps close to the end: at 29.9 the four enemies still stand, and at 30.05 the time
            // has been lasted out.
            room.PassedTime = 29.5f;
            Run(0.4);
            EXPECT_EQ(room.CurRoomAliveEnemyList.Count(), 4);
            Run(0.15);
        } else
            WinTheFight();
        Run(1.3);
        EXPECT_TRUE(Lying<CurrencyLootBox>().empty());
        Run(1.5);
        EXPECT_EQ(Lying<CurrencyLootBox>().size(), 3u);
        ExpectEndedOnceAndLetsThePlayerOut(room, Completed);
    }
}

TEST_F(Quests, TimeIsMoneyPaysWhatIsLeft) {
    // The first run is there only to clear seven rooms. Their count carries over into the next run
    // and raises the stakes: 90 in the box instead of the 60 that the tests without it find.
    Generate<UnderRoom>("TimeIsMoney");
    for (int cleared = 0; cleared < 7; cleared++) Generator().HandleOnClearedRoom(Room());
    auto& room = Enter<UR_TimeIsMoney>("TimeIsMoney");
    EXPECT_EQ(AmountIn(*room.MoneyBox()), 90);
    EXPECT_EQ(room.TimerTargetTime, 18);
    Accept();
    WaitUntil([&] { return room.PassedTime > 10.1f; }, "counted down");
    // The box stays locked until the fight is won.
    EXPECT_FALSE(room.MoneyBox()->CanInteract());
    WinTheFight();
    Run(1);
    EXPECT_TRUE(Shows<TimerUI>());

    StepUpAndUse(*room.MoneyBox());
    Run(2);
    // The numbers fit a loss of 5 a second, 90 over 18 seconds: a little more than 10.1 seconds
    // cost a little more than 50.5, and 39 whole ones are left.
    EXPECT_EQ(SecretData(), 39);
    EXPECT_FALSE(Shows<TimerUI>());
    ExpectEndedOnceAndLetsThePlayerOut(room, Completed);
}

TEST_F(Quests, TimeIsMoneyWonBeforeItsCountdownStaysWon) {
    auto& room = Enter<UR_TimeIsMoney>("TimeIsMoney");
    Accept();
    WinTheFight();
    // Longer than the 15.7 seconds that lose the quest in the next test, so a countdown that still
    // ran would show. The full 60 are left.
    Run(16);
    ASSERT_TRUE(room.MoneyBox());
    EXPECT_EQ(AmountIn(*room.MoneyBox()), 60);
    ExpectEndedOnceAndLetsThePlayerOut(room, Completed);
}

TEST_F(Quests, TimeIsMoneyIsLostWhenTheTimeIsUp) {
    auto& room = Enter<UR_TimeIsMoney>("TimeIsMoney");
    Accept();
    Run(15.7);
    EXPECT_FALSE(room.MoneyBox());
    EXPECT_EQ(room.RemainSMNum, 0);
    EXPECT_EQ(Lying<CurrencyLootBox>().size(), 1u); // that of any cleared room
    // A lost quest clears the room all the same, so the player is let out.
    ExpectEndedOnceAndLetsThePlayerOut(room, Failed);
}

TEST_F(Quests, TheThiefTakesWhatHeCanAndTheRestOpensWhenHeFallsLast) {
    auto& room = Enter<UR_LootBoxFight01>("LootBoxFight");
    Accept();
    Run(3);
    ASSERT_TRUE(room.MyThief);
    EXPECT_FALSE(Mecha().IsFreeToAct());
    EXPECT_TRUE(Shows<ProcessBarUI>());
    EXPECT_EQ(room.UpperRoom()->LootBoxNum, 3);

    WaitUntil([&] { return room.FightLootBoxList.Count() == 2; }, "stole a box", 30);
    EXPECT_EQ(room.UpperRoom()->LootBoxNum, 2);
    WaitUntil(
        [&] {
            // The condition also does the fighting: each time it is asked, it kills the helpers
            // that have come since. The index counts from 0, so 1 is the second wave, and the one
            // enemy left is the thief.
            for (Enemy& enemy : room.CurRoomAliveEnemyList)
                if (&enemy != room.MyThief.Get()) enemy.Death();
            return room.CurEnemyWaveIndex() == 1 && !room.SpawnSpecWaveEActList[1]->IsSpawning() &&
                   room.CurRoomAliveEnemyList.Count() == 1;
        },
        "beat both waves");
    // While the thief lives the boxes stay shut, even with both waves beaten.
    EXPECT_FALSE(room.FightLootBoxList.First()->CanInteract());

    room.MyThief->Death();
    EXPECT_EQ(room.FightLootBoxList.Count(), 2);
    for (RoomLootBox& box : room.FightLootBoxList) EXPECT_TRUE(box.CanInteract());
    ExpectEndedOnceAndLetsThePlayerOut(room, Completed);
}

TEST_F(Quests, AThiefWhoGetsEverythingLeavesAndTheQuestEndsWithHisHelpers) {
    auto& room = Enter<UR_LootBoxFight01>("LootBoxFight");
    Accept();
    WaitUntil([&] { return room.FightLootBoxList.IsEmpty() && !room.MyThief; }, "left", 60);
    // The thief's leaving is not enough, as his helpers are still to be beaten.
    EXPECT_EQ(room.QuestState, OnGoing);
    room.KillAllAliveEnemy();
    ExpectEndedOnceAndLetsThePlayerOut(room, Completed);
}

TEST_F(Quests, WithoutAThiefThePlayerActsAgainAndTheWavesCome) {
    auto& room = Enter<UR_LootBoxFight01>("LootBoxFight");
    // Set before the quest is accepted, so that the act spawns somebody who is no thief. The
    // player, who is held while a thief makes his entrance, must then be let go without one.
    room.SpawnThiefAct->BaseWaveEnemyInfoList[0].EnemyID = 1401;
    Accept();
    Run(3.6);
    EXPECT_TRUE(Mecha().IsFreeToAct());
    WinTheFight();
    EXPECT_GE(room.TotalKilledEnemyNum, 9);
    ExpectEndedOnceAndLetsThePlayerOut(room, Completed);
}

TEST_F(Quests, TheTesterTakesANoAndLeavesOnAYes) {
    auto& room = Enter<UR_Doghouse>("Doghouse");
    PlayedTalk talk{*this};
    Order("talk");
    Run(0.5);
    // The numbers choose the answers in the talk: 0 declines, while 1 and then 2 accept.
    talk.Play({0});
    EXPECT_NE(room.QuestState, OnGoing);

    Order("talk");
    Run(0.5);
    talk.Play({1, 2});
    Run(3);
    EXPECT_EQ(room.QuestState, OnGoing);
    EXPECT_FALSE(room.IsCleared() || world.FindObject("Tester"));
    EXPECT_TRUE(Mecha().IsFreeToAct());
}

TEST_F(Quests, WhoIsBeingCarriedAwayStartsNoTalk) {
    auto& room = Enter<UR_Doghouse>("Doghouse");
    // Puts the player within reach of the tester, so that the button would start a talk if nothing
    // prevented it.
    Mecha().AssignNewPosition(world.FindObject("Tester")->Position() - engine::Vec3{0, 0.6f});
    Run(0.2);
    Level().StartTranspotToTPM(*room.UpperRoom()->MyTPM);
    Mecha().InteractAction(); // its button knows no ban
    Run(1.5);
    EXPECT_EQ(&Room(), room.UpperRoom());
    EXPECT_FALSE(DialogManager::IsInDialog());
    EXPECT_TRUE(LittleMapManager::CanShowLMap());
}

TEST_F(Quests, AQuestEndsInNeitherWayWhenTheRunIsLost) {
    auto& room = Enter<UR_QuartetCage>("QuartetCage");
    Accept();
    WaitForEnemies();
    // Half a second before the time is lasted out. The second that runs after the death would win
    // the quest if its clock still counted.
    room.PassedTime = 29.5f;
    Mecha().Death();
    Run(1);
    // Beating the enemies, stopping the spawning and completing the quest directly are tried in
    // turn, and none may end it after the death.
    room.KillAllAliveEnemy();
    room.SuspendSpawningEnemy();
    room.RoomQuestComplete();
    EXPECT_EQ(room.QuestState, OnGoing);
    WaitAtHome();
    EXPECT_FALSE(Shows<ProcessBarUI>());
    EXPECT_TRUE(Lying<RoomLootBox>().empty());
}

TEST_F(Quests, ARoomThatBeginsClearedIsDoneAtOnceAndLendsPassives) {
    auto& room = Generate<UnderRoom>("Doghouse");
    auto& gift = Add<RAct_AddPAbToPlayer>();
    // The empty entry must be skipped, which is why one installed passive is expected below.
    gift.PAbPrefabListToBeAdded = {nullptr, &AnyPassive()};
    gift.RoomNumBeforeRemovePAb = 2;
    engine::Authored<std::vector<engine::Ref<RAct_AddPAbToPlayer>>>(
        room, "AddPAbToPlayerRActList") = {&gift};
    // Set before the way down, since the room looks at it when the player comes in.
    room.IfClearedAtBegin = true;
    ClimbDown();
    EXPECT_EQ(room.QuestState, Completed);

    // There is one act, at index 0, so index 1 lends nothing and only the second call adds a
    // passive.
    room.AddSpecPAbToPlayer(1);
    room.AddSpecPAbToPlayer();
    ASSERT_EQ(gift.InstalledPAbList.size(), 1u);
    Generator().ReduceURoomPAbRemainTimes();
    EXPECT_TRUE(gift.InstalledPAbList[0]);
    Generator().ReduceURoomPAbRemainTimes();
    EXPECT_FALSE(gift.InstalledPAbList[0]);

    for (const auto type : {CurrencyType::SecrectData, CurrencyType::DIAMOND})
        CurrencyManager::SetCurrency(type, 30);
    EXPECT_TRUE(room.CheckIfHasEnoughCurrency(CurrencyType::SecrectData, 30));
    // Having exactly the price is enough, one less is not. Diamonds are refused here even with 30
    // in hand.
    EXPECT_FALSE(room.CheckIfHasEnoughCurrency(CurrencyType::SecrectData, 31));
    EXPECT_FALSE(room.CheckIfHasEnoughCurrency(CurrencyType::DIAMOND, 1));
}

TEST_F(Quests, ALentPassiveLastsForRoomsThatWereReallyCleared) {
    Enter<UnderRoom>("Doghouse");
    const auto rooms = Generator().NormalRooms(); // the first one has no under-room
    rooms[0]->ClearThisRoom();
    // Clearing the same room again does not count, so one of the two rooms is still left for the
    // passive.
    rooms[0]->ClearThisRoom();
    EXPECT_TRUE(lent);
    for (DungeonRoom* room : rooms) room->ClearThisRoom();
    EXPECT_FALSE(lent);
}

TEST_F(Quests, ARecordBringsBackAWonQuest) {
    auto& won = Enter<UR_LootBoxFight01>("LootBoxFight");
    Accept();
    Run(9);
    WinTheFight();
    // Taken before the next run is generated, which replaces the room it comes from.
    const auto record = won.ExtractMidway();

    auto& room = Generate<UR_LootBoxFight01>("LootBoxFight");
    // The record is applied before the player comes down, so the room has to show itself as won on
    // arrival, without boxes to fight for and without its tester.
    room.ResetMidway(record);
    room.RedoMidway(record);
    ClimbDown();
    EXPECT_EQ(room.QuestState, Completed);
    EXPECT_TRUE(room.IconChanged() && room.FightLootBoxList.IsEmpty());
    EXPECT_FALSE(world.FindObject("Tester") || world.FindObject("ShowBox"));
}

} // namespace
