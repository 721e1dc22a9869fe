#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "actors/testing/actor_stage.h"

#include <benchmark/benchmark.h>

static void InstallPassives(TestActor& owner, int count) {
    auto& pattern = engine::SceneObject::CreateTemplate("Passive").Add<BasicPassiveAbility>();
    pattern.TriggerArea = AreaOfTrigger::GlobalTrigger;
    pattern.TriggerActionType = TypeOfTriggerAction::OnOwnerKeepAlive;
    pattern.MainAction =
        &engine::SceneObject::Create("Action", &pattern.Object()).Add<BasicAbAction>();
    while (count-- > 0) pattern.InstallOn(owner);
}

// A whole frame of a level with one actor, whose passives wait for their trigger with an action
// each.
static void FrameWithIdlePassives(benchmark::State& state) {
    ActorStage stage;
    InstallPassives(stage.AddActor(), int(state.range(0)));
    for (auto _ : state) stage.Frames(1);
}
BENCHMARK(FrameWithIdlePassives)->Arg(0)->Arg(1000);

// From the trigger through chance and checks to an action that does nothing.
static void FireTenPassives(benchmark::State& state) {
    ActorStage stage;
    TestActor& owner = stage.AddActor();
    InstallPassives(owner, 10);
    for (auto _ : state) owner.StartOnKeepAlivePAb();
}
BENCHMARK(FireTenPassives);
