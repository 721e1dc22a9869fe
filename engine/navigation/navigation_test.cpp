/*
 * Plays agents through whole frames of a headless scene and checks where they end up and how far
 * they still have to go. The fixture builds one room from boxes and puts one agent 5 to the left
 * of its middle; tests add further rooms, agents and bodies. Expected numbers follow from the
 * boxes and the wall distance of 0.5, which ends the ground at 90.5 and 109.5 and keeps agents 1.5
 * from the middle of the wall. Nothing moves until frames are run, except by Warp, SetPosition or
 * a slide.
 */
#include "engine/navigation/navigation.h"

#include "engine/base/log.h"
#include "engine/collision/body.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"
#include "engine/templates.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// These match the default layer masks of NavRoom, which the tests leave as they are.
constexpr int k_obstacle = 11, k_floor = 18, k_cliff = 22;

// A room of 20 x 20 with a wall in the middle that leaves ways around both ends, and a cliff along
// its right side. It stands away from the origin.
struct NavigationTest : testing::Test {
    HeadlessScene scene;
    // The order of these members matters: the scene must exist before objects are made in it.
    SceneObject& room = MakeRoom({100, 200});
    NavAgent& agent = Put({95, 200});

    static SceneObject& MakeRoom(Vec3 place) {
        auto& model = SceneObject::CreateTemplate("Room");
        model.Add<NavRoom>();
        AddBox(model, k_floor, {0, 0, 0.5f}, {20, 20, 2});
        // It spans -19 to -13, while the large floor ends at -10. The gap of 3 cuts it off.
        AddBox(model, k_floor, {0, -16, 0.5f}, {8, 6, 2}); // an island
        AddBox(model, k_obstacle, {0, 0, 0}, {2, 12, 4});
        AddBox(model, k_obstacle, {-5, 5, 20}, {9, 9, 4}); // out of play
        AddBox(model, k_cliff, {8, 0, 0}, {4, 20, 4});
        auto& room = Instantiate(model);
        room.SetPosition(place); // rooms are placed after they were made
        return room;
    }
    static void AddBox(SceneObject& room, int layer, Vec3 place, Vec3 size) {
        // Boxes become children in the order of the calls. A later test relies on the wall being
        // the third.
        auto& object = SceneObject::Create("Box", &room);
        object.SetLocalPosition(place);
        object.SetLayer(layer);
        object.Add<BoxCollider>().SetSize(size);
    }
    static NavAgent& Put(Vec3 place) {
        auto& object = SceneObject::Create("Agent");
        // Placed before the agent is added, so that it finds its ground here and not at the
        // origin.
        object.SetPosition(place);
        auto& agent = object.Add<NavAgent>();
        agent.SetSpeed(4);
        return agent;
    }
    Vec3 Place() const { return agent.Object().Position(); }
};

} // namespace

TEST_F(NavigationTest, AgentsWalkAroundWallsAtTheirSpeedAndRestCloseEnough) {
    agent.SetStoppingDistance(1);
    ASSERT_TRUE(agent.SetDestination({104, 200}));
    scene.Frames(1);
    const float way = agent.RemainingDistance();
    // Around the corners at 98.5 and 101.5, both 6.5 aside, it is about 7.4 + 3 + 7 = 17.4.
    EXPECT_GT(way, 15); // straight it would be 9
    EXPECT_LT(way, 18);
    scene.Run(1);
    EXPECT_NEAR(agent.RemainingDistance(), way - 4, 0.1f);
    float farthest = 0;
    for (int i = 0; i < 300; i++) {
        scene.Frames(1);
        farthest = std::max(farthest, std::abs(Place().y - 200));
        // Beside the wall, which ends 6 from the middle, the wall distance keeps it at 6.5.
        if (std::abs(Place().x - 100) < 1) EXPECT_GT(std::abs(Place().y - 200), 6.4f);
    }
    EXPECT_LT(farthest, 7);
    EXPECT_LT(agent.RemainingDistance(), 1);
    // It rests 0.01 inside its stopping distance, thus at about 0.99.
    EXPECT_NEAR(Distance(Place().XY(), {104, 200}), 1, 0.05f);
}

