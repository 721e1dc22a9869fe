/*
 * Measures what text costs in two situations: a hundred labels that move, grow and fade while a
 * few get new digits, and a single paragraph laid out again and again. The first plays whole
 * frames through a scene and also counts allocations. The second calls TextLayout directly and
 * draws nothing.
 */
#include "bench/allocations.h"
#include "engine/drawing/draw_passes.h"
#include "engine/headless_scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"

#include <benchmark/benchmark.h>

using namespace engine;

// Numbers that rise, grow and fade on a canvas of their own, four of them new in each frame.
static void HundredFloatingNumbers(benchmark::State& state) {
    HeadlessScene scene;
    auto& canvas = scene.Add<Canvas>();
    std::vector<Label*> numbers;
    for (int i = 0; i < 100; i++) {
        numbers.push_back(&scene.Add<Label>(&canvas.Object()));
        numbers.back()->SetFont(&Font::Rimmed());
    }
    int frame = 0;
    const auto play = [&] {
        frame++;
        for (int i = 0; i < 4; i++) {
            // Three digits in each case, 100 to 999. Frame 1 writes 137 to 140 into labels 4 to 7.
            const int damage = 100 + (frame * 37 + i) % 900;
            numbers[size_t(frame * 4 + i) % 100]->SetText(std::to_string(damage));
        }
        for (size_t i = 0; i < numbers.size(); i++) {
            const float age = float((frame + int(i)) % 60) / 60;
            numbers[i]->Place().SetAnchoredPosition({float(i) * 10 - 500, age * 50});
            numbers[i]->Object().SetLocalScale({1 + age, 1 + age, 1});
            numbers[i]->SetColor({1, 1, 1, 1 - age});
        }
        scene.world.Draw();
        benchmark::DoNotOptimize(scene.world.Get<DrawPasses>().Take());
    };
    // Runs before the count is read, so that first-time allocations stay out of it. The labels
    // written repeat after 25 frames, the ages after 60 and the damage after 900, so 1000 frames
    // pass through the whole pattern.
    for (int i = 0; i < 1000; i++) play(); // until every digit was seen in every size
    const long before = AllocationCount();
    for (auto _ : state) play();
    // Averaged over the iterations: 50 allocations in 100 frames show as 0.5.
    state.counters["allocations"] =
        benchmark::Counter(double(AllocationCount() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(HundredFloatingNumbers)->Unit(benchmark::kMicrosecond);

static void NewParagraph(benchmark::State& state) {
    static constexpr std::string_view k_paragraphs[] = {
        "装甲过热后会停止射击，直到冷却完毕。提升<color=#FFD84A>12.5%</"
        "color>的伤害（最多三层），持续5秒。",
        "アーマーが過熱すると、冷却が終わるまで射撃できません。「シールド」を回復します。",
        "An overheated weapon falls silent until it has cooled down. Type-7, +12.5% (max. 3)."};
    HeadlessScene scene;
    TextLayout layout;
    const std::string_view text = k_paragraphs[state.range(0)];
    float size = 24;
    for (auto _ : state) {
        // Goes 25, 24, 25, so two calls in a row never get the same size.
        size = 49 - size; // another text each time
        layout.SetText(text, Font::Default(), size, {.width = 340, .wraps = true});
        benchmark::DoNotOptimize(layout.Size());
    }
}
BENCHMARK(NewParagraph)->DenseRange(0, 2)->Unit(benchmark::kMicrosecond);
