/*
 * Plays the game through from home three times in one world: a won run over seven sub-levels, a
 * run lost to death and a run left through the pause menu. Each later run starts from what the one
 * before left behind, so the order counts, and the checks after each return look for leftovers
 * such as rooms, enemies and widgets. PlaySubLevel drives one sub-level by asking for the current
 * room anew on each pass.
 */
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "dungeon/rooms/cabins.h"
#include "dungeon/testing/played_run.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/drawing/sprite_renderer.h"
#include "game/flow/level/round_recorder.h"
#include "game/stage/camera_manager.h"
#include "ui/screens/reward_window.h"

#include <gtest/gtest.h>

namespace {

struct WholeRun : PlayedRun, testing::Test {
    using PlayedRun::Run;

    static const engine::Camera& Camera() { return CameraManager::Instance()->MainCamera(); }

    void PlaySubLevel() {
        Mecha().MakeMeInvincible();
        // Nothing in the loop assigns start, so it ends only when the reference itself turns
        // empty, once the sub-level's first room is gone.
        for (const engine::SpawnRef start = &Room(); start;) {
            if (auto* bossRoom = Room().As<BasicBossRoom>()) {
                DefeatTheBoss(*bossRoom);
                EXPECT_TRUE(bossRoom->CabinToNextLv->BaseSprite()->Picture()) << "it can't be seen";
            } else {
                WinTheFight();
            }
            GoOn();
        }
    }
};

TEST_F(WholeRun, LeadsThroughSevenSubLevelsAndHomeAndOutAgain) {
    Leave();
    // Read before the launch, to be compared after the round.
    const engine::Grading* lightAtHome = Camera().Grading();
    Launch();

    std::set<const engine::Grading*> lights;
    for (int subLevel = 0; subLevel < 7; subLevel++) {
        SCOPED_TRACE(subLevel);
        Run(3);
        // An assertion, because PlaySubLevel takes whatever room it finds as the start of the
        // sub-level.
        ASSERT_EQ(&Room(), Generator().InitialRoom());
        EXPECT_TRUE(Mecha().IsFreeToAct());
        EXPECT_EQ(Camera().Size(), 7.5f);
        lights.insert(Camera().Grading());
        PlaySubLevel();
    }
    // The set drops duplicates: seven sub-levels share three gradings.
    EXPECT_EQ(lights.size(), 3u);

    EXPECT_EQ(Kelvane::Window::Current(), &Kelvane::Window::Get<RewardWindow>());
    const auto& round = *Level().CurrentRoundInformation();
    EXPECT_TRUE(round.IsClearedGame());
    EXPECT_TRUE(Kelvane::Window::Current()->Object().Child("Victory")->Active());
    EXPECT_EQ(round.RoundReward()->dizedevEmbleReward, 80);
    WaitAtHome();
    EXPECT_EQ(Camera().Size(), 5.625f);
    EXPECT_EQ(Camera().Grading(), lightAtHome);

    Kelvane::Window::Current()->Leave();
    Launch();
    GoOn();
    WaitForEnemies();
    Mecha().Death();
    WaitAtHome();
    EXPECT_TRUE(Mecha().IsAlive());
    EXPECT_FALSE(world.FindFirst<DungeonRoom>() || world.FindFirst<Enemy>());
    EXPECT_FALSE(world.FindObject("CurrencyInfoWidget")) << "the lost battle's widgets stayed";
    EXPECT_FALSE(Kelvane::Window::Current()->Object().Child("Victory")->Active());

    Kelvane::Window::Current()->Leave();
    Launch();
    GoOn();
    WaitForEnemies();
    // Each button is looked up only after the tap before it has had half a second, so one that
    // appears late is still found.
    for (const char* button : {"PasueFunctionWidget", "BackToBornPlaceBtn", "ConfirmBtn"}) {
        Tap(On<engine::Element>(button));
        Run(0.5);
    }
    WaitAtHome();
    EXPECT_TRUE(Mecha().IsFreeToAct());
    EXPECT_TRUE(world.FindObject("DizedevEmblemInfoWidget"));
    EXPECT_FALSE(world.FindFirst<DungeonRoom>() || world.FindFirst<Enemy>());
}

} // namespace