TEST_F(NavigationTest, StoppingKeepsTheDestination) {
    agent.SetDestination({92, 208});
    scene.Run(0.5);
    const Vec3 here = Place();
    EXPECT_TRUE(agent.Stop());
    scene.Run(0.5);
    EXPECT_TRUE(Place() == here);
    // The way is about 8.5 long and half a second covers 2, so plenty is left.
    EXPECT_GT(agent.RemainingDistance(), 1);
    agent.Resume();
    scene.Run(3);
    EXPECT_TRUE(Place() == Vec3(92, 208));
    // Exactly 0, because the last corner stays in the way after arrival.
    EXPECT_EQ(agent.RemainingDistance(), 0);
    agent.SetDestination({92, 204});
    // No frame has run since: asking for the distance finds the new way by itself.
    EXPECT_NEAR(agent.RemainingDistance(), 4, 1e-3f);
}

TEST_F(NavigationTest, CliffsAreForThoseWhoMayEnterThem) {
    agent.Warp({104, 200});
    // Added after the agent was enabled, so the agent does not know this Body. Each push counts as
    // a foreign placement and is brought back to the nearest ground.
    auto& body = agent.Object().Add<Body>();
    body.SetVelocity({5, 0}); // something pushes
    scene.Run(1);
    // Unhindered it would reach 109 in this second; the cliff begins at 106.
    EXPECT_NEAR(Place().x, 106, 0.3f); // stays at the edge
    agent.SetMayEnter("Cliff", true);
    scene.Run(0.5);
    EXPECT_GT(Place().x, 107.5f);
    EXPECT_TRUE(agent.MayEnter("Cliff"));

    body.SetVelocity({});
    agent.Warp({107, 200});
    agent.SetMayEnter("Cliff", false);
    scene.Frames(1);
    EXPECT_NEAR(Place().x, 106, 0.3f);
    // 109 is 3 away from the walkable ground, more than k_reach, so there is no nearest point to
    // lead to.
    EXPECT_TRUE(agent.PathTo({109, 200}).empty());
}

TEST_F(NavigationTest, APlaceWrittenByCodeIsWhereItGoesOnFrom) {
    agent.SetDestination({95, 191});
    scene.Frames(1);
    agent.Object().SetPosition({99.5f, 203, 0}); // inside the wall, near its left side
    scene.Frames(1);
    // The ground to the left begins at 98.5, 1 away; the one to the right is 2 away and would be
    // wrong.
    EXPECT_LT(Place().x, 98.6f);
    scene.Run(6);
    EXPECT_TRUE(Place() == Vec3(95, 191));

    agent.SetEnabled(false); // then it writes nothing
    agent.Object().SetPosition({100, 200, 3});
    scene.Frames(2);
    EXPECT_TRUE(Place() == Vec3(100, 200, 3));
}

TEST_F(NavigationTest, PathsBeginAtTheAgentAndAreWholeOrAbsent) {
    const auto path = agent.PathTo({104, 201});
    ASSERT_GE(path.size(), 4u); // it leads around two corners
    EXPECT_TRUE(path.front() == Vec3(95, 200));
    EXPECT_TRUE(path.back() == Vec3(104, 201));
    // Two points mean a straight line. The target lies within the box that is out of play, so this
    // also shows that the box is ignored.
    EXPECT_EQ(agent.PathTo({95, 206}).size(), 2u);

    MakeRoom({200, 200});
    // Outside, next door, on the island.
    for (Vec3 nowhere : {Vec3(100, 215), Vec3(195, 200), Vec3(100, 184)}) {
        EXPECT_TRUE(agent.PathTo(nowhere).empty());
        // The destination is accepted all the same. Without a way the agent just stays where it
        // is.
        agent.SetDestination(nowhere);
        scene.Frames(2);
    }
    EXPECT_EQ(agent.RemainingDistance(), std::numeric_limits<float>::infinity());
    EXPECT_TRUE(Place() == Vec3(95, 200));
}

