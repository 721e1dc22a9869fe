#pragma once

#include "engine/base/vec.h"
#include "engine/content/asset.h"

namespace engine {

// A number that changes over time (or over any other number), drawn by hand:
//     { "keys": [[0, 0], [0.5, 2], [1, 0]] }
class Curve : public Asset {
public:
    static void Describe(Fields<Curve>& fields);

    Curve() = default;
    explicit Curve(std::vector<Vec2> keys, bool repeats = false)
        : m_keys(std::move(keys)), m_repeats(repeats) {}

    // Before and after its keys it holds the nearest value, or begins anew when it repeats.
    float At(float time) const;

    void OnLoaded() override;

private:
    float Steepness(size_t piece) const; // from one key to the next
    float Slope(size_t key) const;

    std::vector<Vec2> m_keys; // time and value
    bool m_repeats = false;
    bool m_isStraight = false; // between the keys; otherwise round, without passing their values
};

} // namespace engine
