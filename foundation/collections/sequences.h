#pragma once

#include "engine/base/random.h"

#include <algorithm>
#include <ranges>
#include <set>
#include <stdexcept>
#include <vector>

// Random choices and filters over whatever can be walked.
namespace Kelvane::Utility::EnumerableExtensions {

// Any element with the same chance, or the default value of an empty sequence.
template <std::ranges::forward_range Range>
std::ranges::range_value_t<Range> PickRandom(Range&& source) {
    const auto count = int(std::ranges::distance(source));
    if (count == 0) return {};
    return *std::ranges::next(std::ranges::begin(source), engine::Draws().IntBelow(0, count));
}

template <class T> void ShuffleInPlace(std::vector<T>& source) {
    engine::Shuffles().Shuffle(source);
}

// A shuffled copy.
template <std::ranges::forward_range Range> auto Shuffle(Range&& source) {
    std::vector<std::ranges::range_value_t<Range>> shuffled(std::ranges::begin(source),
                                                            std::ranges::end(source));
    ShuffleInPlace(shuffled);
    return shuffled;
}

// That many different elements in random order, all of them when there are fewer.
template <std::ranges::forward_range Range> auto PickRandom(Range&& source, int count) {
    auto picked = Shuffle(source);
    picked.resize(std::min(picked.size(), size_t(std::max(count, 0))));
    return picked;
}

enum class Keep { FirstOfKey, RepeatsOfKey };

// Walks a sequence and leaves out what the keys seen so far decide. Each walk starts anew.
template <std::ranges::view View, class KeySelector>
class FilteredByKey : public std::ranges::view_interface<FilteredByKey<View, KeySelector>> {
public:
    FilteredByKey(View source, KeySelector keySelector, Keep keep)
        : m_source(std::move(source)), m_keySelector(std::move(keySelector)), m_keep(keep) {}

    class Iterator {
    public:
        using value_type = std::ranges::range_value_t<View>;
        using difference_type = ptrdiff_t;

        explicit Iterator(FilteredByKey& view)
            : m_view(&view), m_at(std::ranges::begin(view.m_source)) {
            SkipUnwanted();
        }
        decltype(auto) operator*() const { return *m_at; }
        Iterator& operator++() {
            ++m_at;
            SkipUnwanted();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const {
            return m_at == std::ranges::end(m_view->m_source);
        }

    private:
        void SkipUnwanted() {
            for (; *this != std::default_sentinel; ++m_at) {
                const bool isFirst = m_seen.insert(m_view->m_keySelector(*m_at)).second;
                if (isFirst == (m_view->m_keep == Keep::FirstOfKey)) return;
            }
        }

        using Key = std::remove_cvref_t<
            std::invoke_result_t<KeySelector&, std::ranges::range_reference_t<View>>>;
        FilteredByKey* m_view;
        std::ranges::iterator_t<View> m_at;
        std::set<Key> m_seen;
    };

    Iterator begin() { return Iterator(*this); }
    std::default_sentinel_t end() const { return {}; }

private:
    View m_source;
    KeySelector m_keySelector;
    Keep m_keep;
};

// The first element of each key, in the order of the source.
template <std::ranges::viewable_range Range, class KeySelector>
auto DistinctBy(Range&& source, KeySelector keySelector) {
    return FilteredByKey(std::views::all(std::forward<Range>(source)), std::move(keySelector),
                         Keep::FirstOfKey);
}

// All elements but the first one of each key.
template <std::ranges::viewable_range Range, class KeySelector = std::identity>
auto FindDuplicates(Range&& source, KeySelector keySelector = {}) {
    return FilteredByKey(std::views::all(std::forward<Range>(source)), std::move(keySelector),
                         Keep::RepeatsOfKey);
}

// The elements at these places; nothing when one of them doesn't exist.
template <class T> void RemoveAt(std::vector<T>& source, const std::set<int>& indexes) {
    if (indexes.empty()) return;
    if (*indexes.begin() < 0 || size_t(*indexes.rbegin()) >= source.size())
        throw std::out_of_range("an index lies outside of the list");
    for (int index : indexes | std::views::reverse) source.erase(source.begin() + index);
}

} // namespace Kelvane::Utility::EnumerableExtensions

namespace Kelvane {
using namespace Utility;
}
