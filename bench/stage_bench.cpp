/*
 * Measures how a room's list of things is sorted by height, with none or 50 of the 300 walking
 * between sorts. The things get random heights once, before the clock starts; the walkers' moves
 * are timed together with the sort.
 */
#include "actors/basic_obj.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "game/stage/render_sort_list.h"

#include <benchmark/benchmark.h>

namespace {

// The least thing that the list can hold: its object serves as its own base point.
class Furniture : public BasicObj {
public:
    static void Describe(engine::Fields<Furniture>& fields) { fields.Base<BasicObj>(); }
    void OnCreate() override {
        m_baseSprite = &Object().Add<engine::SpriteRenderer>();
        m_basePoint = &Object();
    }
};

} // namespace

// 300 things in a room, of which some walk about.
static void SortByHeight(benchmark::State& state) {
    engine::HeadlessScene scene;
    RenderSortList list;
    std::vector<Furniture*> things;
    for (int i = 0; i < 300; i++) {
        things.push_back(&scene.Add<Furniture>());
        things.back()->Object().SetPosition({0, engine::Draws().Float(-10, 10)});
        list.Add(*things.back());
    }
    for (auto _ : state) {
        for (int i = 0; i < state.range(0); i++) {
            engine::SceneObject& walker = things[size_t(i)]->Object();
            // Odd walkers rise and even ones sink by 0.03 a round, so they pass others a few at a
            // time.
            walker.SetPosition(walker.Position() + engine::Vec3(0, i % 2 ? 0.03f : -0.03f));
        }
        list.Sort(5);
    }
}
BENCHMARK(SortByHeight)->ArgName("walking")->Arg(0)->Arg(50);
