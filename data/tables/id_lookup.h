#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <vector>

namespace ZoDirovu::Data {

// The ids of a table that have something in common, in the order of the table. A group that nothing
// belongs to is empty.
template <class Key> class IdLookup {
public:
    void Add(Key key, uint32_t id) { m_ids[key].push_back(id); }
    std::span<const uint32_t> operator[](Key key) const {
        const auto group = m_ids.find(key);
        return group == m_ids.end() ? std::span<const uint32_t>() : group->second;
    }

private:
    std::map<Key, std::vector<uint32_t>> m_ids;
};

} // namespace ZoDirovu::Data
