/*
 * Plays the ways into the dungeon and home, and compares what is told, and in which order, with
 * what should be. The small Dungeon and the handlers connected in SetUp write to one list, which
 * Told empties, so that each check sees just what came since the one before. The tests advance the
 * game in short steps to look at the moments between two waits.
 */
#include "game/flow/level/main_level_scene.h"

#include "actors/player/player.h"
#include "engine/base/log.h"
#include "engine/drawing/sprite_renderer.h"
#include "foundation/persistence/archive.h"
#include "game/flow/level/level_dungeon.h"
#include "game/flow/level/round_recorder.h"
#include "game/flow/scenes/scene_curtain_ctrl.h"
#include "game/flow/testing/played_game.h"
#include "game/hall/born_place.h"
#include "game/hall/born_place_manager.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "ui/hud/battle/battle_info_show_mng.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

// One list for the dungeon's calls and the level's events, so that their order relative to each
// other is kept.
std::vector<std::string> s_told;

// Builds sub-levels in half a second, and tells what the level asks for.
struct Dungeon : Component, LevelDungeon {
    // From now on the level asks this dungeon for its sub-levels.
    void OnCreate() override { BecomeCurrent(); }
    ZoDirovu::DungeonLevel CurrentLevel() const override { return ZoDirovu::DungeonLevel::Desert; }
    void Reset() override { s_told.push_back("new levels"); }
    Task<> Create() override {
        s_told.push_back("build");
        const bool fails = isBroken; // the scene may be gone after the wait
        co_await Seconds(0.5);
        if (fails) throw std::runtime_error("no room fits");
    }
    void StageOnStartingRoom() override { s_told.push_back("stage"); }

    bool isBroken = false;
};

struct Run : testing::Test {
    PlayedGame game;
    Dungeon* dungeon = nullptr;
    MainLevelScene* level = nullptr;

    void SetUp() override {
        game.EnterMainLevel();
        game.Run(2);
        dungeon = &game.Add<Dungeon>();
        level = MainLevelScene::Instance();

        const auto tell = [this](const char* name, Signal<>& event) {
            event.Connect(level, [name] { s_told.push_back(name); });
        };
        tell("OnEnterSubLevel", MainLevelScene::OnEnterSubLevel);
        tell("OnEnterDungeon", MainLevelScene::OnEnterDungeon);
        tell("OnEnteredDungeon", MainLevelScene::OnEnteredDungeon);
        tell("OnEnterBornPlace", MainLevelScene::OnEnterBornPlace);
        tell("OnEnteredBornPlace", MainLevelScene::OnEnteredBornPlace);
        MainLevelScene::OnLeaveDungeon.Connect(
            level, [](LeaveDungeonReason) { s_told.push_back("OnLeaveDungeon"); });
        // The list outlives a single test, and entering the level may have told something already;
        // each test has to start with it empty.
        s_told.clear();
    }
    std::vector<std::string> Told() { return std::exchange(s_told, {}); }
};

} // namespace

