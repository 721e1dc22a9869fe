/*
 * Measures how long the catalogue takes to read a folder of JSON tables and templates. Each round
 * writes the same content into a new subfolder while the clock stands, then times AddFolder for
 * that subfolder alone. The engine's and the game's types are registered before anything is
 * loaded.
 */
#include "data/register.h"
#include "engine/content/catalogue.h"
#include "engine/headless_scene.h"
#include "engine/register.h"

#include <benchmark/benchmark.h>
#include <fmt/core.h>

namespace fs = std::filesystem;

// 2,000 rows in eight tables, in three languages, and 500 templates of four objects and seven
// components.
static void WriteContent(const fs::path& folder) {
    for (int table = 0; table < 8; table++) {
        std::string rows;
        // Each table has the ids 1000 to 1249. Row 0 has no comma before it and the later ones
        // have, which keeps the array valid JSON. Doubled braces come out of fmt as single ones.
        for (int row = 0; row < 250; row++)
            rows += fmt::format(R"({}{{"id": {}, "name": ["机甲 {}", "メカ", "Mecha"], "desc": [
                "它见过沙丘、空间站和森林，然后回来了。", "砂丘も宇宙ステーションも森も見て、帰ってきた。",
                "It has seen the dunes, the station and the forest, and came back."]}})",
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
    const engine::HeadlessScene scene; // its files are removed when the clock stands
    const fs::path folder = engine::DataFolder() / "content";
    // Static, because the library may call this function more than once in a process, and a
    // round's name must not come back.
    static int rounds = 0; // keys are given once
    for (auto _ : state) {
        state.PauseTiming();
        const std::string round = fmt::format("Round{}", rounds++);
        WriteContent(folder / round);
        state.ResumeTiming();
        // A true result means errors, and the run is then reported as failed.
        if (engine::Catalogue::Get().AddFolder(folder, {round}))
            state.SkipWithError("content is wrong");
    }
}
BENCHMARK(LoadContent)->Unit(benchmark::kMillisecond)->Iterations(5);
