#include "engine/enum_names.h"

#include <algorithm>

namespace engine {

// "NULL" is a macro in this language: the enumerator is called Null, the data keep the text.
static std::string_view Spelled(std::string_view name) { return name == "NULL" ? "Null" : name; }

const EnumNames::Entry* EnumNames::Find(std::string_view name) const {
    const auto entry = std::ranges::find(entries, Spelled(name), &Entry::name);
    return entry == entries.end() ? nullptr : &*entry;
}

const EnumNames::Entry* EnumNames::Find(int64_t value) const {
    const auto entry = std::ranges::find(entries, value, &Entry::value);
    return entry == entries.end() ? nullptr : &*entry;
}

} // namespace engine
