/*
 * Plays missions in the range as a player would: enemies are killed, buttons tapped, the centre
 * opened and closed, and the game ended and begun again. A PlayedMissions object is one run of the
 * game. Where several follow one another, a temporary data folder carries the archive between
 * them, so the inner blocks that end a run are part of the test. Results are read from labels,
 * buttons, emblems, mission states and the structure of new enemies.
 */
#include "game/missions/mission_center_window.h"

#include "dungeon/boss_rooms/basic_boss_room.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/storage/files.h"
#include "engine/ui/label.h"
#include "game/missions/mission_data_thumbnail.h"
#include "game/missions/mission_slots.h"
#include "game/range/testing/played_range.h"
#include "ui/manager/pause_window.h"

#include <gmock/gmock.h>

using Kelvane::Window;
using testing::ElementsAre;

namespace {

constexpr int64_t k_anHour = 3600, k_aDay = 24 * k_anHour;
// The weekly hunt is renewed at the midnight before Monday, four days from here.
constexpr int64_t k_thursday = 1767225600; // the day on which every test begins, at midnight

// The range, at half past ten in the morning, where the mission centre can be opened as well.
struct PlayedMissions : PlayedRange {
    explicit PlayedMissions(int64_t day = k_thursday) {
        // This leaves 48630 seconds to midnight, or 13 hours, 30 minutes and 30 seconds. Thanks to
        // the odd half minute, a test can play for some seconds before the countdown drops to 29
        // minutes.
        world.SetLocalTime(day + 10 * k_anHour + 29 * 60 + 30);
    }

    static MissionCenterWindow& Centre() { return Window::Get<MissionCenterWindow>(); }
    static engine::SceneObject& Part(const std::string& path) {
        return *Centre().Object().Child("Frame/Slots/" + path);
    }
    static std::string TextOf(const std::string& path) {
        return Part(path).Find<engine::Label>()->Text();
    }
    // The reference is good until the slot renews its mission, which destroys this one; fetch it
    // again after that.
    static MissionBase& MissionOf(const char* slot) {
        return *Part(slot).Find<MissionSlot>()->Mission();
    }

    void Open() {
        Centre().Enter();
        Run(0.3);
    }
    void Close() {
        Centre().Leave();
        Run(0.3);
    }
    void Press(const std::string& slot) { Tap(*Part(slot + "/Btn").Find<engine::Button>()); }

    // A mite under that id, which is all that a hunt looks at.
    void Kill(uint32_t enemyId) {
        Enemy& enemy = NewEnemy();
        enemy.EnemyId = enemyId;
        Hit(enemy, 9999);
        Run(0.1);
    }
    Enemy& NewEnemy() {
        Enemy& mite = *Room().CallUp(1101, {-10, 3});
        Run(1.5);
        return mite;
    }
    // Read from an enemy made now, so it tells whether an enhancement is in force at this moment.
    int StructureOfANewEnemy() { return NewEnemy().StructValue(); }

    std::vector<std::string> ListedInThePauseWindow() {
        auto& pause = Window::Get<PauseWindow>();
        pause.Enter();
        std::vector<std::string> texts;
        // Inactive labels are left out, such as the tally of a challenge.
        for (auto* info : pause.Object().FindAllBelow<MissionDataThumbnail>())
            for (auto* label : info->Object().FindAllBelow<engine::Label>())
                if (label->Object().Active()) texts.push_back(label->Text());
        pause.Leave();
        return texts;
    }
};

} // namespace

