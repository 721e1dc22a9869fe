#include "actions/launch/weapon_launch.h"
#include "bench/allocations.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/range/testing/played_range.h"
#include "game/testing/walls.h"
#include "projectiles/testing/shot_stage.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// A walled field of 60 by 40 with 50 enemies who never fall.
struct Crossfire : ShotStage {
    Crossfire() {
        for (const float side : {-1.f, 1.f}) {
            AddWall({30 * side, 0}, {1, 40});
            AddWall({0, 20 * side}, {60, 1});
        }
        for (int i = 0; i < 50; i++) AddActor({.place = AnyPlace(), .structure = 1'000'000'000});
    }

    static Vec2 AnyPlace() { return {Draws().Float(-28, 28), Draws().Float(-18, 18)}; }

    // Without effects and sounds, whose cost is their own.
    static BasicProjectile& Plain(BasicProjectile& shot) {
        shot.HitTargetObjEffectPre = shot.HitObsEffectPre = nullptr;
        shot.IfUseGeneralHitSFX = false;
        return shot;
    }

    void Replenish(std::span<SpawnRef<BasicProjectile>> shots, const BasicProjectile& source) {
        for (auto& shot : shots)
            if (!shot) shot = &Launch(source, AnyPlace(), Normalized(AnyPlace()));
    }
};

} // namespace

// One frame with one physics step: 300 ray shots at 24 and 1,000 trigger shots at 7 units a second
// fly, hit and end. Those that have ended are launched anew, outside of the measured time.
static void StepOfShotsAmongEnemies(benchmark::State& state) {
    Crossfire field;
    const BasicProjectile& ray = Crossfire::Plain(field.RayShot(24));
    const BasicProjectile& bullet = Crossfire::Plain(field.Bullet(7));
    std::vector<SpawnRef<BasicProjectile>> rays(300), bullets(1000);
    for (auto _ : state) {
        state.PauseTiming();
        field.Replenish(rays, ray);
        field.Replenish(bullets, bullet);
        state.ResumeTiming();
        field.world.Frame(k_stepLength);
    }
}
BENCHMARK(StepOfShotsAmongEnemies)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.2);

// From a warm pool, bound, and back.
static void LaunchAndEndAShot(benchmark::State& state) {
    ShotStage stage;
    const BasicProjectile& bullet = stage.Bullet(7);
    const auto launchAndEnd = [&] { Despawn(stage.Launch(bullet, {}).Object()); };
    long allocations = 0;
    for (auto _ : state) {
        state.PauseTiming();
        stage.Frames(1);
        state.ResumeTiming();
        const long before = AllocationCount();
        for (int i = 0; i < 100; i++) launchAndEnd();
        allocations = AllocationCount() - before;
    }
    state.SetItemsProcessed(100 * state.iterations());
    state.counters["allocations in the last 100"] = double(allocations);
}
BENCHMARK(LaunchAndEndAShot)->Unit(benchmark::kMicrosecond);

// The whole action of a weapon, by its id: its shots, heat, search for a target, flash and sound.
static void LaunchOfAWeapon(benchmark::State& state) {
    static constexpr int k_launchesToWarmUp = 20;
    PlayedRange range;
    range.Order(fmt::format("give {}", state.range(0)));
    range.Run(1);
    auto& action = *range.Mecha().CurrentWeapon()->Object().FindBelow<AbActWeaponLaunchPro>();
    const auto rest = [&] {
        action.RecycleSpawnedPro();
        range.Order("heal");
        range.Run(1);
    };
    for (int i = 0; i < k_launchesToWarmUp; i++) {
        action.ReadyToExeAction();
        rest();
    }

    long allocations = 0;
    for (auto _ : state) {
        const long before = AllocationCount();
        action.ReadyToExeAction();
        allocations += AllocationCount() - before;
        state.PauseTiming();
        if (!action.SpawnedPro()) state.SkipWithError("it has launched nothing");
        rest();
        state.ResumeTiming();
    }
    state.counters["allocations"] = {double(allocations), benchmark::Counter::kAvgIterations};
}
BENCHMARK(LaunchOfAWeapon)
    ->ArgsProduct({{1000210, 1000310, 1000510, 1000810, 1001010, 1001210, 1001810, 1001910}})
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(40);
