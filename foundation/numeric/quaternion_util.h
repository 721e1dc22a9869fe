#pragma once

#include "foundation/numeric/vectors.h"

#include <string>

namespace Kelvane {

struct Value;

Quaternion operator*(Quaternion second, Quaternion first);
Vector3 operator*(Quaternion rotation, Vector3 v);

// Rotations in space, in degrees. Unturned, +z is forward and +y is up.
namespace Utility::QuaternionUtil {

// ---- Making one

Quaternion AngleAxis(float angle, Vector3 axis);
Quaternion Euler(Vector3 angles); // about z, then x, then y
Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});

// Turns another axis than +z along the direction.
Quaternion AltForwardLookRotation(Vector3 dir, Vector3 forwardAxis, Vector3 upAxis = {0, 1, 0});
// Stands upright, and looks as much forward as that allows.
Quaternion FaceRotation(Vector3 forward, Vector3 up);

// The shortest one. Between opposite directions that is half a turn about the default axis.
Quaternion FromToRotation(Vector3 a, Vector3 b, Vector3 defaultAxis = {0, 1, 0});
Quaternion FromToRotation(Quaternion start, Quaternion end);

// One frame of the way; the end is never passed.
Quaternion SpeedSlerp(Quaternion from, Quaternion to, float angularSpeed, float dt,
                      bool bUseRadians = false);

Quaternion Normalize(Quaternion q);
Vector3 Normalize(Vector3 euler); // each angle into [-180, 180)

// ---- Reading one

inline bool IsNaN(Quaternion q) { return std::isnan(q.x * q.y * q.z * q.w); }
inline Vector3 GetAltForward(Quaternion rot, Vector3 baseForward) { return rot * baseForward; }
Vector3 EulerAngles(Quaternion q); // each in [0, 360)

struct Turn {
    float angle; // from 0 to 360: one of more than 180 is not folded
    Vector3 axis;
};
Turn GetAngleAxis(Quaternion q);
inline Turn GetShortestAngleAxisBetween(Quaternion a, Quaternion b) {
    return GetAngleAxis(FromToRotation(a, b));
}

std::string Stringify(Quaternion q);        // "0,0,0,1"
std::string ToDetailedString(Quaternion q); // "<0, 0, 0, 1>"

// ---- From any value: four components are a rotation, fewer are Euler angles

Quaternion MassageAsQuaternion(const Value& value);
Vector3 MassageAsEuler(const Value& value);

} // namespace Utility::QuaternionUtil

using namespace Utility;

} // namespace Kelvane
