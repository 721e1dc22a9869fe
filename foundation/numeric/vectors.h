#pragma once

#include "engine/base/vec.h"

// The engine's two vectors, and the two of four components that a flat game has no need of.
namespace Kelvane {

using Vector2 = engine::Vec2;
using Vector3 = engine::Vec3;

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;

    bool operator==(const Vector4&) const = default;
    friend Vector4 operator-(Vector4 a, Vector4 b) {
        return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w};
    }
    friend float Dot(Vector4 a, Vector4 b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
};

// A rotation in space; see QuaternionUtil. It begins as the one that turns nothing.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    bool operator==(const Quaternion&) const = default;
};

} // namespace Kelvane
