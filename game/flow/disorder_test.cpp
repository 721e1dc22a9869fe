/*
 * Plays the game with random touches, level events, scene changes and uneven frames, then demands
 * that one ordinary launch and return brings everything back to normal. Disorder draws each choice
 * through Below, and Play mixes input, happenings and frames for 300 rounds. The test does this
 * for four seeds and looks at the level, cameras, curtain, furniture and music at the end.
 */
#include "actors/player/player.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/localization/localization.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/testing/played_game.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// A player without sense, on a device that stutters, in a game where everything may happen at any
// time.
struct Disorder : PlayedGame {
    using Level = MainLevelScene;
    using Door = SceneCurtainCtrl::TypeForUse;

    // From 0 to end - 1, so a size can be passed to get a valid index.
    int Below(int end) { return Draws().IntBelow(0, end); }

    void Touch() {
        input.PressFinger(Below(3), {float(Below(1920)), float(Below(1080))});
        // The finger to lift is drawn anew and may be one that was not pressed.
        if (Below(2)) input.LiftFinger(Below(3));
        input.SetButton("Pad A", Below(2));
    }

    void HappensInLevel(Level& level) {
        // These need a living level and are called in any order, so a curtain may be removed that
        // was not there, or a time scale restored that was not changed.
        static const std::function<void(Level&)> happenings[] = {
            [](Level& l) { l.LaunchRocketToStartLevel(); },
            [](Level& l) { l.BackToBornPlace(LeaveDungeonReason::Manually); },
            [](Level&) {
                // There may be no player yet, as the level creates it a frame after its first one.
                if (Player::Current()) Player::Current()->Death();
            },
            [](Level& l) { l.ChangeTimeScale(&l, 0.5f, ETypeOfTimeChange::BulletTime); },
            [](Level& l) { l.RestoreTimeScale(&l, 0, ETypeOfTimeChange::BulletTime); },
            [](Level& l) { l.FadeCurtainCover(Door::PassRoomDoor); },
            [](Level& l) { l.FadeCurtainRemove(Door::PlayerDeath); },
            [](Level& l) { l.TransportPlayerToARoomPos(nullptr, {1, 2}, true); },
            [](Level& l) { l.MainCamControl().MoveToAssignedPos({3, 0}, 1); },
        };
        happenings[Below(std::size(happenings))](level);
    }

    void HappensAnywhere() {
        using Music = AudioManager;
        // Cases 0 to 4 have one chance in eight each, and the music gets the remaining three.
        switch (Below(8)) {
        case 0:
            return world.LoadScene(Below(3));
        case 1:
            // Gives 0, 0.5 or 1, so the game may also stand still.
            return Level::ChangeTimeScale(float(Below(3)) / 2);
        case 2:
            return world.Get<Localization>().Select(Below(2) ? "en" : "ja");
        case 3:
            return world.SetLocalTime(Below(1'000'000'000));
        case 4:
            // One frame of five seconds, against the 1/60 or 1/30 of Play.
            return world.Frame(5);
        default:
            return Music::Instance()->PlayAssignedBGM(Music::TypeOfBGM(Below(9)),
                                                      Music::TypeOfBGMLinkUp(Below(2)));
        }
    }

    void Play() {
        for (int i = 0; i < 300; i++) {
            Touch();
            // Asked anew in each round, since HappensAnywhere may have loaded a scene without a
            // level.
            if (Level::Instance() && Below(3) == 0) HappensInLevel(*Level::Instance());
            if (Below(8) == 0) HappensAnywhere();
            // From 0 to 19 frames, so several touches can fall into the same frame.
            for (int frames = Below(20); frames > 0; frames--)
                world.Frame(1 / (Below(2) ? 60.0f : 30.0f));
        }
    }
};

} // namespace

TEST(Game, FindsHomeOutOfAnyDisorder) {
    for (uint64_t seed = 1; seed <= 4; seed++) {
        // Names the seed in a failure, so that the run can be told from the others.
        SCOPED_TRACE(seed);
        Disorder game;
        SeedChance(seed);
        game.Play();
        game.world.LoadScene(2);
        // Play may have left the scale at 0 or 0.5.
        MainLevelScene::ChangeTimeScale(1.0f);
        game.Run(1);

        auto& level = *MainLevelScene::Instance();
        // A whole trip out and back, so that the checks see what coming home restores and not just
        // a freshly loaded scene.
        level.LaunchRocketToStartLevel();
        game.Run(1);
        level.BackToBornPlace(LeaveDungeonReason::Manually);
        game.Run(3);
        EXPECT_TRUE(level.IsOngoing());
        EXPECT_FALSE(game.world.FindObject("BottomCurtain"));
        EXPECT_TRUE(CameraManager::Instance()->UI2dCamera().Enabled());
        EXPECT_TRUE(level.MainCamControl().CanFollowPlayer());
        EXPECT_TRUE(game.world.FindObject("Furniture"));
        EXPECT_EQ(AudioManager::Instance()->CurBGMType(), AudioManager::TypeOfBGM::BornPlace);
        // The many changes of music must not have left a pile of spawned players.
        EXPECT_LE(AudioManager::Instance()->BGMPool().Spawned().size(), 2u);
    }
}