TEST_F(Run, LeadsIntoTheDungeonAndHome) {
    using enum MainLevelScene::GameTotalState;
    level->LaunchRocketToStartLevel();
    // The launch runs up to its first wait within the call, so state and curtain have changed
    // before any time passes.
    EXPECT_EQ(level->GameState(), Generating);
    EXPECT_TRUE(game.world.FindObject("BottomCurtain"));
    // Building takes 0.5 seconds, so it is over after 0.6.
    game.Run(0.6);
    EXPECT_EQ(level->GameState(), Ongoing);
    EXPECT_EQ(level->GamePart(), PartOfGame::InDungeon);
    // The starting room is staged twice, once before the entry is told and once after it.
    EXPECT_THAT(Told(),
                ElementsAre("OnEnterSubLevel", "build", "stage", "OnEnterDungeon", "stage"));
    EXPECT_FALSE(game.world.FindObject("Furniture"));

    // Whoever comes too late is not told of this entry.
    MainLevelScene::OnEnteredDungeon.Connect(level, [] { ADD_FAILURE(); });
    // OnEnteredDungeon must come although game time stands still, so the wait before it can't
    // count game time.
    MainLevelScene::ChangeTimeScale(0.0f);
    game.Run(2.5);
    MainLevelScene::ChangeTimeScale(1.0f);
    EXPECT_THAT(Told(), ElementsAre("OnEnteredDungeon"));

    const auto& archive = SaveManager::Instance().PersistentSave();
    EXPECT_FALSE(archive.IsWriting());
    level->BackToBornPlace(LeaveDungeonReason::Manually);
    // Nothing was being written just before, so it is the way home that saves.
    EXPECT_TRUE(archive.IsWriting());
    // All four are told within the call, while the curtain still covers the change of place; the
    // curtain goes during the run below.
    EXPECT_THAT(Told(), ElementsAre("OnLeaveDungeon", "new levels", "OnEnterBornPlace",
                                    "OnEnteredBornPlace"));
    EXPECT_EQ(level->GamePart(), PartOfGame::AtBornPlace);
    EXPECT_TRUE(game.world.FindObject("BottomCurtain"));
    game.Run(2);
    EXPECT_FALSE(game.world.FindObject("BottomCurtain"));
    EXPECT_TRUE(game.world.FindObject("Furniture"));
}

TEST_F(Run, BeginsWithWhoeverStandsOnThePad) {
    auto& hall = *BornPlaceManager::BornPlaceMIns()->TheBornPlace();
    const auto& cabin = *hall.Object().Child("Pad/Cabin")->Find<SpriteRenderer>();
    EXPECT_FALSE(cabin.Picture());

    hall.LaunchRocketAndEnterDungeon();
    // Half a second is enough for the pad to take the player in, but the dungeon has not been
    // entered yet. He must not act in between.
    game.Run(0.5);
    EXPECT_TRUE(cabin.Picture());
    EXPECT_FALSE(Player::Current()->IsFreeToAct());
    EXPECT_FALSE(BattleInfoShowMng::Instance()->IfOpenWeaponRotHUD());
    game.Run(5);
    EXPECT_THAT(Told(), testing::Contains("OnEnterDungeon"));

    level->BackToBornPlace(LeaveDungeonReason::Manually);
    game.Run(2);
    EXPECT_FALSE(cabin.Picture());
    // Bans on acting are counted, so one that the launch failed to lift would still hold him here.
    EXPECT_TRUE(Player::Current()->IsFreeToAct());
}

TEST_F(Run, EndsOnceWhateverIsToldOfIt) {
    level->LaunchRocketToStartLevel();
    game.Run(0.6);
    MainLevelScene::OnFinalBossDefeated.Raise();
    // The boss's defeat has already ended the record as won. Going home ends the run again, and
    // must not turn it into a lost one.
    level->BackToBornPlace(LeaveDungeonReason::Manually);
    EXPECT_TRUE(level->CurrentRoundInformation()->IsClearedGame());

    level->LaunchRocketToStartLevel();
    level->LaunchRocketToStartLevel(); // both are on their way already
    level->MoveToNextSubLevel();
    // A second launch or a move that got through would have raised this to 2, or added a third
    // record below.
    EXPECT_EQ(level->CurrentRoundInformation()->SubLevelNum(), 1);
    EXPECT_EQ(level->RoundRecorders().size(), 2u);
}

TEST_F(Run, EndsAtHomeWhenNoLevelCanBeBuilt) {
    dungeon->isBroken = true;
    level->LaunchRocketToStartLevel();
    // Create throws after its half second. The remaining time is for the way home and for the
    // curtain to go.
    game.Run(3);
    EXPECT_EQ(level->GamePart(), PartOfGame::AtBornPlace);
    EXPECT_FALSE(game.world.FindObject("BottomCurtain"));
    EXPECT_TRUE(Player::Current()->IsFreeToAct());
    // Leaving is told although the dungeon was never entered: there is no "stage" and no
    // OnEnterDungeon before it.
    EXPECT_THAT(Told(), ElementsAre("OnEnterSubLevel", "build", "OnLeaveDungeon", "new levels",
                                    "OnEnterBornPlace", "OnEnteredBornPlace"));
    EXPECT_EQ(Log::ErrorCount(), 1);
    // The one error was expected and is taken out of the log again.
    Log::Clear();
}

