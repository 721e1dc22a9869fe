/*
 * Checks contacts, body movement, queries and shape geometry in a headless scene that moves on
 * only when a test calls Step. Objects made by Put carry an Ear, which logs each trigger call it
 * hears into s_calls; Taken hands that log over and empties it, so a check sees just what happened
 * since the last one. Solid contacts are watched through Skin or through the resulting positions
 * instead. The tests of bare shapes at the end use no scene at all.
 */
#include "engine/collision/body.h"
#include "engine/collision/queries.h"
#include "engine/content/field_json.h"
#include "engine/content/layers.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

using Calls = std::vector<std::string>;
// Shared by the ears of all objects and alive from one test to the next, which is why the fixture
// clears it first.
Calls s_calls;
Calls Taken() {
    std::ranges::sort(s_calls); // whose turn comes first is of no matter
    return std::exchange(s_calls, {});
}

// Logs the hearer first: "a + b" means that a heard b enter, "a - b" that a heard it leave. Stays
// are not logged, so further steps in contact add nothing.
struct Ear : Component {
    std::function<void(Collider&)> onEnter;

    void Say(const char* what, const Collider& other) {
        s_calls.push_back(Object().Name() + what + other.Object().Name());
    }
    void OnTriggerEnter(Collider& other) override {
        Say(" + ", other);
        // Runs after the entry is logged, so a handler that ends one of the two still leaves a
        // trace of its own call.
        if (onEnter) onEnter(other);
    }
    void OnTriggerExit(Collider& other) override { Say(" - ", other); }
};

// A zero normal means that no collision has begun, or that the last one has ended.
struct Skin : Component {
    Vec2 normal;
    int stays = 0;
    void OnCollisionEnter(const Collision& collision) override { normal = collision.normal; }
    void OnCollisionStay(const Collision&) override { stays++; }
    void OnCollisionExit(const Collision&) override { normal = {}; }
};

struct CollisionTest : testing::Test {
    HeadlessScene scene;

    // Things meet things and mines; shots meet mines.
    CollisionTest() {
        s_calls.clear();
        Layers table;
        // A meeting is written from one side only: Shot names Mine, and the tests expect Mine to
        // meet Shot as well. Bird has no meetings, so only the masks of single colliders can bring
        // it into contact.
        ReadRecord(table, Json::parse(R"({
            "m_numbers": {"Thing": 0, "Shot": 8, "Mine": 16, "Bird": 20},
            "m_meetings": {"Thing": ["Thing", "Mine"], "Shot": ["Mine"]}})"));
        table.OnLoaded();
    }
    void Step(int steps = 1) {
        while (steps-- > 0) scene.world.Frame(k_stepLength);
    }

    // On an object of its own that listens.
    template <class C> C& Put(const char* name, Vec3 position, bool isTrigger = true) {
        auto& object = SceneObject::Create(name);
        object.SetPosition(position);
        object.Add<Ear>();
        // The collider is already entered when the trigger flag is set; the setter reports the
        // change, so the next update reads the right kind.
        auto& collider = object.Add<C>();
        collider.SetIsTrigger(isTrigger);
        return collider;
    }
    BoxCollider& PutBox(const char* name, Vec3 position, Vec3 size, bool isTrigger = true) {
        auto& box = Put<BoxCollider>(name, position, isTrigger);
        // Full edge lengths: a size of 2 reaches 1 to either side of the position.
        box.SetSize(size);
        return box;
    }
};

// Keeps the order of the query, so that tests of rays can check that the nearer hit comes first.
std::vector<std::string> NamesOf(const std::vector<Collider*>& colliders) {
    std::vector<std::string> names;
    for (const Collider* collider : colliders) names.push_back(collider->Object().Name());
    return names;
}

std::vector<std::string> NamesOf(const std::vector<Hit>& hits) {
    std::vector<std::string> names;
    for (const Hit& hit : hits) names.push_back(hit.Object().Name());
    return names;
}

} // namespace

// ---- Contacts

