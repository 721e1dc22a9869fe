#pragma once

#include "engine/text/text_layout.h"
#include "engine/ui/element.h"

namespace engine {

enum class TextHeight { Top, Middle, Bottom };

// A text in the interface, with the tags of MarkedText. Its preferred size is that of the text:
// where it wraps, it grows in height.
class Label : public Element {
public:
    static void Describe(Fields<Label>& fields);

    const std::string& Text() const { return m_text; }
    void SetText(std::string_view text);

    const engine::Font& Font() const;
    void SetFont(const engine::Font* font);
    void SetFontSize(float size);

    void SetAlign(TextAlign align, TextHeight height = TextHeight::Middle);
    void SetWraps(bool wraps);

    // Characters without tags; a picture is one. The others keep their room. Below 0: all.
    int VisibleCount() const { return m_visibleCount; }
    void SetVisibleCount(int count);

    // Lines, size and single characters, right on the line after any change.
    const TextLayout& Layout() const;

    // Letters that move by themselves, until the text is arranged anew or they are restored.
    void SetCorners(size_t character, const TextLayout::Corners& corners);
    void RestoreCorners();

    // The id of the link at a point of the screen, or none.
    const std::string* LinkAt(Vec2 screenPoint) const;

    Vec2 PreferredSize(float width) const override;
    void Draw(Painter& painter) const override;

private:
    Vec2 Origin() const; // of the layout, in units of the rectangle

    std::string m_text;
    Ref<const engine::Font> m_font; // absent: the plain one
    float m_fontSize = 28;
    TextAlign m_align = TextAlign::Left;
    TextHeight m_height = TextHeight::Middle;
    bool m_wraps = false;
    int m_visibleCount = -1;

    mutable TextLayout m_layout; // brought up to date whenever it is asked for
};

} // namespace engine
