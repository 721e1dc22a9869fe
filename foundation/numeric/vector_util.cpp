/*
 * Measures angles between vectors and turns vectors, in the plane and in space. Functions that
 * accept radians convert them to degrees on entry, and the work goes on in degrees. Turns in the
 * plane end in RotateBy, those in space in a quaternion from AngleAxis.
 */
#include "foundation/numeric/vector_util.h"

#include "foundation/numeric/quaternion_util.h"

#include <fmt/format.h>

namespace Kelvane::Utility::VectorUtil {

using MathUtil::RadiansToDegrees;

static float InDegrees(float a, bool isRadians) { return isRadians ? RadiansToDegrees(a) : a; }

static float DegreesOfCosine(double cosine) {
    // Rounding can push the cosine of parallel vectors just past 1, where the arc cosine is not a
    // number.
    return RadiansToDegrees(float(std::acos(std::clamp(cosine, -1.0, 1.0))));
}

template <class V> static double ProductOfLengths(V a, V b) {
    return std::sqrt(double(Dot(a, a)) * double(Dot(b, b)));
}

std::string Joined(std::span<const float> components, std::string_view separator) {
    return fmt::format("{}", fmt::join(components, separator));
}

Vector3 Clamp(Vector3 input, Vector3 max, Vector3 min) {
    return {MathUtil::Clamp(input.x, max.x, min.x), MathUtil::Clamp(input.y, max.y, min.y),
            MathUtil::Clamp(input.z, max.z, min.z)};
}

// ---- In the plane

Vector2 AngleToVector2(float a, bool useRadians, bool yDominant) {
    const Vector2 v = RotateBy({1, 0}, a, useRadians);
    // Swapping x and y mirrors the plane in its diagonal: 90 degrees gives {0, 1}, then {1, 0}.
    return yDominant ? Vector2{v.y, v.x} : v;
}

float AngleBetween(Vector2 a, Vector2 b) {
    return DegreesOfCosine(double(Dot(a, b)) / ProductOfLengths(a, b));
}

float AngleOff(Vector2 v, Vector2 axis) {
    if (SquaredLength(axis) < MathUtil::EPSILON) return NAN;
    const float angle = VectorUtil::AngleBetween(v, axis);
    // Orth(axis) is a quarter turn counter-clockwise of the axis, so a negative product means v
    // lies clockwise.
    return Dot(Orth(axis), v) < 0 ? -angle : angle;
}

Vector2 RotateBy(Vector2 v, float a, bool bUseRadians) {
    return Rotated(v, InDegrees(a, bUseRadians));
}

static float TurnBetween(Vector2 from, Vector2 to) {
    return MathUtil::NearestAngleBetween(Angle(from), Angle(to));
}

Vector2 RotateToward(Vector2 from, Vector2 to, float a, bool bUseRadians) {
    return RotateBy(from, TurnBetween(from, to) < 0 ? -a : a, bUseRadians);
}

Vector2 RotateTowardClamped(Vector2 from, Vector2 to, float a, bool bUseRadians) {
    // TurnBetween gives degrees, so the step must be in degrees before the two are compared.
    const float step = std::abs(InDegrees(a, bUseRadians));
    return RotateBy(from, std::clamp(TurnBetween(from, to), -step, step));
}

Vector2 Slerp(Vector2 from, Vector2 to, float t) {
    // Length and angle are blended apart. Halfway from 170 to -170 degrees is 0, not 180.
    return engine::Lerp(Length(from), Length(to), t) *
           AngleToVector2(engine::Lerp(Angle(from), Angle(to), t));
}

// ---- In space

bool NearSameAxis(Vector3 a, Vector3 b, float epsilon) {
    return MathUtil::FuzzyEqual(std::abs(Dot(Normalized(a), Normalized(b))), 1, epsilon);
}

float AngleBetween(Vector3 a, Vector3 b) {
    const double lengths = ProductOfLengths(a, b);
    // Returning early keeps the quotient from becoming 0 / 0.
    return lengths < MathUtil::DblEpsilon ? 0 : DegreesOfCosine(double(Dot(a, b)) / lengths);
}

float SignedAngle(Vector3 a, Vector3 b, Vector3 axis) {
    const float angle = DegreesOfCosine(double(Dot(Normalized(a), Normalized(b))));
    return Dot(axis, Cross(a, b)) < 0 ? -angle : angle;
}

float AngleOffAroundAxis(Vector3 v, Vector3 forward, Vector3 axis, bool clockwise) {
    const Vector3 right = clockwise ? Cross(forward, axis) : Cross(axis, forward);
    // The axis must have unit length: the tangent grows with its square, right only with the
    // length itself, and their ratio sets the angle.
    return Angle(Dot(v, GetForwardTangent(forward, axis)), Dot(v, right));
}

Vector3 RotateAroundAxis(Vector3 v, float a, Vector3 axis, bool clockwise, bool bUseRadians) {
    // A positive AngleAxis turn about y takes z towards x, which counts as clockwise here, so the
    // default negates the angle.
    return QuaternionUtil::AngleAxis(InDegrees(clockwise ? a : -a, bUseRadians), axis) * v;
}

} // namespace Kelvane::Utility::VectorUtil
