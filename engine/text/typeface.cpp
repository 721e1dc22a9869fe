/*
 * Opens a font with both FreeType and HarfBuzz, shapes text into one glyph for each character, and
 * paints single glyphs with rim and shadow. Shape sends lone characters through a cache and words
 * through HarfBuzz; its measures are parts of the font size, so they hold at any size. FrameOf
 * tells how many pixels a glyph needs, and Draw fills a buffer of that many. Both load the glyph
 * into the one slot of the FreeType face, so their steps depend on what was loaded last.
 */
#include "engine/text/typeface.h"

#include "engine/text/characters.h"
#include "engine/text/font_file.h"

#include <ft2build.h>
#include <hb.h>
#include <map>
#include <optional>
#include <unordered_map>

#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace engine {

static constexpr uint32_t k_ink = 0x12141f;
static constexpr float k_shadowAlpha = 0.55f;

template <auto release> struct Releaser {
    template <class T> void operator()(T* thing) const { release(thing); }
};
template <class T, auto release> using Handle = std::unique_ptr<T, Releaser<release>>;

// The order matters: members are destroyed from last to first, so the face and the stroker go
// before the FreeType library they belong to.
struct Typeface::Libraries {
    Handle<FT_LibraryRec_, FT_Done_FreeType> freeType;
    Handle<FT_FaceRec_, FT_Done_Face> face;
    Handle<FT_StrokerRec_, FT_Stroker_Done> stroker;
    Handle<hb_font_t, hb_font_destroy> font;
    Handle<hb_buffer_t, hb_buffer_destroy> buffer{hb_buffer_create()};
    std::unordered_map<char32_t, Glyph> plainGlyphs;

    float Units(long value) const { return float(value) / float(face->units_per_EM); }
    FT_Outline* Load(uint32_t glyph, const GlyphLook& look) const;
};

Typeface& Typeface::Find(const std::string& family) {
    static std::map<std::string, std::unique_ptr<Typeface>> s_typefaces;
    auto& typeface = s_typefaces[family];
    if (!typeface) {
        typeface.reset(new Typeface(family));
        typeface->m_number = uint32_t(s_typefaces.size());
    }
    return *typeface;
}

// Each FreeType object goes into its handle as soon as it exists, so a later throw still releases
// it.
Typeface::Typeface(const std::string& family) : m_libraries(std::make_unique<Libraries>()) {
    const FontFile file = FindFontFile(family);
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    FT_Stroker stroker = nullptr;
    if (FT_Init_FreeType(&library)) throw std::runtime_error("FreeType does not start");
    m_libraries->freeType.reset(library);
    if (FT_New_Face(library, file.path.c_str(), file.index, &face))
        throw std::runtime_error(file.path + " is no font that can be read");
    m_libraries->face.reset(face);
    if (FT_Stroker_New(library, &stroker)) throw std::bad_alloc();
    m_libraries->stroker.reset(stroker);

    const Handle<hb_blob_t, hb_blob_destroy> bytes(hb_blob_create_from_file(file.path.c_str()));
    const Handle<hb_face_t, hb_face_destroy> shapes(hb_face_create(bytes.get(), file.index));
    // The font keeps its own references to face and bytes, so the two handles may go. Its scale
    // starts as the units per em, which is why Units also fits the positions from HarfBuzz.
    m_libraries->font.reset(hb_font_create(shapes.get()));

    m_ascent = m_libraries->Units(face->ascender);
    // FreeType counts the descender as negative below the baseline; here it is a depth.
    m_descent = -m_libraries->Units(face->descender);
}

Typeface::~Typeface() = default;

// Han, kana, digits and signs stand side by side without regard for each other. Only words, and
// whatever is drawn onto another character, need to be looked at as a whole.
static bool StandsAlone(std::u32string_view text, size_t i) {
    const char32_t c = text[i];
    // A digit is left to itself, but with a combining mark after it both go to HarfBuzz, which can
    // place the mark.
    return (c < 128 ? !IsLetter(c) : IsFullWidth(c)) && !IsCombining(c) &&
           (i + 1 == text.size() || !IsCombining(text[i + 1]));
}

