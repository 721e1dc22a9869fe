/*
 * Keeps a text with its settings and lays it out when somebody asks. Layout hands all settings to
 * m_layout each time, and measuring, links and drawing go through it, so that they agree with each
 * other. Setters that may change the size arrange anew, the others only draw anew.
 */
#include "engine/ui/label.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"

namespace engine {

void Label::Describe(Fields<Label>& fields) {
    fields.Base<Element>();
    fields.Add<&Label::m_text, &Label::m_font, &Label::m_fontSize, &Label::m_align,
               &Label::m_height, &Label::m_wraps, &Label::m_visibleCount>();
}

void Label::SetText(std::string_view text) {
    if (text == m_text) return;
    m_text = text;
    ArrangeAnew();
}

const Font& Label::Font() const { return m_font ? *m_font : Font::Default(); }

void Label::SetFont(const engine::Font* font) {
    if (std::exchange(m_font, font) != font) ArrangeAnew();
}
void Label::SetFontSize(float size) {
    if (std::exchange(m_fontSize, size) != size) ArrangeAnew();
}
void Label::SetWraps(bool wraps) {
    if (std::exchange(m_wraps, wraps) != wraps) ArrangeAnew();
}
void Label::SetVisibleCount(int count) {
    if (std::exchange(m_visibleCount, count) != count) DrawAnew();
}

void Label::SetAlign(TextAlign align, TextHeight height) {
    m_align = align;
    m_height = height;
    DrawAnew();
}

const TextLayout& Label::Layout() const {
    m_layout.SetText(m_text, Font(), m_fontSize, {Place().Width(), m_wraps, m_align});
    // A negative count turns into the largest number there is, so that all characters show.
    m_layout.SetVisibleCount(m_visibleCount < 0 ? SIZE_MAX : size_t(m_visibleCount));
    return m_layout;
}

void Label::SetCorners(size_t character, const TextLayout::Corners& corners) {
    // Brought up to date first, so that the corners go to a character of the present text.
    Layout();
    m_layout.SetCorners(character, corners);
    DrawAnew();
}

void Label::RestoreCorners() {
    m_layout.ResetCorners();
    DrawAnew();
}

Vec2 Label::Origin() const {
    const Rect area = Place().Area();
    // With a height of 100 and a text of 20, 80 are free, and Middle begins 40 below the upper
    // edge. A text that is too high makes this negative and sticks out evenly in the middle.
    const float free = area.Size().y - Layout().Size().y;
    const float above = m_height == TextHeight::Top      ? 0
                        : m_height == TextHeight::Middle ? free / 2
                                                         : free;
    return {area.min.x, area.max.y - above};
}

const std::string* Label::LinkAt(Vec2 screenPoint) const {
    const Canvas* canvas = Canvas::Of(Object());
    if (!canvas) return nullptr;
    // The way back from the screen through canvas and object to the layout, whose places count
    // from Origin.
    return Layout().LinkAt(Object().ToLocal(canvas->ToWorld(screenPoint)) - Origin());
}

// Measures for the width that is offered, which needn't be that of the rectangle.
Vec2 Label::PreferredSize(float width) const { return Layout().SizeIn({width, m_wraps}); }

void Label::Draw(Painter& painter) const {
    const Painter::Target& canvas = painter.Canvas();
    const Axes& axes = painter.Axes();
    Layout().Draw(canvas.list,
                  {.origin = axes.ToOuter(Origin()),
                   .pixelsPerUnit = canvas.pixelsPerUnit,
                   .pixelCorner = canvas.pixelCorner,
                   .right = axes.right,
                   .up = axes.up},
                  Color() * painter.Tint());
}

} // namespace engine
