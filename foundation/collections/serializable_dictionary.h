/*
 * Keeps the pairs in a vector in the order of their arrival and, beside it, a hash map from each
 * key to its position there. Lookups go through the map, walks and columns through the vector. The
 * two must change together: a position is valid only as long as each insertion and removal updates
 * both. References and pointers to values point into the vector, so adding or removing an entry
 * can invalidate them.
 */
#pragma once

#include "engine/enum_names.h"

#include <algorithm>
#include <fmt/core.h>
#include <stdexcept>
#include <unordered_map>
#include <vector>

namespace Kelvane {

// A dictionary that remembers the order in which its keys came. That order is visible: shops, runs
// and saves follow it. Fields of this type read and write like any other map.
template <class TKey, class TValue> class SerializableDictionary {
public:
    using key_type = TKey;
    using mapped_type = TValue;
    // The order of the members matters: initializer lists and structured bindings take the key
    // first.
    struct KeyValuePair {
        TKey Key;
        TValue Value;
    };

    SerializableDictionary() = default;
    // A key given twice throws, as in Add.
    SerializableDictionary(std::initializer_list<KeyValuePair> pairs) {
        for (const auto& [key, value] : pairs) Add(key, value);
    }

    // Values may be changed during a walk, but keys must not: the map would still hold the old
    // one.
    auto begin() { return m_list.begin(); }
    auto end() { return m_list.end(); }
    auto begin() const { return m_list.begin(); }
    auto end() const { return m_list.end(); }
    size_t Count() const { return m_list.size(); }
    size_t size() const { return m_list.size(); }

    bool ContainsKey(const TKey& key) const { return m_keyPositions.contains(key); }

    // Absent when the key is.
    const TValue* TryGetValue(const TKey& key) const {
        const auto found = m_keyPositions.find(key);
        return found == m_keyPositions.end() ? nullptr : &m_list[found->second].Value;
    }
    TValue* TryGetValue(const TKey& key) {
        return const_cast<TValue*>(std::as_const(*this).TryGetValue(key));
    }

    // The value that must be there.
    const TValue& At(const TKey& key) const {
        if (const TValue* value = TryGetValue(key)) return *value;
        if constexpr (std::is_enum_v<TKey>)
            throw std::out_of_range(fmt::format("there is no entry {}", engine::NameOf(key)));
        else
            throw std::out_of_range(fmt::format("there is no entry {}", key));
    }
    TValue& At(const TKey& key) { return const_cast<TValue&>(std::as_const(*this).At(key)); }

    // The value under the key, made at the end when it is new.
    TValue& operator[](const TKey& key) {
        // The size before the insertion is the position of the new pair: with two entries a new
        // key gets 2. A known key keeps its position, and try_emplace leaves the map as it was.
        const auto [place, isNew] = m_keyPositions.try_emplace(key, m_list.size());
        if (isNew) m_list.push_back({key, {}});
        return m_list[place->second].Value;
    }

    void Add(const TKey& key, TValue value) {
        // Checked first because the operator below would overwrite the present value.
        if (ContainsKey(key))
            throw std::invalid_argument(
                "An element with the same key already exists in the dictionary.");
        (*this)[key] = std::move(value);
    }

    bool Remove(const TKey& key) {
        const auto found = m_keyPositions.find(key);
        if (found == m_keyPositions.end()) return false;
        const size_t index = found->second;
        m_keyPositions.erase(found);
        m_list.erase(m_list.begin() + ptrdiff_t(index));
        // Pairs behind the gap have moved down by one. Removing position 0 of c, a, b puts a at 0
        // and b at 1, so a removal near the front costs the most.
        for (size_t i = index; i < m_list.size(); i++) m_keyPositions[m_list[i].Key] = i;
        return true;
    }

    void Clear() {
        m_list.clear();
        m_keyPositions.clear();
    }
    void clear() { Clear(); }

    std::vector<TKey> Keys() const { return Column(&KeyValuePair::Key); }
    std::vector<TValue> Values() const { return Column(&KeyValuePair::Value); }

private:
    // Copies one member of each pair, so later changes to the dictionary don't reach the result.
    template <class T> std::vector<T> Column(T KeyValuePair::* member) const {
        std::vector<T> column;
        for (const KeyValuePair& pair : m_list) column.push_back(pair.*member);
        return column;
    }

    std::vector<KeyValuePair> m_list;
    std::unordered_map<TKey, size_t> m_keyPositions;
};

} // namespace Kelvane