void Typeface::Shape(std::u32string_view text, std::span<Glyph> glyphs, Typeface* forHan) {
    for (size_t i = 0; i < text.size();) {
        if (StandsAlone(text, i)) {
            // A full-width character that forHan lacks comes from this typeface instead. Each
            // glyph names its typeface, as its index means nothing in another.
            const bool isForeign = forHan && IsFullWidth(text[i]) && forHan->Has(text[i]);
            glyphs[i] = (isForeign ? *forHan : *this).PlainGlyph(text[i]);
            i++;
            continue;
        }
        // In "Lv 12" this takes "Lv", while the space and both digits are looked up one by one.
        // The glyphs passed on begin at the same character, as clusters count from there.
        const size_t first = i;
        while (i < text.size() && !StandsAlone(text, i)) i++;
        ShapeWords(text.substr(first, i - first), glyphs.subspan(first));
    }
}

const Typeface::Glyph& Typeface::PlainGlyph(char32_t character) {
    const auto [found, isNew] = m_libraries->plainGlyphs.try_emplace(character);
    Glyph& glyph = found->second;
    if (!isNew) return glyph;

    FT_Face face = m_libraries->face.get();
    glyph.index = FT_Get_Char_Index(face, character);
    glyph.typeface = this;
    // Unscaled, the advance is in font units whatever size Load has set before, so it can be
    // cached for good.
    if (!FT_Load_Glyph(face, glyph.index, FT_LOAD_NO_SCALE))
        glyph.advance = m_libraries->Units(face->glyph->metrics.horiAdvance);
    return glyph;
}

