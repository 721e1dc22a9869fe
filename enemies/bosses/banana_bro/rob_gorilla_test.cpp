/*
 * Tests the gorilla with its behaviour tree paused, so that the tests themselves start its
 * abilities. They check the choice of the next stage, where thrown rocks come to rest and how they
 * go when the boss dies, how many stones a swing and a swoop knock out of a rock, and that the
 * dust of the spin fades.
 */
#include "enemies/bosses/banana_bro/rob_gorilla.h"

#include "enemies/abilities/behav_ability.h"
#include "enemies/bosses/banana_bro/gorilla_rock.h"
#include "enemies/bosses/testing/fight_with.h"
#include "engine/drawing/particle_emitter.h"
#include "projectiles/basic_projectile.h"

#include <gtest/gtest.h>

namespace {

using Stage = BasicBoss::StageOfBoss;

struct BananaBroTest : FightWith<RobGorilla, 3101> {
    // These are indices for AbilityAt, counted from 1 for Swings to 5 for Spin.
    enum Ability { Swings = 1, Swoop, Throw, Roar, Spin };

    BananaBroTest() { boss.PauseMyBt(); }

    std::vector<RobGorillaMRock*> Rocks() { return AllIn<RobGorillaMRock>(level.GizmosPool()); }

    RobGorillaMRock& LayRock(engine::Vec3 place) {
        const auto& source = Template("Bosses/BananaBro/Shots/Rock");
        auto& rock = *level.GizmosPool().Spawn(source, place).Find<RobGorillaMRock>();
        rock.InitGizOnGetRelatedObj(boss);
        // Touching a wall ends the flight at once, so the rock is ready without waiting for its
        // tween. The owner has to be set before this, or the rock would crumble.
        rock.OnTriggerEnter(*room.Object().Child("Walls")->FindBelow<engine::Collider>());
        return rock;
    }

    std::vector<BasicProjectile*> Stones() {
        auto stones = Shots<BasicProjectile>();
        // The gorilla's blows may be among the shots too; only the name tells the stones apart.
        std::erase_if(stones, [](auto* shot) { return shot->Object().Name() != "Stone"; });
        return stones;
    }
};

TEST_F(BananaBroTest, TimeThrowsAndRocksDecideItsNextStage) {
    using enum BasicBoss::StageOfBoss;
    // The order of the rows matters, as they share one boss. The last two both stay in stage 3, so
    // the 0.6 seconds add to the 7.5 before them, and only together do they reach the time limit.
    const struct {
        Stage from;
        int rocks, throws;
        double seconds;
        Stage to;
    } cases[] = {
        {Stage01, 0, 0, 5.9, Stage01}, {Stage02, 9, 1, 0, Stage02},
        {Stage02, 9, 3, 0, Stage03},   {Stage01, 25, 0, 10.1, Stage02},
        {Stage02, 8, 3, 0, Stage01},   {Stage01, 26, 0, 10.1, Stage03},
        {Stage03, 3, 0, 0.1, Stage02}, {Stage03, 4, 0, 7.5, Stage03},
        {Stage03, 4, 0, 0.6, Stage01},
    };
    for (const auto& [from, rocks, throws, seconds, to] : cases) {
        SCOPED_TRACE(fmt::format("stage {} with {} rocks", int(from), rocks));
        // Rocks of the previous row would count in this one.
        level.GizmosPool().DespawnAll();
        for (int i = 0; i < rocks; i++)
            boss.OnGetNewReadyMRock(LayRock(boss.Position())); // twice is once
        boss.ChanceToEnterAssignedStage(from, 1);
        boss.StartToTimeBossStage();
        for (int i = 0; i < throws; i++) boss.CheckThrowStoneTimes();
        Run(seconds);

        boss.DecideWhichStage();
        EXPECT_EQ(boss.BossStage, to);
    }
}

TEST_F(BananaBroTest, ThrownRocksComeToRestInTheRoomAndGoWithIt) {
    boss.PlaceMeAtAPos(room.Object().Position() + engine::Vec3{12.5f, -5.5f});
    for (int throws = 1; throws <= 2; throws++) {
        boss.AbilityAt(Throw)->ReadyToExeAbility();
        Run(2.6);
        EXPECT_EQ(boss.ReadyRocks(), 5 * throws);
    }
    for (auto* rock : Rocks()) EXPECT_TRUE(room.IsOnRoomGround(rock->Object().Position()));

    boss.AbilityAt(Throw)->ReadyToExeAbility();
    // Ten rocks lie ready from two throws, and the third puts five more in the air.
    ASSERT_TRUE(RunUntil([&] { return Rocks().size() == 15; }, 2));
    Hit(boss, 100000);
    // Death crumbles the ten ready rocks at once. The five in flight are not listed yet and
    // crumble as they land.
    EXPECT_EQ(Rocks().size(), 5u) << "those that fly";
    Run(1.5);
    EXPECT_TRUE(Rocks().empty());
}

TEST_F(BananaBroTest, ASwingDrivesThreeStonesAheadAndASwoopScattersFive) {
    player.AssignNewPosition(boss.Position() + engine::Vec3{9, 0});
    LayRock(boss.Position() + engine::Vec3{4, 0});
    boss.AbilityAt(Swings)->ReadyToExeAbility();
    ASSERT_TRUE(RunUntil([&] { return !Stones().empty(); }, 1.3));
    EXPECT_EQ(Stones().size(), 3u);
    // Stones leave within 60 degrees of the swing to the right; the cosine of 60 is 0.5, and 0.49
    // leaves room for rounding.
    for (const auto* stone : Stones()) EXPECT_GE(stone->Object().Right().x, 0.49f);

    // Time for the swings to finish and their stones to go, so that they are not counted with
    // those of the swoop.
    Run(6);
    EXPECT_EQ(boss.ReadyRocks(), 0);
    player.AssignNewPosition(boss.Position() + engine::Vec3{-9, 0});
    LayRock(boss.Position() + engine::Vec3{-3, 0});
    boss.AbilityAt(Swoop)->ReadyToExeAbility();
    ASSERT_TRUE(RunUntil([&] { return !Stones().empty(); }, 1.3));
    Run(0.2);
    EXPECT_EQ(Stones().size(), 5u);
}

TEST_F(BananaBroTest, DustOfItsSpinSettlesAfterIt) {
    const engine::SceneObject& dust = *boss.Object().Child("Dust");
    boss.AbilityAt(Spin)->ReadyToExeAbility();
    ASSERT_TRUE(RunUntil([&] { return dust.Active(); }, 2));
    Run(0.3);
    // The spin is broken off, not played out. The dust must still have particles 0.3 seconds later
    // and be switched off by 0.7, so it fades instead of vanishing.
    boss.AbilityAt(Spin)->SuspendAbility();
    Run(0.3);
    EXPECT_TRUE(dust.Find<engine::ParticleEmitter>()->HasParticles());
    Run(0.4);
    EXPECT_FALSE(dust.Active());
}

} // namespace
