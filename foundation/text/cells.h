#pragma once

#include "engine/base/vec.h"
#include "engine/enum_names.h"

#include <string>
#include <vector>

// The cells of text tables as values. Blank cells are zero, malformed ones throw and name the
// text. Numbers have "." as their decimal point on every device.
namespace Kelvane::Utility::StringExtensions {

bool IsNullOrWhiteSpace(std::string_view str); // nothing but white space
inline bool IsNullOrEmpty(std::string_view str) { return str.empty(); }

int ToInt(std::string_view str);
double ToDouble(std::string_view str); // "1,000.5" is a thousand and a half
inline float ToFloat(std::string_view str) { return float(ToDouble(str)); }
std::vector<int> ToIntList(const std::vector<std::string>& strings); // no blank ones
engine::Vec3 ToVector3(std::string_view str); // "1,,3"; zero for fewer than three parts
bool ToBoolean(std::string_view str);         // "1" and "true" in any letter case
std::string ToBoolString(std::string_view origin);

// A name, a number, or several names with "," between them, whose bits are joined. Blank stands
// for the least value.
int64_t ToEnum(const engine::EnumNames& names, std::string_view str);
template <class T> T ToEnum(std::string_view str) { return T(ToEnum(engine::NamesOf<T>(), str)); }
template <class T> std::vector<T> ToEnumList(const std::vector<std::string>& strings) {
    std::vector<T> list;
    for (const std::string& str : strings) list.push_back(ToEnum<T>(str));
    return list;
}

} // namespace Kelvane::Utility::StringExtensions

namespace Kelvane {
using namespace Utility;
}
