#include "bench/allocations.h"
#include "enemies/enemy.h"
#include "game/range/testing/played_range.h"

#include <benchmark/benchmark.h>

using namespace engine;

// Forty enemies search, chase, aim and attack a mecha that runs in circles and doesn't fire back.
static void AFrameOfFortyTrees(benchmark::State& state) {
    PlayedRange range;
    range.Order("invincible");
    for (int i = 0; i < 40; i++) {
        static constexpr uint32_t k_kinds[] = {1101, 1102, 1103, 1104, 2101, 1201, 1301, 1302};
        range.Room().CallUp(k_kinds[i % 8], range.Room().FreePlaceAwayFromThePlayer());
    }

    float degrees = 0;
    const auto frame = [&] {
        range.Mecha().AssignNewPosition(Rotated({1, 0}, degrees++) * 4 - Vec2(0, 2));
        range.Frames(1);
    };
    for (int i = 0; i < 3600; i++) frame(); // until the pools are warm

    const long allocations = AllocationCount();
    for (auto _ : state) frame();
    state.counters["allocations"] = {double(AllocationCount() - allocations),
                                     benchmark::Counter::kAvgIterations};
}
BENCHMARK(AFrameOfFortyTrees)->Unit(benchmark::kMillisecond)->Iterations(1800);
