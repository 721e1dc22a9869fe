/*
 * Measures the cost of objects and components themselves: a pooled spawn and despawn of a small
 * tree, and a frame in which many components have a hook. Idle overrides no hooks and Busy has
 * three, so the two together show what hooks add.
 */
#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

struct Idle : Component {
    static void Describe(Fields<Idle>& fields) { fields.Add<&Idle::a, &Idle::b, &Idle::target>(); }
    float a = 1;
    Vec2 b;
    Ref<SceneObject> target;
};

// The hooks do next to nothing, so that the time is that of calling them.
struct Busy : Component {
    static void Describe(Fields<Busy>& fields) { fields.Add<&Busy::speed, &Busy::name>(); }
    float speed = 1;
    std::string name = "busy";
    int frames = 0;
    void OnEnable() override { frames = 0; }
    void OnSpawned(Pool&) override { frames++; }
    void OnFrame() override { frames++; }
};

} // namespace

// A template of three objects with eight components, three of which have hooks.
static void SpawnAndDespawn(benchmark::State& state) {
    HeadlessScene scene;
    Pool& pool = Pool::Create("Bench");
    auto& shot = SceneObject::CreateTemplate("Shot");
    auto& body = SceneObject::Create("Body", &shot);
    auto& tip = SceneObject::Create("Tip", &body);
    for (auto* object : {&shot, &body, &tip}) {
        object->Add<Busy>();
        // The target lies inside the template itself, so the reference is one within the tree that
        // is spawned.
        object->Add<Idle>().target = &tip;
    }
    // Three Busy, three Idle and these two more make the eight components.
    body.Add<Idle>();
    tip.Add<Idle>();
    for (auto _ : state) pool.Despawn(pool.Spawn(shot, {1, 2}, 30));
}
BENCHMARK(SpawnAndDespawn);

static void TwentyThousandFrameHooks(benchmark::State& state) {
    HeadlessScene scene;
    auto& parent = SceneObject::Create("parent");
    for (int i = 0; i < 20000; i++) scene.Add<Busy>(&parent);
    for (int i = 0; i < 20000; i++) scene.Add<Idle>(&parent); // these cost nothing
    // The first frame after the creation is left out of the clock.
    scene.Frames(1);
    for (auto _ : state) scene.Frames(1);
}
BENCHMARK(TwentyThousandFrameHooks)->Unit(benchmark::kMillisecond);
