/*
 * Checks the reading of table cells, the text helpers, the reused builders, the range and vector
 * helpers and the logging. Most tests run a list of inputs through one function and compare each
 * result with the expected one, printing the input where it would be hard to tell. Malformed cells
 * are expected to throw, blank ones to have a default. The two logging tests write to the engine's
 * one shared log, so they look at the newest entries only.
 */
#include "engine/base/log.h"
#include "engine/headless_scene.h"
#include "foundation/numeric/math_extensions.h"
#include "foundation/text/log_util.h"
#include "foundation/text/logger.h"
#include "foundation/text/string_util.h"

#include <clocale>
#include <gmock/gmock.h>

using namespace Kelvane;
using namespace Kelvane::StringExtensions;
using testing::ElementsAre;

// The gap before 4 leaves 5 without a name, so a cell that combines two members can be told from a
// cell that names one.
enum class Quality { Null, General, Superior = 4 };

TEST(TableCells, ReadNumbers) {
    // Blank cells are 0, and too large a number becomes infinity instead of an error. The long
    // numbers check rounding to the nearest float: 16777217 is 2^24 + 1, which a float can't hold,
    // and near 123456789 floats are 8 apart, so the choice is between ...784 and ...792.
    const std::pair<const char*, float> numbers[] = {
        {"", 0},
        {" ", 0},
        {" 2.5 ", 2.5f},
        {"-.5", -0.5f},
        {"+3.", 3},
        {"0.1", 0.1f},
        {"1e3", 1000},
        {"25E-2", 0.25f},
        {"1,000.5", 1000.5f},
        {"1e40", INFINITY},
        {"0.35", 0.35f},
        {"16777217", 16777216},
        {"123456789.125", 123456792.0f},
    };
    for (const auto& [text, number] : numbers) EXPECT_EQ(ToFloat(text), number) << text;
    // The whole cell has to be a number: "1 2" isn't read as 1. A comma may group digits before
    // the point, but neither begin the number nor follow the point.
    for (const char* text : {"a", ".", "1.2.3", ",5", "1.5,0", "1e", "1 2", "--1", "1e+-2"})
        EXPECT_THROW(ToFloat(text), std::invalid_argument) << text;

    const std::pair<const char*, int> wholes[] = {{" ", 0}, {"12", 12}, {" +7 ", 7}, {"-3", -3}};
    for (const auto& [text, number] : wholes) EXPECT_EQ(ToInt(text), number) << text;
    EXPECT_THROW(ToInt("1.5"), std::invalid_argument);
    // Above 2147483647, the largest int. Unlike a float, a whole number has no infinity to fall
    // back on.
    EXPECT_THROW(ToInt("3000000000"), std::out_of_range);
    EXPECT_THAT(ToIntList({"1", "20"}), ElementsAre(1, 20));
    // A blank cell alone is 0, but an empty element in a list is an error.
    EXPECT_THROW(ToIntList({"1", ""}), std::invalid_argument);
}

TEST(TableCells, ReadVectorsAndAnswers) {
    // With fewer than three parts the numbers given are ignored altogether. An empty part counts
    // as 0, and a fourth is dropped.
    EXPECT_EQ(ToVector3("1,2"), engine::Vec3());
    EXPECT_EQ(ToVector3("1,,3"), engine::Vec3(1, 0, 3));
    EXPECT_EQ(ToVector3("1,2,3,4"), engine::Vec3(1, 2, 3));
    for (const char* text : {"1", "true", "TRUE", "True"}) EXPECT_TRUE(ToBoolean(text)) << text;
    // Anything unknown is false, not an error. Spaces aren't trimmed here as they are for numbers,
    // so " 1" is false.
    for (const char* text : {"", "0", "yes", " 1"}) EXPECT_FALSE(ToBoolean(text)) << text;
    EXPECT_EQ(ToBoolString("1"), "True");
}

TEST(TableCells, ReadEnumerators) {
    // Names joined by a comma combine their bits: 1 | 4 = 5. "NULL" is accepted for the member
    // Null, though letter case counts otherwise, as "general" shows below.
    const std::pair<const char*, Quality> cells[] = {
        {"", Quality::Null},     {"General", Quality::General}, {" Superior ", Quality::Superior},
        {"NULL", Quality::Null}, {"1", Quality::General},       {"General, Superior", Quality(5)},
    };
    for (const auto& [text, quality] : cells) EXPECT_EQ(ToEnum<Quality>(text), quality) << text;
    EXPECT_THROW(ToEnum<Quality>("general"), std::invalid_argument);
    EXPECT_THAT(ToEnumList<Quality>({"General", ""}), ElementsAre(Quality::General, Quality::Null));
}

