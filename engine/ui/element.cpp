/*
 * Keeps an element's look and asks for redrawing or new layout only while it is active and
 * enabled.
 */
#include "engine/ui/element.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"

namespace engine {

void Element::Describe(Fields<Element>& fields) {
    fields.Add<&Element::m_color, &Element::m_catchesTouches>();
}

void Element::SetColor(engine::Color color) {
    if (color == m_color) return;
    m_color = color;
    DrawAnew();
}

void Element::SetTint(engine::Color tint) {
    if (tint == m_tint) return;
    m_tint = tint;
    DrawAnew();
}

void Element::SetCatchesTouches(bool catches) {
    m_catchesTouches = catches;
    DrawAnew();
}

// The plain answer ignores the offered width: unless a derived element knows better, it wants the
// size it has.
Vec2 Element::PreferredSize(float) const { return Place().Size(); }

void Element::DrawAnew() {
    if (!ActiveAndEnabled()) return;
    if (Canvas* canvas = Canvas::Of(Object())) canvas->DrawAnew();
}

void Element::ArrangeAnew() {
    if (ActiveAndEnabled()) Place().SizeChanged();
}

} // namespace engine
