/*
 * Measures physics steps of a room of moving triggers twice, once in the engine and once in Box2D,
 * and then the spawning of a small template with colliders. Both rooms have the same numbers,
 * sizes and speeds of things, and both keep them in the field with Returning. Both add to
 * s_entries, which is set to zero after ten steps outside the clock, so that the "entries"
 * counters can be compared: they show whether both sides find about the same work.
 */
#include "engine/collision/body.h"
#include "engine/collision/collisions.h"
#include "engine/collision/queries.h"
#include "engine/content/field_json.h"
#include "engine/content/layers.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"

#include <benchmark/benchmark.h>
#include <box2d/box2d.h>
#include <nlohmann/json.hpp>

using namespace engine;

// A room full of shots: what one physics step costs here and in a general library.
namespace {

constexpr float k_field = 40; // half its width
constexpr int k_shots = 3000, k_seekers = 300, k_enemies = 100, k_walls = 500;
constexpr int k_shotLayer = 8, k_wallLayer = 11, k_enemyLayer = 12;

Vec2 SomePlace() { return {Draws().Float(-k_field, k_field), Draws().Float(-k_field, k_field)}; }
Vec2 SomeVelocity() { return Rotated({Draws().Float(0, 10), 0}, Draws().Float(0, 360)); }

// Shared by both rooms, so each must reset it before its measured loop.
int64_t s_entries = 0;

// Back into the field for whoever has left it.
Vec2 Returning(Vec2 velocity, Vec2 place) {
    // Turns only a velocity that leads outward: at x = 41 a velocity of 3 becomes -3, and -3 stays
    // -3. A plain change of sign would flip it each step and hold the thing at the border.
    if (std::abs(place.x) > k_field) velocity.x = std::copysign(velocity.x, -place.x);
    if (std::abs(place.y) > k_field) velocity.y = std::copysign(velocity.y, -place.y);
    return velocity;
}

struct Counter : Component {
    void OnTriggerEnter(Collider&) override { s_entries++; }
};

// Moves by setting its position, so a step has no velocity to integrate, and it counts its entries
// as a Counter.
struct Mover : Counter {
    Vec2 velocity = SomeVelocity();
    void OnPhysicsStep() override {
        const Vec3 place = Object().Position();
        velocity = Returning(velocity, place.XY());
        Object().SetPosition(place + velocity * k_stepLength);
    }
};

// Puts a trigger at a random place and returns its collider, so that the caller can give it a size
// and reach the object through it.
template <class C> C& Put(const char* name, int layer) {
    SceneObject& object = SceneObject::Create(name);
    object.SetPosition(SomePlace());
    object.SetLayer(layer);
    C& collider = object.Add<C>();
    collider.SetIsTrigger(true);
    return collider;
}

// The numbers must agree with the layer constants above. Only the shots name whom they meet; walls
// and enemies needn't name them back.
void ReadLayers() {
    Layers table;
    ReadRecord(table, Json::parse(R"({"m_numbers": {"Shot": 8, "Wall": 11, "Enemy": 12},
                                      "m_meetings": {"Shot": ["Wall", "Enemy"]}})"));
    table.OnLoaded();
}

} // namespace

static void StepOfARoomFullOfShots(benchmark::State& state) {
    HeadlessScene scene;
    ReadLayers();
    for (int i = 0; i < k_walls; i++) {
        auto& wall = Put<BoxCollider>("Wall", k_wallLayer);
        wall.SetSize({2, 2, 2});
        wall.Object().Add<Counter>();
    }
    for (int i = 0; i < k_enemies; i++) {
        auto& enemy = Put<SphereCollider>("Enemy", k_enemyLayer);
        enemy.SetRadius(0.6f);
        enemy.Object().Add<Mover>();
    }
    for (int i = 0; i < k_shots; i++) {
        auto& shot = Put<SphereCollider>("Shot", k_shotLayer);
        // The first 300 of the 3,000 shots also meet other shots, which the table doesn't ask for.
        if (i < k_seekers) shot.SetMeetsAlso(LayerBits(k_shotLayer));
        shot.SetRadius(0.2f);
        shot.Object().Add<Mover>();
    }
    // Things that overlap where they were put enter each other in these steps, so that this burst
    // is neither timed nor counted.
    for (int i = 0; i < 10; i++) scene.world.Frame(k_stepLength);
    s_entries = 0;
    for (auto _ : state) scene.world.Frame(k_stepLength);
    state.counters["entries"] =
        benchmark::Counter(double(s_entries), benchmark::Counter::kAvgIterations);
}
BENCHMARK(StepOfARoomFullOfShots)->Unit(benchmark::kMillisecond);

