/*
 * Turns a picture into quads for a draw list. Pixels around the pivot become units of the object,
 * the shading squashes, tilts and pushes them, and the object's transform brings them into the
 * world. Bounds and Draw take the first step through the same scale, so a new size changes both
 * alike.
 */
#include "engine/drawing/sprite_renderer.h"

#include "engine/fields.h"
#include "engine/scene_object.h"

namespace engine {

// Pixels of the picture for each step of OutlineSize: what marks a thing has to be seen from afar.
static constexpr float k_outlineStep = 3;

void SpriteShading::Describe(Fields<SpriteShading>& fields) {
    fields.Add<&SpriteShading::FinalColor, &SpriteShading::TurnAmount, &SpriteShading::Outline,
               &SpriteShading::OutlineColor, &SpriteShading::OutlineSize, &SpriteShading::Squash,
               &SpriteShading::Push, &SpriteShading::Tilt>();
}

void SpriteRenderer::Describe(Fields<SpriteRenderer>& fields) {
    fields.Base<Visible>();
    fields
        .Add<&SpriteRenderer::m_picture, &SpriteRenderer::m_palette, &SpriteRenderer::m_color,
             &SpriteRenderer::m_size, &SpriteRenderer::m_shape, &SpriteRenderer::m_tileStart,
             &SpriteRenderer::m_isLight, &SpriteRenderer::m_scenery, &SpriteRenderer::m_shading>();
}

Vec2 SpriteRenderer::Size() const {
    // The width alone tells whether a size was set. Without a picture the picture's own size is
    // zero.
    if (m_size.x >= 0) return m_size;
    const engine::Picture* picture = m_picture.Get();
    return picture ? picture->Frame().Size() / Picture::k_pixelsPerUnit : Vec2{};
}

// The pivot keeps its place within the picture, however large it is drawn.
Rect SpriteRenderer::Placed(const Rect& pixels) const {
    // Needs a picture, which both callers check first. A picture of 96 by 48 pixels at size 4 by 2
    // gets the scale 1/24, so x from -48 to 48 becomes -2 to 2.
    const Vec2 size = Size(), drawn = m_picture->Frame().Size();
    const Vec2 scale{size.x / drawn.x, size.y / drawn.y};
    return {pixels.min * scale, pixels.max * scale};
}

Rect SpriteRenderer::Bounds() const {
    return BoundsOf(m_picture ? Placed(m_picture->Frame()) : Rect{});
}

void SpriteRenderer::Draw(DrawList& list) const {
    const engine::Picture* picture = m_picture.Get();
    if (!picture || m_color.a <= 0) return;
    // A half faded outline keeps its full width and only loses alpha; at 0 the width is 0 too.
    const Paint paint{
        .color = m_color * list.LightOn(m_scenery),
        .mix = m_shading.FinalColor.WithAlpha(m_shading.TurnAmount),
        .outline = m_shading.OutlineColor.WithAlpha(m_shading.OutlineColor.a * m_shading.Outline),
        .outlineWidth = m_shading.Outline > 0
                            ? m_shading.OutlineSize * k_outlineStep * float(picture->Density())
                            : 0,
        .isLight = m_isLight,
    };
    const auto add = [&](const AtlasImage& image, const Rect& place) {
        // The pivot is the origin here, so squash and tilt leave it in place. The push comes after
        // the tilt and keeps its direction, but it still turns and scales with the object.
        const Vec2 min = place.min * m_shading.Squash, max = place.max * m_shading.Squash;
        const auto corner = [&](float x, float y) {
            const Vec2 tilted = m_shading.Tilt == 0 ? Vec2{x, y} : Rotated({x, y}, m_shading.Tilt);
            return Object().ToWorld(tilted + m_shading.Push);
        };
        list.AddQuad(image,
                     {corner(min.x, min.y), corner(max.x, min.y), corner(max.x, max.y),
                      corner(min.x, max.y)},
                     paint);
    };
    const engine::Palette* palette = m_palette.Get();
    if (m_shape == PictureShape::Stretched) // nearly all, so without detours
        return add(picture->Image(palette), Placed(picture->ImageFrame()));
    // The pieces come already placed in units, so they don't go through Placed again.
    for (const PicturePiece& piece : PiecesOf(*picture, palette, m_shape, Placed(picture->Frame()),
                                              1 / Picture::k_pixelsPerUnit, m_tileStart))
        add(piece.image, piece.place);
}

} // namespace engine
