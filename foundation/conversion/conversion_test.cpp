/*
 * Checks conversions between loosely typed values, text in various bases, compressed text and
 * formatted output. Many of the tests are tables that pair a call with its expected result, both
 * held as Value so that numbers, vectors, dates and lists fit in one table. Two manners of failing
 * are kept apart: the value conversions fall back to a zero or an empty value, whereas the base
 * and compression helpers and the format with places throw.
 */
#include "engine/text/characters.h"
#include "foundation/conversion/convert_keywords.h"
#include "foundation/conversion/convert_util.h"
#include "foundation/conversion/encodings.h"
#include "foundation/conversion/extended_formatter.h"
#include "foundation/numeric/discrete_float.h"

#include <gtest/gtest.h>
#include <random>

namespace Kelvane {
// The test library finds this by the namespace of Value, so it has to stand in Kelvane. The kind
// is added because values of different kinds can print the same text.
static void PrintTo(const Value& value, std::ostream* out) {
    *out << ConvertUtil::ToString(value) << " of kind " << value.held.index();
}
} // namespace Kelvane

namespace {

using namespace Kelvane;
using namespace ConvertUtil;
using namespace std::chrono_literals;

// The gap between 1 and 4 leaves 3 without an enumerator, which the conversion to an enumerator
// needs as a failing case.
enum class Soup { Miso = 1, Wonton = 4 };

std::string Repeated(std::string_view piece, int times) {
    std::string text;
    while (times-- > 0) text += piece;
    return text;
}

// The whole table is computed before the first comparison, and a mismatch doesn't stop the rest
// from being compared.
void ExpectEach(std::initializer_list<std::pair<Value, Value>> resultsAndExpected) {
    int row = 0;
    for (const auto& [result, expected] : resultsAndExpected)
        EXPECT_EQ(result, expected) << "in row " << ++row;
}

TEST(Base64Util, WritesNumbersThatReadBack) {
    using namespace Base64Util;
    // Digits run from the highest place down: 64 is "10", and 1 << 30 is 64 to the fifth, a one
    // with five zeros. -1 is written as its 32 bits, two in the first digit and six in each of the
    // other five.
    const std::pair<int, const char*> cases[] = {{0, "0"},   {36, "A"},           {63, "/"},
                                                 {64, "10"}, {1 << 30, "100000"}, {-1, "3/////"}};
    for (const auto& [number, digits] : cases) {
        EXPECT_EQ(DecimalToBase64(number), digits);
        EXPECT_EQ(Base64ToDecimal(digits), number);
    }
    EXPECT_EQ(BinaryToBase64(""), "0");
    EXPECT_EQ(HexadecimalToBase64("FFFFFFFF"), "3/////");
    // Blanks and hyphens are skipped, which leaves "10/": 4096 + 0 + 63 = 4159, or 103f.
    EXPECT_EQ(Base64ToHexadecimal("1 0-/"), "103f");
    // A first digit of 4 would need a 33rd bit.
    EXPECT_THROW(Base64ToDecimal("4/////"), std::overflow_error);
    EXPECT_THROW(Base64ToDecimal(""), std::invalid_argument);
    EXPECT_THROW(OctalToBase64("8"), std::invalid_argument);
    EXPECT_THROW(BinaryToBase64("102"), std::invalid_argument);
}

TEST(CompressUtil, TextSurvivesAndDamageIsTold) {
    using namespace CompressUtil;
    // Not seeded, so each run gets the same characters.
    std::minstd_rand chance;
    std::u32string characters;
    while (characters.size() < 10000) characters += char32_t(U'一' + chance() % 2000);
    const std::string chinese = engine::ToUtf8(characters), packed = Base64FromStringComp(chinese);

    for (const std::string& text :
         {chinese, std::string(), std::string(8192, 'x'), {"ab"}, {"abc"}})
        EXPECT_EQ(StringFromBase64Comp(Base64FromStringComp(text)), text);
    // A line holds 76 characters, and its break makes 78 in all.
    EXPECT_EQ(packed.find("\r\n"), 76u);
    EXPECT_EQ(StringFromBase64Comp("y0jNyckHAA=="), "hello"); // as other programs write it

    // Half of the text, rounded down to whole lines. The first damaged text is thus sound Base64
    // whose packed data ends too early; with one character more, the encoding itself is broken
    // off.
    const size_t wholeLines = packed.size() / 2 / 78 * 78;
    for (const std::string& damaged : {packed.substr(0, wholeLines),
                                       packed.substr(0, wholeLines + 1),
                                       {"y0j*yckHAA=="},
                                       {"y0=NyckHAA=="},
                                       {"////"}})
        EXPECT_THROW(StringFromBase64Comp(damaged), std::invalid_argument);
}

// Halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4. The long one is 2^53 + 1, which a
// double can't hold, so it must not be read by way of one.
TEST(ConvertUtil, FindsANumberOrGivesZero) {
    // A colour packs as alpha, red, green, blue: {0, 0, 2, 255} is FF000002, which is -16777214 as
    // a signed number. What doesn't fit, such as 1e20 as an int or -1 as a byte, gives zero and
    // isn't clipped to the nearest limit.
    ExpectEach({
        {ToInt(2.5), 2},
        {ToInt(" 3.5 "), 4},
        {ToInt("-0x1F"), -31},
        {ToInt("ff", NumberStyles::HexNumber), 255},
        {ToInt("1.5", NumberStyles::Integer), 0},
        {ToInt(true), 1},
        {ToInt(Soup::Wonton), 4},
        {ToInt(Vector3(7, 8, 9)), 7},
        {ToInt(Color32{0, 0, 2, 255}), -16777214},
        {ToLong("9007199254740993"), 9007199254740993},
        {ToDouble("1,000.5"), 1000.5},
        {ToDouble("&H1F.8"), 31.5},
        {ToInt({}), 0},
        {ToInt("soup"), 0},
        {ToInt(1e20), 0},
        {ToInt(NAN), 0},
        {ToByte(-1), 0u},
        {ToDouble("1e99999999999"), 0.0},
        {ToDouble("0e999"), 0.0},
        {ToSingle("0." + Repeated("3", 400)), 1 / 3.0f},
        {TryToPrim("#zz", TypeCode::Int32).has_value(), false},
        {IsNumeric("#zz"), true},
        {IsNumeric("1.2.3"), false},
        {IsNumeric(Vector2{1, 2}), false},
        {IsNumeric("", NumberStyles::Any, true), true},
        {TryToPrim(300, TypeCode::Byte).has_value(), false},
        {TryToPrim("soup", TypeCode::Double).has_value(), false},
        {ToPrim("200", TypeCode::Byte), 200u},
        {float(ToPrim<DiscreteFloat>("1.5")), 2.0f},
    });
}

TEST(ConvertUtil, EveryTextIsTrueButFour) {
    for (const char* text : {"", "0", "OFF", "false"}) EXPECT_FALSE(ToBool(text)) << text;
    for (const char* text : {"yes", "no"}) EXPECT_TRUE(ToBool(text)) << text;
    // "yes" is true as a plain text above, yet false when held in a Value: the type of the
    // argument decides which rule applies.
    for (const Value& value : Value::List{{}, 0, "yes", 'y'}) EXPECT_FALSE(ToBool(value));
    for (const Value& value : Value::List{0.5, "TRUE", Vector2()}) EXPECT_TRUE(ToBool(value));
}

// A date given with seconds takes its time of day from them: 90 replaces 18:00 by 00:01:30, and a
// number too large for that is ignored. "-1.02:30" is one day and 2.5 hours, all negative: -26.5 h
// or -95400 s. Blanks within a number vanish, so "1 0" is read as 10.
TEST(ConvertUtil, ReadsVectorsColoursTimesAndEnumerators) {
    ExpectEach({
        {ToVector3("1,2"), Vector3(1, 2, 0)},
        {ToVector3("1,2,3,4"), Vector3(1, 2, 3)},
        {ToVector2(3), Vector2{3, 3}},
        {ToQuaternion(""), Quaternion()},
        {ToQuaternion("0, 1 0"), Quaternion{0, 10, 0, 0}},
        {ToColor(Vector3(1, 0, 0)), engine::Color{1, 0, 0, 1}},
        {ToColor32("#FFD84A"), Color32{255, 216, 74, 255}},
        {ToColor32(ToInt(Color32{1, 2, 3, 200})), Color32{1, 2, 3, 200}},
        {ToTime("-1.02:30"), TimeSpan(-26h - 30min)},
        {ToString(ToTime(-95400)), "-1.02:30:00"},
        {ToString(ToDate("2026/1/31 18:00", 90)), "2026-01-31 00:01:30"},
        {ToDate("2026-02-30"), Date()},
        {TimeOfDayToHours("1969-12-31 18:30:00"), 18.5},
        {ToTime(Repeated("- ", 200000)), TimeSpan()},
        {ToDate("2026-01-31", INT64_MAX), ToDate("2026-01-31")},
        {ToEnum<Soup>("Wonton"), Soup::Wonton},
        {ToEnum<Soup>("4"), Soup::Wonton},
        {ToEnum<Soup>(3), Soup::Miso},
    });
}

// P moves the decimal point to the left and R to the right, so 1234 with P2 is 12.34 and 1.5 with
// R2 is 150. The character in brackets separates the elements of a list.
TEST(ConvertUtil, ConvertsByKeyword) {
    ExpectEach({
        {LoDConvertTo(1234, "P2"), 12.34},
        {LoDConvertTo("1.5", LOD_PSHIFT_R2), 150.0},
        {LoDConvertTo("1;2.5;3", "int[;]"), Value::List{1, 2, 3}},
        {LoDConvertTo("yes，off", "bool[，]"), Value::List{true, false}},
        {LoDConvertTo("", LOD_STRARR_PIPE), Value::List()},
        {LoDConvertTo("汤", LOD_ASCII), 0x6C64},
        {LoDConvertTo({}, LOD_CHAR), ""},
        {LoDConvertTo(" ", LOD_NULLABLE_NUM), {}},
        {LoDConvertTo(1234, "p2", "F1"), "12.3"},
        {IsValidLoDLedFormatString("int[:]:D2"), true},
        {IsLoDConvertType(LOD_TIMEOFDAYTOSECONDS), false},
        {IsLoDNumericConvertType("p-3"), true},
        {IsLoDNumericConvertType("int[;]"), false},
    });
    // Brackets need exactly one separator and a shift needs its digits; an unknown or malformed
    // keyword gives an empty value and doesn't throw.
    for (const char* keyword : {"", "soup", "p", "p-", "p1-", "int[]", "int[;;]", "timeofday"})
        EXPECT_EQ(LoDConvertTo(1, keyword), Value()) << keyword;
}

TEST(ExtendedFormatter, WritesEachKindOfValue) {
    const std::tuple<Value, const char*, const char*> cases[] = {
        {1234.5, "F2", "1234.50"},  {-1234567, "N0", "-1,234,567"},
        {-12, "D4", "-0012"},       {7.26f, "00.0", "07.3"},
        {-0.001, "F1", "0.0"},      {1.5, "D4", "1.5"},
        {1.5, "F999999999", "1.5"}, {true, "yes;no", "yes"},
        {0, "bool:yes;no", "no"},   {"九号车库", "<2", "九号"},
        {"ab", "^5", " ab  "},      {TimeSpan(-90), "-?", "-00:01:30"},
        {"1234", "P2:F1", "12.3"},  {{}, "str:??", ""},
        {" ", "int:D2??", ""},      {" ", "int:D2", "00"},
    };
    for (const auto& [value, format, text] : cases)
        EXPECT_EQ(StringUtil::FormatValue(value, format), text) << format;
}

TEST(ExtendedFormatter, FillsPlacesAndRefusesMalformedOnes) {
    // Doubled braces stand for one. Miso is set to the left in five characters; 15 shifted by one
    // place is 1.5, set to the right in six.
    EXPECT_EQ(StringUtil::Format("{{{1,-5}|{0,6:p1:F1}}}", 15, Soup::Miso), "{Miso |   1.5}");
    // With a single argument, {1} has nothing to show and is refused like a broken brace.
    for (const char* format : {"{", "}", "{}", "{1}", "{0", "{0,x}", "{0,1,2}", "{-1}"})
        EXPECT_THROW(StringUtil::Format(format, 15), std::invalid_argument) << format;
}

} // namespace
