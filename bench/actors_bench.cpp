#include "actors/radar_detecter.h"
#include "actors/testing/actor_stage.h"
#include "bench/allocations.h"
#include "engine/collision/queries.h"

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

// Forty radars are asked once each, and sort the eight actors around them.
static void FortyRadarsSearch(benchmark::State& state) {
    ActorStage stage;
    for (int x = 1; x <= 8; x++) stage.AddActor({.place = {float(x), 0}});
    std::vector<RadarDetecter*> radars(40);
    for (RadarDetecter*& radar : radars) {
        radar = &stage.Template("Actors/Radar").Find<RadarDetecter>()->SpawnInstanceAtPos({});
        radar->AssignSearchData({.layers = engine::LayerBits(12), .radius = 10});
    }
    const auto search = [&] {
        for (RadarDetecter* radar : radars) radar->StartSearchingTarget();
        stage.Frames(3);
    };
    search();

    const long before = AllocationCount();
    for (auto _ : state) search();
    state.counters["allocations"] = double(AllocationCount() - before);
    state.counters["found"] = double(radars[0]->FinalTargetObjList.size());
}
BENCHMARK(FortyRadarsSearch);
