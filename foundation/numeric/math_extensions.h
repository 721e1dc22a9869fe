#pragma once

#include "engine/base/vec.h"

#include <stdexcept>
#include <vector>

// Between vectors with and without depth, and the number lists of saved records.
namespace Kelvane::Utility::MathExtensions {

inline std::vector<float> ToArray(engine::Vec3 vect) { return {vect.x, vect.y, vect.z}; }
inline std::vector<float> ToArray(engine::Vec2 vect) { return {vect.x, vect.y}; }
inline engine::Vec3 ToVector(const std::vector<float>& ary) {
    if (ary.size() < 2) throw std::out_of_range("a vector needs two numbers");
    return {ary[0], ary[1], ary.size() < 3 ? 0 : ary[2]};
}

inline engine::Vec2 ToV2(engine::Vec3 vect) { return vect.XY(); }
inline engine::Vec3 ToV3(engine::Vec2 vect) { return vect; }
inline engine::Vec3 ClearZ(engine::Vec3 vect) { return vect.XY(); }

// Where the value lies in the new range, if it lies there in the old one. Not clamped.
inline float ReRange(float val, float oriMin, float oriMax, float newMin, float newMax) {
    return (val - oriMin) * ((newMax - newMin) / (oriMax - oriMin)) + newMin;
}

} // namespace Kelvane::Utility::MathExtensions

namespace Kelvane {
using namespace Utility;
}
