#pragma once

#include "engine/base/color.h"
#include "engine/base/vec.h"
#include "engine/drawing/atlas.h"

#include <array>
#include <optional>

namespace engine {

// An upright rectangle; y grows upwards.
struct Rect {
    Vec2 min;
    Vec2 max;

    constexpr Vec2 Size() const { return max - min; }
    constexpr Vec2 Center() const { return (min + max) * 0.5f; }
    constexpr bool Contains(Vec2 p) const {
        return p.x >= min.x && p.x < max.x && p.y >= min.y && p.y < max.y;
    }
    constexpr bool Overlaps(const Rect& other) const {
        return min.x < other.max.x && other.min.x < max.x && min.y < other.max.y &&
               other.min.y < max.y;
    }
    constexpr Rect Within(const Rect& other) const { // the common part, which may be empty
        const Vec2 least{std::max(min.x, other.min.x), std::max(min.y, other.min.y)};
        return {least,
                {std::max(least.x, std::min(max.x, other.max.x)),
                 std::max(least.y, std::min(max.y, other.max.y))}};
    }
    constexpr Rect Grown(float by) const { return {min - Vec2{by, by}, max + Vec2{by, by}}; }
    constexpr void Include(Vec2 p) {
        min = {std::min(min.x, p.x), std::min(min.y, p.y)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y)};
    }
};

// How the pixels of an image are changed on their way to the screen. Everything travels with the
// vertices, so that it never costs a draw call.
struct Paint {
    Color color;             // multiplies
    Color mix = k_clear;     // replaces the colour by that amount (its alpha)
    Color outline = k_clear; // drawn around the shape
    float outlineWidth = 0;  // in pixels of the image
    bool isLight = false;    // adds to what is behind it
};

// What may be shown in a light of its own, so that the rest stands out.
enum class Scenery { None, Wall, Furniture };

// What one camera or canvas draws, back to front: quads of images from the atlas. The renderer
// turns neighbours with the same clip and atlas page into one draw call.
class DrawList {
public:
    struct Vertex {
        Vec2 position;
        Vec2 pixel;          // of the atlas page
        uint16_t limits[4];  // left, top, right, bottom: nothing beyond the image is shown
        uint32_t color, mix; // 0xAABBGGRR, the first one premultiplied
    };
    struct Batch {
        std::optional<Rect> clip; // in the units of the positions
        int page = 0;             // of the atlas
        size_t vertexCount = 0;
    };

    // Corners: lower left, lower right, upper right, upper left.
    void AddQuad(const AtlasImage& image, const Vec2 (&corners)[4], const Paint& paint);
    // Only a part of the image: where the corners lie on it, from its lower left, (0, 0), to
    // (1, 1).
    void AddQuad(const AtlasImage& image, const Vec2 (&corners)[4], const Vec2 (&parts)[4],
                 const Paint& paint);
    void AddRect(const AtlasImage& image, const Rect& rect, const Paint& paint);

    // What follows is cut off outside of this rectangle; rectangles nest.
    void PushClip(const Rect& clip);
    void PopClip();

    const Color& LightOn(Scenery scenery) const { return m_lights[size_t(scenery)]; }
    void SetLightOn(Scenery scenery, Color light) { m_lights[size_t(scenery)] = light; }

    void Clear();                                                   // the lights stay
    std::span<const Vertex> Vertices() const { return m_vertices; } // four for each quad
    std::span<const Batch> Batches() const { return m_batches; }

private:
    void AddOutline(const AtlasImage& image, const Vec2 (&corners)[4], const Paint& paint);
    Batch& BatchFor(int page);

    std::vector<Vertex> m_vertices;
    std::vector<Batch> m_batches;
    std::vector<Rect> m_clips;
    std::array<Color, 3> m_lights;
};

} // namespace engine