TEST(StringUtil, CutsPadsAndTagsByCharacters) {
    using namespace StringUtil;
    // Widths count characters, not bytes: "九号车库" takes 12 bytes and is cut to 2 characters.
    // Centring "ab" in 5 leaves 3 to pad, one on the left and two on the right. A bool as third
    // argument of EnsureLength selects the template, while '.' selects the overload that takes a
    // character.
    const std::pair<std::string, const char*> cases[] = {
        {*PadWithChar("ab", 5, 'c', '*'), "*ab**"},
        {*PadWithChar("车库", 3, Alignment::Right, U'九'), "九车库"},
        {*PadWithChar("abc", 2, 'L', '*'), "abc"},
        {EnsureLength("九号车库", 2, false), "九号"},
        {EnsureLength("ab", 3, true), "ab "},
        {EnsureLength("ab", 3, '.'), "ab."},
        {RemoveChar("-九-号-", "号-"), "九"},
        {AddTag("x", "b"), "<b>x</b>"},
        {Colorize("x", engine::Rgb(0xFFD84A)), "<color=FFD84AFF>x</color>"},
        {NicifyVariableName("m_maxSpeed"), "Max Speed"},
        {NicifyVariableName(" kDefault"), "Default"},
        {NicifyVariableName("_HPBar"), "H P Bar"},
        {NicifyVariableName("m__"), ""},
    };
    for (const auto& [result, expected] : cases) EXPECT_EQ(result, expected);

    EXPECT_FALSE(PadWithChar("ab", 5, 'x', '*'));
    EXPECT_THAT(SplitFixedLength("a|b|c", "|", 2), ElementsAre("a", "b"));
    // The text has three parts, the last two empty. The fourth is missing, which has to stay
    // distinguishable from empty.
    EXPECT_THAT(SplitFixedLength("a|;", {'|', ';'}, 4), ElementsAre("a", "", "", std::nullopt));
    // The delimiter matches only as a whole, so the single '-' at the end stays in its part.
    EXPECT_THAT(StringUtil::Split("a--b-", "--"), ElementsAre("a", "b-"));
    EXPECT_THAT(StringUtil::Split("ab", ""), ElementsAre("ab"));
}

TEST(StringUtil, IgnoresLetterCaseWhenAskedTo) {
    using namespace StringUtil;
    // The texts differ in letter case alone, so they match exactly when case is ignored, and the
    // flag is also the expected answer.
    for (const bool ignores : {false, true}) {
        EXPECT_EQ(Equals("Soup", "sOUP", ignores), ignores);
        EXPECT_EQ(Equals("Soup", Words{"tea", "sOUP"}, ignores), ignores);
        EXPECT_EQ(Contains("Soup", ignores, "OU"), ignores);
        EXPECT_EQ(EnsureNotStartWith("Soup", "sO", ignores), ignores ? "up" : "Soup");
        EXPECT_EQ(EnsureNotEndsWith("Soup", "UP", ignores), ignores ? "So" : "Soup");
    }
    // The ending is longer than the text, so there is no tail of that length to compare.
    EXPECT_FALSE(EndsWith("up", "Soup"));
}

TEST(StringBuilder, BeginsEmptyInUsedMemory) {
    // Only the address is kept, for comparison; the memory isn't read through it.
    const void* memory = nullptr;
    {
        StringUtil::PooledStringBuilder text;
        // Long enough to leave the small buffer inside the string object. Text in that buffer
        // would have no memory of its own to hand on.
        text->append(1000, 'x');
        memory = text->data();
    }
    // Has to come after the block above, whose end gives the first builder back.
    StringUtil::PooledStringBuilder next;
    EXPECT_TRUE(next->empty());
    EXPECT_EQ(next->data(), memory);
    EXPECT_TRUE(StringUtil::IsAnyNullOrWhiteSpace("a", "\t "));
    EXPECT_FALSE(StringUtil::IsAnyNullOrWhiteSpace("a", "b"));
}

TEST(MathExtensions, TurnSavedNumbersIntoPlaces) {
    using namespace MathExtensions;
    EXPECT_EQ(ToVector(ToArray(engine::Vec3(1, 2, 3))), engine::Vec3(1, 2, 3));
    EXPECT_EQ(ToVector({1, 2}), engine::Vec3(1, 2, 0));
    EXPECT_THROW(ToVector({1}), std::out_of_range);
    // 5 lies halfway through 0 to 10, so it gives 100 + 0.5 * 100 = 150. Numbers outside the range
    // aren't clamped: 15 gives 1.5.
    EXPECT_EQ(ReRange(5, 0, 10, 100, 200), 150);
    EXPECT_EQ(ReRange(15, 0, 10, 0, 1), 1.5f);
}

TEST(LoggerWriter, KeepsTheLatestErrors) {
    engine::HeadlessScene scene;
    auto& writer = scene.Add<Kelvane::Utility::LoggerWriter>();
    scene.Frames(1);
    // Logged while LogOnScreen is still off, so it must not turn up among the kept errors.
    engine::LogError("nobody looks");
    writer.LogOnScreen = true;
    for (const char* text : {"a", "b", "c", "d"}) engine::LogError("{}", text);
    engine::LogWarning("no error");
    // Three errors are kept: "d" pushes out "a", and the warning takes no place.
    EXPECT_THAT(writer.ScreenLogs(),
                ElementsAre(testing::HasSubstr("Error \n b"), testing::HasSubstr("Error \n c"),
                            testing::HasSubstr("Error \n d")));
    writer.ClearErrorLogOnScreen();
    EXPECT_TRUE(writer.ScreenLogs().empty());
    // The log outlives the scene, so these entries are removed before other tests run.
    engine::Log::Clear();
}

TEST(LogUtil, PutsAColouredLabelInFront) {
    LogUtil::LogWarning("too late", "Save");
    EXPECT_EQ(engine::Log::Recent().back().text,
              "<color=yellow>注意 ➤ [ Save ]</color> ➤  too late");
    // Without a label the colour tag and the arrows go too, but the space before the message
    // stays.
    LogUtil::Log("bare", "");
    EXPECT_EQ(engine::Log::Recent().back().text, " bare");
    EXPECT_THROW(LogUtil::Colorize("x", LogUtil::LogType(4)), std::invalid_argument);
}