TEST_F(CollisionTest, BothSidesHearWhenTriggersMeetAndPart) {
    auto& a = Put<SphereCollider>("a", {0, 0}).Object();
    auto& b = Put<SphereCollider>("b", {3, 0}).Object();
    Step();
    EXPECT_THAT(Taken(), IsEmpty());
    // Two radii of 0.5 reach across 1, so at 0.9 they overlap by 0.1.
    b.SetPosition({0.9f, 0});
    EXPECT_THAT(Taken(), IsEmpty()); // only after the step hooks
    // The second step must add no further enter for the lasting contact.
    Step(2);
    EXPECT_THAT(Taken(), ElementsAre("a + b", "b + a"));

    a.SetPosition({0, 0, 20}); // out of play
    Step();
    EXPECT_THAT(Taken(), ElementsAre("a - b", "b - a"));
    a.SetPosition({0, 0});
    Step();
    EXPECT_THAT(Taken(), ElementsAre("a + b", "b + a"));
}

TEST_F(CollisionTest, ParentsThatMoveOrGrowBringTheirCollidersAlong) {
    auto& parent = SceneObject::Create("parent");
    auto& child = Put<SphereCollider>("child", {2, 0}).Object();
    child.SetParent(&parent);
    Put<SphereCollider>("other", {8, 0});
    Step();
    // The radius of 1 and the other's 0.5 still leave a gap of 2.5 between 4 and 8.
    parent.SetLocalScale({2, 2, 2}); // at x = 4 now, with a radius of 1
    Step();
    EXPECT_THAT(Taken(), IsEmpty());
    // The child is now at 6.6 and reaches 7.6, just past the other's edge at 7.5.
    parent.SetPosition({2.6f, 0});
    Step();
    EXPECT_THAT(Taken(), ElementsAre("child + other", "other + child"));
    // A mirrored parent puts the child on its other side, at 2.6 - 4 = -1.4, while its radius
    // stays 1.
    parent.SetLocalScale({-2, 2, 2});
    Step();
    EXPECT_THAT(Taken(), ElementsAre("child - other", "other - child"));
}

TEST_F(CollisionTest, SwitchedOffCollidersAreForgottenWithoutAnExit) {
    auto& a = Put<SphereCollider>("a", {0, 0});
    auto& b = Put<SphereCollider>("b", {0, 0});
    // The cases run in order, and each starts from what the one before left behind. For example,
    // "apart" moves a collider that is still off, so no exit may follow.
    struct {
        const char* what;
        std::function<void()> act;
        Calls heard;
    } const cases[] = {
        {"on", [] {}, {"a + b", "b + a"}},
        {"off", [&] { a.SetEnabled(false); }, {}},
        {"apart", [&] { a.Object().SetPosition({9, 0}); }, {}},
        {"on and off",
         [&] {
             a.Object().SetPosition({0, 0});
             a.SetEnabled(true);
             a.SetEnabled(false);
         },
         {}},
        {"on again", [&] { a.SetEnabled(true); }, {"a + b", "b + a"}},
        {"off and on",
         [&] {
             // Both happen between two steps, yet b comes back with a new life: the old contact
             // goes silently and a new one enters.
             b.Object().SetActive(false);
             b.Object().SetActive(true);
         },
         {"a + b", "b + a"}},
        {"destroyed", [&] { b.Object().Destroy(); }, {}},
        {"gone", [] {}, {}},
    };
    for (const auto& [what, act, heard] : cases) {
        act();
        Step();
        EXPECT_EQ(Taken(), heard) << what;
    }
}

TEST_F(CollisionTest, DisabledComponentsHearContactsInactiveObjectsDoNot) {
    auto& a = Put<SphereCollider>("a", {0, 0});
    Put<SphereCollider>("b", {0, 0});
    // Only the listener is disabled. The collider beside it stays enabled, so the contact forms
    // and the disabled Ear is still called.
    a.Object().Find<Ear>()->SetEnabled(false);
    Step();
    EXPECT_THAT(Taken(), ElementsAre("a + b", "b + a"));
}

