/*
 * Turns tagged text into placed characters and draws them as images from the glyph atlas or as
 * pictures. SetText reads the tags, has the typeface shape the characters and works out their
 * widths; Arrange then breaks them into lines and gives each a pen position, which drawing,
 * corners and links build on. Characters, shaped glyphs and placed glyphs share one index.
 * Measuring and arranging use the same walk over the lines, so both find the same size. SetText
 * has to come first, since the font pointer is null before it.
 */
#include "engine/text/text_layout.h"

#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/picture.h"
#include "engine/text/characters.h"
#include "engine/text/glyph_atlas.h"

#include <optional>
#include <utility>

namespace engine {

// In parts of the size.
static constexpr float k_boldness = 1 / 24.0f; // of the tag
static constexpr float k_smallestBoldHan = 36; // pixels
static constexpr float k_leading = 0.1f;       // between two lines, beyond what the font asks for
static constexpr float k_pictureHeight = 1.1f;
static constexpr float k_pictureDepth = 0.17f; // below the baseline

static const Picture* FindPicture(const std::string& key) {
    try {
        return &Catalogue::Get().Load<Picture>(key);
    } catch (const std::runtime_error&) {
        LogError("A text shows the unknown picture \"{}\"", key);
        return nullptr;
    }
}

static float WidthOf(const Picture* picture) {
    if (!picture) return k_pictureHeight;
    const Vec2 size = picture->Frame().Size();
    return k_pictureHeight * size.x / size.y;
}

// A new column alone only moves the characters; text, font and size need a new reading. The same
// call twice returns before Arrange, which would drop changed corners. The first call reads even
// an empty text, because m_font is still null.
void TextLayout::SetText(std::string_view text, const Font& font, float size,
                         const TextColumn& column) {
    Typeface* japanese = font.JapaneseTypeface();
    if (text != m_source || &font != m_font || japanese != m_japanese || size != m_fontSize) {
        m_source = text;
        m_font = &font;
        m_japanese = japanese;
        m_fontSize = size;
        Read();
    } else if (column == m_column) {
        return;
    }
    Arrange(column);
}

void TextLayout::Read() {
    m_text.Read(m_source, m_fontSize);
    m_shaped.resize(m_text.characters.size());
    m_font->Typeface().Shape(m_text.characters, m_shaped, m_japanese);

    m_pictures.clear();
    for (const std::string& key : m_text.pictures) m_pictures.push_back(FindPicture(key));

    m_glyphs.clear();
    uint32_t run = 0;
    for (size_t i = 0; i < m_shaped.size(); i++) {
        while (run + 1 < m_text.runs.size() && m_text.runs[run + 1].first <= i) run++;
        const TextStyle& style = m_text.runs[run].style;
        const Typeface::Glyph& glyph = m_shaped[i];
        // Boldness widens only narrow letters: the tag turns 0.5 into 0.5 + 1/24, beyond what the
        // font adds. Marks of no width and full squares keep their advance.
        const bool isNarrow = glyph.advance > 0 && glyph.advance < 1;
        const float advance = style.picture >= 0 ? WidthOf(m_pictures[size_t(style.picture)])
                                                 : glyph.advance + (isNarrow ? Boldness(style) : 0);
        m_glyphs.push_back({glyph.index, run, advance * style.size, glyph.offset * style.size, {}});
    }
}

void TextLayout::Arrange(const TextColumn& column) {
    m_column = column;
    m_changedCorners.clear();
    m_lines.clear();
    m_size = ForEachLine(column, [&](const Line& line, size_t end) {
        m_lines.push_back(line);
        const float free = column.width - line.width;
        float x = column.align == TextAlign::Left     ? 0
                  : column.align == TextAlign::Center ? free / 2
                                                      : free;
        for (size_t i = line.first; i < end; i++) {
            m_glyphs[i].pen = {x, line.baseline};
            x += m_glyphs[i].advance;
        }
    });
}

Vec2 TextLayout::SizeIn(const TextColumn& column) const {
    return ForEachLine(column, [](const Line&, size_t) {});
}

// Each line begins where the one before ended, in the text and in height. The loop ends because
// EndOfLine moves on by at least one character while any are left; an empty text still gets one
// line.
template <class Visit> Vec2 TextLayout::ForEachLine(const TextColumn& column, Visit visit) const {
    const bool keepsPhrases = KeepsPhrasesIn(column);
    Vec2 size;
    size_t first = 0;
    const auto addLine = [&](size_t end) {
        const Line line = LineBetween(first, end, -size.y);
        visit(line, end);
        size = {std::max(size.x, line.width), -line.bottom};
        first = end;
    };
    do addLine(EndOfLine(first, column, keepsPhrases));
    while (first < m_glyphs.size());
    // A newline belongs to the line it ends, so a last one needs an empty line after it.
    if (m_text.characters.ends_with(U'\n')) addLine(first);
    return size;
}

// Japanese phrases stay whole wherever that costs no further line.
bool TextLayout::KeepsPhrasesIn(const TextColumn& column) const {
    if (!column.wraps || std::ranges::none_of(m_text.characters, IsKana)) return false;
    // In a column of 5 squares, ゲームを終了します。 takes 2 lines when split anywhere but 3 when ゲームを
    // stands alone, so there the phrases are given up.
    const auto countLines = [&](bool keepsPhrases) {
        int count = 0;
        for (size_t end = 0; end < m_glyphs.size(); count++)
            end = EndOfLine(end, column, keepsPhrases);
        return count;
    };
    return countLines(true) == countLines(false);
}

// Where the paragraph ends, if all that is left of it is one Han or kana and its marks.
static std::optional<size_t> EndOfLoneCharacter(std::u32string_view text, size_t first) {
    if (!IsFullWidth(text[first])) return {};
    size_t end = first + 1;
    for (; end < text.size() && text[end] != '\n'; end++)
        if (BreakBetween(text[end - 1], text[end]) != LineBreak::Never) return {};
    return end;
}

// Remembers the places passed where a break is possible and, once the width is exceeded, goes back
// to the best one: the end of a phrase, then an ordinary break, then one for need only. Without
// any, the line grows beyond the column until one turns up. Spaces never cause a break themselves.
size_t TextLayout::EndOfLine(size_t first, const TextColumn& column, bool keepsPhrases) const {
    // Sums of widths differ in their last digits, depending on who adds them.
    const float width = column.wraps ? column.width * 1.0001f : INFINITY;
    size_t end = first;       // the last place where a line may end,
    size_t earlyEnd = first;  // the one before it,
    size_t hardEnd = first;   // where it may when it has to,
    size_t phraseEnd = first; // and where a phrase ends with it
    float x = 0;
    for (size_t i = first; i < m_glyphs.size(); i++) {
        const char32_t character = m_text.characters[i];
        if (i > first) {
            const char32_t before = m_text.characters[i - 1];
            const LineBreak lineBreak = BreakBetween(before, character);
            if (lineBreak == LineBreak::Allowed) {
                earlyEnd = std::exchange(end, i);
                if (IsBetweenPhrases(before, character)) phraseEnd = i;
            }
            if (lineBreak != LineBreak::Never) hardEnd = i;
        }
        if (character == '\n') return i + 1;

        x += m_glyphs[i].advance;
        if (x <= width || IsSpace(character)) continue;
        if (keepsPhrases && phraseEnd > first) return phraseEnd;
        if (end > first) {
            // A lone character gets company, as long as the line above stays the longer one.
            const auto last = EndOfLoneCharacter(m_text.characters, end);
            // With 6 squares, 武器已经过热了 overflows at 了: end is 6, earlyEnd 5, and the paragraph ends
            // at 7. The upper line would keep 5 characters against 2, so 热 moves down too.
            return last && earlyEnd - first > *last - earlyEnd ? earlyEnd : end;
        }
        if (hardEnd > first) return hardEnd;
    }
    return m_glyphs.size();
}

TextLayout::Line TextLayout::LineBetween(size_t first, size_t end, float top) const {
    Line line{.first = first, .top = top};
    float largest = first == end ? m_text.runs.back().style.size : 0;
    float x = 0;
    for (size_t i = first; i < end; i++) {
        x += m_glyphs[i].advance;
        largest = std::max(largest, StyleOf(m_glyphs[i]).size);
        if (!IsSpace(m_text.characters[i])) line.width = x;
    }
    const Typeface& typeface = m_font->Typeface();
    const float leading = first == 0 ? 0 : k_leading;
    // The largest size sets the height of the line. With ascent 0.9, descent 0.2 and size 20, the
    // first baseline is at -18 and the line ends at -22; the second baseline, after the leading,
    // is at -42.
    line.baseline = top - (leading + typeface.Ascent()) * largest;
    line.bottom = line.baseline - typeface.Descent() * largest;
    return line;
}

float TextLayout::Boldness(const TextStyle& style) const {
    return m_font->Boldness() + (style.isBold ? k_boldness : 0);
}

const TextLayout::Line& TextLayout::LineOf(size_t index) const {
    // Goes one back from the first line that begins later: with lines at 0, 5 and 8, character 5
    // finds 8 and so gets 5.
    const auto next = std::ranges::upper_bound(m_lines, index, {}, &Line::first);
    return *std::prev(next);
}

bool TextLayout::IsVisible(size_t index) const {
    return index < m_visibleCount && !IsSpace(m_text.characters[index]) &&
           m_glyphs[index].index != Typeface::Glyph::k_none;
}

TextLayout::Corners TextLayout::CornersOf(size_t index) const {
    return m_changedCorners.empty() ? CellOf(index) : m_changedCorners[index];
}

TextLayout::Corners TextLayout::CellOf(size_t index) const {
    const Glyph& glyph = m_glyphs[index];
    const Typeface& typeface = m_font->Typeface();
    const float size = StyleOf(glyph).size;
    const Vec2 min = glyph.pen - Vec2{0, typeface.Descent() * size};
    const Vec2 max = glyph.pen + Vec2{glyph.advance, typeface.Ascent() * size};
    return {min, {max.x, min.y}, max, {min.x, max.y}};
}

bool TextLayout::IsBent(size_t index) const {
    // A filled list isn't enough, as SetCorners stores the cells of all characters. Those still
    // equal to their cell are drawn sharp.
    return !m_changedCorners.empty() && m_changedCorners[index] != CellOf(index);
}

void TextLayout::SetCorners(size_t index, const Corners& corners) {
    for (size_t i = m_changedCorners.size(); i < m_glyphs.size(); i++)
        m_changedCorners.push_back(CellOf(i));
    m_changedCorners[index] = corners;
}

// The point is in units of the text, like the pens. Right and lower edges are left out, so a point
// between two lines belongs to the lower one. The result points into m_text and lasts only until
// other text is read.
const std::string* TextLayout::LinkAt(Vec2 point) const {
    for (const Glyph& glyph : m_glyphs) {
        const int link = StyleOf(glyph).link;
        if (link < 0 || point.x < glyph.pen.x || point.x >= glyph.pen.x + glyph.advance) continue;
        const Line& line = LineOf(size_t(&glyph - m_glyphs.data()));
        if (point.y <= line.top && point.y > line.bottom) return &m_text.links[size_t(link)];
    }
    return nullptr;
}

// The pictures of growing letters are taken in steps, not anew for each size on the way.
static float SteppedScale(const TextPlace& place) {
    const float scale = std::max(Length(place.right), Length(place.up));
    if (std::abs(scale - 1) < 0.01f) return 1;
    // Rounds up to half powers of two from 1/4 to 8: 1.3 becomes 1.41 and 1.5 becomes 2. A scale
    // of 0 has the logarithm -infinity and ends at 1/4.
    return std::exp2(std::clamp(std::ceil(std::log2(scale) * 2) / 2, -2.0f, 3.0f));
}

// Where a point of a character comes to lie when its corners are moved.
static Vec2 Bent(Vec2 point, const TextLayout::Corners& from, const TextLayout::Corners& to) {
    // Fractions of the cell, from 0 at the lower left to 1 at the upper right. Rims outside it go
    // beyond that range and follow the bend. The minimum keeps marks of no width from dividing by
    // 0.
    const float x = (point.x - from[0].x) / std::max(from[2].x - from[0].x, 1e-3f);
    const float y = (point.y - from[0].y) / (from[2].y - from[0].y);
    const Vec2 bottom = to[0] + (to[1] - to[0]) * x;
    const Vec2 top = to[3] + (to[2] - to[3]) * x;
    return bottom + (top - bottom) * y;
}

void TextLayout::Draw(DrawList& list, const TextPlace& place, const Color& color) const {
    GlyphAtlas& atlas = World::Current().Get<GlyphAtlas>();
    const float scale = place.pixelsPerUnit * SteppedScale(place);
    for (size_t i = 0; i < std::min(m_visibleCount, m_glyphs.size()); i++) {
        if (!IsVisible(i)) continue;
        if (StyleOf(m_glyphs[i]).picture >= 0)
            DrawPicture(i, list, place, color.a);
        else
            DrawLetter(i, list, place, color, atlas, scale);
    }
}

void TextLayout::DrawLetter(size_t index, DrawList& list, const TextPlace& place,
                            const Color& color, GlyphAtlas& atlas, float scale) const {
    const Glyph& glyph = m_glyphs[index];
    const TextStyle& style = StyleOf(glyph);
    const float size = std::min(style.size * scale, GlyphAtlas::k_largestSize);
    const bool wouldClot = size < k_smallestBoldHan && m_shaped[index].advance >= 1;
    const float boldness = wouldClot ? 0 : Boldness(style);
    GlyphLook look{size, size * boldness, size * m_font->Outline(), size * m_font->Shadow()};
    // A tag's colour replaces that of the text but fades with it: alpha 0.5 in a text of 0.5 gives
    // 0.25.
    const Paint paint{style.color ? style.color->WithAlpha(style.color->a * color.a) : color};
    const Vec2 pen = glyph.pen + glyph.offset;
    if (place.isMoving || !place.IsUpright() || IsBent(index)) {
        // The ratio brings pixels of the image back to units of the text, also when the largest
        // size caps it: 24 units in 48 pixels give 0.5.
        const GlyphAtlas::Image& image = atlas.Get(*m_shaped[index].typeface, glyph.index, look);
        AddImage(index, list, place, image.image, image.RectAt(pen, style.size / size), paint);
        return;
    }
    // At rest, whole pixels keep the edges sharp. Narrow letters take quarters, for even gaps.
    const Vec2 pixel = (place.origin + pen - place.pixelCorner) * place.pixelsPerUnit;
    const float steps = IsFullWidth(m_text.characters[index]) ? 1 : 4;
    // For a narrow letter, 10.3 becomes 10.25: drawn with a shift of 0.25 and placed at pixel 10.
    // Floor keeps the shift from being negative: -0.25 gives pixel -1 and a shift of 0.75.
    const float x = std::round(pixel.x * steps) / steps;
    look.shift = x - std::floor(x);
    const GlyphAtlas::Image& image = atlas.Get(*m_shaped[index].typeface, glyph.index, look);
    const float unit = 1 / place.pixelsPerUnit;
    const Vec2 sharpPen = place.pixelCorner + Vec2{std::floor(x), std::round(pixel.y)} * unit;
    list.AddRect(image.image, image.RectAt(sharpPen, unit), paint);
}

void TextLayout::DrawPicture(size_t index, DrawList& list, const TextPlace& place,
                             float alpha) const {
    const Glyph& glyph = m_glyphs[index];
    const TextStyle& style = StyleOf(glyph);
    const Picture* picture = m_pictures[size_t(style.picture)];
    if (!picture) return;
    // Its frame stands on the line; ink and glow reach out of that.
    const Rect &frame = picture->Frame(), &whole = picture->ImageFrame();
    // With size 20 and a frame 44 high this is 22 / 44 = 0.5, and the frame reaches from 3.4 below
    // the baseline to 18.6 above it.
    const float unit = k_pictureHeight * style.size / frame.Size().y;
    const Vec2 corner = glyph.pen - Vec2{0, k_pictureDepth * style.size} - frame.min * unit;
    const Rect rect{corner + whole.min * unit, corner + whole.max * unit};
    AddImage(index, list, place, unit > 1 ? picture->CloseUp() : picture->Image(), rect,
             {k_white.WithAlpha(alpha)});
}

void TextLayout::AddImage(size_t index, DrawList& list, const TextPlace& place,
                          const AtlasImage& image, const Rect& rect, const Paint& paint) const {
    // In the order of Corners. Bending comes before the axes, because the cells are in units of
    // the text.
    Vec2 corners[] = {rect.min, {rect.max.x, rect.min.y}, rect.max, {rect.min.x, rect.max.y}};
    for (Vec2& corner : corners) {
        if (IsBent(index)) corner = Bent(corner, CellOf(index), m_changedCorners[index]);
        corner = place.origin + place.right * corner.x + place.up * corner.y;
    }
    list.AddQuad(image, corners, paint);
}

} // namespace engine
