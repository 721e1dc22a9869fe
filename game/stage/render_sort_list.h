#pragma once

#include "engine/ref.h"

#include <cstdint>
#include <vector>

class BasicObj;

// Whoever stands in the level, in the order in which it is drawn: from the top of the screen to
// its bottom. Kept from frame to frame, so that sorting costs next to nothing.
class RenderSortList {
public:
    void Add(BasicObj& obj); // once, however often it is asked
    void Remove(const BasicObj& obj);
    void Clear() { m_entries.clear(); }
    size_t Count() const { return m_entries.size(); }

    // The highest one gets the order of one step, the next one two steps and so on. Equally high
    // ones keep the order in which they were added. All are told each time: weapons are ordered by
    // where they point in that call.
    void Sort(int step);

private:
    struct Entry {
        float y;
        uint32_t registration;
        engine::Ref<BasicObj> obj;
    };

    std::vector<Entry> m_entries;
    uint32_t m_registrations = 0;
};