TEST_F(CollisionTest, AHandlerThatEndsAPartnerEndsItsOtherContacts) {
    Pool& pool = Pool::Create("Shots");
    auto& shot = SceneObject::CreateTemplate("shot");
    shot.Add<SphereCollider>().SetIsTrigger(true);
    shot.Add<Ear>();
    std::vector<Ear*> walls;
    for (int i = 0; i < 3; i++)
        walls.push_back(Put<SphereCollider>("wall", {0, 0}).Object().Find<Ear>());
    // The walls lie on one another and meet too; this step gets their six enter calls out of the
    // log.
    Step();
    Taken();

    SceneObject& copy = pool.Spawn(shot, Vec3{});
    // The shot ends itself in its first contact. The wall there, being older, has been told
    // before; the contacts with the other two walls must then stay silent.
    copy.Find<Ear>()->onEnter = [&](Collider&) { Despawn(copy); };
    Step(2);
    EXPECT_THAT(Taken(), ElementsAre("shot + wall", "wall + shot"));

    // Who is switched off by the first one to hear of a contact doesn't hear of it any more.
    pool.Spawn(shot, Vec3{});
    // Walls entered earlier than the shot, so they are the first side of each contact. The shot is
    // inactive by the time its own turn comes.
    for (Ear* wall : walls) wall->onEnter = [](Collider& other) { Despawn(other.Object()); };
    Step(2);
    EXPECT_THAT(Taken(), ElementsAre("wall + shot"));
}

TEST_F(CollisionTest, APairMeetsWhenOneSideAsksAndNoneRefusesWhoeverMoves) {
    // The same numbers as in the fixture's table.
    constexpr int k_thing = 0, k_shot = 8, k_mine = 16, k_bird = 20;
    auto& mover = Put<SphereCollider>("mover", {5, 0});
    auto& rester = Put<SphereCollider>("rester", {0, 0});
    struct {
        const char* what;
        int layer, resterLayer;
        uint32_t also, never, resterAlso, resterNever;
        bool meet;
    } const cases[] = {
        {"by the table", k_shot, k_mine, 0, 0, 0, 0, true},
        {"by the table, other way round", k_mine, k_shot, 0, 0, 0, 0, true},
        {"not by the table", k_shot, k_bird, 0, 0, 0, 0, false},
        {"the moving one asks", k_shot, k_bird, 1 << k_bird, 0, 0, 0, true},
        {"the resting one asks", k_shot, k_bird, 0, 0, 1 << k_shot, 0, true},
        {"the moving one refuses", k_shot, k_mine, 0, 1 << k_mine, 0, 0, false},
        {"the resting one refuses", k_shot, k_mine, 0, 0, 0, 1 << k_shot, false},
        {"one asks, the other refuses", k_shot, k_bird, 0, 1 << k_bird, 1 << k_shot, 0, false},
        {"it refuses others", k_thing, k_thing, 0, 1 << k_shot, 0, 1 << k_shot, true},
    };
    for (const auto& [what, layer, resterLayer, also, never, resterAlso, resterNever, meet] :
         cases) {
        mover.Object().SetLayer(layer);
        mover.SetMeetsAlso(also);
        mover.SetMeetsNever(never);
        rester.Object().SetLayer(resterLayer);
        rester.SetMeetsAlso(resterAlso);
        rester.SetMeetsNever(resterNever);
        // Lets both settle while apart. After this only the mover changes, so the rester looks
        // around by itself only if it asks for more than the table gives.
        Step();
        mover.Object().SetPosition({0, 0});
        Step();
        // One call for each side, or none at all.
        EXPECT_EQ(Taken().size(), meet ? 2u : 0u) << what;
        // The direct question must agree with what the step found, from either side.
        EXPECT_EQ(mover.Meets(rester), meet) << what;
        EXPECT_EQ(rester.Meets(mover), meet) << what;
        // Parting again leaves no contact behind for the next case.
        mover.Object().SetPosition({5, 0});
        Step();
        EXPECT_EQ(Taken().size(), meet ? 2u : 0u) << what;
    }
}

