#include "engine/base/worked_time.h"
#include "engine/collision/collider.h"
#include "engine/headless_scene.h"
#include "engine/navigation/navigation.h"
#include "engine/templates.h"

#include <benchmark/benchmark.h>

using namespace engine;

// Forty agents chase points that move each frame through a room of 50 x 50 with sixty walls, and
// one of them asks for fifty paths.
static void FortyAgentsAndFiftyPaths(benchmark::State& state) {
    HeadlessScene scene;
    auto& model = SceneObject::CreateTemplate("Room");
    model.Add<NavRoom>();
    const auto add = [&](int layer, Vec3 place, Vec3 size) {
        auto& object = SceneObject::Create("Box", &model);
        object.SetLocalPosition(place);
        object.SetLayer(layer);
        object.Add<BoxCollider>().SetSize(size);
    };
    const auto somePlace = [] { return Vec3(Draws().Float(-24, 24), Draws().Float(-24, 24)); };
    add(18, {0, 0, 0.5f}, {50, 50, 2});
    for (int i = 0; i < 60; i++)
        add(11, somePlace(), {Draws().Float(1, 6), Draws().Float(1, 6), 4});

    const double started = MillisecondsWorked();
    Instantiate(model);
    const double buildTime = MillisecondsWorked() - started;

    std::vector<NavAgent*> agents;
    while (agents.size() < 40) {
        auto& agent = SceneObject::Create("Agent").Add<NavAgent>();
        if (agent.Warp(somePlace())) agents.push_back(&agent);
    }

    double worst = 0;
    int64_t found = 0;
    Vec3 target = somePlace();
    for (auto _ : state) {
        const double begin = MillisecondsWorked();
        target = MoveTowards(target, somePlace(), 0.2f);
        for (NavAgent* agent : agents) agent->SetDestination(target);
        for (int i = 0; i < 50; i++) found += !agents[0]->PathTo(somePlace()).empty();
        scene.Frames(1);
        worst = std::max(worst, MillisecondsWorked() - begin);
    }
    state.counters["worst ms"] = worst;
    state.counters["build ms"] = buildTime;
    state.counters["found"] = benchmark::Counter(double(found), benchmark::Counter::kAvgIterations);
}
BENCHMARK(FortyAgentsAndFiftyPaths)->Unit(benchmark::kMillisecond);
