/*
 * Carries points and quads from a rectangle's own units to its canvas through an origin and two
 * axis vectors, which nest from parent to child, and multiplies the tint into the colour before a
 * quad reaches the draw list.
 */
#include "engine/ui/painter.h"

namespace engine {

// Solves p = origin + right * x + up * y by Cramer's rule. With right {2, 0}, up {0, 4} and v {6,
// 8}, area is 8 and the result {24 / 8, 16 / 8} = {3, 2}.
std::optional<Vec2> Axes::ToInner(Vec2 p) const {
    const float area = right.x * up.y - right.y * up.x;
    if (area == 0) return {};
    const Vec2 v = p - origin;
    return Vec2{(v.x * up.y - v.y * up.x) / area, (right.x * v.y - right.y * v.x) / area};
}

Axes Axes::Inner(Vec2 place, float angle, Vec2 scale) const {
    const Vec2 x = angle == 0 ? Vec2{1, 0} : Rotated({1, 0}, angle);
    // For directions, which turn and scale but must not take the origin along.
    const auto turned = [&](Vec2 v) { return right * v.x + up * v.y; };
    return {ToOuter(place), turned(x * scale.x), turned(Vec2{-x.y, x.x} * scale.y)};
}

Rect Axes::BoundsOf(const Rect& rect) const {
    const Vec2 center = ToOuter(rect.Center()), half = rect.Size() * 0.5f;
    // Absolute values add up the farthest reach of both axes, so the bounds hold for turned and
    // mirrored rectangles too.
    const Vec2 reach{std::abs(right.x * half.x) + std::abs(up.x * half.y),
                     std::abs(right.y * half.x) + std::abs(up.y * half.y)};
    return {center - reach, center + reach};
}

void Painter::AddRect(const AtlasImage& image, const Rect& rect, const Paint& paint) {
    AddQuad(image, {rect.min, {rect.max.x, rect.min.y}, rect.max, {rect.min.x, rect.max.y}}, paint);
}

void Painter::AddQuad(const AtlasImage& image, const Vec2 (&corners)[4], const Paint& paint) {
    AddQuad(image, corners, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}, paint);
}

void Painter::AddQuad(const AtlasImage& image, const Vec2 (&corners)[4], const Vec2 (&parts)[4],
                      Paint paint) {
    paint.color = paint.color * m_tint;
    m_target.list.AddQuad(image,
                          {m_axes.ToOuter(corners[0]), m_axes.ToOuter(corners[1]),
                           m_axes.ToOuter(corners[2]), m_axes.ToOuter(corners[3])},
                          parts, paint);
}

} // namespace engine
