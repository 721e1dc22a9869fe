#include "dungeon/testing/played_run.h"
#include "engine/drawing/draw_passes.h"

#include <benchmark/benchmark.h>

using ZoDirovu::DungeonLevel;

// The largest sub-level: four normal rooms, nearly all of them large, a safe room, a boss room and
// an under-room. With 1 each is the first of its level, so that no room comes out of a pool; their
// templates have been written before.
static void DungeonSubLevelIsGenerated(benchmark::State& state) {
    PlayedRun run;
    const DungeonConfigRecord row = run.Row(DungeonLevel::Cyberspace, 2);
    for (int warmUp = 0; warmUp < 20; warmUp++) run.Generator().Build(row);
    for (auto _ : state) {
        state.PauseTiming();
        if (state.range(0)) run.Generator().DestroyPools();
        run.Frames(1);
        state.ResumeTiming();
        run.Generator().Build(row);
    }
}
BENCHMARK(DungeonSubLevelIsGenerated)
    ->Arg(0)
    ->Arg(1)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(40);

// The first time in the process, when its rooms are still plans. It can be measured only once.
static void DungeonSubLevelIsGeneratedFromPlans(benchmark::State& state) {
    PlayedRun run;
    const DungeonLevel other = run.Generator().CurrentLevel() == DungeonLevel::Forest
                                   ? DungeonLevel::SpaceStation
                                   : DungeonLevel::Forest;
    const DungeonConfigRecord row = run.Row(other, 1);
    for (auto _ : state) run.Generator().Build(row);
}
BENCHMARK(DungeonSubLevelIsGeneratedFromPlans)->Unit(benchmark::kMillisecond)->Iterations(1);

// A whole frame in a safe room, up to the first call of OpenGL, while so many other rooms wait.
static void DungeonFrameBesideIdleRooms(benchmark::State& state) {
    PlayedRun run;
    DungeonConfigRecord row = run.Row(DungeonLevel::Cyberspace, 1);
    row.minNormalRoomNumber = row.maxNormalRoomNumber = int(state.range(0));
    row.RandomizeNormalRoomNumber();
    run.Play(row);
    for (auto _ : state) {
        run.Frames(1);
        run.world.Draw();
        benchmark::DoNotOptimize(run.world.Get<engine::DrawPasses>().Take());
    }
}
BENCHMARK(DungeonFrameBesideIdleRooms)->Arg(3)->Arg(30)->Unit(benchmark::kMicrosecond);
