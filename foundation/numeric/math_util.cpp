/*
 * Arithmetic on single numbers, where small shared helpers carry most of the families. Rounding
 * passes the wanted rounding function to a common scaler, angles build on `Wrap` and the nearest
 * turn, and whole-number products go through an overflow check that throws.
 */
#include "foundation/numeric/math_util.h"

#include <stdexcept>

namespace Kelvane::Utility::MathUtil {

// ---- Between two values

float SpeedLerp(float from, float to, float speed, float dt) {
    // The absolute value keeps the bounds of `clamp` in order, so a negative speed also leads
    // towards the end. From 2 to 10 with a step of 3 gives 5; from 2 to 4 gives 4.
    const float step = std::abs(speed * dt);
    return std::clamp(to, from - step, from + step);
}

float AccelerativeLerp(float from, float to, float& speed, float acceleration, float dt) {
    // The caller's speed is updated before the step and has to be kept for the next frame.
    speed += acceleration * dt;
    return SpeedLerp(from, to, speed, dt);
}

float PercentageMinMax(float value, float max, float min) {
    // Not clamped: 15 between 0 and 10 gives 1.5.
    return max == min ? 0 : (value - min) / (max - min);
}

// ---- Rounding

static float Snapped(float value, float (*round)(float), float interval, float offset) {
    // For 7 with interval 5 and offset 1, 6 / 5 rounds to 1, which gives 1 * 5 + 1 = 6.
    return interval == 0 ? value : round((value - offset) / interval) * interval + offset;
}

float RoundToInterval(float value, float interval, float offset) {
    return Snapped(value, nearbyintf, interval, offset);
}
float FloorToInterval(float value, float interval, float offset) {
    return Snapped(value, floorf, interval, offset);
}
float CeilToInterval(float value, float interval, float offset) {
    return Snapped(value, ceilf, interval, offset);
}

// It multiplies by 100 rather than dividing by 0.01, which no float holds exactly.
static float SnappedToPlace(float value, float (*round)(float), int place, int base) {
    const float power = std::pow(float(base), std::abs(float(place)));
    // Place -2 takes 1.239 to 123.9, 124 and 1.24. Place 2 takes 1250 to 12.5, then to the even 12
    // and 1200.
    return place < 0 ? round(value * power) / power : round(value / power) * power;
}

float RoundTo(float value, int place, int base) {
    return SnappedToPlace(value, nearbyintf, place, base);
}
float FloorTo(float value, int place, int base) {
    return SnappedToPlace(value, floorf, place, base);
}
float CeilTo(float value, int place, int base) { return SnappedToPlace(value, ceilf, place, base); }

// ---- Angles

static float HalfTurn(bool useRadians) { return useRadians ? PI : 180; }

float AngleBetween(float x1, float y1, float x2, float y2) {
    return RadiansToDegrees(float(std::atan2(double(y2 - y1), double(x2 - x1))));
}

float NormalizeAngle(float angle, bool useRadians) {
    return Wrap(angle, HalfTurn(useRadians), -HalfTurn(useRadians));
}

float NearestAngleBetween(float a1, float a2, bool useRadians) {
    // From 350 to 10 the difference -340 wraps to 20. From 10 to 350 it is 340, more than half a
    // turn, and becomes -20.
    const float half = HalfTurn(useRadians), turn = Wrap(a2 - a1, 2 * half);
    return turn > half ? turn - 2 * half : turn;
}

float InterpolateAngle(float a1, float a2, float weight, bool useRadians) {
    return NormalizeAngle(a1 + weight * NearestAngleBetween(a1, a2, useRadians), useRadians);
}

float ShortenAngleToAnother(float dep, float ind, bool useRadians) {
    // For 350 near 10 this is 10 - 20 = -10.
    return ind + NearestAngleBetween(ind, dep, useRadians);
}

float NormalizeAngleToAnother(float dep, float ind, bool useRadians) {
    // The result lies in the full turn that begins at `ind`: 5 after 10 becomes 365.
    return Wrap(dep, ind + 2 * HalfTurn(useRadians), ind);
}

float NormalizeAngleToRange(float angle, float start, float end, bool useRadians) {
    // Being nearest to the middle of the arc puts 350 at -10 for an arc from -30 to 30.
    return ShortenAngleToAnother(angle, std::midpoint(start, end), useRadians);
}

// ---- Whole numbers

static int64_t CheckedProduct(int64_t a, int64_t b) {
    int64_t product = 0;
    if (__builtin_mul_overflow(a, b, &product)) throw std::overflow_error("a product is too large");
    return product;
}

std::vector<int64_t> FactorsOf(int64_t value) {
    std::vector<int64_t> factors;
    // Makes the value positive; the lowest int64, which has no positive counterpart, throws.
    value = CheckedProduct(value, Sign(value));
    // Divisors are found in pairs up to the root, for 12 as 1 and 12, 2 and 6, 3 and 4. Comparing
    // with the quotient avoids squaring `small`, which could overflow.
    for (int64_t small = 1; small <= value / small; small++) {
        if (value % small != 0) continue;
        factors.push_back(small);
        if (small != value / small) factors.push_back(value / small);
    }
    std::ranges::sort(factors);
    return factors;
}

int64_t FallingFactorial(int64_t n, int factors) {
    int64_t product = 1;
    // 5 with 3 factors gives 5 * 4 * 3 = 60; no factors give 1.
    for (int i = 0; i < factors; i++) product = CheckedProduct(product, n - i);
    return product;
}

int64_t BinCoef(int64_t n, int k) {
    if (k < 0 || k > n) return 0;
    int64_t ways = 1;
    // Choosing k or leaving out k is the same count, so the shorter loop is taken: 8 of 10 runs as
    // 2 of 10.
    for (int64_t i = 1; i <= std::min<int64_t>(k, n - k); i++) {
        const int64_t common = std::gcd(ways, i); // divided first, so that what fits is found
        // After each step `ways` is the count for `i` of n, so both divisions leave no remainder.
        // For 2 of 10, 10 shares 2 with `i`, giving 5 * 9 = 45.
        ways = CheckedProduct(ways / common, (n - i + 1) / (i / common));
    }
    return ways;
}

// Ramanujan's first approximation.
float ApproxCircumOfEllipse(float a, float b) {
    // For a circle the bracket is 6a - 4a = 2a, which gives the exact circumference.
    return PI * (3 * (a + b) - std::sqrt((3 * a + b) * (a + 3 * b)));
}

} // namespace Kelvane::Utility::MathUtil
