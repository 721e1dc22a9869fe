#pragma once

#include "engine/drawing/draw_list.h"
#include "engine/text/font.h"
#include "engine/text/markup.h"
#include "engine/text/typeface.h"

#include <array>

namespace engine {

class GlyphAtlas;
class Picture;

enum class TextAlign { Left, Center, Right };

struct TextColumn {
    float width = 0;
    bool wraps = false;
    TextAlign align = TextAlign::Left;

    bool operator==(const TextColumn&) const = default;
};

// Where a text stands in its draw list, and how large a unit of that list is on the screen.
struct TextPlace {
    Vec2 origin; // the upper end of the text; left, in the middle or right as it is aligned to 0
    float pixelsPerUnit = 1;
    Vec2 pixelCorner; // any point where pixels of the screen meet
    Vec2 right{1, 0}; // the axes of the text, when it is turned or scaled
    Vec2 up{0, 1};
    bool isMoving = false; // glides between the pixels; at rest, letters are as sharp as can be

    bool IsUpright() const { return right == Vec2{1, 0} && up == Vec2{0, 1}; }
};

// A text with tags (see MarkedText), broken into lines: Chinese and Japanese between any two
// characters that are no marks, Latin at spaces and hyphens. Its units are those of its size. The
// first line begins at y = 0, and y grows upwards.
//     layout.SetText("Lv <color=#FFD84A>12</color>", Font::Default(), 24, {.width = 300});
//     layout.Draw(list, {.origin = {20, 500}}, k_white);
class TextLayout {
public:
    struct Line {
        size_t first = 0; // character
        float width = 0;
        float top = 0;
        float baseline = 0;
        float bottom = 0;
    };
    // Lower left, lower right, upper right, upper left.
    using Corners = std::array<Vec2, 4>;

    // Doing the same again costs nothing and leaves everything as it is. The font has to outlive
    // the text.
    void SetText(std::string_view text, const Font& font, float size,
                 const TextColumn& column = {});
    void Arrange(const TextColumn& column);

    // Without the tags. A picture is one character.
    std::u32string_view Characters() const { return m_text.characters; }
    Vec2 Size() const { return m_size; }
    Vec2 SizeIn(const TextColumn& column) const; // as it would be there
    std::span<const Line> Lines() const { return m_lines; }

    // How many characters are drawn; the others keep their room.
    void SetVisibleCount(size_t count) { m_visibleCount = count; }
    size_t VisibleCount() const { return m_visibleCount; }

    // Single characters: something to see (no space, and within the visible count), the line that
    // they stand on, and the room they fill. Changed corners bend the picture of the character
    // until the text is arranged anew.
    bool IsVisible(size_t index) const;
    float Baseline(size_t index) const { return m_glyphs[index].pen.y; }
    Corners CornersOf(size_t index) const;
    void SetCorners(size_t index, const Corners& corners);
    void ResetCorners() { m_changedCorners.clear(); }

    // The id of the link at this point, or none.
    const std::string* LinkAt(Vec2 point) const;

    void Draw(DrawList& list, const TextPlace& place, const Color& color) const;

private:
    struct Glyph {
        uint32_t index = 0; // in the typeface
        uint32_t run = 0;
        float advance = 0;
        Vec2 offset;
        Vec2 pen; // where it stands on its baseline
    };
    void Read();
    bool KeepsPhrasesIn(const TextColumn& column) const;
    size_t EndOfLine(size_t first, const TextColumn& column, bool keepsPhrases) const;
    Line LineBetween(size_t first, size_t end, float top) const;
    // Gives the size of all of them.
    template <class Visit> Vec2 ForEachLine(const TextColumn& column, Visit visit) const;
    const TextStyle& StyleOf(const Glyph& glyph) const { return m_text.runs[glyph.run].style; }
    float Boldness(const TextStyle& style) const;
    const Line& LineOf(size_t index) const;
    Corners CellOf(size_t index) const;
    bool IsBent(size_t index) const;
    void DrawLetter(size_t index, DrawList& list, const TextPlace& place, const Color& color,
                    GlyphAtlas& atlas, float scale) const;
    void DrawPicture(size_t index, DrawList& list, const TextPlace& place, float alpha) const;
    void AddImage(size_t index, DrawList& list, const TextPlace& place, const AtlasImage& image,
                  const Rect& rect, const Paint& paint) const;

    std::string m_source;
    const Font* m_font = nullptr;
    Typeface* m_japanese = nullptr; // for Han and kana, in this language only
    float m_fontSize = 0;
    TextColumn m_column;

    MarkedText m_text;
    std::vector<Typeface::Glyph> m_shaped;
    std::vector<const Picture*> m_pictures;
    std::vector<Glyph> m_glyphs; // one for each character
    std::vector<Line> m_lines;
    std::vector<Corners> m_changedCorners; // of all characters, or empty
    Vec2 m_size;
    size_t m_visibleCount = SIZE_MAX;
};

} // namespace engine
