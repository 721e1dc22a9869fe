/*
 * Turns raw bits and dynamic values into enumeration numbers and readable member names. Whether a
 * value is defined is decided by the same conversion that turns it into a member, so the two can't
 * disagree.
 */
#include "foundation/types/enum_util.h"

#include "foundation/conversion/convert_util.h"
#include "foundation/text/string_util.h"

namespace Kelvane::Utility::EnumUtil {

Value ToEnumsNumericType(uint64_t v, TypeCode code) {
    if (!IsWhole(code)) return {};
    // The cast keeps the low bits only: 0x1FF as a signed byte is 0xFF, which is -1.
    return WithWholeType(code, [v]<class T>(T) { return Value(T(v)); });
}

bool EnumValueIsDefined(const Value& value, const engine::EnumNames& enumType) {
    return ConvertUtil::TryToEnum(enumType, value).has_value();
}

std::vector<std::string> GetFriendlyNames(const engine::EnumNames& enumType) {
    std::vector<std::string> names;
    for (const auto& entry : enumType.entries)
        names.push_back(StringUtil::NicifyVariableName(entry.name));
    return names;
}

std::string GetFriendlyName(const Value& value) {
    if (value.IsNull()) return "";
    const auto* member = value.As<EnumValue>();
    // A value that holds no enumerator ends in the same error as a number without a name.
    const auto* entry = member ? member->names->Find(member->number) : nullptr;
    if (!entry) throw std::invalid_argument(ConvertUtil::ToString(value) + " is no member");
    return StringUtil::NicifyVariableName(entry->name);
}

} // namespace Kelvane::Utility::EnumUtil
