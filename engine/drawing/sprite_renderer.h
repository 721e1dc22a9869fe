#pragma once

#include "engine/drawing/picture_pieces.h"
#include "engine/drawing/visible.h"

namespace engine {

// How one sprite differs from its picture for a while. Read it, change it, write it back: what
// others have set stays.
struct SpriteShading {
    Color FinalColor;     // the sprite is mixed towards it
    float TurnAmount = 0; // by that much: 0 as drawn, 1 fully that colour, and then the ink too
    float Outline = 0;    // 1 on, 0 off
    Color OutlineColor;
    float OutlineSize = 1;
    Vec2 Squash{1, 1}; // around its pivot; like the push, it leaves the object where it is
    Vec2 Push;
    float Tilt = 0; // degrees, around the pivot as well

    static void Describe(Fields<SpriteShading>& fields);
    bool operator==(const SpriteShading&) const = default;
};

// Shows a picture at its object's place. Negative scales mirror it.
class SpriteRenderer : public Visible {
public:
    static void Describe(Fields<SpriteRenderer>& fields);

    const engine::Picture* Picture() const { return m_picture.Get(); }
    void SetPicture(const engine::Picture* picture) { m_picture = picture; }
    const engine::Palette* Palette() const { return m_palette.Get(); }
    void SetPalette(const engine::Palette* palette) { m_palette = palette; }

    engine::Color Color() const { return m_color; }
    void SetColor(engine::Color color) { m_color = color; }

    // In units of its object, before the object's scale; the picture's own until it is set.
    Vec2 Size() const;
    void SetSize(Vec2 size) { m_size = size; }
    void SetShape(PictureShape shape) { m_shape = shape; }

    const SpriteShading& Shading() const { return m_shading; }
    void SetShading(const SpriteShading& shading) { m_shading = shading; }

    Rect Bounds() const override;
    void Draw(DrawList& list) const override;

private:
    // Pixels around the pivot of the picture, as they are drawn around the object.
    Rect Placed(const Rect& pixels) const;

    Ref<const engine::Picture> m_picture;
    Ref<const engine::Palette> m_palette;
    engine::Color m_color;
    Vec2 m_size{-1, -1}; // negative: the picture's own
    PictureShape m_shape = PictureShape::Stretched;
    Vec2 m_tileStart;       // units into the pattern, so that tiled neighbours continue each other
    bool m_isLight = false; // adds to what is behind it
    engine::Scenery m_scenery = Scenery::None;
    SpriteShading m_shading;
};

} // namespace engine
