/*
 * Checks the way from a device's language code to a finished text: which locale comes first, what
 * tables answer in it and how values are filled in. The Languages fixture writes two small content
 * files once; its tests then run frames of a headless scene until their tasks are done. The tests
 * of Language and FillText call plain functions and need no scene.
 */
#include "engine/localization/localization.h"

#include "engine/base/log.h"
#include "engine/headless_scene.h"
#include "engine/localization/language.h"
#include "engine/localization/text_values.h"
#include "engine/register.h"

#include <gtest/gtest.h>

using namespace engine;

struct Languages : testing::Test {
    HeadlessScene scene;
    Localization& localization = scene.world.Get<Localization>();

    static void SetUpTestSuite() {
        HeadlessScene scene;
        // The kind must be known before AddFolder meets files of it.
        RegisterLocalization();
        const auto content = DataFolder() / "content";
        // "名" has only its first text, and the row in Tables lacks the third, so both exercise the
        // fallback.
        WriteFile(content / "Texts/Menu.texts.json",
                  "{\"开始\": [\"开始\", \"スタート\", \"Start\"], \"名\": [\"机甲\"]}");
        WriteFile(content / "Texts/Tables.texts.json",
                  "{\"Menu\": [\"Texts/Menu\", \"Texts/Tables\"]}");
        ASSERT_EQ(Catalogue::Get().AddFolder(content), 0);
    }

    template <class T> T Finished(Task<T> task) {
        // Start takes one frame and Loading another, so four leave room. An exception thrown in
        // the task comes out of await_resume.
        scene.Frames(4);
        EXPECT_TRUE(task.IsDone());
        return task.await_resume();
    }
};

TEST_F(Languages, TheGameChoosesTheFirstOne) {
    // Start asks for the choice only in the next frame, so setting it after the scene was built is
    // early enough.
    localization.SetStartupChoice([](auto locales) { return locales[1]; });
    EXPECT_EQ(localization.Selected(), "");
    EXPECT_EQ(Finished(localization.LoadStringTable("Menu"))["开始"], "スタート");
    EXPECT_EQ(localization.Selected(), "ja");
}

TEST_F(Languages, ElseItIsThatOfTheDevice) {
    localization.SetStartupChoice([](auto) { return "fr"; });
    scene.Frames(1);
    // "fr" is no locale here, so the language of the headless application decides.
    EXPECT_EQ(localization.Selected(), "zh-Hans");
}

TEST_F(Languages, SelectingOneTellsOfItEvenTheSame) {
    std::vector<std::string> heard;
    localization.OnSelected.Connect([&](const std::string& locale) { heard.push_back(locale); });
    scene.Frames(1);
    const StringTable before = Finished(localization.LoadStringTable("Menu"));
    localization.Select("en");
    localization.Select("en");
    // The listener was there from the beginning, yet the first locale isn't among these: Start
    // doesn't raise OnSelected.
    EXPECT_EQ(heard, (std::vector<std::string>{"en", "en"}));
    // A StringTable keeps the column it was made with, whatever is selected later.
    EXPECT_EQ(before["开始"], "开始");
    EXPECT_THROW(localization.Select("fr"), std::out_of_range);
    EXPECT_EQ(Finished(localization.LoadStringTable("Menu"))["开始"], "Start");
}

TEST_F(Languages, MissingKeysAreErrorsMissingTranslationsAreNot) {
    localization.SetStartupChoice([](auto) { return "en"; });
    const StringTable menu = Finished(localization.LoadStringTable("Menu"));
    EXPECT_EQ(menu["名"], "机甲");
    EXPECT_EQ(menu.Find("Ende"), nullptr);
    try {
        menu["Ende"];
        ADD_FAILURE();
    } catch (const std::out_of_range& error) {
        EXPECT_STREQ(error.what(), "Texts/Menu has no text \"Ende\"");
    }
    // English is column 2, which this row lacks, so its first key leads to Texts/Menu with two
    // rows. Japanese is column 1 and leads to Texts/Tables with one.
    EXPECT_EQ(Finished(localization.LoadAsset<LocalizedTable>("Tables", "Menu"))->Count(), 2u);
    localization.Select("ja");
    EXPECT_EQ(Finished(localization.LoadAsset<LocalizedTable>("Tables", "Menu"))->Count(), 1u);
    EXPECT_THROW(Finished(localization.LoadAsset<Asset>("Tables", "Ende")), std::out_of_range);
}

TEST(Language, OfADeviceLeadsToALocale) {
    const std::pair<const char*, const char*> cases[] = {
        {"zh-CN", "zh-Hans"}, {"zh", "zh-Hans"}, {"zh-TW", "zh-Hant"}, {"ja-JP", "ja"},
        {"en", "en"},         {"fr-FR", ""},     {"enm", ""},
    };
    for (const auto& [device, locale] : cases)
        EXPECT_EQ(LocaleCode(LanguageOf(device)), locale) << device;
}

TEST(FillText, PutsValuesWhereTheTranslatorWantsThem) {
    EXPECT_EQ(FillText("{1}人中{0}人", {3, "五"}), "五人中3人");
    EXPECT_EQ(FillText("{now}/{total} {{x}", {{"total", 7}, {"now", 0}}), "0/7 {x}");
    EXPECT_EQ(FillText("{0} {0:0} {0:0.0}", {0.05f * 100}), "5 5 5.0");
    // Seven significant digits turn 123456.789 into 123456.8. The colon between the last two
    // places is plain text.
    EXPECT_EQ(FillText("{0} {1} {2:00}:{3:00}", {123456.789f, 1.5, 5, 12.0f}),
              "123456.8 1.5 05:12");
    EXPECT_EQ(FillText("伤害+{0}%{1:，可穿透|}", {150, true}), "伤害+150%，可穿透");
    EXPECT_EQ(FillText("伤害+{0}%{1:，可穿透|}", {150, false}), "伤害+150%");
}

TEST(FillText, LogsWhatItCantFillAndLeavesItThere) {
    EXPECT_EQ(FillText("{2} {0:x} {1} {", {1, true}), "{2} {0:x} {1} {");
    // One each for a number without a value, an unknown format, a bool without two texts and a
    // brace that is never closed.
    EXPECT_EQ(Log::ErrorCount(), 4);
    Log::Clear();
}
