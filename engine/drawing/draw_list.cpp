/*
 * Collects quads back to front as vertices and counts them in batches that share an atlas page and
 * a clip. Each quad ends up in the AddQuad that takes parts, which adds four vertices and raises
 * the count of the last batch by four. A batch stores no start, so its place follows from the
 * counts before it. A clip takes effect through BatchFor, when the next quad comes.
 */
#include "engine/drawing/draw_list.h"

#include "engine/drawing/pixels.h"

namespace engine {

void DrawList::AddQuad(const AtlasImage& image, const Vec2 (&corners)[4], const Paint& paint) {
    AddQuad(image, corners, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}, paint);
}

void DrawList::AddQuad(const AtlasImage& image, const Vec2 (&corners)[4], const Vec2 (&parts)[4],
                       const Paint& paint) {
    if (image.width == 0 || paint.color.a <= 0) return;
    if (paint.outlineWidth > 0 && paint.outline.a > 0) AddOutline(image, corners, paint);
    const Color& c = paint.color;
    const uint16_t right = image.x + image.width, bottom = image.y + image.height;
    Vertex vertex{
        .limits = {image.x, image.y, right, bottom},
        .color = PackedPixel(c.r * c.a, c.g * c.a, c.b * c.a, paint.isLight ? 0 : c.a),
        .mix = PackedPixel(paint.mix.r, paint.mix.g, paint.mix.b, paint.mix.a),
    };
    for (int i = 0; i < 4; i++) {
        vertex.position = corners[i];
        // Parts count upwards but atlas rows downwards: for an image at y 100 that is 40 high,
        // part 0 lies at 140 and part 1 at 100.
        vertex.pixel = {float(image.x) + parts[i].x * float(image.width),
                        float(bottom) - parts[i].y * float(image.height)};
        m_vertices.push_back(vertex);
    }
    BatchFor(image.page).vertexCount += 4;
}

// The same shape in one colour, moved a little in every direction, lies behind the image: nothing
// that has no outline pays for it.
void DrawList::AddOutline(const AtlasImage& image, const Vec2 (&corners)[4], const Paint& paint) {
    static constexpr int k_directions = 12;
    // Converts pixels of the image to the units of the corners: if 100 pixels are drawn 2 units
    // wide, an outline of 3 pixels is 0.06 wide. Taken from the edges, it turns and stretches with
    // the quad.
    const Vec2 right = (corners[1] - corners[0]) * (paint.outlineWidth / float(image.width));
    const Vec2 up = (corners[3] - corners[0]) * (paint.outlineWidth / float(image.height));
    // Mixed in fully, the outline colour replaces those of the image and leaves its shape. This
    // paint has no outline itself, which ends the recursion through AddQuad.
    const Paint flat{.color = k_white.WithAlpha(paint.color.a * paint.outline.a),
                     .mix = paint.outline.WithAlpha(1)};
    for (int i = 0; i < k_directions; i++) {
        const Vec2 direction = Rotated({1, 0}, 360.0f / k_directions * float(i));
        const Vec2 offset = right * direction.x + up * direction.y;
        AddQuad(
            image,
            {corners[0] + offset, corners[1] + offset, corners[2] + offset, corners[3] + offset},
            flat);
    }
}

void DrawList::AddRect(const AtlasImage& image, const Rect& rect, const Paint& paint) {
    AddQuad(image, {rect.min, {rect.max.x, rect.min.y}, rect.max, {rect.min.x, rect.max.y}}, paint);
}

DrawList::Batch& DrawList::BatchFor(int page) {
    const auto clip = m_clips.empty() ? std::nullopt : std::optional(m_clips.back());
    const auto isSame = [&](const Batch& batch) {
        return batch.page == page && batch.clip.has_value() == clip.has_value() &&
               (!clip || (batch.clip->min == clip->min && batch.clip->max == clip->max));
    };
    // Only the last batch may grow: quads on pages 0, 1 and 0 need three batches, or the order
    // from back to front would be lost.
    if (m_batches.empty() || !isSame(m_batches.back())) m_batches.push_back({clip, page});
    return m_batches.back();
}

void DrawList::PushClip(const Rect& clip) {
    // The last clip is already cut to those around it, so it is enough to compare with that one.
    m_clips.push_back(m_clips.empty() ? clip : clip.Within(m_clips.back()));
}

void DrawList::PopClip() { m_clips.pop_back(); }

void DrawList::Clear() {
    m_vertices.clear();
    m_batches.clear();
    // Clips go too, so that none is left to cut the next drawing.
    m_clips.clear();
}

} // namespace engine
