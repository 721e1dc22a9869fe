/*
 * Plays the start of the game from the outside, with touches, keys and simulated time, and checks
 * scene names, texts, currency and logged errors. The games of one test share a data folder, so a
 * later game finds what an earlier one saved. Braces and loop bodies end one game before the next
 * begins. Tests that provoke an error check that exactly one was logged and then clear the log.
 */
#include "data/definitions/colours.h"
#include "data/options/gameplay_setting.h"
#include "data/tables/mecha_data.h"
#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "foundation/persistence/archive.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_settings.h"
#include "game/flow/testing/played_game.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/file.h>

using namespace engine;
using ZoDirovu::CurrencyType;
using ZoDirovu::GameManager;
using ZoDirovu::GameplaySetting;
using ZoDirovu::GameSettings;
using ZoDirovu::Data::MechaData;
namespace fs = std::filesystem;

namespace {

// A table whose loading throws at once; the last test expects both its type name and this text on
// the screen.
struct BrokenTable : Kelvane::Data::Data<BrokenTable> {
    Task<> InitializeAsyncImpl() override { throw std::runtime_error("row 7 has no name"); }
};

// Google Test builds a new fixture for each test, so every test begins with a folder of its own.
struct Start : testing::Test {
    TemporaryDataFolder data; // all games of a test are played on the same device
};

} // namespace

TEST_F(Start, AsksForConsentOnceAndPlaysOnlyWithIt) {
    {
        PlayedGame game;
        const auto& app = game.world.Get<Application>();
        EXPECT_EQ(app.FrameRateCap(), 60);
        EXPECT_TRUE(GameManager::IsScreenShake());
        game.TouchScreen(); // the advice lies above everything
        game.WaitForTitle();
        EXPECT_TRUE(game.PanelIsOpen());
        game.On<Kelvane::Panel>("PrivacyPolicyAgreementPanel").Leave();

        for (std::string_view page :
             {GameManager::privacyAgreementUrl, GameManager::userAgreementUrl})
            EXPECT_THAT(game.On<Label>("AgreementHint").Text(), testing::HasSubstr(page));

        // Without the tick a touch brings up only the message, and a second later the title must
        // still be there.
        game.TouchScreen();
        EXPECT_EQ(app.Message(), "请先阅读并同意游戏隐私协议和用户协议");
        game.Run(1);
        EXPECT_EQ(game.world.SceneName(), "GameTitle");

        int scenes = 0;
        game.world.OnSceneChanged.Connect([&](const std::string&) { scenes++; });
        game.Tap(game.On<Toggle>("AgreementToggle"));
        // Both fingers go down and up together, so two touches could try to start the game before
        // the scene changes.
        game.input.PressFinger(0, {960, 700});
        game.input.PressFinger(1, {1000, 700});
        game.Frames(1);
        game.input.LiftFinger(0);
        game.input.LiftFinger(1);
        game.Run(1);
        EXPECT_EQ(game.world.SceneName(), "MainLevel");
        // The two changes are to the loading scene and to the main level; a second start would
        // raise the count.
        EXPECT_EQ(scenes, 2);

        auto& setting = GameSettings::Get<GameplaySetting>();
        auto options = setting.Value();
        options.isBatterySaveMode = true;
        setting.SetValue(options);
        GameSettings::Save();
    }
    PlayedGame again;
    // Checked before the title is ready, because the saved setting is applied while the game
    // starts up.
    EXPECT_EQ(again.world.Get<Application>().FrameRateCap(), 30);
    again.WaitForTitle();
    // The consent of the first game was stored, so nobody is asked again.
    EXPECT_FALSE(again.PanelIsOpen());
    again.PressKey("Pad A"); // does what a finger would
    again.Run(0.5);
    EXPECT_EQ(again.world.SceneName(), "MainLevel");
}

TEST_F(Start, NeedsNoMoreThanAController) {
    PlayedGame game;
    const auto press = [&game](const char* button) {
        // A press is 0.3 s down and 0.3 s up, which gives the game frames in which to notice both.
        for (const bool isDown : {true, false}) {
            game.input.SetButton(button, isDown);
            game.Run(0.3);
        }
    };
    game.WaitForTitle();
    for (const char* button : {"Pad A", "Pad X", "Pad A"}) press(button); // agrees, ticks, starts
    game.Run(3);
    EXPECT_EQ(game.world.SceneName(), "MainLevel");
    press("Pad A"); // takes what the day gives
    EXPECT_FALSE(game.world.FindObject("ConfirmBtn"));
}

TEST_F(Start, LeadsToTheBornPlace) {
    PlayedGame game;
    game.EnterMainLevel();
    const auto& level = *MainLevelScene::Instance();
    EXPECT_TRUE(level.IsOngoing());
    EXPECT_EQ(level.GamePart(), PartOfGame::AtBornPlace);
    EXPECT_EQ(GameManager::CurrentScene(), ZoDirovu::GameScene::MainLevel);
    EXPECT_EQ(AudioManager::Instance()->CurBGMType(), AudioManager::TypeOfBGM::BornPlace);
    EXPECT_EQ(ZoDirovu::ColorDef::PAbDesCurLvColor(), "#FFD84A") << "the colours outlive the title";
    game.Run(2);
    // The lift takes 0.35 s and switches the curtain off at its end, so two seconds leave plenty
    // of room.
    EXPECT_FALSE(game.world.FindObject("BottomCurtain"));
}

