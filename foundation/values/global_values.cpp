/*
 * Makes keys for global values and keeps the lookup tables by which they are found. OnLoaded
 * rebuilds those of a table and marks it as not initialised; Init then makes it the one that
 * Instance returns for its type.
 */
#include "foundation/values/global_values.h"

#include "engine/fields.h"

#include <fmt/core.h>
#include <random>

namespace Kelvane::GlobalValue {

GuidKey GuidKey::New() {
    std::random_device random;
    const uint32_t parts[] = {random(), random(), random(), random()};
    // The 128 random bits become 32 hex digits. The second and third numbers are split into
    // halves, and the last group joins 4 digits with 8.
    return {fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:04x}{:08x}", parts[0], parts[1] >> 16,
                        parts[1] & 0xffff, parts[2] >> 16, parts[2] & 0xffff, parts[3])};
}

template <class T> static engine::Ref<GlobalValueTable<T>> s_instance;

template <class T> GlobalValueTable<T>& GlobalValueTable<T>::Instance() {
    if (auto* table = s_instance<T>.Get()) return *table;
    throw std::logic_error("no table of such global values was initialised");
}

template <class T> void GlobalValueTable<T>::OnLoaded() {
    m_isInitialized = false;
    // The indexes point into m_values, so old entries have to go before the new ones are added.
    m_nameToValue.clear();
    m_keyToValue.clear();
    m_enumToValues.clear();
    for (Source& source : m_values) {
        if (!m_nameToValue.emplace(source.Name, &source).second)
            throw std::runtime_error(fmt::format("{} has two values \"{}\"", Key(), source.Name));
        if (!m_keyToValue.emplace(source.PrimaryKey, &source).second)
            throw std::runtime_error(
                fmt::format("{} has two values of key {}", Key(), source.PrimaryKey));
    }
}

template <class T> void GlobalValueTable<T>::Init() {
    // Repeated calls change nothing until OnLoaded has run again.
    if (std::exchange(m_isInitialized, true)) return;
    s_instance<T> = this;
}

template <class T>
auto GlobalValueTable<T>::Existing(Source* source, std::string_view wanted) -> Source& {
    if (source) return *source;
    throw std::out_of_range(fmt::format("there is no global value \"{}\"", wanted));
}

// The members are defined in this file, so a table of another type needs its own line here.
template class GlobalValueTable<bool>;
template class GlobalValueTable<int>;
template class GlobalValueTable<float>;
template class GlobalValueTable<std::string>;

} // namespace Kelvane::GlobalValue
