#pragma once

#include "foundation/conversion/value.h"

// Formatting with a small language of its own, for texts that are known only at run time.
namespace Kelvane::Utility::StringUtil {

// Writes one value, and never fails.
//     F2  N0  D4  0.0  000   a number: 1234.50, 1,234, 0012, 1234.5, 012
//     yes;no                 a truth
//     <8  >8  ^8             a text, cut or padded to that width
//     -?                     a time span, with its sign
//     p2:F1                  converted first, by a keyword of ConvertUtil
//     F1??                   nothing for what is null or blank
// Any other format gives the plain text.
struct LoDExtendedFormatter {
    static std::string Format(std::string_view formatString, const Value& arg);
};

inline std::string FormatValue(const Value& obj, std::string_view sFormat) {
    return LoDExtendedFormatter::Format(sFormat, obj);
}
std::vector<std::string> FormatValues(const Value::List& objs, std::string_view sFormat);

// Fills places such as "{0}", "{1:F2}" and "{2,-8}", which is eight wide; "{{" and "}}" are braces.
// Throws when a place is malformed or has no value.
std::string FormatList(std::string_view sFormatString, const Value::List& oParams);
std::string Format(std::string_view sFormatString, const auto&... oParams) {
    return FormatList(sFormatString, {Value(oParams)...});
}

} // namespace Kelvane::Utility::StringUtil
