#pragma once

#include "engine/base/vec.h"

#include <optional>

namespace engine {

// A box along the axes of the world.
struct Bounds {
    Vec3 least;
    Vec3 most;

    constexpr Vec3 Center() const { return (least + most) * 0.5f; }
    constexpr Vec3 Size() const { return most - least; }
    // The size grows by that much on every axis, by half of it on each side.
    constexpr Bounds Grown(float size) const {
        const Vec3 margin = Vec3(size, size, size) * 0.5f;
        return {least - margin, most + margin};
    }
    constexpr bool Meets(const Bounds& other) const {
        return least.x <= other.most.x && other.least.x <= most.x && least.y <= other.most.y &&
               other.least.y <= most.y && least.z <= other.most.z && other.least.z <= most.z;
    }
    constexpr bool Contains(Vec3 point) const { return Meets({point, point}); }
};

// Every shape is a box in the plane with rounded corners, and an interval in depth: a sphere has
// no width and height but a radius, a lying capsule has a width.
struct Shape {
    Vec2 center;
    Vec2 right{1, 0}; // where its width leads
    Vec2 half;        // of the width and height, without the rounding
    float radius = 0;
    float front = 0; // the least and the greatest z
    float back = 0;

    static Shape Point(Vec3 at) { return Sphere(at, 0); }
    static Shape Sphere(Vec3 center, float radius);
    static Shape Box(Vec3 center, Vec3 half, float angle = 0);
    // Between the centres of its two ends, which may lie one behind the other.
    static Shape Capsule(Vec3 from, Vec3 to, float radius);

    Vec2 Up() const { return {-right.y, right.x}; }
    float Thickness() const { return 2 * (radius + std::min(half.x, half.y)); }
    engine::Bounds Bounds() const;
    Vec3 ClosestPoint(Vec3 point) const; // the point itself when it lies inside
};

// How far one shape is from another in the plane, and the direction in which it would leave it the
// fastest. The distance is negative while they overlap.
struct Gap {
    float distance = 0;
    Vec2 normal;
};
Gap GapBetween(const Shape& shape, const Shape& other);

inline bool MeetInDepth(const Shape& a, const Shape& b) {
    return a.front <= b.back && b.front <= a.back;
}
inline bool Overlap(const Shape& a, const Shape& b) {
    return MeetInDepth(a, b) && GapBetween(a, b).distance <= 0;
}

// Where a moving shape meets a standing one.
struct Impact {
    float distance = 0;
    Vec2 normal; // of the surface in the plane; zero where it was hit from the front or from behind
    bool fromInside = false; // they overlapped from the start
};
std::optional<Impact> Cast(const Shape& moving, Vec3 direction, float length, const Shape& target);

} // namespace engine
