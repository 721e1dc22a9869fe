/*
 * Draws small lists into a window of 64 by 32 pixels in memory and compares colours of the result.
 * Shown takes the whole way through Render, ReadPicture, WritePng and ReadPng, so a mistake in
 * reading or writing pictures makes these tests fail as well. Sharpness is tested alone, with
 * made-up frame times in place of a clock.
 */
#include "engine/drawing/renderer.h"

#include "engine/app/window.h"
#include "engine/drawing/grading.h"
#include "engine/drawing/picture.h"
#include "engine/headless_scene.h"
#include "engine/storage/files.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The order of the members matters: the renderer compiles shaders while it is made and so needs a
// current context by then, and atlas refers into the scene. The view has the size of the window,
// so one unit is one pixel.
struct RendererTest : testing::Test {
    static constexpr Vec2 k_size{64, 32};
    Window window{Window::Kind::InMemory, "test", k_size};
    HeadlessScene scene;
    Renderer renderer;
    Atlas& atlas = scene.world.Get<Atlas>();
    DrawList list;

    static std::string PictureFile() { return DataFolder() / "picture.png"; }

    // 0xRRGGBB at a pixel of the saved picture, counted from its upper left corner.
    uint32_t Shown(int x, int y, const Grading* grading = nullptr) {
        renderer.Render({{.list = &list, .view = {{0, 0}, k_size}, .grading = grading}}, k_size);
        const std::string file = PictureFile();
        WritePng(file, renderer.ReadPicture());
        const Pixels picture = ReadPng(file);
        EXPECT_EQ(picture.width, 64);
        const uint32_t p = picture.data[size_t(y * picture.width + x)];
        // Swaps red and blue, as the pixel is 0xAABBGGRR: 0xff8000ff comes out as 0xff0080.
        return (p & 255) << 16 | (p & 0xff00) | (p >> 16 & 255);
    }
};

} // namespace

TEST_F(RendererTest, DrawsBackToFrontWithYUpwards) {
    list.AddRect(atlas.White(), {{0, 0}, {64, 32}}, {.color = Rgb(0x102030)});
    // Upwards from 16 to 32 is the upper half, which the saved picture has in rows 0 to 15.
    list.AddRect(atlas.White(), {{0, 16}, {32, 32}}, {.color = Rgb(0xff0000)});
    list.AddRect(atlas.White(), {{0, 16}, {16, 32}}, {.color = Rgb(0x0000ff, 0.5f)});
    EXPECT_EQ(Shown(40, 5), 0x102030u);
    EXPECT_EQ(Shown(20, 5), 0xff0000u);
    // Alpha 0.5 is stored as 128, so blue gives 0x80 and 127/255 of the red remain, 0x7f.
    EXPECT_EQ(Shown(5, 5), 0x7f0080u);
    EXPECT_EQ(Shown(5, 20), 0x102030u);
    EXPECT_EQ(renderer.DrawCalls(), 1);
}

TEST_F(RendererTest, MixesAddsLightAndDrawsOutlines) {
    std::vector<uint32_t> dot(16 * 16);
    // A red square in columns and rows 6 to 9; the zeros around it are transparent.
    for (int y = 6; y < 10; y++) std::fill_n(&dot[size_t(y * 16 + 6)], 4, 0xff0000ffu);
    const AtlasImage image =
        atlas.Add(16, 16, [&](auto pixels) { std::ranges::copy(dot, pixels.begin()); });
    list.AddRect(atlas.White(), {{0, 0}, {64, 32}}, {.color = Rgb(0x102030)});
    list.AddRect(image, {{0, 0}, {16, 16}}, {.mix = Rgb(0x00ff00)});
    list.AddRect(image, {{16, 0}, {32, 16}}, {.isLight = true});
    list.AddRect(image, {{32, 0}, {48, 16}}, {.outline = Rgb(0x0000ff), .outlineWidth = 3});
    EXPECT_EQ(Shown(8, 24), 0x00ff00u);
    // The red is added: 0x10 stops at 0xff, while green and blue stay those of the ground.
    EXPECT_EQ(Shown(24, 24), 0xff2030u);
    EXPECT_EQ(Shown(40, 24), 0xff0000u);
    EXPECT_EQ(Shown(36, 24), 0x0000ffu) << "two pixels beside the shape";
    // This is column 1 of the picture, five pixels from the shape and so beyond an outline of 3.
    EXPECT_EQ(Shown(33, 24), 0x102030u);
}

TEST_F(RendererTest, CutsOffWhatLiesOutsideOfAClip) {
    list.PushClip({{8, 8}, {16, 16}});
    list.AddRect(atlas.White(), {{0, 0}, {64, 32}}, {});
    list.PopClip();
    // From 8 to 16 upwards means rows 16 to 23 of the picture. The four points lie just inside and
    // just outside of the clip, where the picture keeps its black ground.
    EXPECT_EQ(Shown(8, 16), 0xffffffu);
    EXPECT_EQ(Shown(15, 23), 0xffffffu);
    EXPECT_EQ(Shown(16, 20), 0u);
    EXPECT_EQ(Shown(10, 24), 0u);
}