TEST_F(Run, IsForgottenWhenAnotherSceneTakesOver) {
    level->LaunchRocketToStartLevel();
    // This ends in the middle of the half second of building, so the scene is replaced while the
    // level waits for Create. The four seconds after it would show any step that still went on.
    game.Run(0.2);
    game.world.LoadScene(0);
    game.Run(4);
    EXPECT_THAT(Told(), ElementsAre("OnEnterSubLevel", "build"));
}

TEST_F(Run, EndsWithAShowWhenThePlayerDies) {
    SceneCurtainCtrl::OnBeginPlayerDeathShow.Connect(level, [] { s_told.push_back("begin"); });
    SceneCurtainCtrl::OnFinishedPlayerDeathShow.Connect(level, [] { s_told.push_back("finish"); });
    Player::Current()->Death();
    EXPECT_THAT(Told(), ElementsAre("OnLeaveDungeon", "begin"));
    game.Run(0.3);
    Player::OnDied.Raise(*Player::Current()); // begins anew
    EXPECT_TRUE(level->MainCamControl().Object().Child("Curtain")->Active()) << "the world darkens";
    game.Run(2);
    // The second death starts the show again, but leaving is not told anew. Counted from that
    // death, the finish comes after more than 2 seconds and within about 3.
    EXPECT_THAT(Told(), ElementsAre("begin"));
    EXPECT_TRUE(game.RunUntil([] { return !s_told.empty(); }, 1));
    EXPECT_THAT(Told(), ElementsAre("finish"));
    // The word stays for more than 2.4 seconds after the finish, and nothing is told meanwhile;
    // the arrival at home follows within the next half second.
    game.Run(2.4);
    EXPECT_TRUE(game.world.FindObject("PDeathWord"));
    EXPECT_THAT(Told(), ElementsAre());
    game.Run(0.5);
    EXPECT_THAT(Told(), testing::Contains("OnEnteredBornPlace"));
    EXPECT_FALSE(game.world.FindObject("PDeathWord"));
    game.Run(2);
    // What the show has spawned must be back in the pool by now.
    EXPECT_THAT(MainLevelScene::EffectPool().Spawned(), testing::IsEmpty());
}

TEST_F(Run, StaysBehindTheCurtainThoughADoorWasJustPassed) {
    using enum SceneCurtainCtrl::TypeForUse;
    const auto& ui = CameraManager::Instance()->UI2dCamera();
    level->FadeCurtainCover(PassRoomDoor);
    game.Run(0.6);
    EXPECT_FALSE(ui.Enabled());
    EXPECT_TRUE(game.world.FindObject("BottomCurtain"));
    level->FadeCurtainRemove(PassRoomDoor);
    // The camera is back at once, while the curtain itself takes time to fade.
    EXPECT_TRUE(ui.Enabled());
    game.Run(0.3);
    // This comes while the door's curtain is still fading. The end of that fade must not take away
    // the curtain asked for here.
    level->ToggleGenerationCurtain(true);
    game.Run(0.3);
    EXPECT_TRUE(game.world.FindObject("BottomCurtain"));
}

TEST_F(Run, IsInTheDarkAtTheNextDoorToo) {
    using enum SceneCurtainCtrl::TypeForUse;
    level->FadeCurtainRemove(PassRoomDoor);
    // The fade is still under way when the next cover is asked for; the later request has to win.
    game.Run(0.2);
    level->FadeCurtainCover(PassRoomDoor); // the player has turned back at once
    game.Run(0.6);
    EXPECT_TRUE(level->SceneCurtainController().HidesAll());
}
