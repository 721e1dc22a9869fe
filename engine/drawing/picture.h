#pragma once

#include "engine/content/asset.h"
#include "engine/drawing/bake.h"
#include "engine/drawing/draw_list.h"

#include <filesystem>
#include <map>
#include <memory>
#include <span>

namespace engine {

class Catalogue;

// Other colours for the same drawing: enemies of a region, boxes of a rarity. A content file
// "Forest.palette.json" with { "colors": { "#7a56c8": "#c2476a" } }.
struct Palette : Asset {
    static void Describe(Fields<Palette>& fields);

    std::string Recolored(std::string svg) const; // every colour once, so that two can swap

    std::map<std::string, std::string> colors;
};

// Pixels that stay as they are along the edges when a picture is stretched as a frame.
struct Borders {
    float left = 0, top = 0, right = 0, bottom = 0;
};

// What an artist drew, from an .svg or .png file. The origin of an SVG is the pivot: that point
// stands where the object stands. Drawn and baked when first needed, and kept between starts.
class Picture : public Asset {
public:
    static constexpr float k_pixelsPerUnit = 96;

    Picture(std::string svg, const Finish& finish);
    explicit Picture(const std::filesystem::path& png);

    // What is baked, and how, the beginning of the file's name tells.
    static std::unique_ptr<Picture> Read(const std::filesystem::path& file);

    // Teaches the catalogue to read pictures and palettes.
    static void AddTo(Catalogue& catalogue);

    // Ahead of its first use, unless an earlier start has done so. On any thread.
    void Bake(const Palette* palette, int density) const;

    // In pixels around the pivot, y upwards. Ink and glow reach beyond the frame of the drawing;
    // the image covers them as well.
    const Rect& Frame() const { return m_frame; }
    const Rect& ImageFrame() const { return m_imageFrame; }
    const engine::Borders& Borders() const { return m_borders; }

    // How many pixels its image has for one of the drawing, each way: two on a very large screen.
    int Density() const { return DensityFor(1); }

    // In the atlas of the current world, which asks for the pixels when they are first shown.
    const AtlasImage& Image(const Palette* palette = nullptr) const;
    const AtlasImage& CloseUp() const; // for where it is shown twice as large

private:
    int DensityFor(int enlargement) const;
    const AtlasImage& InAtlas(const Palette* palette, int density) const;
    std::pair<int, int> ImageSize(int density) const; // in pixels
    std::vector<uint32_t> PackedPixels(const Palette* palette, int density) const;
    void Paint(const Palette* palette, int density, std::span<uint32_t> pixels) const;
    std::string CacheName(const Palette* palette, int density) const;
    uint64_t CacheHash(const Palette* palette, int density) const;

    std::string m_svg; // empty when it comes from a PNG
    std::filesystem::path m_png;
    Finish m_finish;
    Rect m_frame;
    Rect m_imageFrame;
    engine::Borders m_borders;

    mutable int m_atlas = 0; // number of the one that has these
    mutable std::map<std::pair<const Palette*, int>, AtlasImage> m_images;
};

} // namespace engine