TEST_F(CollisionTest, ABodyHearsForItsChildrenAndItsPartsIgnoreEachOther) {
    auto& actor = SceneObject::Create("actor");
    actor.Add<Body>();
    actor.Add<Ear>();
    for (const char* name : {"hull", "feet"})
        Put<SphereCollider>(name, {0, 0}).Object().SetParent(&actor);
    // Hull and feet overlap but share the actor's body, so nobody hears of it.
    Step();
    EXPECT_THAT(Taken(), IsEmpty());
    Put<SphereCollider>("wall", {0.9f, 0}).Object();
    // With the feet on there would be a second contact, and three more calls. The hull alone gives
    // one for itself, one for the actor that has the body, and one for the wall, which is told of
    // the hull and not of the actor.
    actor.Child("feet")->SetActive(false);
    Step();
    EXPECT_THAT(Taken(), ElementsAre("actor + wall", "hull + wall", "wall + hull"));
}

TEST_F(CollisionTest, AContactEndsWithTheLifeThatMadeIt) {
    // Works on templates as well as on living objects, so that shield and shot are built alike.
    const auto ball = [](SceneObject& object, int layer) -> Ear& {
        object.SetLayer(layer);
        object.Add<SphereCollider>().SetIsTrigger(true);
        return object.Add<Ear>();
    };
    Ear& shield = ball(SceneObject::Create("shield"), 16);
    SceneObject& model = ball(SceneObject::CreateTemplate("shot"), 8).Object();
    Pool& pool = Pool::Create("Shots");
    SpawnRef<SceneObject> remembered;
    // The shot ends and its object returns for a new life, all within the shield's call. A
    // reference taken while it sleeps must be empty, and the pool must hand out the very same
    // object.
    shield.onEnter = [&](Collider& shot) {
        Despawn(shot.Object());
        remembered = &shot.Object();
        EXPECT_FALSE(remembered);
        EXPECT_EQ(&pool.Spawn(model, {50, 0}), &shot.Object());
    };
    pool.Spawn(model, {0, 0});
    Step();
    // The shot is active again when its side is due, but this is another life, so it must not hear
    // of the shield.
    EXPECT_THAT(Taken(), ElementsAre("shield + shot"));
    // The same address lives again, yet the reference must not come back to life with it.
    EXPECT_FALSE(remembered);
}

// ---- Bodies

TEST_F(CollisionTest, ABodySlidesAlongWallsAndReportsTheirNormal) {
    // The wall's face is at x = 2.5, so a hull with radius 0.5 comes to rest at 2.
    PutBox("wall", {3, 0}, {1, 20, 4}, false);
    auto& hull = Put<SphereCollider>("hull", {0, 0, 1}, false);
    auto& body = hull.Object().Add<Body>();
    auto& skin = hull.Object().Add<Skin>();
    body.SetVelocity({5, 2});
    // Fifty steps make one second: y gets its full 2, while x is held by the wall after about 20
    // steps. The remaining steps count as stays.
    Step(50);
    EXPECT_NEAR(hull.Object().Position().x, 2, 1e-3);
    EXPECT_NEAR(hull.Object().Position().y, 2, 1e-3);
    EXPECT_EQ(hull.Object().Position().z, 1);
    // Being blocked doesn't change the velocity that was set.
    EXPECT_TRUE(body.Velocity() == (Vec2{5, 2}));
    // The normal points from the wall towards the one who hears of it.
    EXPECT_TRUE(skin.normal == (Vec2{-1, 0}));
    EXPECT_GT(skin.stays, 10);

    body.SetVelocity({-5, 0});
    // A step back covers 0.1, more than the distance at which solids still count as touching, so
    // the exit clears the normal.
    Step(2);
    EXPECT_TRUE(skin.normal == Vec2{});
}

TEST_F(CollisionTest, AVelocityFromAStepHookCountsInTheSameStep) {
    struct Engine : Component {
        void OnPhysicsStep() override { Object().Find<Body>()->SetVelocity({5, 0}); }
    };
    auto& object = SceneObject::Create("car");
    object.Add<Body>();
    object.Add<Engine>();
    Step();
    // A speed of 5 for one step of 0.02 gives 0.1; a velocity taken up a step late would leave the
    // car at 0.
    EXPECT_TRUE(object.Position() == Vec3(0.1f, 0));
}

