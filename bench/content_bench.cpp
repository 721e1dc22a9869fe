#include "data/register.h"
#include "engine/content/catalogue.h"
#include "engine/headless_scene.h"
#include "engine/register.h"

#include <benchmark/benchmark.h>
#include <fmt/core.h>

namespace fs = std::filesystem;

// 2,000 rows in eight tables and 500 templates of four objects and seven components.
static void WriteContent(const fs::path& folder) {
    for (int table = 0; table < 8; table++) {
        std::string rows;
        for (int row = 0; row < 250; row++)
            rows += fmt::format(R"({}{{"id": {}, "name": "机甲 {}", "comment": "row",
                "desc": "It has seen the desert, the station and the forest, and came back."}})",
                                row ? ",\n" : "", 1000 + row, row);
        engine::WriteFile(folder / fmt::format("Table{}.mechaWords.json", table),
                          fmt::format(R"({{"records": [{}]}})", rows));
    }
    for (int i = 0; i < 500; i++)
        engine::WriteFile(folder / fmt::format("Enemy{}.template.json", i), R"({
            "layer": 3, "position": [1, 2], "scale": 1.5,
            "components": { "Body": {}, "SphereCollider": {}, "SpriteRenderer": {} },
            "children": {
                "Head": { "position": [0, 1], "components": { "SpriteRenderer": {} } },
                "Gun": { "position": [1, 0], "angle": 90,
                    "components": { "SpriteRenderer": {}, "BoxCollider": {} },
                    "children": { "Muzzle": { "components": { "SpriteRenderer": {} } } } } } })");
}

static void LoadContent(benchmark::State& state) {
    engine::RegisterEngine();
    ZoDirovu::RegisterData();
    int round = 0;
    for (auto _ : state) {
        state.PauseTiming();
        const engine::HeadlessScene scene;
        const fs::path folder = engine::DataFolder() / "content";
        WriteContent(folder / fmt::format("Round{}", round++)); // keys are given once
        state.ResumeTiming();
        if (engine::Catalogue::Get().AddFolder(folder)) state.SkipWithError("content is wrong");
    }
}
BENCHMARK(LoadContent)->Unit(benchmark::kMillisecond)->Iterations(5);
