/*
 * Measures a frame of many objects in motion, first with animators that share one controller, then
 * with looping tweens. The objects are created outside the clock, and each round runs one frame of
 * the scene.
 */
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "engine/tween/tween.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

using namespace engine;

namespace {

struct Body : Component {
    // Makes the two fields known by name, as the clip addresses them with "color.a" and "frame".
    static void Describe(Fields<Body>& fields) { fields.Add<&Body::color, &Body::frame>(); }
    Color color;
    int frame = 0;
};

} // namespace

// Each moves an arm, glides a color and changes its frame 15 times a second.
static void FiveHundredAnimators(benchmark::State& state) {
    HeadlessScene scene;
    // Six frames in 0.4 seconds give the 15 changes a second. "Stop" begins as false and nothing
    // here sets it, so the walkers stay in "Walk".
    AnimationController walk(ParseJson(R"({
        "parameters": { "Speed": 1.0, "Stop": false },
        "states": {
            "Walk": { "speed": "Speed", "to": { "Stand": "Stop" }, "clip": {
                "seconds": 0.4, "loops": true, "frame": [0, 1, 2, 3, 4, 5],
                "+Arm/position.y": { "0": 0, "0.2": 0.1, "0.4": 0, "ease": "InOutSine" },
                "color.a": { "0": 1, "0.2": 0.5, "0.4": 1 } } },
            "Stand": {}
        } })",
                                       "bench"));
    for (int i = 0; i < 500; i++) {
        auto& object = SceneObject::Create("Walker");
        // The name must match the "+Arm" in the clip's path.
        SceneObject::Create("Arm", &object);
        object.Add<Body>();
        object.Add<Animator>().SetController(&walk);
    }
    for (auto _ : state) scene.Frames(1);
}
BENCHMARK(FiveHundredAnimators)->Unit(benchmark::kMicrosecond);

static void ThousandTweens(benchmark::State& state) {
    HeadlessScene scene;
    for (int i = 0; i < 1000; i++) {
        auto& object = SceneObject::Create("Moving");
        // Looped, so that there is still motion to measure after the first swing.
        Tween(&object).To(LocalYOf(object), 1, 1).Looped(Tween::Loop::SwingBack);
    }
    for (auto _ : state) scene.Frames(1);
}
BENCHMARK(ThousandTweens)->Unit(benchmark::kMicrosecond);
