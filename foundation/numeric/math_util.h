#pragma once

#include "engine/base/vec.h"

#include <bit>
#include <cstdint>
#include <limits>
#include <numbers>
#include <numeric>
#include <ranges>
#include <vector>

// Small sums on single numbers. Beware: wherever two bounds are given, the upper one comes first.
namespace Kelvane::Utility::MathUtil {

inline constexpr float PI = std::numbers::pi_v<float>;
inline constexpr float PI_2 = PI / 2, PI_3 = PI / 3, PI_4 = PI / 4, PI_8 = PI / 8, PI_16 = PI / 16;
inline constexpr float TWO_PI = 2 * PI, THREE_PI_2 = 3 * PI_2;
inline constexpr float DEG_TO_RAD = PI / 180, RAD_TO_DEG = engine::k_degreesPerRadian;

inline constexpr float E = std::numbers::e_v<float>;
inline constexpr float LN2 = std::numbers::ln2_v<float>, LN10 = std::numbers::ln10_v<float>;
inline constexpr float LOG2E = std::numbers::log2e_v<float>, LOG10E = std::numbers::log10e_v<float>;
inline constexpr float SQRT2 = std::numbers::sqrt2_v<float>, SQRT1_2 = SQRT2 / 2;
inline constexpr float ONE_THIRD = 1 / 3.0f, TWO_THIRDS = 2 / 3.0f, ONE_SIXTH = 1 / 6.0f;
inline constexpr float CIRCLE_ALPHA = 0.5522848f; // the handles of a Bézier quarter circle

inline constexpr uint64_t B_16 = 1ull << 16, B_31 = 1ull << 31, B_32 = 1ull << 32;
inline constexpr uint64_t B_48 = 1ull << 48, B_53 = 1ull << 53, B_63 = 1ull << 63, B_64_m1 = ~0ull;
inline constexpr bool ONN = true, OFF = false;

constexpr float ComputeMachineEpsilon() { return std::numeric_limits<float>::epsilon(); }
inline constexpr float SHORT_EPSILON = 0.1f, PERC_EPSILON = 1e-3f, EPSILON = 1e-4f;
inline constexpr float EPSILON_SQR = 1e-7f, MACHINE_SNG_EPSILON = ComputeMachineEpsilon();
inline constexpr double DblEpsilon = 1e-10; // DBL_EPSILON is a macro

// The first argument decides whether whole numbers or floats are meant.
template <class T> using Same = std::type_identity_t<T>;

// ---- Questions

inline bool IsReal(float value) { return std::isfinite(value); }
template <class T> constexpr int Sign(T value) { return (value > 0) - (value < 0); }

template <class T> constexpr bool InRange(T value, Same<T> max, Same<T> min = 0) {
    return min <= value && value <= max;
}
template <class T> constexpr bool InRangeExclusive(T value, Same<T> max, Same<T> min = 0) {
    return min < value && value < max;
}
constexpr bool InBounds(int index, int count) { return 0 <= index && index < count; }

inline bool FuzzyEqual(float a, float b, float epsilon = EPSILON) {
    return std::abs(a - b) < epsilon;
}
inline bool FuzzyLessThan(float a, float b, float epsilon = EPSILON) { return a < b + epsilon; }
inline bool FuzzyGreaterThan(float a, float b, float epsilon = EPSILON) { return a > b - epsilon; }

// Exactly the target for a value that is nearly there.
inline float Slam(float value, float target, float epsilon = EPSILON) {
    return FuzzyEqual(value, target, epsilon) ? target : value;
}

// ---- Of a list. An empty one has the product 1, and 0 for everything else.

template <std::ranges::range List> auto Sum(const List& values) {
    return std::accumulate(std::begin(values), std::end(values),
                           std::ranges::range_value_t<List>());
}
template <std::ranges::range List> auto Product(const List& values) {
    return std::accumulate(std::begin(values), std::end(values),
                           std::ranges::range_value_t<List>(1), std::multiplies());
}
template <std::ranges::range List> float Average(const List& values) {
    return std::empty(values) ? 0 : float(Sum(values)) / float(std::size(values));
}
template <std::ranges::range List> auto Min(const List& values) {
    return std::empty(values) ? 0 : std::ranges::min(values);
}
template <std::ranges::range List> auto Max(const List& values) {
    return std::empty(values) ? 0 : std::ranges::max(values);
}

// ---- Clamping and wrapping

// Where the bounds cross, the lower one holds.
template <class T> constexpr T Clamp(T input, Same<T> max, Same<T> min = 0) {
    return std::max(min, std::min(max, input));
}
constexpr float Clamp01(float input) { return Clamp(input, 1); }
template <class T>
constexpr T ClampOrDefault(T input, Same<T> max, Same<T> min, Same<T> otherwise) {
    return InRange(input, max, min) ? input : otherwise;
}

// Into [min, max).
template <class T> T Wrap(T value, Same<T> max, Same<T> min = 0) {
    const double range = double(max) - double(min);
    if (range == 0) return min;
    const T wrapped = T(double(value) - range * std::floor((double(value) - double(min)) / range));
    return wrapped == max ? min : wrapped; // a hair below the bound is rounded up to it
}
inline float Wrap01(float value) { return Wrap(value, 1); }

// Into [min, max]: the upper bound is a value of its own, as in counting from 1 to 12.
template <class T> T ArithWrap(T value, Same<T> max, Same<T> min = 0) {
    if constexpr (std::integral<T>) return T(Wrap<int64_t>(value, int64_t(max) + 1, min));
    return value == max ? max : Wrap(value, max, min);
}

// ---- Between two values

inline float Interpolate(float a, float b, float weight) { return std::lerp(a, b, weight); }
// One frame of the way; the end is never passed.
float SpeedLerp(float from, float to, float speed, float dt);
float AccelerativeLerp(float from, float to, float& speed, float acceleration, float dt);

// 0 at the lower bound and 1 at the upper one, or the other way round; 0 when both are the same.
float PercentageMinMax(float value, float max, float min = 0);
inline float PercentageOffMinMax(float value, float max, float min = 0) {
    return PercentageMinMax(value, min, max);
}

// ---- Rounding. Halves go to the even neighbour.

inline float Truncate(float value) { return std::trunc(value); }
inline float Shear(float value) { return value - Truncate(value); } // what Truncate takes away

// To a power of the base: place 2 leaves hundreds, place -2 hundredths.
float RoundTo(float value, int place = 0, int base = 10);
float FloorTo(float value, int place = 0, int base = 10);
float CeilTo(float value, int place = 0, int base = 10);

// To the offset and a multiple of the interval. An interval of 0 changes nothing.
float RoundToInterval(float value, float interval, float offset = 0);
float FloorToInterval(float value, float interval, float offset = 0);
float CeilToInterval(float value, float interval, float offset = 0);

// ---- Angles, in degrees unless radians are asked for

constexpr float RadiansToDegrees(float angle) { return angle * RAD_TO_DEG; }
constexpr float DegreesToRadians(float angle) { return angle * DEG_TO_RAD; }
float AngleBetween(float x1, float y1, float x2, float y2); // of the way from point to point

float NormalizeAngle(float angle, bool useRadians = false); // into [-180, 180)
inline float ClampIn180(float angle) { return NormalizeAngle(angle); }
inline float ClampIn360(float angle) { return Wrap(angle, 360); }

float NearestAngleBetween(float a1, float a2, bool useRadians = false); // the turn, in (-180, 180]
float InterpolateAngle(float a1, float a2, float weight, bool useRadians = false); // the short way

// The direction of the first angle, told by a number near the second one.
float ShortenAngleToAnother(float dep, float ind, bool useRadians = false);   // half a turn around
float NormalizeAngleToAnother(float dep, float ind, bool useRadians = false); // the turn after it
// Likewise within an arc, or as near to it as can be.
float NormalizeAngleToRange(float angle, float start, float end, bool useRadians = false);

// ---- Whole numbers. A result that is too large throws.

constexpr bool IsPowerOfTwo(uint64_t value) { return std::has_single_bit(value); }
constexpr int64_t GCD(int m, int n) { return std::gcd(int64_t(m), int64_t(n)); }
constexpr int64_t LCM(int m, int n) { return std::lcm(int64_t(m), int64_t(n)); }
constexpr bool IsRelativelyPrime(int m, int n) { return GCD(m, n) == 1; }

std::vector<int64_t> FactorsOf(int64_t value); // all divisors, ascending; none of 0
inline std::vector<int64_t> CommonFactorsOf(int m, int n) { return FactorsOf(GCD(m, n)); }
inline bool IsPrime(int value) { return value > 1 && FactorsOf(value).size() == 2; }

int64_t FallingFactorial(int64_t n, int factors); // n (n - 1) (n - 2) ...
inline int64_t RisingFactorial(int n, int factors) {
    return FallingFactorial(int64_t(n) + factors - 1, factors);
}
inline int64_t Factorial(int n) { return FallingFactorial(n, n); }

// The ways to choose k of n, each at most once or as often as one likes.
int64_t BinCoef(int64_t n, int k);
inline int64_t RisingBinCoef(int n, int k) { return BinCoef(int64_t(n) + k - 1, k); }

// ---- The rest

inline float LogBaseOf(float value, float base) { return std::log(value) / std::log(base); }
float ApproxCircumOfEllipse(float a, float b); // of its half axes

} // namespace Kelvane::Utility::MathUtil

namespace Kelvane {
using namespace Utility;
}
