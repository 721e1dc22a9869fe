#pragma once

#include "engine/ref.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace Kelvane {

// Pooled things in the order in which they came, for lists that change while they are walked: a
// walk skips what was removed meanwhile, and doesn't visit what was added. Whose life has ended is
// no longer in it.
//     for (Buff& buff : DotDebuffList) RemoveBuffByIns(&buff, ending);
template <class T> class LiveList {
public:
    class Walk {
    public:
        explicit Walk(const LiveList& list) : m_list(list), m_end(list.m_entries.size()) {
            m_list.m_walks++;
            SkipGaps();
        }
        Walk(const Walk&) = delete;
        ~Walk() { m_list.m_walks--; }

        T& operator*() const { return *m_list.m_entries[m_index]; }
        void operator++() {
            m_index++;
            SkipGaps();
        }
        bool operator==(std::default_sentinel_t) const { return m_index == m_end; }

    private:
        void SkipGaps() {
            while (m_index < m_end && !m_list.m_entries[m_index]) m_index++;
        }

        const LiveList& m_list;
        size_t m_index = 0;
        size_t m_end;
    };

    Walk begin() const { return Walk(*this); }
    std::default_sentinel_t end() const { return {}; }

    bool IsEmpty() const { return !First(); }
    int Count() const { return int(std::ranges::count_if(m_entries, IsThere)); }
    bool Contains(const T& thing) const {
        return Find([&](T& other) { return &other == &thing; });
    }
    T* First() const {
        return Find([](T&) { return true; });
    }
    template <class Test> T* Find(Test test) const {
        for (T& thing : *this)
            if (test(thing)) return &thing;
        return nullptr;
    }
    std::vector<T*> Items() const {
        std::vector<T*> items;
        for (T& thing : *this) items.push_back(&thing);
        return items;
    }

    // Once, however often it is asked; false when it was there already.
    bool Add(T& thing) {
        if (Contains(thing)) return false;
        Append(thing);
        return true;
    }
    // Also a second time.
    void Append(T& thing) {
        if (m_walks == 0) std::erase(m_entries, nullptr);
        m_entries.emplace_back(&thing);
    }
    // Its first entry; false when there is none.
    bool Remove(const T& thing) {
        const auto entry = std::ranges::find(m_entries, &thing, &Entry::Get);
        if (entry == m_entries.end()) return false;
        *entry = nullptr;
        if (m_walks == 0) m_entries.erase(entry);
        return true;
    }
    void Clear() {
        std::ranges::fill(m_entries, Entry());
        if (m_walks == 0) m_entries.clear();
    }

private:
    using Entry = engine::SpawnRef<T>;
    static bool IsThere(const Entry& entry) { return bool(entry); }

    std::vector<Entry> m_entries; // keep their places for as long as somebody walks
    mutable int m_walks = 0;
};

} // namespace Kelvane