TEST_F(CollisionTest, NoSpeedTakesABodyThroughAWall) {
    PutBox("wall", {3, 0}, {0.1f, 20, 4}, false);
    PutBox("corner", {0, 5}, {20, 1, 4}, false);
    auto& hull = Put<CapsuleCollider>("hull", {0, 0}, false);
    // Standing in depth, the capsule has a round outline of radius 0.5 in the plane.
    hull.SetAxis(2);
    // This is 8 units for each step and axis, against a wall 0.1 thick. The faces at x = 2.95 and
    // y = 4.5 stop the hull at 2.45 and 4.
    hull.Object().Add<Body>().SetVelocity({400, 400});
    Step(3);
    EXPECT_NEAR(hull.Object().Position().x, 2.45f, 1e-2);
    EXPECT_NEAR(hull.Object().Position().y, 4, 1e-2);

    hull.Object().Find<Body>()->SetPosition({8, 8}); // a teleport is no movement
    hull.Object().Find<Body>()->SetVelocity({});
    // Queries find the body at its new place before any step has run.
    EXPECT_THAT(NamesOf(Overlaps(Shape::Point({8, 8}), k_allLayers)), ElementsAre("hull"));
    Step();
    EXPECT_TRUE(hull.Object().Position() == Vec3(8, 8));
}

TEST_F(CollisionTest, ABodyIsPushedOutOfWhatAppearsAroundIt) {
    auto& hull = Put<SphereCollider>("hull", {0.8f, 0}, false);
    hull.Object().Add<Body>();
    // A trigger around the body must not push it.
    PutBox("ghost", {0, 0}, {2, 2, 2});
    Step();
    EXPECT_TRUE(hull.Object().Position() == Vec3(0.8f, 0));
    PutBox("crate", {0, 0}, {2, 2, 2}, false);
    Step();
    // The crate's nearest side is at x = 1, and the radius adds 0.5.
    EXPECT_NEAR(hull.Object().Position().x, 1.5f, 1e-3);
}

TEST_F(CollisionTest, BodiesFitThroughNoGapNarrowerThanThemselves) {
    for (const float speed : {5.0f, 20.0f}) {
        auto& gate = SceneObject::Create("gate");
        // Each post is 4 long, so their inner edges lie at -0.45 and 0.45: a gap of 0.9 for a
        // walker 1 wide.
        for (const float y : {-2.45f, 2.45f}) {
            auto& post = gate.Add<BoxCollider>();
            post.SetCenter({0, y});
            post.SetSize({0.3f, 4, 1});
        }
        auto& walker = SceneObject::Create("walker");
        // Slightly off the middle, so that the walker doesn't meet both posts in perfect symmetry.
        walker.SetPosition({-2, 0.02f});
        walker.Add<SphereCollider>();
        walker.Add<Body>().SetVelocity({speed, 0});
        Step(100);
        // It gets wedged between the near corners, where its middle is about 0.22 in front of the
        // posts' faces at -0.15.
        EXPECT_NEAR(walker.Position().x, -0.4f, 0.1f) << speed;
        // Otherwise it would stand in the way of the faster walker in the next round.
        walker.SetActive(false);
    }
}

// ---- Queries

