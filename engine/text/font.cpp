/*
 * Describes the fields of a font to content, offers two built-in looks, and finds the typefaces. A
 * typeface is looked up by its family on first use, and the pointer is then kept. The language is
 * asked at every call, so the Japanese typeface comes and goes with it, even once found.
 */
#include "engine/text/font.h"

#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/localization/localization.h"
#include "engine/text/font_file.h"
#include "engine/text/typeface.h"
#include "engine/text/world_text.h"

namespace engine {

void Font::Describe(Fields<Font>& fields) {
    fields.Add<&Font::m_family, &Font::m_japaneseFamily, &Font::m_boldness, &Font::m_outline,
               &Font::m_shadow>();
}

const Font& Font::Default() {
    static const Font s_font;
    return s_font;
}

const Font& Font::Rimmed() {
    static const auto s_font = [] {
        auto font = std::make_unique<Font>();
        // Parts of the size: at size 28 the rim and the shadow are 2 each.
        font->m_outline = 1 / 14.0f;
        font->m_shadow = 1 / 14.0f;
        return font;
    }();
    return *s_font;
}

Typeface& Font::Typeface() const {
    if (!m_typeface) m_typeface = &Typeface::Find(m_family);
    return *m_typeface;
}

Typeface* Font::JapaneseTypeface() const {
    if (World::Current().Get<Localization>().Selected() != "ja") return nullptr;
    if (!m_japaneseTypeface) m_japaneseTypeface = &Typeface::Find(m_japaneseFamily);
    return m_japaneseTypeface;
}

void RegisterTexts() {
    RegisterClasses<WorldText>();
    Catalogue::Get().AddKind<Font>("font");
    RegisterFontFiles();
}

} // namespace engine
