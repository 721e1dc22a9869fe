#pragma once

#include "foundation/numeric/math_util.h"
#include "foundation/numeric/vectors.h"

#include <array>
#include <span>
#include <string>

// Geometry on vectors. Angles are degrees, in the plane counter-clockwise from the x axis.
namespace Kelvane::Utility::VectorUtil {

inline constexpr Vector2 NaNVector2{NAN, NAN};
inline constexpr Vector3 NaNVector3{NAN, NAN, NAN};
inline constexpr Vector2 PosInfVector2{INFINITY, INFINITY}, NegInfVector2 = -PosInfVector2;
inline constexpr Vector3 PosInfVector3{INFINITY, INFINITY, INFINITY};
inline constexpr Vector3 NegInfVector3 = -PosInfVector3;

// ---- Of two, three or four components

template <class V>
concept AnyVector = engine::Vector<V> || std::same_as<V, Vector4>;

template <AnyVector V> auto Components(V v) {
    return std::bit_cast<std::array<float, sizeof(V) / sizeof(float)>>(v);
}

template <AnyVector V> float SqrDistance(V a, V b) { return Dot(a - b, a - b); }
template <AnyVector V> bool IsNaN(V v) { return std::isnan(Dot(v, v)); }
template <AnyVector V> bool FuzzyEquals(V a, V b, float epsilon = MathUtil::EPSILON_SQR) {
    return SqrDistance(a, b) < epsilon;
}
template <AnyVector V> bool NearZeroVector(V v) { return FuzzyEquals(v, V()); }

template <AnyVector V> float GetMaxScalar(V v) { return MathUtil::Max(Components(v)); }
template <AnyVector V> float GetMinScalar(V v) { return MathUtil::Min(Components(v)); }

template <AnyVector V> V SetX(V v, float x) {
    v.x = x;
    return v;
}
template <AnyVector V> V SetY(V v, float y) {
    v.y = y;
    return v;
}
template <AnyVector V> V SetZ(V v, float z) {
    v.z = z;
    return v;
}
template <AnyVector V> V IncrementX(V v, float x) { return SetX(v, v.x + x); }
template <AnyVector V> V IncrementY(V v, float y) { return SetY(v, v.y + y); }
template <AnyVector V> V IncrementZ(V v, float z) { return SetZ(v, v.z + z); }

std::string Joined(std::span<const float> components, std::string_view separator);
template <AnyVector V> std::string Stringify(V v) { return Joined(Components(v), ","); }
template <AnyVector V> std::string ToDetailedString(V v) {
    return "<" + Joined(Components(v), ", ") + ">";
}

// ---- Of two or three

template <engine::Vector V> V Average(const std::vector<V>& vectors) {
    return vectors.empty() ? V() : MathUtil::Sum(vectors) / float(vectors.size());
}
template <engine::Vector V, std::same_as<V>... More> V Average(V first, More... more) {
    return (first + ... + more) / float(1 + sizeof...(more));
}

// What lies across the axis stays as it is.
template <engine::Vector V> V SetLengthOnAxis(V v, V axis, float len) {
    const V along = Normalized(axis);
    return v + along * (len - Dot(v, along));
}

// Only the first form is safe from a vector without length.
inline Vector2 Normalize(Vector2 v) { return Normalized(v); }
inline Vector2 Normalize(float x, float y) { return Vector2{x, y} / std::hypot(x, y); }
inline Vector3 Normalize(float x, float y, float z) {
    return Vector3(x, y, z) / std::hypot(x, y, z);
}

Vector3 Clamp(Vector3 input, Vector3 max, Vector3 min); // those of the plane lie at z = 0

// ---- In the plane

inline float Angle(float x, float y) { return MathUtil::AngleBetween(0, 0, x, y); }
inline float Angle(Vector2 v) { return Angle(v.x, v.y); }
// With yDominant the angle counts from the y axis, clockwise.
Vector2 AngleToVector2(float a, bool useRadians = false, bool yDominant = false);

// Not a number when one has no length. The engine's function of the first name gives 0 then.
float AngleBetween(Vector2 a, Vector2 b);
float AngleOff(Vector2 v, Vector2 axis); // positive counter-clockwise of the axis

inline Vector2 Orth(Vector2 v) { return {-v.y, v.x}; }
inline Vector2 Reflect(Vector2 v, Vector2 normal) { return v - 2 * Dot(v, normal) * normal; }
inline Vector2 Mirror(Vector2 v, Vector2 axis) {
    return 2 * (Dot(v, axis) / Dot(axis, axis)) * axis - v;
}
inline Vector2 ClampToAxis(Vector2 v, Vector2 axis) { return SetLengthOnAxis(v, Orth(axis), 0); }
Vector2 RotateBy(Vector2 v, float a, bool bUseRadians = false);

// The same in place.
inline void Reflect(Vector2* v, Vector2 normal) { *v = Reflect(*v, normal); }
inline void Mirror(Vector2* v, Vector2 axis) { *v = Mirror(*v, axis); }
inline void RotateBy(Vector2* v, float a, bool bUseRadians = false) {
    *v = RotateBy(*v, a, bUseRadians);
}

// The short way round. The first one may pass its target.
Vector2 RotateToward(Vector2 from, Vector2 to, float a, bool bUseRadians = false);
Vector2 RotateTowardClamped(Vector2 from, Vector2 to, float a, bool bUseRadians = false);
// From angle to angle as they are, so never across the negative x axis.
Vector2 Slerp(Vector2 from, Vector2 to, float t);

// ---- In space

inline Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
// The part of forward that lies across up; not normalised.
inline Vector3 GetForwardTangent(Vector3 forward, Vector3 up) {
    return Cross(Cross(up, forward), up);
}

bool NearSameAxis(Vector3 a, Vector3 b, float epsilon = MathUtil::EPSILON); // or the opposite one
float AngleBetween(Vector3 a, Vector3 b); // 0 when one has no length
float SignedAngle(Vector3 a, Vector3 b, Vector3 axis);
float AngleOffAroundAxis(Vector3 v, Vector3 forward, Vector3 axis, bool clockwise = false);
Vector3 RotateAroundAxis(Vector3 v, float a, Vector3 axis, bool clockwise = false,
                         bool bUseRadians = false);

} // namespace Kelvane::Utility::VectorUtil