TEST_F(NavigationTest, OffTheGroundNothingWorks) {
    NavAgent& lost = Put({50, 50});
    const auto expectNothing = [&](const char* when) {
        EXPECT_FALSE(lost.IsOnMesh()) << when;
        EXPECT_FALSE(lost.SetDestination({95, 200})) << when;
        EXPECT_FALSE(lost.Stop()) << when;
        EXPECT_TRUE(lost.PathTo({95, 200}).empty()) << when;
    };
    expectNothing("outside");
    scene.Frames(1);
    EXPECT_TRUE(lost.Object().Position() == Vec3(50, 50));
    // The ground begins at 90.5: 3.3 away is beyond k_reach, 2.3 in the next line is within it.
    EXPECT_FALSE(lost.Warp({87.2f, 200}));
    EXPECT_TRUE(lost.Warp({88.2f, 200}));
    EXPECT_TRUE(lost.IsOnMesh());
    EXPECT_GT(lost.Object().Position().x, 90.3f);

    lost.SetEnabled(false);
    expectNothing("disabled");
    lost.SetEnabled(true);
    room.SetActive(false);
    expectNothing("without its room");
}

TEST_F(NavigationTest, GroundWithoutSizeCarriesNobodyAndHarmsNobody) {
    auto& model = SceneObject::CreateTemplate("Room");
    model.Add<NavRoom>();
    // The first gives an outline of one corner, the second one of two. Neither has a surface to
    // stand on.
    AddBox(model, k_floor, {0, 0, 0}, {0, 0, 2});
    AddBox(model, k_floor, {0, 0, 0}, {5, 0, 2});
    Instantiate(model);
    EXPECT_FALSE(Put({0, 0}).IsOnMesh());
    // The template grows, so only the second instance has real ground. The search must pass over
    // the first room, which stands in the same place.
    AddBox(model, k_floor, {0, 0, 0}, {9, 9, 2});
    Instantiate(model);
    EXPECT_TRUE(Put({0, 0}).IsOnMesh());
    EXPECT_EQ(Log::ErrorCount(), 0);
}

TEST_F(NavigationTest, WhereAWallFellOneWalksUntilTheRoomBeginsAnew) {
    Pool& rooms = Pool::Create("Rooms");
    SceneObject& first = rooms.Spawn(room, {300, 200});
    NavAgent& walker = Put({295, 200});
    walker.SetDestination({304, 200});
    scene.Frames(1);
    EXPECT_GT(walker.RemainingDistance(), 15);

    // The third box is the wall. Its object stays; only the ground changes.
    NavRoom::TakeAway(*first.Children()[2]);
    // The walker's next step starts the build on another thread, and the mesh is exchanged once
    // that is done.
    scene.Frames(3);
    EXPECT_LT(walker.RemainingDistance(), 9);
    scene.Run(1.2);
    const Vec3 place = walker.Object().Position();
    EXPECT_LT(Distance(place, {300, 200}), 1); // in the middle of where it stood

    rooms.Despawn(first);
    // The pool hands out the same object again, so the room has to return to its whole mesh by
    // itself.
    EXPECT_EQ(&rooms.Spawn(room, {300, 200}), &first);
    scene.Frames(1);
    EXPECT_GT(Distance(walker.Object().Position(), place), 0.5f);
    // Put out of the wall to the left, it has to go around again. From the right side only about
    // 2.5 would be left.
    EXPECT_GT(walker.RemainingDistance(), 10);
}

