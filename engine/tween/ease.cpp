/*
 * Maps the share of time that has passed to the share of the change that is done, with one formula
 * for each ease.
 */
#include "engine/tween/ease.h"

#include "engine/base/vec.h"

namespace engine {

static float Square(float x) { return x * x; }

float Eased(Ease ease, float t) {
    // Written so that NaN counts as the start too. InElastic needs the cut, as its formula gives
    // about -0.0005 at 0.
    if (!(t > 0)) return 0;
    if (t >= 1) return 1;
    switch (ease) {
    case Ease::OutQuad:
        return 1 - Square(1 - t);
    case Ease::Linear:
        return t;
    case Ease::InSine:
        return 1 - std::cos(t * k_pi / 2);
    case Ease::InOutSine:
        return (1 - std::cos(t * k_pi)) / 2;
    case Ease::OutCubic:
        return 1 - Square(1 - t) * (1 - t);
    case Ease::InOutCirc:
        return t < 0.5f ? (1 - std::sqrt(1 - Square(2 * t))) / 2
                        : (1 + std::sqrt(1 - Square(2 - 2 * t))) / 2;
    case Ease::InElastic: {
        static constexpr float k_period = 0.3f;
        const float swing = std::cos((1 - t) * 2 * k_pi / k_period);
        return std::exp2(10 * (t - 1)) * swing;
    }
    }
    return t;
}

} // namespace engine
