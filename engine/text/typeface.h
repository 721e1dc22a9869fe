#pragma once

#include "engine/base/vec.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine {

// How a glyph is drawn, in pixels of the screen.
struct GlyphLook {
    float size = 0;
    float boldness = 0;
    float outline = 0; // width of the dark rim
    float shadow = 0;  // how far a dark copy lies below
    float shift = 0;   // to the right, less than a pixel
};

// A font file, opened once. Measures are those of a text of size 1.
class Typeface {
public:
    struct Glyph {
        static constexpr uint32_t k_none = ~0u; // joined with the character before
        uint32_t index = k_none;
        Typeface* typeface = nullptr; // that draws it
        float advance = 0;
        Vec2 offset;
    };
    // Where the pixels of a glyph lie, seen from the pen on the baseline.
    struct Frame {
        int left = 0;
        int top = 0;
        int width = 0;
        int height = 0;
    };

    // Asks the system for the family; a missing one is logged and the most similar one taken.
    static Typeface& Find(const std::string& family);
    ~Typeface();

    float Ascent() const { return m_ascent; }
    float Descent() const { return m_descent; } // below the baseline, as a positive number
    bool Has(char32_t character) { return PlainGlyph(character).index != 0; }
    uint32_t Number() const { return m_number; }

    // Fills in one glyph for each character. Han and kana come from the other typeface, if it is
    // there and has them.
    void Shape(std::u32string_view text, std::span<Glyph> glyphs, Typeface* forHan = nullptr);
    Frame FrameOf(uint32_t glyph, const GlyphLook& look); // empty when there is nothing to see
    void Draw(uint32_t glyph, const GlyphLook& look, std::span<uint32_t> pixels); // of its frame

private:
    struct Libraries;
    explicit Typeface(const std::string& family);
    const Glyph& PlainGlyph(char32_t character);
    void ShapeWords(std::u32string_view text, std::span<Glyph> glyphs);

    std::unique_ptr<Libraries> m_libraries;
    float m_ascent = 0;
    float m_descent = 0;
    uint32_t m_number = 0;
};

} // namespace engine