TEST_F(NavigationTest, WalkersKeepApart) {
    std::vector<NavAgent*> crowd;
    // They start 0.1 apart, deep within each other. The place they are sent to is where the agent
    // of the fixture stands.
    for (int i = 0; i < 6; i++) crowd.push_back(&Put({91 + 0.1f * float(i), 191}));
    for (NavAgent* walker : crowd) walker->SetStoppingDistance(1.5f);
    for (int frame = 0; frame < 300; frame++) {
        for (NavAgent* walker : crowd) walker->SetDestination({95, 200});
        scene.Frames(1);
    }
    for (NavAgent* a : crowd)
        for (NavAgent* b : crowd)
            if (a != b) EXPECT_GT(Distance(a->Object().Position(), b->Object().Position()), 0.7f);
}

TEST_F(NavigationTest, AgentsFlowAroundEachOther) {
    struct Walker {
        Vec2 from, to;
    };
    const Walker passer{{95, 192}, {95, 208}};
    // One who stands in the way; two with a gap of 1.3 between them, too narrow to pass; one who
    // comes head-on; and one who starts in the very same place.
    const std::vector<Walker> crowds[] = {
        {passer, {{95, 200}, {95, 200}}},
        {passer, {{94.3f, 200}, {94.3f, 200}}, {{95.6f, 200}, {95.6f, 200}}},
        {passer, {passer.to, passer.from}},
        {passer, {passer.from, {93, 208}}},
    };
    // It stands at {95, 200}, in the middle of the passer's way.
    agent.SetEnabled(false);
    for (const auto& crowd : crowds) {
        std::vector<NavAgent*> agents;
        for (const Walker& walker : crowd) {
            agents.push_back(&Put(walker.from));
            agents.back()->SetDestination(walker.to);
        }
        // Gives the pair that starts in one place time to part before distances are checked.
        scene.Run(0.5);
        for (int frame = 0; frame < 270; frame++) {
            scene.Frames(1);
            ASSERT_GT(Distance(agents[0]->Object().Position(), agents[1]->Object().Position()),
                      0.8f);
        }
        for (size_t i = 0; i < crowd.size(); i++) {
            EXPECT_LT(Distance(agents[i]->Object().Position().XY(), crowd[i].to), 0.05f)
                << "crowd " << &crowd - crowds;
            // Takes them out of the crowd, so that the next ones meet only each other.
            agents[i]->SetEnabled(false);
        }
    }
}

TEST_F(NavigationTest, ASwarmSurroundsWhomItChases) {
    agent.SetEnabled(false);
    std::vector<NavAgent*> swarm;
    for (int i = 0; i < 20; i++) {
        // A grid of five by four, 1 apart. With radii of 0.35 nobody overlaps at the start.
        swarm.push_back(&Put({92.0f + float(i % 5), 191.0f + float(i / 5)}));
        swarm.back()->SetRadius(0.35f);
        swarm.back()->SetStoppingDistance(3);
        swarm.back()->SetDestination({94.7f, 204});
    }
    scene.Run(15);
    // Fails if those who arrive first shut out the rest, so the late ones have to find their way
    // around them.
    for (NavAgent* one : swarm) EXPECT_LT(one->RemainingDistance(), 3);
}

TEST_F(NavigationTest, NoPushCarriesAnAgentOverAnEdge) {
    // At 30 frames a second these are steps of 0.67, 1.33 and 3. The last one leads from 101.5 to
    // 98.5, right across the wall, where the nearest ground would be on the wrong side.
    for (const float speed : {20.0f, 40.0f, 90.0f}) {
        auto& pushed = Put({105, 200});
        pushed.Object().Add<Body>().SetVelocity({-speed, 0});
        // The agent looks for its Body when it is enabled, so it has to be enabled again to slide
        // with the pushes.
        pushed.SetEnabled(false);
        pushed.SetEnabled(true);
        ASSERT_TRUE(pushed.IsOnMesh());
        for (int frame = 0; frame < 30; frame++) scene.world.Frame(1 / 30.0f);
        EXPECT_NEAR(pushed.Object().Position().x, 101.6f, 0.3f) << speed;
    }
}
