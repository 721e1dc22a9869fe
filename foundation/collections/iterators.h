#pragma once

#include "foundation/collections/sequences.h"

namespace Kelvane::Utility {

// An endless cursor over its own copy of a list: after the last element comes the first.
template <class TElement> class LoopIterator {
public:
    // Stands before the first element. Reset, by contrast, stands on it.
    explicit LoopIterator(std::vector<TElement> elements) : m_elements(std::move(elements)) {}
    virtual ~LoopIterator() = default;

    int Index() const { return m_idx; }
    int Count() const { return int(m_elements.size()); }
    const TElement& Current() const { return m_elements.at(size_t(m_idx)); }
    int IndexOf(const TElement& element) const {
        const auto found = std::ranges::find(m_elements, element);
        return found == m_elements.end() ? -1 : int(found - m_elements.begin());
    }

    const TElement& MoveNext() {
        if (++m_idx >= Count()) {
            m_idx = 0;
            OnWrap();
        }
        return Current();
    }
    const TElement& MoveLast() {
        if (StepBack()) OnWrap();
        return Current();
    }
    virtual void Reset() { m_idx = 0; }

protected:
    virtual void OnWrap() {}
    bool StepBack() {
        const bool wraps = --m_idx < 0;
        if (wraps) m_idx = Count() - 1;
        return wraps;
    }

    std::vector<TElement> m_elements;
    int m_idx = -1;
};

// Every round visits all elements once, in a new random order.
template <class TElement> class ShuffleLoopIterator final : public LoopIterator<TElement> {
public:
    explicit ShuffleLoopIterator(std::vector<TElement> elements)
        : LoopIterator<TElement>(std::move(elements)) {
        OnWrap();
    }

    void Reset() override {
        LoopIterator<TElement>::Reset();
        OnWrap();
    }

    // Back within the present order, whatever it wraps around.
    const TElement& Revoke() {
        this->StepBack();
        return this->Current();
    }

private:
    void OnWrap() override { EnumerableExtensions::ShuffleInPlace(this->m_elements); }
};

// A value that is chosen more often the more it weighs.
template <class T> class IWeightedPair {
public:
    virtual ~IWeightedPair() = default;
    virtual T Value() const = 0;
    virtual float Weight() const = 0;
};

// Reads pairs that may be absent.
template <class T> struct WeightedPairResolver {
    static T GetValue(const IWeightedPair<T>* pair) { return pair ? pair->Value() : T(); }
    static float GetWeight(const IWeightedPair<T>* pair) { return pair ? pair->Weight() : 0; }
};

} // namespace Kelvane::Utility
