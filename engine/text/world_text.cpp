/*
 * Measures and draws a text centred on its object; Bounds and Draw both take their size from
 * Layout, which first passes the present text, font, size and alignment to the cached layout.
 */
#include "engine/text/world_text.h"

#include "engine/drawing/picture.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/scene_object.h"

namespace engine {

void WorldText::Describe(Fields<WorldText>& fields) {
    fields.Base<Visible>();
    fields
        .Add<&WorldText::m_text, &WorldText::m_font, &WorldText::m_fontSize, &WorldText::m_color>();
}

const TextLayout& WorldText::Layout() const {
    m_layout.SetText(m_text, m_font ? *m_font : Font::Rimmed(), m_fontSize,
                     {.align = TextAlign::Center});
    return m_layout;
}

Rect WorldText::Bounds() const {
    const Vec2 half = Layout().Size() * 0.5f;
    return BoundsOf({-half, half});
}

void WorldText::Draw(DrawList& list) const {
    // The origin is the top middle: a layout 2 units high starts at {0, 1}, which leaves its
    // middle on the object.
    const Vec2 top{0, Layout().Size().y / 2};
    Layout().Draw(list,
                  {.origin = Object().ToWorld(top),
                   .pixelsPerUnit = Picture::k_pixelsPerUnit * ScreenSize().y / 1080,
                   .right = Object().VectorToWorld({1, 0}),
                   .up = Object().VectorToWorld({0, 1}),
                   .isMoving = true}, // the view moves past it
                  m_color);
}

} // namespace engine