TEST(Missions, AHuntWaitsForItsHunterPaysOnceAndIsRenewedAtMidnight) {
    engine::TemporaryDataFolder device;
    {
        PlayedMissions game;
        game.Open();
        EXPECT_EQ(game.TextOf("Daily/RemainingTime"), "0天13时30分");
        EXPECT_EQ(game.TextOf("Weekly/RemainingTime"), "3天13时30分");
        game.Close();

        // No hunt asks for this enemy, so both tallies have to stay at 0.
        game.Kill(1101);
        EXPECT_THAT(game.ListedInThePauseWindow(),
                    ElementsAre("日常", "击败蕉哥", "0 / 1", "周常", "击败审判者", "0 / 1"));
        game.Kill(3101);
        // A completed hunt leaves the list, though its reward is still due.
        EXPECT_THAT(game.ListedInThePauseWindow(), ElementsAre("周常", "击败审判者", "0 / 1"));
        game.Open();
        game.Close();
    }
    {
        // Two days on, the daily hunt is past its date but unpaid, so it must still be there.
        PlayedMissions game(k_thursday + 2 * k_aDay);
        // The hunt stopped counting when it was completed, so this kill must not make it 2 / 1.
        game.Kill(3101);
        game.Open();
        EXPECT_EQ(game.TextOf("Daily/Groove/KillCount"), "1 / 1");
        EXPECT_FALSE(game.Part("Weekly/Btn").Active());
        game.Press("Daily");
        // The second tap must not pay another 5.
        game.Press("Daily");
        EXPECT_EQ(game.Emblems(), 5);
        // Gives the write that follows the payment time to finish before the game ends.
        game.Run(0.3);
    }
    // The same day once more: the payment moved the date to the next midnight, so the slot still
    // shows the paid hunt.
    PlayedMissions game(k_thursday + 2 * k_aDay);
    game.Open();
    EXPECT_EQ(game.Emblems(), 5);
    EXPECT_FALSE(game.Part("Daily/Btn").Active());
    EXPECT_TRUE(game.Part("Daily/StatusIcon").Active());

    // Exactly the renewal date, which already counts as over, so a single frame is enough to renew
    // the hunt.
    game.world.SetLocalTime(k_thursday + 3 * k_aDay);
    game.Frames(1);
    EXPECT_EQ(game.TextOf("Daily/Groove/KillCount"), "0 / 1");
    EXPECT_FALSE(game.Part("Daily/StatusIcon").Active());
    EXPECT_EQ(game.MissionOf("Daily").CurrentState(), MissionState::Active);
}

TEST(Missions, AHuntIsKeptBesideItsBossAndIsOnAgainOnTheNextDayWithoutALookAtTheBoard) {
    engine::TemporaryDataFolder device;
    const auto setOutAndHunt = [](int day) {
        PlayedMissions game(k_thursday + day * k_aDay);
        // Raised by hand in place of entering a level; this is where a paid hunt whose period is
        // over is renewed while the centre stays closed.
        MainLevelScene::OnEnterSubLevel.Raise();
        game.Kill(3101);
        // Time for the write that completion starts, as no window is left here that would save it.
        game.Run(0.5);
    };
    // The emblems add up over the days: 5 after the first hunt, 10 after the second.
    for (const auto& [day, paid] : {std::pair(0, 5), {1, 10}}) {
        setOutAndHunt(day);
        // Another kill on the same day earns nothing, because the hunt comes back complete and
        // unpaid, and RenewIfPaid passes it over.
        setOutAndHunt(day);
        PlayedMissions game(k_thursday + day * k_aDay);
        game.Open();
        game.Press("Daily");
        EXPECT_EQ(game.Emblems(), paid);
        // The payment has to reach the archive before the next day begins, or the hunt would come
        // back unpaid and would not be renewed.
        game.Run(0.3);
    }
}

