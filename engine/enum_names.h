#pragma once

#include <cstdint>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

// The enumerators of an enumeration that has a fixed type, read from the compiler: nothing to
// list twice. Looked for from 0 to 127 unless the enumeration says otherwise:
//     template <> inline constexpr engine::EnumRange engine::k_enumRange<Language>{0, 64};
struct EnumRange {
    int least = 0;
    int most = 127;
};
template <class E> inline constexpr EnumRange k_enumRange{};

struct EnumNames {
    struct Entry {
        std::string_view name;
        int64_t value;
    };
    std::string_view type;
    std::vector<Entry> entries; // by value

    const Entry* Find(std::string_view name) const;
    const Entry* Find(int64_t value) const;
};

namespace detail {

template <auto value> constexpr std::string_view EnumeratorName() {
    // "... [value = Heat::Normal]", or "[value = (Heat)7]" where there is no enumerator
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_suffix(1);
    text = text.substr(text.find_last_of(":)") + 1);
    const bool isNumber = text.front() == '-' || (text.front() >= '0' && text.front() <= '9');
    return isNumber ? std::string_view() : text;
}

template <class T> constexpr std::string_view TypeName() {
    std::string_view text = __PRETTY_FUNCTION__; // "... [T = engine::Component]"
    text.remove_prefix(text.find("T = ") + 4);
    text.remove_suffix(1);
    const std::string_view plain = text.substr(0, text.find('<'));
    return text.substr(plain.rfind(':') + 1);
}

template <class E, int... offsets> EnumNames CollectNames(std::integer_sequence<int, offsets...>) {
    EnumNames names{TypeName<E>(), {}};
    const std::string_view found[] = {
        EnumeratorName<static_cast<E>(k_enumRange<E>.least + offsets)>()...};
    for (int i = 0; i < int(sizeof...(offsets)); i++)
        if (!found[i].empty()) names.entries.push_back({found[i], k_enumRange<E>.least + i});
    return names;
}

} // namespace detail

template <class E>
    requires std::is_enum_v<E>
const EnumNames& NamesOf() {
    static constexpr int count = k_enumRange<E>.most - k_enumRange<E>.least + 1;
    static const EnumNames names =
        detail::CollectNames<E>(std::make_integer_sequence<int, count>());
    return names;
}

// "?" for a value without enumerator.
template <class E>
    requires std::is_enum_v<E>
std::string_view NameOf(E value) {
    const auto* entry = NamesOf<E>().Find(int64_t(value));
    return entry ? entry->name : "?";
}

} // namespace engine
