/*
 * Writes values as text by short format strings, and fills such values into the places of a longer
 * text. Format converts the value first if the format asks for it, then picks a formatter by the
 * type that results. A format that doesn't suit a number or a text falls back to the plain text,
 * whereas FormatList throws on a malformed place. FormatList cuts its text at the braces and hands
 * each place to FillPlace, which comes back to Format by way of FormatValue.
 */
#include "foundation/conversion/extended_formatter.h"

#include "foundation/conversion/convert_keywords.h"
#include "foundation/conversion/convert_util.h"
#include "foundation/text/string_util.h"

#include <fmt/format.h>

namespace Kelvane::Utility::StringUtil {

using ConvertUtil::ToString;

// Nothing but digits, and few of them: no format can ask for all the memory.
static std::optional<int> SmallNumber(std::string_view text) {
    // Four digits allow 9999 at most. An empty text or a sign gives nothing.
    if (text.empty() || text.size() > 4 || text.find_first_not_of("0123456789") != text.npos)
        return std::nullopt;
    return StringExtensions::ToInt(text);
}

// ---- One value

struct NumberFormat {
    int digits = 1; // before the point, at least
    int decimals = 0;
    bool hasGroups = false;
};

static std::optional<NumberFormat> ReadNumberFormat(std::string_view format, bool isWhole) {
    if (format.empty()) return std::nullopt;
    const std::vector<std::string> zeros = Split(format, ".");
    // Zeros are counted on both sides of the point: "00.0" asks for two digits and one decimal.
    if (zeros.size() <= 2 && format.find_first_not_of("0.") == format.npos)
        return NumberFormat{int(zeros[0].size()), zeros.size() == 2 ? int(zeros[1].size()) : 0};

    const std::string letter = ToUpper(format.substr(0, 1));
    const auto count = SmallNumber(format.substr(1));
    // A letter alone is allowed and takes its default, such as two decimals for "F"; "F2x" is no
    // number format.
    if (!count && format.size() > 1) return std::nullopt;
    if (letter == "F" || letter == "N") return NumberFormat{1, count.value_or(2), letter == "N"};
    if (letter == "D" && isWhole) return NumberFormat{count.value_or(1)};
    return std::nullopt;
}

static std::string FormatNumber(const Value& number, std::string_view format) {
    const double value = ConvertUtil::ToDouble(number);
    const bool isWhole = IsWhole(ConvertUtil::TypeCodeOf(number));
    const auto wanted = ReadNumberFormat(format, isWhole);
    if (!wanted || !std::isfinite(value)) return ToString(number);

    // A double would lose the last digits of a long whole number.
    std::string text = isWhole && wanted->decimals == 0 && !number.Is<EnumValue>()
                           ? RemoveChar(ToString(number), '-')
                           : fmt::format("{:.{}f}", std::abs(value), wanted->decimals);
    // Searched anew on each call, since zeros put in front move the point.
    const auto point = [&] { return int(std::min(text.find('.'), text.size())); };
    text.insert(0, size_t(std::max(wanted->digits - point(), 0)), '0');
    // Goes from right to left, so that a comma doesn't shift the places still to come: 1234567
    // gets one at 4 and then one at 1, which makes 1,234,567.
    if (wanted->hasGroups)
        for (int at = point() - 3; at > 0; at -= 3) text.insert(size_t(at), ",");
    // Judged by the rounded text: -0.04 with "F1" is "0.0", without a minus.
    const bool isZero = text.find_first_of("123456789") == text.npos;
    return value < 0 && !isZero ? "-" + text : text;
}

static std::string FormatText(const std::string& text, std::string_view format) {
    static constexpr std::string_view k_alignments = "<>^";

    if (format.empty()) return text;
    const size_t alignment = k_alignments.find(format[0]);
    const auto width = SmallNumber(format.substr(1));
    if (alignment == k_alignments.npos || !width) return text;
    // The position in k_alignments is cast to Alignment, so its characters have to keep the order
    // of that enumeration.
    return EnsureLength(text, *width, true, Alignment(alignment));
}

std::string LoDExtendedFormatter::Format(std::string_view formatString, const Value& arg) {
    const auto led = ConvertUtil::SplitLoDLedFormatString(formatString);
    std::string_view format = led ? led->sFormat : formatString;
    if (format.ends_with("??")) {
        // Asks the value as it came, before any conversion. Otherwise the two marks are cut off,
        // and the rest is the format.
        if (IsNullOrWhitespace(ToString(arg))) return "";
        format.remove_suffix(2);
    }

    const Value value = led ? ConvertUtil::LoDConvertTo(arg, led->sType) : arg;
    if (const auto* truth = value.As<bool>()) return ToString(*truth, format);
    if (const auto* text = value.As<std::string>()) return FormatText(*text, format);
    if (ConvertUtil::ValueIsNumericType(value)) return FormatNumber(value, format);
    return ToString(value); // that of a time span has its sign
}

std::vector<std::string> FormatValues(const Value::List& objs, std::string_view sFormat) {
    std::vector<std::string> texts;
    for (const Value& obj : objs) texts.push_back(FormatValue(obj, sFormat));
    return texts;
}

// ---- A text with places

[[noreturn]] static void RefuseFormat() {
    throw std::invalid_argument("format string syntax error");
}

// "index[,width][:format]"; a negative width aligns to the left.
static std::string FillPlace(std::string_view place, const Value::List& values) {
    // The first colon divides, so "0:p2:F1" leaves "p2:F1" as the format of the value. Commas
    // after it belong to the format, too.
    const size_t colon = std::min(place.find(':'), place.size());
    const auto head = SplitFixedLength(place.substr(0, colon), ",", 3);
    const std::string widthText(Trim(head[1].value_or("0")));
    const bool isLeft = widthText.starts_with('-');
    // "2,-8" gives index 2 and width 8, aligned to the left: isLeft counts as 1 in substr and
    // skips the minus.
    const auto index = SmallNumber(Trim(*head[0])), width = SmallNumber(widthText.substr(isLeft));
    // Something in head[2] means a second comma. The index is compared with the number of values
    // before it is used below.
    if (!index || !width || head[2] || size_t(*index) >= values.size()) RefuseFormat();

    const std::string_view format = place.substr(std::min(colon + 1, place.size()));
    return *PadWithChar(FormatValue(values[size_t(*index)], format), *width,
                        isLeft ? Alignment::Left : Alignment::Right, ' ');
}

std::string FormatList(std::string_view sFormatString, const Value::List& oParams) {
    std::string text;
    std::string_view rest = sFormatString;
    // Only the rest is searched, so braces within a filled-in value are not taken for places.
    // "{{{0}}}" with 5 becomes "{5}": a brace, a place, a brace.
    for (size_t brace; (brace = rest.find_first_of("{}")) != rest.npos;) {
        text += rest.substr(0, brace);
        rest.remove_prefix(brace);
        if (rest.starts_with("{{") || rest.starts_with("}}")) {
            text += rest[0];
            rest.remove_prefix(2);
            continue;
        }
        const size_t end = rest.find('}');
        // A single brace leads the rest here. The end is 0 for a "}" that closes nothing, and npos
        // for a "{" that is never closed.
        if (end == 0 || end == rest.npos) RefuseFormat();
        text += FillPlace(rest.substr(1, end - 1), oParams);
        rest.remove_prefix(end + 1);
    }
    return text += rest;
}

} // namespace Kelvane::Utility::StringUtil