TEST(Missions, TheChallengeStrengthensEnemiesOnlyWhileItIsInForce) {
    engine::TemporaryDataFolder device;
    int plain = 0;
    {
        PlayedMissions game;
        game.Order("invincible");
        // Measured before the challenge is taken, as the yardstick for all that follows.
        plain = game.StructureOfANewEnemy();
        game.Open();
        game.Press("Challenge");
        game.Press("Challenge");
        EXPECT_EQ(game.TextOf("Challenge/Btn/Lab"), "放弃任务")
            << "a double tap is no change of mind";
        // After a pause, the same button does give the challenge up.
        game.Run(0.3);
        game.Press("Challenge");
        EXPECT_EQ(game.TextOf("Challenge/Btn/Lab"), "接受任务");
        EXPECT_EQ(game.StructureOfANewEnemy(), plain);
        // Taken again and left in force, so that the next game finds an active challenge in the
        // archive.
        game.Press("Challenge");
        game.Close();
    }
    PlayedMissions game(k_thursday + 7 * k_aDay);
    game.Order("invincible");
    // Restoring takes the challenge again and with it the enhancement, which adds half: 100 would
    // become 150.
    EXPECT_EQ(game.StructureOfANewEnemy(), plain * 3 / 2) << "nobody has looked yet";
    // The period is over, so the open window replaces the unfinished challenge, and the
    // enhancement goes with it.
    game.Open();
    EXPECT_EQ(game.TextOf("Challenge/Btn/Lab"), "接受任务");
    EXPECT_FALSE(game.Part("Challenge/ActivingFrameImg").Active());
    EXPECT_EQ(game.StructureOfANewEnemy(), plain);

    game.Press("Challenge");
    EXPECT_EQ(game.StructureOfANewEnemy(), plain * 3 / 2);
    MainLevelScene::OnFinalBossDefeated.Raise();
    EXPECT_EQ(game.TextOf("Challenge/Btn/Lab"), "领取奖励");
    game.Press("Challenge");
    EXPECT_EQ(game.Emblems(), 50);
    // A paid challenge has no button entry left until it is renewed.
    EXPECT_FALSE(game.Part("Challenge/Btn").Active());
    EXPECT_EQ(game.StructureOfANewEnemy(), plain);
}

TEST(Missions, AWonChallengeIsKeptWhenTheGameEndsBeforeTheWayHome) {
    engine::TemporaryDataFolder device;
    {
        PlayedMissions game;
        // Taken without opening the centre, so it cannot be leaving the window that saves the
        // victory.
        game.Part("Challenge").Find<MissionSlot>()->TakeMission();
        MainLevelScene::OnFinalBossDefeated.Raise();
        game.Run(0.5);
    }
    PlayedMissions game;
    game.Open();
    EXPECT_EQ(game.TextOf("Challenge/Btn/Lab"), "领取奖励");
}

TEST(Missions, AnEnhancementThatComesAfterItsMissionIsTakenOff) {
    PlayedMissions game;
    const int plain = game.StructureOfANewEnemy();
    auto& slot = *game.Part("Challenge").Find<MissionSlot>();
    slot.TakeMission();
    // Follows with no frame in between, so the enhancement can arrive when its mission is already
    // given up; ApplyEnhancement then has to take it off itself.
    slot.AbortMission();
    EXPECT_EQ(game.StructureOfANewEnemy(), plain);
}

// Bosses have deaths of their own.
TEST(Missions, AreCompletedByTheRealBosses) {
    PlayedMissions game;
    game.Order("invincible");
    game.Part("Challenge").Find<MissionSlot>()->TakeMission();
    for (const auto& [boss, slot] : {std::pair("boss 3101", "Daily"), {"boss 3401", "Weekly"}}) {
        // In the second round this also shows that the defeat of boss 3101 did not complete the
        // challenge.
        EXPECT_FALSE(game.MissionOf(slot).OwesReward() || game.MissionOf("Challenge").OwesReward());
        game.Order(boss);
        game.Run(3);
        auto& room = *game.Mecha().RelativeDungRoom()->As<BasicBossRoom>();
        // One blow need not be the end of a boss, so it is repeated until the room reports the
        // defeat, for 60 seconds at most.
        const auto isDefeated = [&] {
            room.CurMainBoss->Hurt({}, {.damage = 5000});
            return room.HasDefeatedBoss;
        };
        ASSERT_TRUE(game.RunUntil(isDefeated, 60));
        // Leaves the boss ten more seconds to finish dying before the hunt is checked.
        game.Run(10);
        EXPECT_TRUE(game.MissionOf(slot).OwesReward()) << slot;
    }
    // Boss 3401 is the last one, so its defeat completes the challenge along with the weekly hunt.
    EXPECT_TRUE(game.MissionOf("Challenge").OwesReward());
}
