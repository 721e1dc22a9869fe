#pragma once

#include "engine/base/vec.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

namespace engine {

// A small, fast generator that gives the same numbers on every machine.
class Rng {
public:
    explicit Rng(uint64_t seed = 0) { Seed(seed); }

    void Seed(uint64_t seed);
    uint32_t Bits();

    float Float(float least, float most); // both ends included
    int IntBelow(int least, int end);     // end excluded; least when the range is empty
    int IntThrough(int least, int most);  // both ends included
    bool Chance(float probability);       // 0 never, 1 always
    Vec2 InUnitDisc();                    // uniform over the area
    Vec2 Scatter(); // x and y are those of two such points: mostly near the middle

    template <class T> void Shuffle(std::span<T> items) {
        for (size_t i = items.size(); i > 1; i--)
            std::swap(items[i - 1], items[size_t(IntBelow(0, int(i)))]);
    }
    template <class T> void Shuffle(std::vector<T>& items) { Shuffle(std::span<T>(items)); }

    // The indexes of n different elements out of that many, in random order.
    std::vector<int> Pick(int n, int outOf);

private:
    uint64_t m_state = 0;
};

// All chance of the game comes from these two, and one seed sets both.
Rng& Draws();
Rng& Shuffles(); // shuffles and picks of several
void SeedChance(uint64_t seed);

} // namespace engine
