#include "foundation/text/cells.h"

#include "foundation/text/string_util.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fmt/core.h>
#include <stdexcept>

namespace Kelvane::Utility {

using StringUtil::Split;
using StringUtil::Trim;

[[noreturn]] static void Refuse(std::string_view str, std::string_view wanted) {
    throw std::invalid_argument(fmt::format("\"{}\" is no {}", str, wanted));
}

bool StringExtensions::IsNullOrWhiteSpace(std::string_view str) { return Trim(str).empty(); }

template <class Number> static Number ParseWhole(std::string_view str) {
    std::string_view digits = Trim(str);
    // from_chars takes a minus but no plus, so the plus is dropped here. "+-5" keeps its plus and
    // is refused, where it would otherwise pass as -5.
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
    Number value = 0;
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), value);
    if (error == std::errc::result_out_of_range)
        throw std::out_of_range(fmt::format("\"{}\" is too large", str));
    // The second test catches leftovers: "12a" stops at the "a".
    if (error != std::errc() || end != digits.end()) Refuse(str, "whole number");
    return value;
}

int StringExtensions::ToInt(std::string_view str) {
    // Blank is settled here and not in ParseWhole, which ToIntList relies on to refuse it.
    return IsNullOrWhiteSpace(str) ? 0 : ParseWhole<int>(str);
}

// By hand, since the standard libraries of older phones read floats only in the device's language.
// Exact for all numbers of up to 15 digits.
double StringExtensions::ToDouble(std::string_view str) {
    std::string_view rest = Trim(str);
    if (rest.empty()) return 0;

    const bool isNegative = rest.starts_with('-');
    if (isNegative || rest.starts_with('+')) rest.remove_prefix(1);
    const size_t exponentAt = std::min(rest.find_first_of("eE"), rest.size());
    const std::string_view mantissa = rest.substr(0, exponentAt);
    // Kept as a double, so that counting digits onto a very large exponent cannot overflow. An "e"
    // with nothing behind it is refused.
    double exponent = exponentAt < rest.size() ? ParseWhole<int>(rest.substr(exponentAt + 1)) : 0;

    double value = 0;
    bool hasDigits = false;
    bool hasPoint = false;
    // Commas are skipped after the first digit and before the point, wherever they stand: "1,000"
    // is 1000, while ",5" is refused.
    for (char c : mantissa) {
        if (c >= '0' && c <= '9') {
            const bool isFull = value > 1e30; // further digits tell only how large it is
            if (!isFull) value = value * 10 + (c - '0');
            // A digit behind the point lowers the exponent by one: "12.5" gives 125 and -1. Once
            // value is full, a dropped digit before the point raises it by one, and one behind the
            // point leaves it alone.
            exponent += isFull - hasPoint;
            hasDigits = true;
        } else if (c == '.' && !hasPoint)
            hasPoint = true;
        else if (c != ',' || hasPoint || !hasDigits)
            Refuse(str, "number");
    }
    if (!hasDigits) Refuse(str, "number");
    if (value == 0) exponent = 0; // or a power that is infinite would make it no number
    // Dividing by 10 rounds once, while 0.1 is itself inexact: 125 and -1 become 125 / 10.
    value = exponent < 0 ? value / std::pow(10, -exponent) : value * std::pow(10, exponent);
    return isNegative ? -value : value;
}

std::vector<int> StringExtensions::ToIntList(const std::vector<std::string>& strings) {
    std::vector<int> list;
    for (const std::string& str : strings) list.push_back(ParseWhole<int>(str));
    return list;
}

engine::Vec3 StringExtensions::ToVector3(std::string_view str) {
    const std::vector<std::string> parts = Split(str, ",");
    if (parts.size() < 3) return {};
    return {ToFloat(parts[0]), ToFloat(parts[1]), ToFloat(parts[2])};
}

bool StringExtensions::ToBoolean(std::string_view str) {
    return str == "1" || StringUtil::Equals(str, "true");
}

std::string StringExtensions::ToBoolString(std::string_view origin) {
    return ToBoolean(origin) ? "True" : "False";
}

int64_t StringExtensions::ToEnum(const engine::EnumNames& names, std::string_view str) {
    // The list must have at least one entry, whose value stands for blank.
    if (IsNullOrWhiteSpace(str)) return names.entries.front().value;
    int64_t value = 0;
    for (const std::string& part : Split(str, ",")) {
        const std::string_view name = Trim(part);
        // Names go before numbers. With a name of value 1, "name,4" gives 1 | 4 = 5.
        if (const auto* entry = names.Find(name))
            value |= entry->value;
        else if (name.find_first_not_of("+-0123456789") == name.npos && !name.empty())
            value |= ParseWhole<int64_t>(name);
        else
            Refuse(str, names.type);
    }
    return value;
}

} // namespace Kelvane::Utility