TEST_F(CollisionTest, RaysHitTheNearestAndNeverWhatTheyStartIn) {
    Put<SphereCollider>("around", {0, 0}).SetRadius(2);
    PutBox("near", {5, 0}, {2, 2, 2}).Object().SetLayer(11);
    PutBox("far", {50, 0.4f}, {2, 1, 2}, false).Object().SetTag("TerrainObs");
    PutBox("deep", {8, 0, 20}, {2, 2, 2});

    // The direction has length 2, but distances are in world units: the near box begins at 4, not
    // at 2. The deep box is missed, as the ray stays at z = 0.
    const auto hits = RaycastAll({0, 0}, {2, 0}, k_endless, k_allLayers);
    EXPECT_THAT(NamesOf(hits), ElementsAre("near", "far"));
    EXPECT_NEAR(hits[0].distance, 4, 1e-3);
    EXPECT_TRUE(hits[0].normal == (Vec2{-1, 0}));
    EXPECT_NEAR(hits[0].point.x, 4, 1e-3);
    EXPECT_TRUE(hits[0].IsTrigger());
    EXPECT_FALSE(hits[1].IsTrigger());
    EXPECT_EQ(hits[1].Tag(), "TerrainObs");

    EXPECT_EQ(RaycastAll({0, 0}, {1, 0}, k_endless, k_allLayers, 1).size(), 1u);
    // Without layer 11 the ray passes through the near box.
    EXPECT_EQ(Raycast({0, 0}, {1, 0}, k_endless, ~LayerBits(11))->Object().Name(), "far");
    // Ends 0.1 before the near box.
    EXPECT_FALSE(Raycast({0, 0}, {1, 0}, 3.9f, k_allLayers));
    EXPECT_FALSE(Raycast({0, 0}, {1, 0}, k_endless, 0));
    EXPECT_FALSE(Raycast({0, 0}, {-1, 0}, k_endless, k_allLayers));
}

TEST_F(CollisionTest, WhatFliesAwayForeverSlowsNobodyDown) {
    SphereCollider& lost = scene.Add<SphereCollider>();
    SphereCollider& near = scene.Add<SphereCollider>();
    // The last one is still a finite float, but its square is not.
    for (const float far : {1e6f, -1e12f, 1e38f}) {
        lost.Object().SetPosition({far, far});
        Step();
        const auto hit = Raycast({-3, 0}, {1, 0}, k_endless, k_allLayers);
        ASSERT_TRUE(hit);
        EXPECT_EQ(hit->collider, &near);
        // The box reaches x = 1e6, as far as the first place of the lost one, but only 1 in y.
        EXPECT_EQ(Overlaps(Shape::Box({}, {1e6f, 1, 1}), k_allLayers),
                  std::vector<Collider*>{&near});
    }
}

TEST_F(CollisionTest, RaysAlongTheDepthFindTheGround) {
    PutBox("floor", {0, 0, 0.5f}, {10, 10, 2}); // from z = -0.5
    const auto hit = Raycast({4, 4, -3}, {0, 0, 1}, 8, k_allLayers);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->distance, 2.5f, 1e-4);
    // The floor ends at x = 5.
    EXPECT_FALSE(Raycast({6, 4, -3}, {0, 0, 1}, 8, k_allLayers));
    EXPECT_FALSE(Raycast({4, 4, -3}, {0, 0, 1}, 2, k_allLayers));
    EXPECT_TRUE(Raycast({4, 8, -3}, {0, -1, 1}, 8, k_allLayers)); // aslant, through its side
    // This steeper ray is at z = 1.5, the floor's far side, when y is still 5.75, so it passes
    // behind the floor.
    EXPECT_FALSE(Raycast({4, 8, -3}, {0, -1, 2}, 8, k_allLayers));
}

TEST_F(CollisionTest, CastShapesReportWhatTheyStartIn) {
    auto& wall = PutBox("wall", {5, 0}, {2, 2, 2});
    // A corner now points at the cast shapes, at x = 5 minus the square root of 2, about 3.59.
    wall.Object().SetAngle(45);
    struct {
        const char* what;
        Shape shape;
        float distance;
    } const cases[] = {
        {"sphere", Shape::Sphere({0, 0}, 0.5f), 5 - std::sqrt(2.0f) - 0.5f},
        {"box", Shape::Box({0, 0}, {0.5f, 0.5f, 1}), 5 - std::sqrt(2.0f) - 0.5f},
        {"turned box", Shape::Box({0, 0}, {0.5f, 0.5f, 1}, 45), 5 - 1.5f * std::sqrt(2.0f)},
        {"capsule", Shape::Capsule({-1, 0}, {1, 0}, 0.5f), 5 - std::sqrt(2.0f) - 1.5f},
        {"passes by", Shape::Sphere({0, 2}, 0.5f), -1},
        {"starts inside", Shape::Box({4, 0}, {0.5f, 0.5f, 1}), 0},
    };
    for (const auto& [what, shape, distance] : cases) {
        const auto hit = ShapeCast(shape, {1, 0}, 20, k_allLayers);
        // A distance of -1 stands for no hit, so one check covers hits and misses. The sphere that
        // passes by has its lowest point at y = 1.5, just above the wall's top corner at about
        // 1.41.
        EXPECT_NEAR(hit ? hit->distance : -1, distance, 1e-3) << what;
    }
}

