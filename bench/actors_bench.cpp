#include "actors/testing/actor_stage.h"
#include "bench/allocations.h"

#include <benchmark/benchmark.h>

// The whole road of a hit, from the judgement to the points, on an actor without passives.
static void HitAnActor(benchmark::State& state) {
    ActorStage stage;
    TestActor& attacker = stage.AddActor();
    TestActor& victim = stage.AddActor();
    const long before = AllocationCount();
    for (auto _ : state) {
        victim.SetStructValue(100);
        victim.GetHittedJudgement(attacker, {.damage = 10});
    }
    state.counters["allocations"] = double(AllocationCount() - before);
}
BENCHMARK(HitAnActor);

// A buff from its pool onto an actor, and back.
static void PlaceAndEndABuff(benchmark::State& state) {
    ActorStage stage;
    TestActor& actor = stage.AddActor();
    const engine::SceneObject& slow = stage.SharedBuff("RayFailSlow");
    for (auto _ : state)
        actor.PlaceBuff(slow, actor, {.effectValue = 0.5f, .duration = 1})
            ->RemoveSelfFromTargetAva();
}
BENCHMARK(PlaceAndEndABuff);
