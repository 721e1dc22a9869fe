/*
 * Measures navigation in a crowded room: agents that chase a moving target beside many path
 * queries, and the repair of the paths after walls are taken away. CrowdedRoom builds the room as
 * a template, spawns it from a pool and fills it with agents. Besides the mean time, both
 * benchmarks report the worst frame, since a single long one is what a player would notice.
 */
#include "engine/base/worked_time.h"
#include "engine/collision/collider.h"
#include "engine/headless_scene.h"
#include "engine/navigation/navigation.h"
#include "engine/pool.h"

#include <benchmark/benchmark.h>

using namespace engine;

// A room of 50 x 50 with sixty walls, in which forty agents walk.
struct CrowdedRoom {
    // Stays the first member, so that the scene exists before the template and the pool are
    // created, and is destroyed last.
    HeadlessScene scene;
    SceneObject& model = SceneObject::CreateTemplate("Room");
    Pool& rooms = Pool::Create("Rooms");
    std::vector<NavAgent*> agents;
    double buildTime = 0;

    CrowdedRoom() {
        model.Add<NavRoom>();
        // Spans the whole room and is added first, so it is child 0 and the walls are children 1
        // to 60.
        Add(18, {0, 0, 0.5f}, {50, 50, 2});
        for (int i = 0; i < 60; i++)
            Add(11, SomePlace(), {Draws().Float(1, 6), Draws().Float(1, 6), 4});

        // Only the spawning is timed, not the making of the template.
        const double started = MillisecondsWorked();
        rooms.Spawn(model);
        buildTime = MillisecondsWorked() - started;

        while (agents.size() < 40) {
            auto& agent = SceneObject::Create("Agent").Add<NavAgent>();
            // Random places can be refused. Such an agent isn't listed, and the loop goes on until
            // forty have found a place.
            if (agent.Warp(SomePlace())) agents.push_back(&agent);
        }
    }

    static Vec3 SomePlace() { return {Draws().Float(-24, 24), Draws().Float(-24, 24)}; }
    void Add(int layer, Vec3 place, Vec3 size) {
        auto& object = SceneObject::Create("Box", &model);
        object.SetLocalPosition(place);
        object.SetLayer(layer);
        object.Add<BoxCollider>().SetSize(size);
    }
};

// They chase points that move each frame, and one of them asks for fifty paths.
static void FortyAgentsAndFiftyPaths(benchmark::State& state) {
    CrowdedRoom room;
    double worst = 0;
    int64_t found = 0;
    Vec3 target = room.SomePlace();
    for (auto _ : state) {
        const double begin = MillisecondsWorked();
        // The target goes at most 0.2 a frame towards a point that is drawn anew each time, so it
        // wanders without jumps.
        target = MoveTowards(target, room.SomePlace(), 0.2f);
        for (NavAgent* agent : room.agents) agent->SetDestination(target);
        // Counts the paths that aren't empty, so "found" can be at most 50 a round.
        for (int i = 0; i < 50; i++) found += !room.agents[0]->PathTo(room.SomePlace()).empty();
        room.scene.Frames(1);
        worst = std::max(worst, MillisecondsWorked() - begin);
    }
    state.counters["worst ms"] = worst;
    state.counters["build ms"] = room.buildTime;
    state.counters["found"] = benchmark::Counter(double(found), benchmark::Counter::kAvgIterations);
}
BENCHMARK(FortyAgentsAndFiftyPaths)->Unit(benchmark::kMillisecond);

// Ten walls fall at once, and everybody finds his way anew.
static void TenWallsFall(benchmark::State& state) {
    CrowdedRoom room;
    double worst = 0;
    for (auto _ : state) {
        // The last round took walls away, so each round begins with a room newly spawned from the
        // template.
        room.rooms.DespawnAll();
        SceneObject& life = room.rooms.Spawn(room.model);
        for (NavAgent* agent : room.agents) agent->SetDestination(room.SomePlace());
        room.scene.Frames(1);
        // Begins at 1 to leave the large box at child 0 in place.
        for (int i = 1; i <= 10; i++) NavRoom::TakeAway(*life.Children()[size_t(i)]);
        // The worst time covers only these five frames, while the benchmark's own time also
        // includes the new room.
        for (int frame = 0; frame < 5; frame++) {
            const double begin = MillisecondsWorked();
            room.scene.Frames(1);
            worst = std::max(worst, MillisecondsWorked() - begin);
        }
    }
    state.counters["worst ms"] = worst;
}
BENCHMARK(TenWallsFall)->Unit(benchmark::kMillisecond);
