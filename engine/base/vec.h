#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>

namespace engine {

inline constexpr float k_pi = 3.14159265358979f;
inline constexpr float k_degreesPerRadian = 57.29578f;

// A point or direction in the plane of play: x to the right, y up, in world units.
// Vectors that differ by less than 1e-5 are equal; a vector shorter than that has no direction.
struct Vec2 {
    float x = 0;
    float y = 0;

    constexpr Vec2& operator+=(Vec2 v) { return *this = {x + v.x, y + v.y}; }
    constexpr Vec2& operator-=(Vec2 v) { return *this = {x - v.x, y - v.y}; }
    constexpr Vec2& operator*=(float f) { return *this = {x * f, y * f}; }
};

constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
constexpr Vec2 operator-(Vec2 v) { return {-v.x, -v.y}; }
constexpr Vec2 operator*(Vec2 v, float f) { return {v.x * f, v.y * f}; }
constexpr Vec2 operator*(float f, Vec2 v) { return v * f; }
constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
constexpr Vec2 operator/(Vec2 v, float f) { return {v.x / f, v.y / f}; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

// The same with a depth: the camera looks along +z, actors stand at z = 0.
struct Vec3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

    constexpr Vec2 XY() const { return {x, y}; }
    constexpr Vec3& operator+=(Vec3 v) { return *this = {x + v.x, y + v.y, z + v.z}; }
    constexpr Vec3& operator-=(Vec3 v) { return *this = {x - v.x, y - v.y, z - v.z}; }
    constexpr Vec3& operator*=(float f) { return *this = {x * f, y * f, z * f}; }
};

constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
constexpr Vec3 operator-(Vec3 v) { return {-v.x, -v.y, -v.z}; }
constexpr Vec3 operator*(Vec3 v, float f) { return {v.x * f, v.y * f, v.z * f}; }
constexpr Vec3 operator*(float f, Vec3 v) { return v * f; }
constexpr Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
constexpr Vec3 operator/(Vec3 v, float f) { return {v.x / f, v.y / f, v.z / f}; }
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

template <class V>
concept Vector = std::same_as<V, Vec2> || std::same_as<V, Vec3>;

template <Vector V> constexpr float SquaredLength(V v) { return Dot(v, v); }
template <Vector V> float Length(V v) { return std::sqrt(Dot(v, v)); }
template <Vector V> float Distance(V a, V b) { return Length(a - b); }
template <Vector V> constexpr bool operator==(V a, V b) { return SquaredLength(a - b) < 1e-10f; }
template <Vector V> constexpr V Lerp(V a, V b, float t) {
    return a + (b - a) * std::clamp(t, 0.0f, 1.0f);
}

// The unit vector, or zero for a vector without direction.
template <Vector V> V Normalized(V v) {
    const float length = Length(v);
    return length > 1e-5f ? v / length : V{};
}

template <Vector V> V MoveTowards(V from, V to, float step) {
    const float distance = Distance(from, to);
    return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
}

template <Vector V> V ClampLength(V v, float most) {
    return SquaredLength(v) > most * most ? Normalized(v) * most : v;
}

inline float Lerp(float a, float b, float t) { return a + (b - a) * std::clamp(t, 0.0f, 1.0f); }

// Angles are degrees, counter-clockwise from the x axis.
Vec2 Rotated(Vec2 v, float degrees);
Vec2 RotatedAround(Vec2 point, Vec2 centre, float degrees);
float AngleOf(Vec2 v);                       // of the direction, in (-180, 180]
float AngleBetween(Vec2 a, Vec2 b);          // 0 to 180; 0 when one has no length
float SignedAngle(Vec2 from, Vec2 to);       // positive when the way leads counter-clockwise
float WrapAngle(float degrees);              // into [0, 360)
float AngleDifference(float from, float to); // the short way round, in (-180, 180]

// Turns a vector towards another by at most that many radians; length stays, the target is
// never passed.
Vec2 RotateTowards(Vec2 v, Vec2 target, float radians);

// Approaches a moving target like a damped spring; the velocity is kept between calls.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float frameTime);
Vec2 SmoothDamp(Vec2 current, Vec2 target, Vec2& velocity, float smoothTime, float frameTime);

// Rounding of rules. A float beyond the range of int gives the nearest limit, not-a-number 0.
int RoundToInt(float value); // half to even
int TruncateToInt(float value);
int FloorToInt(float value);
int CeilToInt(float value);

} // namespace engine
