#pragma once

#include "engine/world.h"

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

namespace engine {

// A piece of one of the pages that all pictures and glyphs share, in pixels.
struct AtlasImage {
    uint16_t page = 0;
    uint16_t x = 0;
    uint16_t y = 0;
    uint16_t width = 0; // 0: no image, nothing is drawn
    uint16_t height = 0;
};

// Packs images into pages. Works without a window: the pixels are made when the renderer takes
// over what has changed. Colours are premultiplied, so that a pixel with colour but no alpha adds
// light.
class Atlas : public System {
public:
    static constexpr int k_pageSize = 2048;

    explicit Atlas(World&);

    // Forgets all images, so that only those that are still shown take up room again. Each scene
    // begins so. It costs the next picture some milliseconds: best done while little is seen.
    void StartAnew();

    // Whoever keeps images asks for them again when it has changed. None is 0.
    int Number() const { return m_number; }

    // Fills in all pixels, rows from top to bottom, as 0xAABBGGRR.
    using Painter = std::function<void(std::span<uint32_t> pixels)>;

    // An image larger than a page throws.
    AtlasImage Add(int width, int height, Painter paint);

    // A white pixel, for plain rectangles and lines.
    AtlasImage White();

    struct Change {
        AtlasImage where;
        Painter paint;
    };
    int PageCount() const { return int(m_pages.size()); }
    std::vector<Change> TakeChanges() { return std::exchange(m_changes, {}); }

private:
    // Images stand side by side on shelves as high as the first one.
    struct Shelf {
        int y, height, usedWidth;
    };
    struct Page {
        std::vector<Shelf> shelves;
        int usedHeight = 0;
    };
    AtlasImage Place(int width, int height);

    int m_number = 0;
    std::vector<Page> m_pages;
    std::vector<Change> m_changes;
    AtlasImage m_white;
};

} // namespace engine
