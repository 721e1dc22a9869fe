#pragma once

#include "engine/drawing/draw_list.h"

namespace engine {

// Where the axes of a rectangle lie on its canvas.
struct Axes {
    Vec2 origin;
    Vec2 right{1, 0};
    Vec2 up{0, 1};

    Vec2 ToOuter(Vec2 p) const { return origin + right * p.x + up * p.y; }
    std::optional<Vec2> ToInner(Vec2 p) const; // absent when it is scaled to nothing
    Axes Inner(Vec2 place, float angle, Vec2 scale) const;
    Rect BoundsOf(const Rect& rect) const;
};

// What an element draws with, in the units of its own rectangle: its pivot is (0, 0), and Area() of
// the rectangle tells the corners. Its place on the canvas and the alpha of the groups around it
// are added on the way.
class Painter {
public:
    struct Target {
        DrawList& list;
        float pixelsPerUnit = 1;
        Vec2 pixelCorner; // any point of the canvas where pixels of the screen meet
    };
    Painter(const Target& target, const engine::Axes& axes, Color tint)
        : m_target(target), m_axes(axes), m_tint(tint) {}

    void AddRect(const AtlasImage& image, const Rect& rect, const Paint& paint);
    // Corners: lower left, lower right, upper right, upper left.
    void AddQuad(const AtlasImage& image, const Vec2 (&corners)[4], const Paint& paint);
    void AddQuad(const AtlasImage& image, const Vec2 (&corners)[4], const Vec2 (&parts)[4],
                 Paint paint); // see DrawList

    // For whoever writes into the list of the canvas directly, as texts do.
    const Target& Canvas() const { return m_target; }
    const engine::Axes& Axes() const { return m_axes; }
    Color Tint() const { return m_tint; } // multiplies every colour

private:
    const Target& m_target;
    const engine::Axes& m_axes;
    Color m_tint;
};

} // namespace engine
