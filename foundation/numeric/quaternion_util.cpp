/*
 * Builds rotations from angles, axes and directions, and reads them back as Euler angles or as an
 * angle with its axis. Where glm does the computing, values are converted to its types and back,
 * so callers need no glm. FaceRotation and AltForwardLookRotation rest on LookRotation, which
 * itself falls back on FromToRotation when it finds no sideways direction. In a product the right
 * factor acts first, and the order of factors here depends on that.
 */
#include "foundation/numeric/quaternion_util.h"

#include "foundation/conversion/convert_util.h"
#include "foundation/numeric/vector_util.h"

#include <glm/gtc/quaternion.hpp> // here alone: it is slow to compile

namespace Kelvane {

static glm::vec3 ToGlm(Vector3 v) { return {v.x, v.y, v.z}; }
// glm's constructor takes w first, while Quaternion lists it last.
static glm::quat ToGlm(Quaternion q) { return {q.w, q.x, q.y, q.z}; }
static Vector3 FromGlm(glm::vec3 v) { return {v.x, v.y, v.z}; }
static Quaternion FromGlm(glm::quat q) { return {q.x, q.y, q.z, q.w}; }

Quaternion operator*(Quaternion second, Quaternion first) {
    return FromGlm(ToGlm(second) * ToGlm(first));
}

Vector3 operator*(Quaternion rotation, Vector3 v) { return FromGlm(ToGlm(rotation) * ToGlm(v)); }

namespace Utility::QuaternionUtil {

using MathUtil::EPSILON;
using VectorUtil::Cross;

static constexpr Vector3 k_xAxis{1, 0, 0}, k_yAxis{0, 1, 0}, k_zAxis{0, 0, 1};

static Quaternion Inverse(Quaternion q) { return FromGlm(glm::inverse(ToGlm(q))); }

// ---- Making one

Quaternion AngleAxis(float angle, Vector3 axis) {
    // With a zero axis only w would remain, the cosine of half the angle, which is not a unit
    // quaternion.
    if (axis == Vector3()) return {};
    return FromGlm(glm::angleAxis(glm::radians(angle), ToGlm(Normalized(axis))));
}

Quaternion Euler(Vector3 angles) {
    // EulerAngles undoes exactly this order, so the two must change together.
    return AngleAxis(angles.y, k_yAxis) * AngleAxis(angles.x, k_xAxis) *
           AngleAxis(angles.z, k_zAxis);
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
    forward = Normalized(forward);
    const Vector3 right = Normalized(Cross(up, forward));
    // Right vanishes when forward lies along up or either has no length. A zero forward ends as no
    // turn at all.
    if (right == Vector3()) return FromToRotation(k_zAxis, forward); // any side is as good
    // The columns are where x, y and z end up; the second is up made square to forward.
    return FromGlm(
        glm::quat_cast(glm::mat3(ToGlm(right), ToGlm(Cross(forward, right)), ToGlm(forward))));
}

Quaternion AltForwardLookRotation(Vector3 dir, Vector3 forwardAxis, Vector3 upAxis) {
    // The inverse acts first and brings forwardAxis onto +z, which the left factor then turns
    // along dir.
    return LookRotation(dir) * Inverse(LookRotation(forwardAxis, upAxis));
}

Quaternion FaceRotation(Vector3 forward, Vector3 up) {
    return LookRotation(VectorUtil::GetForwardTangent(forward, up), up);
}

Quaternion FromToRotation(Vector3 a, Vector3 b, Vector3 defaultAxis) {
    const Vector3 across = Cross(a, b);
    // With the cross product this gives sine and 1 + cosine of the angle, which normalise to sine
    // and cosine of its half. From x to 3y: across is (0, 0, 3), along is 3 + 0, so z and w are
    // both 0.707, a quarter turn. The inputs need not have unit length.
    const auto along =
        float(std::sqrt(double(SquaredLength(a)) * double(SquaredLength(b))) + double(Dot(a, b)));
    if (SquaredLength(across) >= EPSILON) return Normalize({across.x, across.y, across.z, along});

    const Vector3 axis = Normalized(defaultAxis);
    // A vector without length makes along 0 too; only the negative dot product marks opposite
    // directions.
    const bool areOpposite = std::abs(along) < EPSILON && Dot(a, b) < 0;
    return areOpposite && axis != Vector3() ? Quaternion{axis.x, axis.y, axis.z, 0} : Quaternion();
}

// The difference is in the frame of start: start * result gives end.
Quaternion FromToRotation(Quaternion start, Quaternion end) { return Inverse(start) * end; }

Quaternion SpeedSlerp(Quaternion from, Quaternion to, float angularSpeed, float dt,
                      bool bUseRadians) {
    static constexpr float k_asGoodAsThere = 0.999999f;

    // A quaternion and its negative are the same rotation, so the sign is dropped.
    const float nearness = std::abs(glm::dot(ToGlm(from), ToGlm(to)));
    // Closer than this, the arc cosine below nears 0 and would be divided by.
    if (nearness > k_asGoodAsThere) return to;
    const float step = (bUseRadians ? angularSpeed : glm::radians(angularSpeed)) * dt;
    // The arc cosine is half the angle between the two, hence the 2. A step of 90 degrees on a way
    // of 170 gives 0.53.
    const float part = std::min(step / (2 * float(std::acos(double(nearness)))), 1.0f);
    return FromGlm(glm::slerp(ToGlm(from), ToGlm(to), part));
}

Quaternion Normalize(Quaternion q) {
    const glm::dquat exact = ToGlm(q);
    return FromGlm(glm::quat(exact / glm::length(exact)));
}

Vector3 Normalize(Vector3 euler) {
    using MathUtil::NormalizeAngle;
    return {NormalizeAngle(euler.x), NormalizeAngle(euler.y), NormalizeAngle(euler.z)};
}

// ---- Reading one

// Not glm::eulerAngles, which turns about the axes in another order.
Vector3 EulerAngles(Quaternion q) {
    using VectorUtil::Angle;
    static constexpr float k_upright = 1e-4f;

    const Vector3 right = q * k_xAxis, up = q * k_yAxis, forward = q * k_zAxis;
    // The level part is never negative, so pitch stays within 90 degrees either way: Euler angles
    // of (120, 0, 0) read back as (60, 180, 180), the same rotation.
    const float level = std::hypot(forward.x, forward.z), pitch = Angle(level, -forward.y);
    // Looking straight up or down, the turns about y and z are one and the same.
    const Vector3 angles = level < k_upright
                               ? Vector3(pitch, Angle(right.x, -right.z), 0)
                               : Vector3(pitch, Angle(forward.z, forward.x), Angle(up.y, right.y));
    const auto wrapped = [](float angle) { return MathUtil::ClampIn360(MathUtil::Slam(angle, 0)); };
    return {wrapped(angles.x), wrapped(angles.y), wrapped(angles.z)};
}

Turn GetAngleAxis(Quaternion q) {
    static constexpr double k_hardlyAny = 0.001;

    // A w beyond 1 would put a negative number under the root below.
    if (std::abs(q.w) > 1) q = Normalize(q);
    const auto cosine = double(q.w), sine = std::sqrt(1 - cosine * cosine); // of half the angle
    // With hardly any sine, x, y and z are too small to give a direction, so the x axis stands in.
    return {float(glm::degrees(2 * std::acos(cosine))),
            sine < k_hardlyAny ? k_xAxis : Normalized(Vector3(q.x, q.y, q.z))};
}

std::string Stringify(Quaternion q) { return VectorUtil::Stringify(std::bit_cast<Vector4>(q)); }

std::string ToDetailedString(Quaternion q) {
    return VectorUtil::ToDetailedString(std::bit_cast<Vector4>(q));
}

// ---- From any value

static bool HasFourComponents(const Value& value) {
    return value.Is<Quaternion>() || value.Is<Vector4>();
}

Quaternion MassageAsQuaternion(const Value& value) {
    // A plain number becomes a turn about x, so 30 ends as Euler({30, 0, 0}).
    if (ConvertUtil::ValueIsNumericType(value)) return Euler(MassageAsEuler(value));
    return ConvertUtil::ToQuaternion(value);
}

Vector3 MassageAsEuler(const Value& value) {
    if (ConvertUtil::ValueIsNumericType(value)) return {ConvertUtil::ToSingle(value), 0, 0};
    if (HasFourComponents(value)) return EulerAngles(ConvertUtil::ToQuaternion(value));
    return ConvertUtil::ToVector3(value);
}

} // namespace Utility::QuaternionUtil
} // namespace Kelvane
