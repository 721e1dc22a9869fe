/*
 * Hands out the image of a glyph in a certain look, and lets the typeface paint it into the atlas
 * when it isn't there yet. The look is rounded first and the key is built from the rounded steps,
 * so looks that hardly differ share one image.
 */
#include "engine/text/glyph_atlas.h"

namespace engine {

const GlyphAtlas::Image& GlyphAtlas::Get(Typeface& typeface, uint32_t glyph,
                                         const GlyphLook& look) {
    uint64_t key = typeface.Number();
    // Rounds and adds to the key at once, so the order of the calls below is the layout of the
    // key. A size of 12.3 becomes step 25, thus 12.5. The look takes 34 bits and the glyph 20,
    // which leaves 10 for the typeface's number.
    const auto rounded = [&](float value, int steps, int bits) {
        const auto number = std::min(uint32_t(value * float(steps) + 0.5f), (1u << bits) - 1);
        key = key << bits | number;
        return float(number) / float(steps);
    };
    const GlyphLook drawn{
        .size = rounded(std::clamp(look.size, 1.0f, k_largestSize), 2, 10),
        .boldness = rounded(look.boldness, 4, 8),
        .outline = rounded(look.outline, 4, 8),
        .shadow = rounded(look.shadow, 1, 6),
        .shift = rounded(look.shift, 4, 2),
    };
    key = key << 20 | glyph;

    if (std::exchange(m_atlasNumber, m_atlas.Number()) != m_atlas.Number()) m_images.clear();
    const auto [found, isNew] = m_images.try_emplace(key);
    if (isNew) {
        const Typeface::Frame frame = typeface.FrameOf(glyph, drawn);
        const auto paint = [=, &typeface](std::span<uint32_t> pixels) {
            typeface.Draw(glyph, drawn, pixels);
        };
        found->second = {m_atlas.Add(frame.width, frame.height, paint), frame.left, frame.top};
    }
    return found->second;
}

} // namespace engine