void Typeface::ShapeWords(std::u32string_view text, std::span<Glyph> glyphs) {
    // Joined letters could neither be counted nor coloured one by one.
    static constexpr hb_feature_t k_features[] = {
        {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
        {HB_TAG('c', 'l', 'i', 'g'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END}};
    hb_buffer_t* buffer = m_libraries->buffer.get();
    hb_buffer_reset(buffer);
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    for (size_t i = 0; i < text.size(); i++) {
        // Chinese fonts give the curved apostrophe a whole square.
        const bool isApostrophe = text[i] == U'’' && i > 0 && IsLetter(text[i - 1]);
        hb_buffer_add(buffer, isApostrophe ? '\'' : text[i], unsigned(i));
    }
    hb_buffer_guess_segment_properties(buffer);
    // Has to follow the guess, which sets a direction of its own.
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_buffer_set_cluster_level(buffer, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_CHARACTERS);
    hb_shape(m_libraries->font.get(), buffer, k_features, std::size(k_features));

    std::ranges::fill(glyphs.first(text.size()), Glyph{});
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; i++) {
        // The cluster is the index of the character, as added above. Several glyphs of one
        // character add up their advances. When two characters merge into one glyph, the first
        // gets it and the second keeps the empty one, so the count still matches the text.
        Glyph& glyph = glyphs[infos[i].cluster];
        glyph.index = infos[i].codepoint;
        glyph.typeface = this;
        glyph.advance += m_libraries->Units(places[i].x_advance);
        glyph.offset = {m_libraries->Units(places[i].x_offset),
                        m_libraries->Units(places[i].y_offset)};
    }
}

namespace {

// How much of each pixel a shape covers, from 0 to 255.
class Coverage {
public:
    Coverage(FT_Library library, FT_Outline& shape, const Typeface::Frame& frame)
        : m_width(frame.width), m_height(frame.height), m_values(size_t(m_width * m_height)) {
        const int bottom = frame.top - frame.height;
        // Moves the lower left of the frame to 0, in 64ths of a pixel, and back after drawing.
        // Without the way back, the rim that Draw makes from the same outline would be shifted.
        FT_Outline_Translate(&shape, -frame.left * 64, -bottom * 64);
        FT_Bitmap bitmap{};
        bitmap.width = unsigned(m_width);
        bitmap.rows = unsigned(m_height);
        bitmap.pitch = m_width;
        bitmap.buffer = m_values.data();
        bitmap.num_grays = 256;
        bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
        FT_Outline_Get_Bitmap(library, &shape, &bitmap);
        FT_Outline_Translate(&shape, frame.left * 64, bottom * 64);
    }
    float At(int x, int y) const {
        // The shadow looks up rows above the first one; nothing is there.
        return y < 0 ? 0 : float(m_values[size_t(y * m_width + x)]) / 255;
    }

private:
    int m_width;
    int m_height;
    std::vector<uint8_t> m_values;
};

} // namespace

// A light letter on its dark rim on its shadow, premultiplied.
static uint32_t Pixel(float letter, float rim, float shadow) {
    // Each layer shows only where those above leave room. Shadow alone gives 0.55 and so an alpha
    // of 140; a full letter gives 0 and stays pure white.
    const float dark = (1 - letter) * (rim + (1 - rim) * shadow * k_shadowAlpha);
    const auto channel = [&](int shift) {
        return uint32_t(letter * 255 + dark * float(k_ink >> shift & 255) + 0.5f);
    };
    return channel(16) | channel(8) << 8 | channel(0) << 16 |
           uint32_t((letter + dark) * 255 + 0.5f) << 24;
}

static FT_F26Dot6 Fixed(float value) { return std::lround(value * 64); }

// The body of the letter, without rim and shadow; none when the font can't give it.
FT_Outline* Typeface::Libraries::Load(uint32_t glyph, const GlyphLook& look) const {
    // At 72 dots per inch a point is a pixel, so the size is in pixels.
    FT_Set_Char_Size(face.get(), 0, Fixed(look.size), 72, 72);
    // Light hinting leaves the horizontal positions alone, so shifts by parts of a pixel keep
    // their effect. Embedded bitmaps would have no outline to thicken or stroke.
    if (FT_Load_Glyph(face.get(), glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return nullptr;

    FT_Outline* letter = &face->glyph->outline;
    if (look.boldness > 0) {
        FT_Outline_Embolden(letter, Fixed(look.boldness));
        // Emboldening grows the outline to the right and upwards; half of it back keeps the letter
        // centred.
        FT_Outline_Translate(letter, -Fixed(look.boldness / 2), -Fixed(look.boldness / 2));
    }
    FT_Outline_Translate(letter, Fixed(look.shift), 0);
    return letter;
}

Typeface::Frame Typeface::FrameOf(uint32_t glyph, const GlyphLook& look) {
    const FT_Outline* letter = m_libraries->Load(glyph, look);
    FT_BBox box{};
    if (letter) FT_Outline_Get_CBox(letter, &box);
    if (box.xMin == box.xMax) return {};

    // One empty pixel all around lets a turned or moving letter have soft edges.
    const int border = int(std::ceil(look.outline)) + 1;
    const int shadow = int(std::lround(look.shadow));
    Frame frame;
    // The shift rounds down for negative values too: -10 / 64 becomes -1. Adding 63 first rounds
    // up, so the frame never cuts into the outline.
    frame.left = int(box.xMin >> 6) - border;
    frame.top = int((box.yMax + 63) >> 6) + border;
    frame.width = int((box.xMax + 63) >> 6) + border - frame.left;
    frame.height = frame.top - (int(box.yMin >> 6) - border - shadow);
    return frame;
}

void Typeface::Draw(uint32_t glyph, const GlyphLook& look, std::span<uint32_t> pixels) {
    // Also loads the glyph into the face, where the fill and the rim below find its outline.
    const Frame frame = FrameOf(glyph, look);
    FT_Library library = m_libraries->freeType.get();
    FT_Face face = m_libraries->face.get();
    const Coverage fill(library, face->glyph->outline, frame);
    std::optional<Coverage> rim;
    if (look.outline > 0) {
        FT_Stroker_Set(m_libraries->stroker.get(), Fixed(look.outline), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph stroke = nullptr;
        FT_Get_Glyph(face->glyph, &stroke);
        FT_Glyph_Stroke(&stroke, m_libraries->stroker.get(), true);
        // Taken only now, because stroking has released the copy and put a new glyph in its place.
        const Handle<FT_GlyphRec_, FT_Done_Glyph> owner(stroke);
        rim.emplace(library, reinterpret_cast<FT_OutlineGlyph>(stroke)->outline, frame);
    }

    const auto body = [&](int x, int y) {
        return std::max(fill.At(x, y), rim ? rim->At(x, y) : 0);
    };
    const int shadow = int(std::lround(look.shadow));
    auto pixel = pixels.begin();
    for (int y = 0; y < frame.height; y++)
        for (int x = 0; x < frame.width; x++)
            *pixel++ = Pixel(fill.At(x, y), body(x, y), shadow > 0 ? body(x, y - shadow) : 0);
}

} // namespace engine
