#pragma once

#include "foundation/conversion/value.h"

#include <optional>

// Conversions that a text names, in any letter case: LoDConvertTo("1;2;3", "int[;]").
namespace Kelvane::Utility::ConvertUtil {

using Keyword = std::string_view;

inline constexpr Keyword LOD_STR = "str", LOD_STRING = "string", LOD_CHAR = "char";
inline constexpr Keyword LOD_BOOL = "bool", LOD_INT = "int", LOD_ASCII = "ascii"; // of a character
inline constexpr Keyword LOD_FLOAT = "float", LOD_SINGLE = "single";
inline constexpr Keyword LOD_DBL = "dbl", LOD_DOUBLE = "double";
inline constexpr Keyword LOD_NUM = "num", LOD_DEC = "dec", LOD_CASH = "cash";
inline constexpr Keyword LOD_NULLABLE_NUM = "num?"; // a blank stays null
inline constexpr Keyword LOD_DATE = "date", LOD_TIME = "time";
inline constexpr Keyword LOD_TIMEOFDAYTOSECONDS = "timeofdaytoseconds";

// These move the decimal point to the left or right: "p2" makes 12.34 of 1234.
inline constexpr Keyword LOD_PSHIFT_0 = "p0";
inline constexpr Keyword LOD_PSHIFT_L1 = "p1", LOD_PSHIFT_L2 = "p2", LOD_PSHIFT_L3 = "p3";
inline constexpr Keyword LOD_PSHIFT_L4 = "p4", LOD_PSHIFT_L5 = "p5", LOD_PSHIFT_L6 = "p6";
inline constexpr Keyword LOD_PSHIFT_R1 = "p-1", LOD_PSHIFT_R2 = "p-2", LOD_PSHIFT_R3 = "p-3";
inline constexpr Keyword LOD_PSHIFT_R4 = "p-4", LOD_PSHIFT_R5 = "p-5", LOD_PSHIFT_R6 = "p-6";

// Any keyword with a separator in brackets splits the text, and gives a list.
inline constexpr Keyword LOD_STRARR_COMMA = "str[,]", LOD_STRARR_SEMICOLON = "str[;]";
inline constexpr Keyword LOD_STRARR_PIPE = "str[|]";

bool IsLoDConvertType(Keyword sType);
bool IsLoDNumericConvertType(Keyword sType);
TypeCode GetLoDConvertType(Keyword sType); // Empty for what is no keyword

// A format that a keyword leads: "p2:0.0".
struct LedFormat {
    Keyword sType;
    std::string_view sFormat;
};
std::optional<LedFormat> SplitLoDLedFormatString(std::string_view format);
inline bool IsValidLoDLedFormatString(std::string_view format) {
    return SplitLoDLedFormatString(format).has_value();
}

Value LoDConvertTo(const Value& value, Keyword sType); // null for what is no keyword
std::string LoDConvertTo(const Value& value, Keyword sType, std::string_view sFormatStr);

} // namespace Kelvane::Utility::ConvertUtil
