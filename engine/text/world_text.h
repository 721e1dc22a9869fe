#pragma once

#include "engine/drawing/visible.h"
#include "engine/text/text_layout.h"

namespace engine {

// A text that stands in the world among the sprites, its middle at the place of its object.
class WorldText : public Visible {
public:
    static void Describe(Fields<WorldText>& fields);

    const std::string& Text() const { return m_text; }
    void SetText(std::string_view text) { m_text = text; }
    void SetFont(const Font* font) { m_font = font; }
    void SetFontSize(float units) { m_fontSize = units; }
    engine::Color Color() const { return m_color; }
    void SetColor(engine::Color color) { m_color = color; }

    Rect Bounds() const override;
    void Draw(DrawList& list) const override;

private:
    const TextLayout& Layout() const;

    std::string m_text;
    Ref<const Font> m_font; // absent: the one with a rim
    float m_fontSize = 0.3f;
    engine::Color m_color;
    mutable TextLayout m_layout;
};

} // namespace engine
