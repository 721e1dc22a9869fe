/*
 * Checks how the options are read from and written to text, when a change is announced, and which
 * locale the chosen language leads to, both at the start and while the game runs. The fixture
 * gives each test a scene and a setting of its own. The localization and the application come from
 * the world of that scene, and frames are stepped by hand where a change of language needs time.
 */
#include "data/options/gameplay_setting.h"
#include "data/options/language_controller.h"
#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/headless_scene.h"
#include "engine/localization/localization.h"

#include <gtest/gtest.h>

using namespace ZoDirovu;
using engine::SystemLanguage;

// The scene comes first, so that it exists before the setting is made and is destroyed after it.
struct Options : testing::Test {
    engine::HeadlessScene scene;
    GameplaySetting setting;
};

TEST_F(Options, KeepWhatIsStoredAndFillInWhatIsMissing) {
    // No option is called mouse, so Save drops it. The volumes that are missing here, seVol and
    // bgmVol, come out as 1.0 and 0.5.
    setting.Load(R"({"globalVol": 0.25, "language": 14, "isShakeScreen": false, "mouse": 3})");
    EXPECT_EQ(setting.Value().globalVol, 0.25f);
    EXPECT_EQ(setting.Value().bgmVol, 0.5f);
    EXPECT_FALSE(setting.Value().isShakeScreen);
    EXPECT_EQ(setting.Save(), R"({"globalVol":0.25,"seVol":1.0,"bgmVol":0.5,)"
                              R"("movementJoystickType":2,"language":14,"isBatterySaveMode":false,)"
                              R"("isShowEnemyHP":true,"isShownBattleInfo":true,)"
                              R"("isShowEnemyPos":true,"isEnableWeaponRotAcc":true,)"
                              R"("isShakeScreen":false})");
}

TEST_F(Options, SurviveABrokenText) {
    // Each value is put right by itself: 7 comes down to 1, 9 is no joystick type and becomes
    // Dynamic, and the valid 0.5 stays.
    setting.Load(R"({"globalVol": 7, "seVol": 0.5, "movementJoystickType": 9})");
    EXPECT_EQ(setting.Value().globalVol, 1);
    EXPECT_EQ(setting.Value().seVol, 0.5f);
    EXPECT_EQ(setting.Value().movementJoystickType, JoystickType::Dynamic);

    // A text that breaks off, a root that is no object and a value of the wrong type each bring
    // back all defaults, so the 0.5 from above must be gone. The count of 1 in the first round
    // also shows that the corrections above logged no error.
    for (const char* broken : {"{\"seVol\": 0.", "[]", "{\"seVol\": \"loud\"}"}) {
        setting.Load(broken);
        EXPECT_EQ(setting.Value(), GameplayOptions()) << broken;
        EXPECT_EQ(engine::Log::ErrorCount(), 1) << broken;
        // Without this the second round would count 2.
        engine::Log::Clear();
    }
}

TEST_F(Options, TellOfChangesOnly) {
    int changes = 0;
    setting.OnChanged.Connect([&] { changes++; });
    GameplayOptions options = setting.Value().Clone();
    setting.SetValue(options);
    EXPECT_EQ(changes, 0);
    options.isShowEnemyPos = false;
    // The two differ in one flag, and false sorts before true.
    EXPECT_EQ(options.CompareTo(setting.Value()), -1);
    setting.SetValue(options);
    EXPECT_EQ(changes, 1);
}

TEST_F(Options, DecideTheLanguageOfTheNextStart) {
    // 22 has texts of its own, 6, 40 and 41 share the simplified Chinese ones, and 14 and 42 end
    // in English.
    const std::pair<int, const char*> cases[] = {{22, "ja"},     {14, "en"},      {10, "en"},
                                                 {6, "zh-Hans"}, {40, "zh-Hans"}, {41, "zh-Hans"},
                                                 {42, "en"}};
    for (const auto& [language, locale] : cases) {
        GameplayOptions options;
        options.language = SystemLanguage(language);
        setting.SetValue(options);
        EXPECT_EQ(QzLocaleSelector(setting).GetStartupLocale(engine::Localization::Locales()),
                  locale)
            << language;
    }
}

TEST_F(Options, AreStoredInAnotherLanguageOnceThePlayerHasAskedForIt) {
    // The wish known to the application wins over the stored 10. Save then writes 22, so Load has
    // changed the option itself and not just the locale of this start.
    scene.world.Get<engine::Application>().SetWantedLanguage(SystemLanguage::Japanese);
    setting.Load(R"({"language": 10})");
    EXPECT_EQ(QzLocaleSelector(setting).GetStartupLocale(engine::Localization::Locales()), "ja");
    EXPECT_NE(setting.Save().find(R"("language":22)"), std::string::npos);
}

TEST_F(Options, CanChangeTheLanguageWhileTheGameRuns) {
    // The localization has to be fetched and given a frame before the controller is made, since
    // the constructor reads its locales and Get its selection.
    scene.world.Get<engine::Localization>();
    scene.Frames(1);
    LanguageController languages;
    EXPECT_EQ(languages.Get(), SystemLanguage::Chinese);

    languages.SetAsync("ja");
    scene.Frames(1);
    EXPECT_EQ(languages.GetCode(), "ja");
    EXPECT_EQ(ResourceKey::LanguageSymbol(), "ja");
    EXPECT_EQ(languages.Get(), SystemLanguage::Japanese);

    languages.SetAsync(SystemLanguage::ChineseSimplified);
    scene.Frames(1);
    EXPECT_EQ(languages.GetCode(), "zh-Hans");

    // The refusal returns before the first co_await, so the task is done at once and no frame is
    // needed.
    const auto refused = languages.SetAsync("fr");
    EXPECT_TRUE(refused.IsDone() && !refused.await_resume());
    EXPECT_EQ(languages.GetCode(), "zh-Hans");
}
