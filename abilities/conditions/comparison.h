#pragma once

namespace AbActCondt {

// For enumerations that list, in this order: less, at most, equal, more, at least.
template <class Comparison, class T> bool Holds(T left, Comparison comparison, T right) {
    const bool answers[] = {(left < right), (left <= right), (left == right), (left > right),
                            (left >= right)};
    return answers[int(comparison)];
}

} // namespace AbActCondt
