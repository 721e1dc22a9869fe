#pragma once

#include "engine/content/asset.h"

namespace engine {

class Typeface;

// Letters in one look. A rim or shadow is part of every letter, so that a text that fades out
// stays in one piece; both are dark, and the colour of the text leaves them alone.
class Font : public Asset {
public:
    static void Describe(Fields<Font>& fields);

    static const Font& Default(); // plain, for texts on plates
    static const Font& Rimmed();  // readable on everything, for texts in the field

    engine::Typeface& Typeface() const;
    // Draws Han and kana while the game speaks Japanese, which writes many of them in its own way.
    // In other languages there is none.
    engine::Typeface* JapaneseTypeface() const;

    // All in parts of the size.
    float Boldness() const { return m_boldness; }
    float Outline() const { return m_outline; }
    float Shadow() const { return m_shadow; }

private:
    std::string m_family = "WenQuanYi Micro Hei";
    std::string m_japaneseFamily = "MMCedar";
    float m_boldness = 0;
    float m_outline = 0;
    float m_shadow = 0;
    mutable engine::Typeface* m_typeface = nullptr;
    mutable engine::Typeface* m_japaneseTypeface = nullptr;
};

// Teaches the catalogue fonts, and the component that shows texts in the world.
void RegisterTexts();

} // namespace engine
