/*
 * Parses a conversion keyword and applies it to a value. The public functions hand the keyword to
 * Understand, directly or through one another; it looks the word up in k_conversions and returns a
 * Request, or nothing for an unknown one. The Request then either converts the value as one or
 * splits its text and converts the parts. Questions about a keyword are answered from the same
 * Request, so a new row in the table serves them as well.
 */
#include "foundation/conversion/convert_keywords.h"

#include "engine/text/characters.h"
#include "foundation/conversion/convert_util.h"
#include "foundation/conversion/extended_formatter.h"
#include "foundation/text/string_util.h"

namespace Kelvane::Utility::ConvertUtil {

namespace {

Value NumberUnlessBlank(const Value& value) {
    return StringUtil::IsNullOrWhitespace(ToString(value)) ? Value() : ToDecimal(value);
}
// Goes through the text, so the number 65 gives '6' here, where ToChar(65) would give 'A'. An
// empty text stays an empty text instead of becoming character 0.
Value FirstCharacter(const Value& value) {
    const std::string text = ToString(value);
    return text.empty() ? Value(text) : ToChar(text);
}
Value CodeOfFirstCharacter(const Value& value) { return int(ToChar(ToString(value))); }

struct Conversion {
    Keyword keyword;
    TypeCode result;
    Value (*convert)(const Value&) = nullptr; // unless ToPrim does it
};

constexpr Conversion k_conversions[] = {
    {LOD_STR, TypeCode::String},
    {LOD_STRING, TypeCode::String},
    {LOD_NULLABLE_NUM, TypeCode::Decimal, NumberUnlessBlank},
    {LOD_FLOAT, TypeCode::Single},
    {LOD_SINGLE, TypeCode::Single},
    {LOD_DBL, TypeCode::Double},
    {LOD_DOUBLE, TypeCode::Double},
    {LOD_NUM, TypeCode::Decimal},
    {LOD_DEC, TypeCode::Decimal},
    {LOD_CASH, TypeCode::Decimal},
    {LOD_INT, TypeCode::Int32},
    {LOD_BOOL, TypeCode::Boolean},
    {LOD_ASCII, TypeCode::Int32, CodeOfFirstCharacter},
    {LOD_CHAR, TypeCode::Char, FirstCharacter},
    {LOD_DATE, TypeCode::DateTime},
    {LOD_TIME, TypeCode::Object, [](const Value& v) { return Value(ToTime(v)); }},
    {LOD_TIMEOFDAYTOSECONDS, TypeCode::Int32,
     [](const Value& v) { return Value(TimeOfDayToSeconds(v)); }},
    {"timeofday", TypeCode::Empty}, // is understood, and gives nothing
};

// A keyword, taken apart.
struct Request {
    Conversion conversion;
    int shift = 0;         // of the decimal point, to the left
    // Empty means no list, which is why Understand refuses empty brackets.
    std::string separator; // of a list

    Value ConvertOne(const Value& value) const {
        if (shift > 0) return ToDecimal(value) / std::pow(10, shift);
        // Multiplies by a positive power: "p-2" makes 1234 of 12.34. The shift becomes a double
        // before its sign changes, since the lowest int has no positive counterpart.
        if (shift < 0) return ToDecimal(value) * std::pow(10, -double(shift));
        return conversion.convert ? conversion.convert(value) : ToPrim(value, conversion.result);
    }

    Value ConvertList(const std::string& text) const {
        Value::List list;
        if (text.empty()) return list;
        // The parts are plain texts and take the looser IsTrueText, so "1" is true in "bool[,]",
        // while a lone "bool" goes through ToBool(const Value&).
        for (const std::string& part : StringUtil::Split(text, separator))
            list.push_back(conversion.keyword == LOD_BOOL ? ToBool(part) : ConvertOne(part));
        return list;
    }
};

std::optional<Request> Understand(Keyword sType) {
    Request request;
    if (const size_t open = sType.find('['); open != sType.npos && sType.ends_with(']')) {
        request.separator = sType.substr(open + 1, sType.size() - open - 2);
        // Counts characters, not bytes, so one beyond ASCII can separate too. In "str[;]" the
        // bracket is at 3, which leaves 6 - 3 - 2 = 1 byte.
        if (engine::ToCharacters(request.separator).size() != 1) return std::nullopt;
        sType = sType.substr(0, open);
    }

    std::string keyword = StringUtil::ToLower(sType);
    // IsNumeric alone would also let a plus or a hex prefix through, so the characters are checked
    // first; it still rejects "p" and "p2-".
    if (keyword.starts_with('p') && keyword.find_first_not_of("-0123456789", 1) == keyword.npos &&
        IsNumeric(keyword.substr(1), NumberStyles::Integer)) {
        request.shift = ToInt(keyword.substr(1));
        keyword = LOD_DEC;
    }
    const auto* known = std::ranges::find(k_conversions, keyword, &Conversion::keyword);
    if (known == std::end(k_conversions)) return std::nullopt;
    request.conversion = *known;
    return request;
}

} // namespace

bool IsLoDConvertType(Keyword sType) {
    const auto request = Understand(sType);
    return request && request->conversion.keyword != LOD_TIMEOFDAYTOSECONDS;
}

bool IsLoDNumericConvertType(Keyword sType) {
    return IsLoDConvertType(sType) && IsNumericType(GetLoDConvertType(sType)) &&
           !StringUtil::Equals(sType, LOD_ASCII);
}

TypeCode GetLoDConvertType(Keyword sType) {
    const auto request = Understand(sType);
    if (!request) return TypeCode::Empty;
    return request->separator.empty() ? request->conversion.result : TypeCode::Object;
}

// The search starts at position 1, so a leading colon never counts. In "int[:]:0.0" the text
// before the first colon, "int[", is no keyword; the second colon gives "int[:]" and "0.0". Both
// results are views into the caller's text.
std::optional<LedFormat> SplitLoDLedFormatString(std::string_view format) {
    // The first colon may be the separator of a list.
    for (size_t colon = 0; (colon = format.find(':', colon + 1)) != format.npos;)
        if (Understand(format.substr(0, colon)))
            return LedFormat{format.substr(0, colon), format.substr(colon + 1)};
    return std::nullopt;
}

Value LoDConvertTo(const Value& value, Keyword sType) {
    const auto request = Understand(sType);
    if (!request) return {};
    return request->separator.empty() ? request->ConvertOne(value)
                                      : request->ConvertList(ToString(value));
}

std::string LoDConvertTo(const Value& value, Keyword sType, std::string_view sFormatStr) {
    return StringUtil::FormatValue(LoDConvertTo(value, sType), sFormatStr);
}

} // namespace Kelvane::Utility::ConvertUtil