TEST_F(CollisionTest, OverlapsTakeTurnedBoxesAndPoints) {
    // The long side now runs along the diagonal, so (1, 1) is inside and (1, -1) beside it.
    PutBox("box", {0, 0}, {4, 1, 2}).Object().SetAngle(45);
    Put<SphereCollider>("ball", {0, 3}, false).SetRadius(1);
    struct {
        const char* what;
        Shape shape;
        Calls found;
    } const cases[] = {
        {"point inside", Shape::Box({1, 1}, {0, 0, 1}, 30), {"box"}},
        {"nearly a point", Shape::Box({1, 1}, {1e-7f, 1e-7f, 1}), {"box"}},
        {"point beside", Shape::Box({1, -1}, {0, 0, 1}), {}},
        {"point in front", Shape::Box({1, 1, -5}, {0, 0, 1}), {}},
        {"box between", Shape::Box({-1, 1.9f}, {0.7f, 0.7f, 1}), {"ball"}},
        {"the same turned away", Shape::Box({-1.2f, 1.9f}, {0.7f, 0.1f, 1}, -45), {}},
        {"long box", Shape::Box({0, 1}, {0.1f, 3, 1}), {"ball", "box"}},
        {"standing capsule", Shape::Capsule({0, 0, -4}, {0, 0, 4}, 2.1f), {"ball", "box"}},
    };
    for (const auto& [what, shape, found] : cases) {
        auto names = NamesOf(Overlaps(shape, k_allLayers));
        // No order is promised for overlaps, so the names are sorted before comparing.
        std::ranges::sort(names);
        EXPECT_EQ(names, found) << what;
    }
    // The long box touches both, so the limit is what cuts the result to one.
    EXPECT_THAT(Overlaps(cases[6].shape, k_allLayers, 1), testing::SizeIs(1));
    EXPECT_THAT(Overlaps(cases[6].shape, 0), IsEmpty());
    EXPECT_THAT(NamesOf(Overlaps(Shape::Sphere({0, 0}, 900), k_allLayers)),
                UnorderedElementsAre("ball", "box")); // each once, however large the area
}

TEST_F(CollisionTest, QueriesSeeEveryChangeAtOnce) {
    auto& ball = Put<SphereCollider>("ball", {0, 0});
    // No step runs in this test: a query must take in pending changes by itself.
    const auto isAt = [](Vec3 place, uint32_t layers = k_allLayers) {
        return !Overlaps(Shape::Point(place), layers).empty();
    };
    EXPECT_TRUE(isAt({0, 0}));
    ball.Object().SetPosition({70, -30}); // many cells away
    EXPECT_FALSE(isAt({0, 0}));
    EXPECT_TRUE(isAt({70, -30}));
    ball.SetRadius(9);
    EXPECT_TRUE(isAt({78, -30}));
    // The ball's middle moves to y = -10, so with radius 9 it spans -19 to -1.
    ball.SetCenter({0, 20});
    EXPECT_TRUE(isAt({70, -2}));
    EXPECT_FALSE(isAt({70, -30}));
    ball.Object().SetLayer(10);
    EXPECT_FALSE(isAt({70, -2}, ~LayerBits(10)));
    ball.SetEnabled(false);
    EXPECT_FALSE(isAt({70, -2}));
    ball.SetEnabled(true);
    EXPECT_TRUE(isAt({70, -2}));
    ball.Object().SetPosition({0, 0});
    EXPECT_TRUE(isAt({0, 20}));
    ball.Object().SetActive(false);
    EXPECT_FALSE(isAt({0, 20}));
}

