/*
 * Times whole interface frames over one crowded scene, with a different thing happening to it in
 * each benchmark. Each builds a Windows of its own, prepares it outside the timed loop and then
 * calls Frame, which advances the scene, draws it and takes the resulting passes. The still scene
 * of NothingChanges is what the others can be compared with.
 */
#include "engine/drawing/draw_passes.h"
#include "engine/ui/button.h"
#include "engine/ui/headless_interface.h"
#include "engine/ui/label.h"

#include <benchmark/benchmark.h>

using namespace engine;

// 60 windows with 1,500 elements: 15 images, 8 texts and 2 buttons in each.
struct Windows {
    HeadlessInterface scene;
    std::vector<SceneObject*> windows;
    std::vector<Label*> labels;

    // A window's own box is its fifteenth image, so a window makes 1 + 14 + 8 + 2 = 25 elements
    // and sixty make 1,500. The Frame at the end keeps the first update and drawing of all this
    // out of the timings.
    Windows() {
        for (int w = 0; w < 60; w++) {
            auto& window = scene.AddBox({}, {900, 600});
            windows.push_back(&window.Object());
            const auto place = [](int i) {
                // Five columns, then the next row: element 7 lands at x 0, y 80. Texts and buttons
                // count from 0 again, so they lie over the first images.
                return Vec2{float(i % 5) * 150 - 300, float(i / 5) * 80};
            };
            for (int i = 0; i < 14; i++) scene.AddBox(place(i), {100, 60}, windows.back());
            for (int i = 0; i < 8; i++) {
                labels.push_back(&scene.AddBox<Label>(place(i), {100, 60}, windows.back()));
                labels.back()->SetText("Lv 12");
            }
            for (int i = 0; i < 2; i++) scene.AddBox<Button>(place(i), {100, 60}, windows.back());
        }
        Frame();
    }
    void Frame() {
        scene.Frames(1);
        scene.world.Draw();
        benchmark::DoNotOptimize(scene.world.Get<DrawPasses>().Take());
    }
};

static void NothingChanges(benchmark::State& state) {
    Windows windows;
    for (auto _ : state) windows.Frame();
}
BENCHMARK(NothingChanges)->Unit(benchmark::kMillisecond);

static void NothingChangesOnSixtyCanvases(benchmark::State& state) {
    Windows windows;
    for (SceneObject* window : windows.windows) window->Add<Canvas>().SetOrder(1);
    for (auto _ : state) windows.Frame();
}
BENCHMARK(NothingChangesOnSixtyCanvases)->Unit(benchmark::kMillisecond);

static void TwoFingersRest(benchmark::State& state) {
    Windows windows;
    windows.scene.input.PressFinger(0, {900, 500});
    windows.scene.input.PressFinger(1, {20, 20});
    for (auto _ : state) windows.Frame();
}
BENCHMARK(TwoFingersRest)->Unit(benchmark::kMillisecond);

static void OneTextOfThemAllChanges(benchmark::State& state) {
    Windows windows;
    int number = 0;
    for (auto _ : state) {
        // Runs through 0 to 99 and starts over, so the text differs from the one before in each
        // frame.
        windows.labels[0]->SetText(std::to_string(number++ % 100));
        windows.Frame();
    }
}
BENCHMARK(OneTextOfThemAllChanges)->Unit(benchmark::kMillisecond);

static void OpenAndCloseAWindow(benchmark::State& state) {
    Windows windows;
    windows.windows[5]->Add<Canvas>().SetOrder(1);
    for (auto _ : state) {
        // Both switches happen before the frame, which therefore finds the window open in each
        // iteration.
        windows.windows[5]->SetActive(false);
        windows.windows[5]->SetActive(true);
        windows.Frame();
    }
}
BENCHMARK(OpenAndCloseAWindow)->Unit(benchmark::kMillisecond);
