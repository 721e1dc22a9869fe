#include "engine/collision/shape.h"

#include <limits>

namespace engine {

Shape Shape::Sphere(Vec3 center, float radius) {
    return {center.XY(), {1, 0}, {}, radius, center.z - radius, center.z + radius};
}

Shape Shape::Box(Vec3 center, Vec3 half, float angle) {
    return {center.XY(), Rotated({1, 0}, angle), half.XY(),
            0,           center.z - half.z,      center.z + half.z};
}

Shape Shape::Capsule(Vec3 from, Vec3 to, float radius) {
    const Vec3 center = (from + to) * 0.5f;
    const Vec2 way = (to - from).XY();
    const Vec2 right = SquaredLength(way) > 0 ? Normalized(way) : Vec2{1, 0};
    const float depth = std::abs(to.z - from.z) / 2 + radius;
    return {center.XY(), right, {Length(way) / 2, 0}, radius, center.z - depth, center.z + depth};
}

Bounds Shape::Bounds() const {
    const Vec2 up = Up();
    const Vec2 reach{std::abs(right.x) * half.x + std::abs(up.x) * half.y + radius,
                     std::abs(right.y) * half.x + std::abs(up.y) * half.y + radius};
    return {{center - reach, front}, {center + reach, back}};
}

Vec3 Shape::ClosestPoint(Vec3 point) const {
    const float z = std::clamp(point.z, front, back);
    const Gap gap = GapBetween(Point(point), *this);
    return {gap.distance <= 0 ? point.XY() : point.XY() - gap.normal * gap.distance, z};
}

// From a box whose sides lie along the axes around the origin.
static Gap GapToBox(Vec2 point, Vec2 half) {
    const Vec2 side{std::copysign(1.0f, point.x), std::copysign(1.0f, point.y)};
    const Vec2 out = point * side - half;
    if (out.x <= 0 && out.y <= 0)
        return out.x > out.y ? Gap{out.x, {side.x, 0}} : Gap{out.y, {0, side.y}};
    const Vec2 beyond{std::max(out.x, 0.0f), std::max(out.y, 0.0f)};
    const float distance = Length(beyond);
    return {distance, beyond * side / distance};
}

// Two boxes are as far apart as a point is from the sum of both: an octagon around the origin,
// whose edges are the sides of the boxes in the order of their directions.
static Gap GapToSum(Vec2 point, const Shape& a, const Shape& b) {
    const Vec2 right = b.right * b.half.x, up = b.Up() * b.half.y;
    const bool isCrosswise = Dot(b.right, a.right) * Dot(b.right, a.Up()) < 0;
    Vec2 sides[] = {a.right * a.half.x, isCrosswise ? up : right, a.Up() * a.half.y,
                    isCrosswise ? right : up};
    if (Dot(sides[1], a.right + a.Up()) < 0) sides[1] = -sides[1];
    if (Dot(sides[3], a.Up() - a.right) < 0) sides[3] = -sides[3];
    Vec2 corner = -(sides[0] + sides[1] + sides[2] + sides[3]);

    Gap inside{-std::numeric_limits<float>::infinity(), {}};
    Gap outside{std::numeric_limits<float>::infinity(), {}};
    for (int i = 0; i < 8; i++) {
        const Vec2 edge = sides[i % 4] * (i < 4 ? 2.0f : -2.0f);
        const float length = Length(edge);
        if (length == 0) continue;
        const Vec2 normal = Vec2{edge.y, -edge.x} / length;
        const Vec2 toPoint = point - corner;
        if (const float height = Dot(toPoint, normal); height > inside.distance)
            inside = {height, normal};
        const float along = std::clamp(Dot(toPoint, edge) / (length * length), 0.0f, 1.0f);
        const Vec2 away = toPoint - edge * along;
        if (const float distance = Length(away); distance < outside.distance)
            outside = {distance, distance > 0 ? away / distance : normal};
        corner += edge;
    }
    // Two lines that run the same way sum up to a line, which has no inside.
    static constexpr float k_flat = 1e-5f;
    return inside.distance < -k_flat ? inside : outside;
}

Gap GapBetween(const Shape& shape, const Shape& other) {
    const auto isRound = [](const Shape& s) { return s.half.x == 0 && s.half.y == 0; };
    const auto toBox = [](Vec2 from, const Shape& box) {
        const Gap gap = GapToBox({Dot(from, box.right), Dot(from, box.Up())}, box.half);
        return Gap{gap.distance, box.right * gap.normal.x + box.Up() * gap.normal.y};
    };
    const Vec2 between = shape.center - other.center;
    Gap gap;
    if (isRound(shape))
        gap = toBox(between, other);
    else if (isRound(other)) {
        gap = toBox(-between, shape);
        gap.normal = -gap.normal;
    } else
        gap = GapToSum(between, shape, other);
    gap.distance -= shape.radius + other.radius;
    return gap;
}

// Shapes are convex: the moving one can go on until it crosses the line that separates the two. It
// takes a step or two to a straight side, and a few more to a round one.
std::optional<Impact> Cast(const Shape& moving, Vec3 direction, float length, const Shape& target) {
    static constexpr float k_close = 1e-4f;
    static constexpr int k_mostSteps = 24;

    float from = 0, to = length; // where both meet in depth
    if (direction.z != 0) {
        const float a = (target.front - moving.back) / direction.z;
        const float b = (target.back - moving.front) / direction.z;
        from = std::max(from, std::min(a, b));
        to = std::min(to, std::max(a, b));
        if (from > to) return {};
    } else if (!MeetInDepth(moving, target))
        return {};

    const Vec2 way = direction.XY();
    Shape shape = moving;
    float distance = from;
    for (int step = 0; step < k_mostSteps && distance <= to; step++) {
        shape.center = moving.center + way * distance;
        const Gap gap = GapBetween(shape, target);
        if (step == 0 && gap.distance <= 0) return Impact{from, {}, from == 0};
        if (step > 0 && gap.distance <= k_close) return Impact{distance, gap.normal};
        const float closing = -Dot(way, gap.normal);
        if (closing <= 0) return {};
        distance += gap.distance / closing;
    }
    return {};
}

} // namespace engine