static void TheSameInBox2D(benchmark::State& state) {
    struct Listener : b2ContactListener {
        // Box2D calls once for a pair, while Counter adds one for each object that is told.
        void BeginContact(b2Contact*) override { s_entries += 2; }
    } listener;
    SeedChance(1);
    b2World world({0, 0});
    world.SetContactListener(&listener);

    // The shape can be a local that changes between calls, since CreateFixture clones it.
    const auto put = [&](b2BodyType type, const b2Shape& shape, int layer, uint16_t meets) {
        b2BodyDef body;
        body.type = type;
        const Vec2 place = SomePlace(), velocity = SomeVelocity();
        body.position = {place.x, place.y};
        if (type != b2_staticBody) body.linearVelocity = {velocity.x, velocity.y};
        // A sleeping body would drop out of the work that is to be measured.
        body.allowSleep = false;
        b2FixtureDef fixture;
        fixture.shape = &shape;
        fixture.isSensor = true;
        // The filter has 16 bits, so a layer must stay below 16; the highest here is 12.
        fixture.filter.categoryBits = uint16_t(1 << layer);
        fixture.filter.maskBits = meets;
        world.CreateBody(&body)->CreateFixture(&fixture);
    };
    // Here a pair meets only when both sides ask, so the seekers have a layer of their own.
    static constexpr int k_seekerLayer = 9;
    b2PolygonShape wall;
    // Box2D takes half the width and height, so this is the 2 x 2 wall of the other room.
    wall.SetAsBox(1, 1);
    for (int i = 0; i < k_walls; i++)
        put(b2_staticBody, wall, k_wallLayer, LayerBits(k_shotLayer, k_seekerLayer));
    b2CircleShape circle;
    circle.m_radius = 0.6f;
    for (int i = 0; i < k_enemies; i++)
        put(b2_dynamicBody, circle, k_enemyLayer, LayerBits(k_shotLayer, k_seekerLayer));
    circle.m_radius = 0.2f;
    for (int i = 0; i < k_shots; i++) {
        const bool seeks = i < k_seekers;
        // Plain shots lack their own layer in the mask and pass through each other. A seeker and a
        // plain shot name each other, and so do two seekers.
        put(b2_dynamicBody, circle, seeks ? k_seekerLayer : k_shotLayer,
            uint16_t(LayerBits(k_wallLayer, k_enemyLayer, k_seekerLayer) |
                     (seeks ? LayerBits(k_shotLayer) : 0)));
    }

    const auto step = [&] {
        for (b2Body* body = world.GetBodyList(); body; body = body->GetNext()) {
            const b2Vec2 place = body->GetPosition(), velocity = body->GetLinearVelocity();
            const Vec2 next = Returning({velocity.x, velocity.y}, {place.x, place.y});
            body->SetLinearVelocity({next.x, next.y});
        }
        // Sensors get no collision response, so one iteration of each kind is enough.
        world.Step(k_stepLength, 1, 1);
    };
    for (int i = 0; i < 10; i++) step();
    s_entries = 0;
    for (auto _ : state) step();
    state.counters["entries"] =
        benchmark::Counter(double(s_entries), benchmark::Counter::kAvgIterations);
}
BENCHMARK(TheSameInBox2D)->Unit(benchmark::kMillisecond);

// Three objects with eight components, among them three colliders, which enter the grid and leave
// it each time.
static void SpawnAndDespawnWithColliders(benchmark::State& state) {
    HeadlessScene scene;
    Pool& pool = Pool::Create("Bench");
    auto& shot = SceneObject::CreateTemplate("Shot");
    auto& body = SceneObject::Create("Body", &shot);
    auto& tip = SceneObject::Create("Tip", &body);
    for (auto* object : {&shot, &body, &tip}) {
        object->Add<Mover>();
        object->Add<SphereCollider>().SetIsTrigger(true);
    }
    body.Add<Body>();
    // Three Movers, three colliders, the Body and this second Mover make the eight components.
    tip.Add<Mover>();
    for (auto _ : state) {
        SceneObject& copy = pool.Spawn(shot, {1, 2}, 30);
        // The callback is empty: the query is made for the grid's sake, while the copy is still in
        // the scene.
        Collisions::Current().ForEachIn({}, 0, [](Collider&, const Shape&) {});
        pool.Despawn(copy);
    }
}
BENCHMARK(SpawnAndDespawnWithColliders);
