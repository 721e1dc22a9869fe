#include "engine/drawing/sprite_renderer.h"

#include "engine/fields.h"
#include "engine/scene_object.h"

namespace engine {

// Pixels of the picture for each step of "_OutlineSize": what marks a thing has to be seen from
// afar.
static constexpr float k_outlineStep = 3;

void SpriteShading::Describe(Fields<SpriteShading>& fields) {
    fields.Add<&SpriteShading::FinalColor, &SpriteShading::TurnAmount, &SpriteShading::Outline,
               &SpriteShading::OutlineColor, &SpriteShading::OutlineSize>();
}

void SpriteRenderer::Describe(Fields<SpriteRenderer>& fields) {
    fields.Base<Visible>();
    fields.Add<&SpriteRenderer::m_picture, &SpriteRenderer::m_palette, &SpriteRenderer::m_color,
               &SpriteRenderer::m_size, &SpriteRenderer::m_shape, &SpriteRenderer::m_isLight,
               &SpriteRenderer::m_shading>();
}

Vec2 SpriteRenderer::Size() const {
    if (m_size.x >= 0) return m_size;
    const engine::Picture* picture = m_picture.Get();
    return picture ? picture->Frame().Size() / Picture::k_pixelsPerUnit : Vec2{};
}

// The pivot keeps its place within the picture, however large it is drawn.
Rect SpriteRenderer::Area() const {
    const engine::Picture* picture = m_picture.Get();
    if (!picture) return {};
    const Rect& frame = picture->Frame();
    const Vec2 size = Size(), pixels = frame.Size();
    const Vec2 scale{size.x / pixels.x, size.y / pixels.y};
    return {frame.min * scale, frame.max * scale};
}

Rect SpriteRenderer::Bounds() const { return BoundsOf(Area()); }

void SpriteRenderer::Draw(DrawList& list) const {
    const engine::Picture* picture = m_picture.Get();
    if (!picture || m_color.a <= 0) return;
    const Paint paint{
        .color = m_color,
        .mix = m_shading.FinalColor.WithAlpha(m_shading.TurnAmount),
        .outline = m_shading.OutlineColor.WithAlpha(m_shading.OutlineColor.a * m_shading.Outline),
        .outlineWidth = m_shading.Outline > 0 ? m_shading.OutlineSize * k_outlineStep : 0,
        .isLight = m_isLight,
    };
    for (const PicturePiece& piece :
         PiecesOf(*picture, m_palette.Get(), m_shape, Area(), 1 / Picture::k_pixelsPerUnit)) {
        const auto& [min, max] = piece.place;
        list.AddQuad(piece.image,
                     {Object().ToWorld(min), Object().ToWorld({max.x, min.y}),
                      Object().ToWorld(max), Object().ToWorld({min.x, max.y})},
                     paint);
    }
}

} // namespace engine