TEST_F(CollisionTest, ShapesFollowTheirAxisAndScale) {
    auto& capsule = Put<CapsuleCollider>("capsule", {0, 0});
    capsule.SetRadius(0.5f);
    capsule.SetHeight(4);
    // The negative scale mirrors the capsule but must not give it a negative size.
    capsule.Object().SetLocalScale({2, -1, 1});
    struct {
        int axis;
        // Along x the length is 4 * 2 and the width 1 * 1; along y they are 4 * 1 and 1 * 2. In
        // depth the larger of the two plane scales sets the width.
        Vec3 size;
    } const cases[] = {{0, {8, 1, 1}}, {1, {2, 4, 2}}, {2, {2, 2, 4}}};
    for (const auto& [axis, size] : cases) {
        capsule.SetAxis(axis);
        EXPECT_TRUE(capsule.Bounds().Size() == size) << axis;
    }
    // The axis is still 2 from the last case. A rounded end would leave this point out, so the
    // full width has to hold almost to the end of the depth.
    EXPECT_TRUE(capsule.Contains({0.9f, 0, 1.9f}));
    EXPECT_FALSE(capsule.Contains({1.1f, 0}));
    // The bounds reach 1.4 when grown, though the capsule itself ends at 1.
    EXPECT_TRUE(capsule.Bounds().Grown(0.4f).Contains({1.1f, 0}));
    EXPECT_TRUE(capsule.ClosestPoint({5, 0, 1}) == Vec3(1, 0, 1));
    EXPECT_TRUE(capsule.ClosestPoint({0.5f, 0.2f}) == Vec3(0.5f, 0.2f));
}

// ---- Shapes

// Whatever their form: a cast shape touches what it hits, and passes by what it misses.
TEST(Shapes, StopWhereTheyTouch) {
    // A fixed seed, so a failing round can be repeated by its index.
    Rng chance(5);
    const auto someShape = [&] {
        const Vec3 center(chance.Float(-3, 3), chance.Float(-3, 3));
        const Vec3 half(chance.Float(0, 2), chance.Float(0, 2), 1);
        const float quarterTurns = float(90 * chance.IntBelow(0, 4));
        // Exact quarter turns are frequent on purpose, since parallel edges are a special case
        // that random angles hardly ever give.
        const float angle = chance.Chance(0.3f) ? quarterTurns : chance.Float(0, 360);
        Shape shape = Shape::Box(center, half, angle);
        if (chance.Chance(0.5f)) shape.radius = chance.Float(0, 1);
        return shape;
    };
    for (int i = 0; i < 5000; i++) {
        const Shape target = someShape();
        Shape shape = someShape();
        const Vec2 start = shape.center, way = Rotated({1, 0}, chance.Float(0, 360));
        const auto impact = Cast(shape, way, 6, target);
        // Walks the path up to the impact, or all 6 units after a miss; no overlap deeper than the
        // tolerance may show up on the way.
        for (float distance = 0; distance < (impact ? impact->distance : 6); distance += 0.05f) {
            shape.center = start + way * distance;
            ASSERT_GT(GapBetween(shape, target).distance, -0.002f) << i << " at " << distance;
        }
        // Shapes that overlap from the start have no place of first touch to compare.
        if (!impact || impact->fromInside) continue;
        shape.center = start + way * impact->distance;
        ASSERT_NEAR(GapBetween(shape, target).distance, 0, 0.002f) << i;
    }
}

TEST(Shapes, CapsulesOnOneLineAreAsFarApartAsTheirEnds) {
    for (const Vec2 way : {Vec2{1, 0}, Vec2{0, 1}, Vec2{0.6f, 0.8f}}) {
        // The near ends are at 5 - 0.5 and 1 + 0.5, which leaves 3. The normal points from the
        // second shape to the first.
        const Gap gap =
            GapBetween(Shape::Capsule(way * 5, way * 7, 0.5f), Shape::Capsule({}, way, 0.5f));
        EXPECT_NEAR(gap.distance, 3, 1e-4f);
        EXPECT_NEAR(Dot(gap.normal, way), 1, 1e-4f);
    }
}
