/*
 * Checks the way from SVG text to pixels: the baked look, frames and densities, palettes, and the
 * messages for broken files. Pixel tests draw for real and compare single points, with bounds
 * rather than exact values where shading takes part. Tests that call Image or PiecesOf need a
 * HeadlessScene first, because the atlas comes from the current world.
 */
#include "engine/content/catalogue.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/picture_pieces.h"
#include "engine/headless_scene.h"
#include "engine/input/input.h"
#include "engine/storage/files.h"

#include <SDL2/SDL_cpuinfo.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Measured from the upper left corner of the image, the plate covers 10 to 30 both ways and the
// glow 18 to 22.
constexpr const char* k_plate = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 -30 40 40">
<rect x="0" y="-20" width="20" height="20" fill="#7a56c8"/>
<g id="glow"><rect x="8" y="-12" width="4" height="4" fill="#ff0000"/></g></svg>)";

struct Rgba {
    int r, g, b, a;
};
// Red lies in the lowest byte and alpha in the highest.
Rgba At(const Pixels& pixels, int x, int y) {
    const uint32_t p = pixels.data[size_t(y * pixels.width + x)];
    return {int(p & 255), int(p >> 8 & 255), int(p >> 16 & 255), int(p >> 24)};
}

} // namespace

TEST(Bake, PutsLightOnTopInkAroundAndGlowWithoutAlphaOverAPlate) {
    const Pixels flat = DrawSvg(k_plate, 40, 40, {.isBaked = false});
    EXPECT_EQ(flat.width, 40);
    EXPECT_EQ(At(flat, 12, 12).r, 0x7a);
    // Two pixels left of the plate, where a flat picture has nothing.
    EXPECT_EQ(At(flat, 8, 20).a, 0);

    const Pixels baked = DrawSvg(k_plate, 40, 40, {});
    ASSERT_EQ(baked.width, 60); // 10 pixels of margin: the plate begins at (20, 20)
    // Rows 20 and 39 are the first and the last of the plate.
    EXPECT_GT(At(baked, 22, 20).r, 0x7a + 20) << "the upper edge catches light";
    EXPECT_LT(At(baked, 22, 39).g, 0x56 - 10) << "the lower one lies in shade";
    // Two pixels outside the plate there is ink; six pixels outside, at 14, it has ended.
    EXPECT_EQ(At(baked, 18, 30).a, 255) << "ink";
    EXPECT_LT(At(baked, 18, 30).r, 60);
    EXPECT_EQ(At(baked, 14, 30).a, 0);

    const std::string lampOnly = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40">
<g id="glow"><rect x="10" y="10" width="20" height="20" fill="#ff0000"/></g></svg>)";
    // The lamp begins at 20 with the margin, so this point lies three pixels outside it: colour
    // without alpha.
    const Rgba halo = At(DrawSvg(lampOnly, 40, 40, {}), 17, 30);
    EXPECT_GT(halo.r, 20);
    EXPECT_EQ(halo.a, 0) << "it adds light";
}

TEST(Picture, StandsOnTheOriginOfItsDrawing) {
    const Picture picture(k_plate, {});
    EXPECT_EQ(picture.Frame().min, (Vec2{-10, -10}));
    EXPECT_EQ(picture.Frame().max, (Vec2{30, 30}));
    EXPECT_EQ(picture.ImageFrame().min, (Vec2{-20, -20}));
    HeadlessScene scene;
    EXPECT_EQ(picture.Image().width, 60);
}

TEST(Picture, IsFinerOnAVeryLargeScreenAsLongAsItFitsAPage) {
    // Higher than the 6000 MB that DensityFor asks for, so wherever the test runs the finer
    // density is open to it.
    if (SDL_GetSystemRAM() < 7000) GTEST_SKIP() << "the finer ones need much memory";
    // With its margins the wide one takes 1520 pixels, and twice that is too much for a page, so
    // it keeps density 1 below.
    const Picture small(k_plate, {}), wide(R"(<svg viewBox="0 0 1500 8"></svg>)", {});
    HeadlessScene scene;
    const Vec2 usual = ScreenSize();
    SetScreenSize({3840, 2160});
    const auto pieces = PiecesOf(small, nullptr, PictureShape::Stretched, {{0, 0}, {1, 1}}, 1);
    EXPECT_EQ(small.Image().width, 120);
    // The piece has to be cut at the same density as the image: (40 + 20) * 2.
    EXPECT_EQ(pieces.front().image.width, 120);
    EXPECT_EQ(wide.Image().width, 1520);
    // The size outlives the scene, and later tests count on the usual one.
    SetScreenSize(usual);
}

TEST(Picture, ColorsOfAPaletteAreReplacedOnceEach) {
    Palette palette;
    // Replacing one colour in the whole text and then the other would turn both into the same.
    palette.colors = {{"#7a56c8", "#00ff00"}, {"#00ff00", "#7a56c8"}};
    EXPECT_EQ(palette.Recolored("#7a56c8 #00ff00 #12141f"), "#00ff00 #7a56c8 #12141f");
}

TEST(Pictures, AreAsLargeAsAskedWhateverTheirFrame) {
    const Pixels pixels =
        DrawSvg(R"(<svg viewBox="0 0 10.7 26.9"></svg>)", 12, 27, {.isBaked = false});
    // The viewBox has broken sizes, and its shape differs from the 12 by 27 asked for; the count
    // of pixels must follow the request.
    EXPECT_EQ(pixels.data.size(), 12u * 27);
}

TEST(Pictures, FaultsAreToldWithTheirLine) {
    const std::pair<const char*, const char*> textsAndFaults[] = {
        {"<svg viewBox=\"0 0 9 9\">\n<rect x=\"1 y=\"2\"/></svg>", "a.svg:2: a quotation mark"},
        {"<svg viewBox=\"0 0 9 9\">\n\n<rect x=\"1\"\n</svg>", "a.svg:3: this element is broken"},
        {"<svg width=\"400\" height=\"100\" viewBox=\"0 0 9 9\"/>", "a.svg:1: a picture has a"},
    };
    TemporaryDataFolder folder;
    for (const auto& [text, fault] : textsAndFaults) {
        WriteFile(DataFolder() / "a.svg", text);
        EXPECT_THAT([] { Picture::Read(DataFolder() / "a.svg"); },
                    testing::ThrowsMessage<ContentError>(testing::HasSubstr(fault)));
    }
    // On Linux this device can be opened but refuses what is written, so the failure comes from
    // writing.
    EXPECT_ANY_THROW(WritePng("/dev/full", {1, 1, {0}}));
}