TEST_F(Start, PaysForShowingUpOnceADay) {
    // The visits fall a minute after midnight, a minute before the next midnight, a minute into
    // the new day, and back at the first midnight. Two of them are paid with 300 each, so the
    // total goes 300, 300, 600, 600.
    static constexpr int64_t k_day = 24 * 60 * 60, k_today = 20000 * k_day;
    const struct {
        int64_t time;
        bool isPaid;
        int emblems;
    } visits[] = {{k_today + 60, true, 300},
                  {k_today + k_day - 60, false, 300},
                  {k_today + k_day + 60, true, 600},
                  {k_today, false, 600}}; // the clock was set back
    // Every visit is a new game on the same data, so both the emblems and the day last paid must
    // come from the save.
    for (const auto& visit : visits) {
        PlayedGame game;
        game.world.SetLocalTime(visit.time);
        game.EnterMainLevel();
        game.Run(1.5);
        auto* const button = game.world.FindObject("ConfirmBtn");
        EXPECT_EQ(button != nullptr, visit.isPaid);
        if (button) game.Tap(*button->Find<Button>());
        game.Run(0.2);
        EXPECT_EQ(CurrencyManager::GetCurrencyNum(CurrencyType::DizedevEmblem), visit.emblems);
    }
}

// Each of them alone could make the game forget everything.
TEST_F(Start, KeepsAllProgressThoughTheArchiveIsReadLate) {
    {
        PlayedGame game;
        game.EnterMainLevel();
        game.Run(2);
        CurrencyManager::SetCurrency(CurrencyType::DizedevEmblem, 900);
        MechaData::Instance().Unlock(1003);
        EXPECT_TRUE(MechaData::Instance().IsUnlocked(1003));
        SaveManager::Instance().PersistentSave().WriteAllAsync();
        game.Run(0.5);
    }
    const fs::path file = DataFolder() / "Save/RaZuvazed.sav";
    const int holder = open(file.c_str(), O_RDONLY);
    // A flock belongs to the opened file and not to the process, so this descriptor can hold up
    // the game's own reading even though both run in the same process.
    flock(holder, LOCK_EX);
    {
        PlayedGame game;
        // Goes straight to the loading scene, which has to wait for the archive whatever the bar
        // shows.
        game.world.LoadScene(1);
        game.Run(1);
        EXPECT_EQ(game.world.SceneName(), "LoadingScene");
    }
    {
        PlayedGame game;
        game.Run(4.5);
        EXPECT_EQ(game.world.SceneName(), "GameTitle");
        // Closing the only descriptor releases the lock, and the title can finish reading.
        close(holder);
        game.Run(1);
        // A closed panel shows that the title waited for the stored consent instead of taking the
        // default for an answer.
        EXPECT_FALSE(game.PanelIsOpen());
        game.EnterMainLevel();
        EXPECT_EQ(CurrencyManager::GetCurrencyNum(CurrencyType::DizedevEmblem), 400);
        EXPECT_TRUE(MechaData::Instance().IsUnlocked(1003));
    }
}

TEST_F(Start, SurvivesAnArchiveThatMakesNoSense) {
    const fs::path file = DataFolder() / "Save/RaZuvazed.sav";
    WriteFile(file, std::string(63, 'x'));
    PlayedGame game;
    game.WaitForTitle();
    EXPECT_THAT(game.world.Get<Application>().Message(), testing::StartsWith("存档已损坏"));
    game.EnterMainLevel();
    game.Run(2);
    EXPECT_EQ(Log::ErrorCount(), 1);
    Log::Clear();
    // The unreadable file is kept byte for byte under another name.
    EXPECT_EQ(ReadFile(file.string() + ".kept1"), std::string(63, 'x'));
    // The broken file had 63 bytes, so a larger one shows that a new save was written in its
    // place.
    EXPECT_GT(fs::file_size(file), 63u);
}

TEST_F(Start, StopsAtATableThatCannotBeReadAndNamesIt) {
    PlayedGame game;
    // Added before the title is reached, so that it is among the tables the loading scene waits
    // for.
    game.Add<BrokenTable>();
    game.WaitForTitle();
    game.Agree();
    game.TouchScreen();
    game.Run(2);
    EXPECT_EQ(game.world.SceneName(), "LoadingScene");
    // LoadingScene puts the name of the failed task, a colon and the text of the exception
    // together.
    EXPECT_EQ(game.On<Label>("Problem").Text(), "BrokenTable: row 7 has no name");
    EXPECT_EQ(Log::ErrorCount(), 1);
    Log::Clear();
}
