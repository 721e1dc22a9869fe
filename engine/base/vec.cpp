/*
 * Turns and measures vectors, moves values smoothly and converts floats to ints. Angles are in
 * degrees, counter-clockwise, except for the step of RotateTowards, which is in radians.
 * SignedAngle builds on AngleBetween and RotateTowards on both; the conversions share Saturated.
 */
#include "engine/base/vec.h"

#include <limits>

namespace engine {

Vec2 Rotated(Vec2 v, float degrees) {
    const float radians = degrees / k_degreesPerRadian;
    const float c = std::cos(radians), s = std::sin(radians);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}

Vec2 RotatedAround(Vec2 point, Vec2 centre, float degrees) {
    return centre + Rotated(point - centre, degrees);
}

float AngleOf(Vec2 v) { return float(std::atan2(double(v.y), double(v.x))) * k_degreesPerRadian; }

float AngleBetween(Vec2 a, Vec2 b) {
    const float lengths = std::sqrt(SquaredLength(a) * SquaredLength(b));
    if (lengths < 1e-15f) return 0;
    // Rounding can push the quotient just past 1, where acos would give NaN.
    return float(std::acos(double(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)))) *
           k_degreesPerRadian;
}

float SignedAngle(Vec2 from, Vec2 to) {
    const float angle = AngleBetween(from, to);
    // The sign of the cross product tells the side. Exactly opposite vectors have a product of 0
    // and get -180.
    return to.y * from.x - to.x * from.y > 0 ? angle : -angle;
}

float WrapAngle(float degrees) {
    const float wrapped = degrees - 360 * std::floor(degrees / 360);
    return wrapped < 360 ? wrapped : 0; // a tiny negative angle rounds up to a full turn
}

float AngleDifference(float from, float to) {
    // From 350 to 10 is -340, wrapped to 20; from 10 to 350 is 340, which becomes -20. A half turn
    // stays 180.
    const float difference = WrapAngle(to - from);
    return difference > 180 ? difference - 360 : difference;
}

Vec2 RotateTowards(Vec2 v, Vec2 target, float radians) {
    const float angle = SignedAngle(v, target);
    const float step = std::min(std::abs(angle), radians * k_degreesPerRadian);
    return Rotated(v, std::copysign(step, angle));
}

// Follows the target like a spring damped just enough not to swing. The caller keeps the velocity
// from one frame to the next, one for each value that moves.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float frameTime) {
    if (frameTime <= 0) return current;
    const float omega = 2 / std::max(smoothTime, 0.0001f);
    const float x = omega * frameTime;
    // Approximates e^-x: for x = 1 it is 1 / 2.715, about 0.368.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float change = current - target;
    const float pull = (velocity + omega * change) * frameTime;
    velocity = (velocity - omega * pull) * decay;
    const float next = target + (change + pull) * decay;
    // From 8 towards 10, a next of 9 is still short and is returned; 10.2 is past the target, so
    // the value stops there.
    if ((target > current) != (next > target)) return next;
    velocity = 0; // it would overshoot
    return target;
}

Vec2 SmoothDamp(Vec2 current, Vec2 target, Vec2& velocity, float smoothTime, float frameTime) {
    return {SmoothDamp(current.x, target.x, velocity.x, smoothTime, frameTime),
            SmoothDamp(current.y, target.y, velocity.y, smoothTime, frameTime)};
}

static int Saturated(float whole) {
    if (std::isnan(whole)) return 0;
    // The largest int has no exact float, so the test is against 2^31, the first value too big.
    // -2^31 itself fits, hence the strict comparison below.
    if (whole >= 2147483648.0f) return std::numeric_limits<int>::max();
    if (whole < -2147483648.0f) return std::numeric_limits<int>::min();
    return int(whole);
}

int RoundToInt(float value) { return Saturated(std::nearbyint(value)); }
int TruncateToInt(float value) { return Saturated(std::trunc(value)); }
int FloorToInt(float value) { return Saturated(std::floor(value)); }
int CeilToInt(float value) { return Saturated(std::ceil(value)); }

} // namespace engine
