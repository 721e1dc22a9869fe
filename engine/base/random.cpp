/*
 * Draws numbers, points and picks from one 64-bit state per generator. Everything goes through
 * Bits, so an added or dropped draw shifts all later results of that generator.
 */
#include "engine/base/random.h"

#include <numeric>

namespace engine {

void Rng::Seed(uint64_t seed) {
    m_state = seed + 0x9e3779b97f4a7c15ull;
    Bits();
    Bits();
}

// PCG: a linear step, then a shift and a rotation chosen by the state itself.
uint32_t Rng::Bits() {
    const uint64_t old = m_state;
    m_state = old * 6364136223846793005ull + 1442695040888963407ull;
    const auto shifted = uint32_t(((old >> 18) ^ old) >> 27);
    const auto turn = uint32_t(old >> 59);
    // The mask keeps the left shift below 32 when turn is 0.
    return shifted >> turn | shifted << (-turn & 31);
}

float Rng::Float(float least, float most) {
    // A float holds 24 bits exactly, and dividing by the largest such value lets t reach 1.
    const float t = float(Bits() >> 8) / float((1 << 24) - 1);
    return least + (most - least) * t;
}

int Rng::IntBelow(int least, int end) { return end > least ? IntThrough(least, end - 1) : least; }

int Rng::IntThrough(int least, int most) {
    if (most <= least) return least;
    const uint64_t count = uint64_t(int64_t(most) - least) + 1;
    // Scales 32 bits to the count without a division: with a count of 4, bits of 0x80000000 give
    // 2.
    return int(least + int64_t(uint64_t(Bits()) * count >> 32));
}

bool Rng::Chance(float probability) { return float(Bits() >> 8) < probability * float(1 << 24); }

Vec2 Rng::InUnitDisc() {
    // Half the radius encloses a quarter of the area, and the root maps 0.25 to 0.5.
    const float radius = std::sqrt(Float(0, 1));
    return Rotated({radius, 0}, Float(0, 360));
}

Vec2 Rng::Scatter() { return {InUnitDisc().x, InUnitDisc().y}; }

std::vector<int> Rng::Pick(int n, int outOf) {
    std::vector<int> indexes(size_t(std::max(outOf, 0)));
    std::iota(indexes.begin(), indexes.end(), 0);
    Shuffle(indexes);
    indexes.resize(size_t(std::clamp(n, 0, std::max(outOf, 0))));
    return indexes;
}

Rng& Draws() {
    static Rng generator(1);
    return generator;
}

Rng& Shuffles() {
    static Rng generator(2);
    return generator;
}

void SeedChance(uint64_t seed) {
    Draws().Seed(seed);
    // Inverted, so the two generators don't run in step.
    Shuffles().Seed(~seed);
}

} // namespace engine
