/*
 * Measures how a frame of many sprites is sorted and turned into vertex lists, without sending
 * them to the graphics card. Pictures are rasterized by one Draw before the loop, and Take then
 * removes that frame's passes, so the loop sees only its own.
 */
#include "engine/drawing/camera.h"
#include "engine/drawing/draw_passes.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/headless_scene.h"

#include <benchmark/benchmark.h>

using namespace engine;

// 2,000 sprites of 40 pictures that fill several atlas pages, all in view, with new order numbers
// each frame. Everything up to the first call of the graphics library.
static void DrawTwoThousandSprites(benchmark::State& state) {
    HeadlessScene scene;
    scene.Add<Camera>();
    std::vector<std::unique_ptr<Picture>> pictures;
    for (int i = 0; i < 40; i++)
        pictures.push_back(
            std::make_unique<Picture>(R"(<svg viewBox="-300 -300 600 600"><circle r="290"/></svg>)",
                                      Finish{.isBaked = false}));

    std::vector<SpriteRenderer*> sprites;
    for (int i = 0; i < 2000; i++) {
        auto& sprite = scene.Add<SpriteRenderer>();
        sprite.SetPicture(pictures[size_t(i) % pictures.size()].get());
        sprite.SetSize({1, 1});
        sprite.Object().SetPosition({Draws().Float(-8, 8), Draws().Float(-5, 5)});
        sprites.push_back(&sprite);
    }

    auto& passes = scene.world.Get<DrawPasses>();
    scene.world.Draw(); // rasterizes the pictures
    passes.Take();
    size_t vertices = 0;
    for (auto _ : state) {
        state.PauseTiming();
        // New random orders make the sprites of different pages mix anew; the drawing of the
        // numbers isn't timed.
        for (SpriteRenderer* sprite : sprites) sprite->SetOrder(Draws().IntBelow(-1000, 1000));
        state.ResumeTiming();
        scene.world.Draw();
        vertices = passes.Take().front().list->Vertices().size();
    }
    // Four vertices make a quad, and one quad isn't counted as a sprite: 8,004 vertices give 2,001
    // quads and 2,000 sprites.
    state.counters["sprites"] = double(vertices / 4 - 1);
    state.counters["pages"] = scene.world.Get<Atlas>().PageCount();
}
BENCHMARK(DrawTwoThousandSprites)->Unit(benchmark::kMillisecond);
