#pragma once

#include "engine/drawing/draw_list.h"
#include "engine/text/typeface.h"

#include <unordered_map>

namespace engine {

// Every letter that was ever shown, in each size and look that it was shown in.
class GlyphAtlas : public System {
public:
    static constexpr float k_largestSize = 400; // in pixels; what is larger is to be stretched

    struct Image {
        AtlasImage image;
        int left = 0; // seen from the pen on the baseline
        int top = 0;

        Rect RectAt(Vec2 pen, float pixelSize) const {
            const Vec2 min = pen + Vec2{float(left), float(top - image.height)} * pixelSize;
            return {min, min + Vec2{float(image.width), float(image.height)} * pixelSize};
        }
    };

    explicit GlyphAtlas(World& world) : m_atlas(world.Get<Atlas>()) {}

    // Sizes go by halves of a pixel, all else by quarters.
    const Image& Get(Typeface& typeface, uint32_t glyph, const GlyphLook& look);

private:
    Atlas& m_atlas;
    int m_atlasNumber = 0; // when these were in it
    std::unordered_map<uint64_t, Image> m_images;
};

} // namespace engine
