#include "engine/headless_scene.h"
#include "engine/text/text_layout.h"

#include <benchmark/benchmark.h>

using namespace engine;

// Numbers that rise, grow and fade, four of them new in each frame.
static void HundredFloatingNumbers(benchmark::State& state) {
    HeadlessScene scene;
    DrawList list;
    std::vector<TextLayout> numbers(100);
    for (auto& number : numbers) number.SetText("+0", Font::Rimmed(), 32);
    int frame = 0;
    for (auto _ : state) {
        list.Clear();
        frame++;
        for (int i = 0; i < 4; i++) {
            const std::string text = std::to_string(100 + (frame * 37 + i) % 900);
            numbers[size_t(frame * 4 + i) % 100].SetText(text, Font::Rimmed(), 32);
        }
        for (size_t i = 0; i < numbers.size(); i++) {
            const float age = float((frame + int(i)) % 60) / 60;
            numbers[i].Draw(list,
                            {.origin = {float(i) * 10, age * 50},
                             .right = {1 + age, 0},
                             .up = {0, 1 + age},
                             .isMoving = true},
                            Color{1, 1, 1, 1 - age});
        }
        benchmark::DoNotOptimize(list.Vertices().data());
    }
}
BENCHMARK(HundredFloatingNumbers)->Unit(benchmark::kMicrosecond);

static void NewParagraph(benchmark::State& state) {
    static constexpr std::string_view k_paragraphs[] = {
        "装甲过热后会停止射击，直到冷却完毕。提升<color=#FFD84A>12.5%</"
        "color>的伤害（最多三层），持续5秒。",
        "アーマーが過熱すると、冷却が終わるまで射撃できません。「シールド」を回復します。",
        "An overheated weapon falls silent until it has cooled down. Type-7, +12.5% (max. 3)."};
    TextLayout layout;
    const std::string_view text = k_paragraphs[state.range(0)];
    float size = 24;
    for (auto _ : state) {
        size = 49 - size; // another text each time
        layout.SetText(text, Font::Default(), size, {.width = 340, .wraps = true});
        benchmark::DoNotOptimize(layout.Size());
    }
}
BENCHMARK(NewParagraph)->DenseRange(0, 2)->Unit(benchmark::kMicrosecond);
