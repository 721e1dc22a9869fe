/*
 * Checks the parser on its own, then the clock fed with parsed lines. The clock tests share a
 * fixture that sets 10 characters a second and steps time in small frames. Expected counts follow
 * from that: without pauses or speed tags, character n, counted from 0, appears after n tenths of
 * a second.
 */
#include "engine/base/log.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/typing_clock.h"

#include <gtest/gtest.h>

TEST(LineParser, TakesOutItsOwnTagsAndLeavesThoseOfTheLabel) {
    using enum TimedTag::Kind;
    // Tags are keyed by the number of characters before them. A sprite counts as one character,
    // the comma may be full-width, and a bare w waits 0.5 s. In the last case e=x is not taken as
    // a tag, so it counts with its brackets: 8 + 5 = 13.
    const struct {
        const char *written, *shown;
        int length;
        std::map<int, std::vector<TimedTag>> tags;
    } cases[] = {
        {"你好<w>世界", "你好世界", 4, {{2, {{Pause, 0.5f}}}}},
        {"<color=red>Hi</color><wi>!", "<color=red>Hi</color>!", 3, {{2, {{Halt}}}}},
        {"a<v=0.1><p=14，0.3><c>", "a", 1, {{1, {{Volume, 0.1f}, {Shake, 14, 0.3f}, {Clear}}}}},
        {"<sprite=art/coin><sp=5>x</sp>",
         "<sprite=art/coin>x",
         2,
         {{1, {{Speed, 5}}}, {2, {{DefaultSpeed}}}}},
        {"1 < 2<w=2> > <e=x>", "1 < 2 > <e=x>", 13, {{5, {{Pause, 2}}}}},
    };
    for (const auto& [written, shown, length, tags] : cases) {
        const ParsedLine line = ParseLine(written);
        EXPECT_EQ(line.text, shown);
        EXPECT_EQ(line.WordCount, length) << written;
        EXPECT_EQ(line.EventList, tags) << written;
    }
}

TEST(LineParser, RangesAreClosedInTheOrderInWhichTheyWereOpened) {
    const ParsedLine line =
        ParseLine("</sh>一<wa=2>二<wa=3>三</wa>四</wa><sh=1,8>五</sh><sh=2,4>六七");
    // The first closing tag ends the wave opened first, so value 2 covers characters 1 to 2 and
    // value 3 covers 2 to 3. The sh closed at the very start has no range to end and leaves no
    // trace. The last one, left open, covers just its first character, 5.
    EXPECT_EQ(line.waveEffects, (std::vector<WaveEffect>{{1, 2, 2}, {2, 3, 3}}));
    EXPECT_EQ(line.jitterEffects, (std::vector<JitterEffect>{{4, 4, 1, 8}, {5, 5, 2, 4}}));
    EXPECT_TRUE(line.EnableVertexEffect);
    EXPECT_FALSE(ParseLine("<wa=2>a<sprite=art/coin></wa>").EnableVertexEffect);
}

TEST(LineParser, VariablesFollowTheLanguageAndMayHoldTags) {
    DialogueProfile profile;
    profile.Language = {"ja", "en"};
    profile.ReplaceVariable = {{"who", {"アン", "A<w>nn"}}};
    EXPECT_EQ(ParseLine("<$who>!", &profile, "ja").text, "アン!");
    // The pause inside the value comes after "Hi A", hence the key 4.
    EXPECT_TRUE(ParseLine("Hi <$who>", &profile, "en").EventList.contains(4));
    EXPECT_EQ(ParseLine("<$who><$nobody>!", &profile, "ko").text, "!");

    EXPECT_FALSE(profile.SetValue("who", "Bo", "ko"));
    EXPECT_TRUE(profile.SetValueToAllLanguage("who", "Bo"));
    EXPECT_EQ(profile.GetValue("who", "ja"), "Bo");
}

TEST(LineParser, ATagWithABadNumberIsDroppedAndLogged) {
    const ParsedLine line = ParseLine("a<w=soon>b<sh=1>c<sp=0>d");
    EXPECT_EQ(line.text, "abcd");
    EXPECT_TRUE(line.EventList.empty() && line.jitterEffects.empty());
    // One error for the word "soon", one for the missing second number and one for a speed of 0.
    EXPECT_EQ(engine::Log::ErrorCount(), 3);
    engine::Log::Clear();
}

struct TypingClockTest : testing::Test {
    TypingClock clock;
    int heard = 0;

    TypingClockTest() { clock.TypingSpeed = 10; }
    void Begin(const char* line) { clock.Begin(ParseLine(line)); }
    int VisibleAfter(float seconds, float frame = 0.01f) {
        // Half a frame of slack keeps rounding from adding or losing a step: 0.3 s in frames of
        // 0.1 s makes three.
        for (; seconds > frame / 2; seconds -= frame) heard += clock.Advance(frame).heard;
        return clock.VisibleCount();
    }
};

TEST_F(TypingClockTest, APauseHoldsTheLineAndNoCharacterComesTwice) {
    for (float frame : {0.01f, 0.1f}) {
        heard = 0;
        Begin("你好<w>世界");
        // The pause starts at about 0.2 s and ends at 0.7 s, so two characters show at 0.3 s and
        // 0.6 s, and four at 1 s.
        EXPECT_EQ(VisibleAfter(0.3f, frame), 2);
        EXPECT_EQ(VisibleAfter(0.3f, frame), 2);
        EXPECT_EQ(VisibleAfter(0.4f, frame), 4);
        VisibleAfter(0.2f, frame);
        EXPECT_TRUE(clock.IsDone());
        EXPECT_EQ(heard, 4);
    }
}

TEST_F(TypingClockTest, SkippingIsSilentAndPassesPausesButNoHalt) {
    Begin("abc<w=9>def<wi>ghi");
    VisibleAfter(0.05f);
    clock.Skip(); // too early
    EXPECT_EQ(VisibleAfter(0.1f), 2);
    clock.Skip();
    // Skipping passes the 9 s pause at 3 and stops at the halt at 6. The four skipped characters
    // add nothing to heard.
    EXPECT_EQ(VisibleAfter(5), 6);
    EXPECT_TRUE(clock.IsWaiting());
    EXPECT_EQ(heard, 2);

    clock.Resume();
    // The halt set the timer to 6, so the seventh character comes with the first frame after
    // Resume.
    EXPECT_EQ(VisibleAfter(0.05f), 7);
}

TEST_F(TypingClockTest, SpeedAndVolumeLastUntilTheyAreClosed) {
    Begin("<sp=2><v=0.1>a");
    VisibleAfter(1);
    Begin("abc</sp></v>def<c>g");
    // Speed 2 still holds from the last line, so the timer reaches 2.5 and shows three. The
    // closing tags at 3 run at 1.5 s, and the remaining 0.25 s at 10 a second bring the count to
    // 6.
    EXPECT_EQ(VisibleAfter(1.25f), 3);
    EXPECT_EQ(clock.VolumeOr(0.35f), 0.1f);
    EXPECT_EQ(VisibleAfter(0.5f), 6);
    EXPECT_EQ(clock.VolumeOr(0.35f), 0.35f);
    EXPECT_EQ(VisibleAfter(0.5f), 0);
}