TEST_F(RendererTest, KeepsEarlierPicturesWhenTheAtlasGrows) {
    const auto addLarge = [&](uint32_t color) {
        // The colour is captured by value because the painting may happen after addLarge has
        // returned.
        return atlas.Add(2000, 2000, [=](auto pixels) { std::ranges::fill(pixels, color); });
    };
    const AtlasImage first = addLarge(0xff0000ff);
    list.AddRect(first, {{0, 0}, {32, 32}}, {});
    EXPECT_EQ(Shown(5, 5), 0xff0000u);
    list.AddRect(addLarge(0xff00ff00), {{32, 0}, {64, 32}}, {});
    // The first picture isn't added again, so its texture has to survive the arrival of the second
    // page.
    EXPECT_EQ(Shown(5, 5), 0xff0000u);
    EXPECT_EQ(Shown(40, 5), 0x00ff00u);
    EXPECT_EQ(atlas.PageCount(), 2);
}

TEST_F(RendererTest, GradingDarkensTheCornersAndLeavesTheInterfaceAlone) {
    const Grading grading;
    list.AddRect(atlas.White(), {{0, 0}, {64, 32}}, {.color = Rgb(0x808080)});
    // The tolerance leaves room for the noise of the grading shader.
    EXPECT_NEAR(int(Shown(32, 16, &grading) & 255), 0x80, 2);
    EXPECT_LT(int(Shown(0, 0, &grading) & 255), 0x50);

    DrawList button;
    button.AddRect(atlas.White(), {{0, 0}, {8, 8}}, {.color = Rgb(0x808080)});
    auto& passes = scene.world.Get<DrawPasses>();
    // The button has the lower order but no grading, and still has to end up over the graded list,
    // as Render expects graded passes first.
    passes.Add({.list = &button, .view = {{0, 0}, k_size}, .order = -1});
    passes.Add({.list = &list, .view = {{0, 0}, k_size}, .order = 5, .grading = &grading});
    renderer.Render(passes.Take(), k_size);
    const std::string file = PictureFile();
    WritePng(file, renderer.ReadPicture());
    const Pixels picture = ReadPng(file);
    // The first pixel of the last row, at the lower left. An exact match shows that neither
    // vignette nor noise touched it.
    EXPECT_EQ(picture.data[31 * 64], 0xff808080u);
}

TEST(Sharpness, GoesAfterASecondOfLateFramesAndTriesToComeBackEverMoreSeldom) {
    Sharpness sharpness;
    const auto isSharpAfter = [&](int seconds, float frame) {
        for (float passed = 0; passed < float(seconds); passed += frame)
            sharpness.TakeFrame(frame, 1 / 60.0f);
        return !sharpness.IsCoarse();
    };
    const float inTime = 1 / 60.0f, late = 1 / 40.0f;
    EXPECT_TRUE(isSharpAfter(60, inTime));
    sharpness.TakeFrame(0.1f, inTime);
    EXPECT_TRUE(isSharpAfter(2, inTime)) << "after a hitch";
    EXPECT_FALSE(isSharpAfter(2, late));
    // Brackets the moment of each return: still coarse after 9 seconds in time, sharp 9 / 5 + 1 =
    // 2 seconds later. The next rounds allow 18 to 22 and 36 to 44 seconds.
    for (const int wait : {9, 18, 36}) {
        EXPECT_FALSE(isSharpAfter(wait, inTime));
        EXPECT_TRUE(isSharpAfter(wait / 5 + 1, inTime));
        EXPECT_FALSE(isSharpAfter(2, late));
    }
}

TEST_F(RendererTest, KeepsAllInItsPlaceWhenFramesComeLate) {
    const Grading grading;
    list.AddRect(atlas.White(), {{0, 0}, {64, 32}}, {.color = Rgb(0x0000ff)});
    list.PushClip({{32, 0}, {64, 32}});
    list.AddRect(atlas.White(), {{0, 0}, {64, 32}}, {.color = Rgb(0xff0000)});
    list.PopClip();
    // Two seconds of late frames. Nothing has been painted yet, so KeepPace counts them.
    for (int i = 0; i < 20; i++) renderer.KeepPace(0.1f, 0.016f);
    // The scene is 43 pixels wide, and the clip edge at 32 falls on 21.5, rounded to 22, or about
    // 32.7 in the window. The columns 29 and 34 keep clear of the pixels that filtering blends
    // there.
    EXPECT_EQ(Shown(29, 16, &grading) >> 16, 0u);
    EXPECT_GT(Shown(34, 16, &grading) >> 16, 0xf0u);
    EXPECT_EQ(Shown(29, 16), 0x0000ffu) << "without grading there is no coarse picture";
}
