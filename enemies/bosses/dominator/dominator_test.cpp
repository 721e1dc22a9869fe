/*
 * Plays fights against the boss in its room and checks their visible results: drones that keep
 * their damage, a gauge charged at landing, an interrupted take-off, flames that follow their
 * marks and a stare that ends at home. The helpers wait for an ability to begin or end, so a test
 * fails if the boss does not get to it within the limit.
 */
#include "enemies/bosses/dominator/dominator.h"

#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/bosses/testing/fight_with.h"
#include "projectiles/basic_projectile.h"

#include <gtest/gtest.h>
#include <set>

namespace {

// It has 400 shield, 2800 structure and a gauge of 140.
struct DominatorTest : FightWith<Dominator, 3303> {
    // These are the indexes given to AbilityAt, counted on from 2, so Lines is 7; they must keep
    // to the order of the boss's abilities.
    enum Ability { Stare = 2, Patrol, Guards, FlyUp, Land, Lines };

    bool Begins(Ability ability) {
        return RunUntil([&] { return boss.AbilityAt(ability)->IsWorking(); }, 25);
    }
    bool Ends(Ability ability) {
        return RunUntil([&] { return !boss.AbilityAt(ability)->IsWorking(); }, 10);
    }
    std::vector<DominatorUAV*> NextDrones(Ability summon) {
        EXPECT_TRUE(Begins(summon) && Ends(summon));
        return Enemies<DominatorUAV>();
    }
    static long Working(const std::vector<DominatorUAV*>& drones) {
        return std::ranges::count_if(drones, &DominatorUAV::CanWorking);
    }
    // Taking 700 of 2800 structure leaves a rate of about 0.78 even with the full shield counted
    // in, which is below the first mark of 0.8.
    void DriveIntoTheAir() { boss.Hurt({}, {.type = TypeOfDmgOrHeal::OnlyStruct, .damage = 700}); }
    float Height() const { return boss.Position().y - room.BossSpawnTrans->Position().y; }
};

TEST_F(DominatorTest, ItRemembersBrokenDronesUntilFourOfThemHaveFelledIt) {
    auto drones = NextDrones(Patrol);
    ASSERT_EQ(drones.size(), 4u);
    Hit(*drones[0], 999);
    // The second hit finds the drone already broken and must not count: one quarter of 140 is 35.
    Hit(*drones[0], 999);
    EXPECT_TRUE(drones[0]->IsAlive() && !CanBeHit(*drones[0]));
    EXPECT_EQ(boss.CurHitDownV, 35);

    drones = NextDrones(Patrol);
    EXPECT_EQ(Working(drones), 3);
    EXPECT_TRUE(RunUntil([&] { return std::ranges::count_if(drones, &Enemy::IsDead) == 3; }, 9))
        << "in their second life they find the far side, too";

    // Three working drones add 35 each to the 35 from before and so fill the gauge of 140; the
    // broken one adds nothing.
    for (DominatorUAV* drone : NextDrones(Patrol)) Hit(*drone, 999);
    ASSERT_TRUE(boss.IsShutDown());
    Run(1);
    EXPECT_TRUE(Enemies<DominatorUAV>().empty());
    const int structure = boss.StructValue();
    boss.Hurt({}, {.type = TypeOfDmgOrHeal::OnlyStruct, .damage = 100});
    EXPECT_EQ(structure - boss.StructValue(), 150);

    drones = NextDrones(Patrol);
    // Getting up has restored the stored points, so the drone broken earlier works again.
    EXPECT_EQ(Working(drones), 4);
    Hit(*drones[0], 999);
    Hit(boss, 9999);
    Run(1);
    EXPECT_TRUE(Enemies<DominatorUAV>().empty());
}

TEST_F(DominatorTest, DronesLostInTheAirArePaidForAtTheLanding) {
    DriveIntoTheAir();
    const auto drones = NextDrones(Guards);
    EXPECT_FALSE(CanBeHit(boss));
    std::set<std::pair<bool, bool>> quarters;
    for (const DominatorUAV* drone : drones) {
        const engine::Vec3 place = drone->Position() - room.Object().Position();
        // Each place is reduced to a side and a half of the room, so four different pairs mean
        // that every quarter is held.
        quarters.emplace(place.x < 0, place.y < -0.8f);
    }
    EXPECT_EQ(quarters.size(), 4u);

    Hit(*drones[0], 999);
    Hit(*drones[1], 999);
    // Nothing is charged in the air; the landing then adds two quarters of 140, which is 70.
    EXPECT_EQ(boss.CurHitDownV, 0);
    ASSERT_TRUE(RunUntil([&] { return boss.CheckSpecificStateByIndex(1); }, 15));
    EXPECT_EQ(boss.CurHitDownV, 70);
    EXPECT_TRUE(CanBeHit(boss));
    EXPECT_NEAR(Height(), 0, 0.01);
}

TEST_F(DominatorTest, FelledInItsTakeOffItStaysInReachAndTriesAgain) {
    DriveIntoTheAir();
    ASSERT_TRUE(RunUntil([&] { return Height() > 1; }, 5));
    // Far more than the gauge holds, so the boss falls in the middle of its take-off and is
    // brought back to the ground within the next second.
    boss.IncreaseHitDownValue(999);
    Run(1);
    EXPECT_TRUE(CanBeHit(boss));
    EXPECT_NEAR(Height(), 0, 0.01);
    // The interrupted take-off left its request standing, so the boss tries again until it reaches
    // state 2, ON_AIR.
    EXPECT_TRUE(RunUntil([&] { return boss.CheckSpecificStateByIndex(2); }, 9));
}

TEST_F(DominatorTest, ItsLinesBurnWhereTheyWereMarked) {
    const auto placesOf = [&](const char* name) {
        // Places are kept in whole tenths, so that tiny differences between floats do not make
        // equal places unequal.
        std::set<std::pair<int, int>> places;
        for (const auto* shot : Shots<BasicProjectile>())
            if (const engine::Vec3 at = shot->Object().Position() * 10;
                shot->Object().Name().starts_with(name))
                places.emplace(engine::RoundToInt(at.x), engine::RoundToInt(at.y));
        return places;
    };
    DriveIntoTheAir();
    ASSERT_TRUE(Begins(Lines));
    // The marks have to be taken while no flames burn yet, to be compared with the flames that
    // follow.
    Run(0.9);
    const auto marked = placesOf("Dash");
    EXPECT_GT(marked.size(), 20u);
    EXPECT_TRUE(placesOf("Flames").empty());
    Run(1.1);
    EXPECT_EQ(placesOf("Flames"), marked);
}

TEST_F(DominatorTest, BesideItsRailNobodyIsSafe) {
    const engine::Vec3 middle = room.Object().Position();
    player.DespawnAllBuff(); // one made it invincible
    for (const float side : {-1.0f, 1.0f}) {
        EXPECT_FALSE(room.IsRoomPosAvailable(middle + engine::Vec3(side * 11, 4.5f), 0.3f));

        bool isHit = false;
        // The connection ends with each pass of the loop, so it never outlives the flag it writes
        // to.
        const engine::ScopedConnection feeling =
            Player::OnTookDamage.Connect([&](int) { isHit = true; });
        player.RecoverToBestState(true);
        player.AssignNewPosition(middle + engine::Vec3(side * 9.1f, 4));
        EXPECT_TRUE(RunUntil([&] { return isHit; }, 30));
    }
}

TEST_F(DominatorTest, ItsStarePassesOverThePlayerAndComesBack) {
    const engine::Vec3 home = room.BossSpawnTrans->Position();
    player.AssignNewPosition(home + engine::Vec3(-4, -6));
    ASSERT_TRUE(Begins(Stare));
    // The player stands 4 to the left of home, so passing 8 shows that the boss goes well beyond
    // the player.
    EXPECT_TRUE(RunUntil([&] { return boss.Position().x < home.x - 8; }, 4));
    ASSERT_TRUE(Ends(Stare));
    EXPECT_EQ(boss.Position(), home);
}

} // namespace
