/*
 * Plays out what sets the forest enemies apart: charges that can be dodged or blocked, a burst
 * among their own, healing, flight and return, and roots. Enemies that only serve as targets are
 * called up idle, so their points change through the tested enemy alone. Distances and waits are
 * chosen to separate a right choice from a merely near one.
 */
#include "enemies/testing/enemy_stage.h"
#include "game/testing/walls.h"

namespace {

struct ForestEnemies : EnemyTest {
    static int PointsOf(const Enemy& enemy) { return enemy.ShieldValue() + enemy.StructValue(); }

    // Lets the enemy work for a second before its tree is paused, then puts it back, as it may
    // have walked off in that time.
    Enemy& CallUpIdle(uint32_t id, engine::Vec2 place) {
        Enemy& enemy = CallUp(id, place);
        Run(1);
        enemy.PauseMyBt();
        enemy.AssignNewPosition(place);
        return enemy;
    }
};

TEST_F(ForestEnemies, AStepAsideEscapesThePrunersCharge) {
    Enemy& pruner = CallUp(k_pruner, {3.5f, 0});
    const int before = PlayersPoints();
    ASSERT_TRUE(RunUntil([&] { return pruner.AbilityAt(0)->IsWorking(); }, 3));
    Run(0.3);
    // Ability 0 comes before the charge, ability 1 is the charge itself. By this moment its
    // direction has to be settled: the pruner runs on past x = 0 and misses.
    player.AssignNewPosition({0, 1.5f});

    ASSERT_TRUE(RunUntil([&] { return pruner.AbilityAt(1)->IsWorking(); }, 1));
    Run(0.9);
    EXPECT_LT(pruner.Position().x, 0);
    EXPECT_EQ(PlayersPoints(), before);
}

TEST_F(ForestEnemies, NobodyChargesIntoALowBlock) {
    static constexpr uint32_t k_gatekeepersDog = 3222;
    AddWall({2, -0.3f}, {1, 1}); // they could look over that
    for (const uint32_t id : {k_pruner, k_bigOne, k_gatekeepersDog}) {
        const Enemy& enemy = CallUp(id, {3.5f, 0});
        EXPECT_FALSE(RunUntil([&] { return enemy.AbilityAt(0)->IsWorking(); }, 4)) << id;
        level->EnemyPool().DespawnAll();
    }
}

TEST_F(ForestEnemies, ACompostThatIsShotBurstsAmongItsOwn) {
    const Enemy& near = CallUpIdle(k_sprinkler, {41.5f, 0});
    const Enemy& far = CallUpIdle(k_sprinkler, {44, 0});
    Hit(CallUpIdle(k_compost, {40, 0}), 99);
    Run(1.5);
    // Both are of one kind and began with equal points, so the difference is what the burst took
    // from the nearer one, while the other, 4 units off, must have lost nothing.
    EXPECT_EQ(PointsOf(far) - PointsOf(near), 2 * 22);
}

// The patient is the farthest of the three from the nurse, 8 units against 4 and 6, so going to
// the nearest would fail. It falls from 54 points to 14; the first heal brings 30 and makes 44,
// the second only the 10 that are left to 54.
TEST_F(ForestEnemies, TheNurseGoesToTheWeakestAndChargesAfterHealing) {
    Enemy& patient = CallUpIdle(k_sprinkler, {40, 0});
    CallUpIdle(k_sprinkler, {52, 0});
    Hit(CallUpIdle(k_compost, {54, 0}), 35); // is beyond help
    Hit(patient, 40);

    const Enemy& nurse = CallUp(k_nightNurse, {48, 0});
    ASSERT_TRUE(RunUntil([&] { return PointsOf(patient) > 14; }, 8));
    EXPECT_EQ(PointsOf(patient), 44);
    EXPECT_TRUE(RunUntil([&] { return nurse.AbilityAt(1)->IsWorking(); }, 2));
    EXPECT_TRUE(RunUntil([&] { return PointsOf(patient) == 54; }, 10));
}

TEST_F(ForestEnemies, AnAlarmedNurseSeesToHerPatientsAllTheSame) {
    Enemy& patient = CallUpIdle(k_sprinkler, {52, 0});
    Hit(patient, 40);

    Enemy& nurse = CallUp(k_nightNurse, {48, 0});
    nurse.TriggerByOutside();
    EXPECT_TRUE(RunUntil([&] { return PointsOf(patient) > 14; }, 6));
}

TEST_F(ForestEnemies, TheNurseKeepsOutOfThePlayersReach) {
    const Enemy& nurse = CallUp(k_nightNurse, {5.5f, 0});
    Run(2);
    EXPECT_NEAR(nurse.Position().x, 5.5, 0.1);
    player.AssignNewPosition({3, 0});
    // The player's step to x = 3 cuts the distance from 5.5 to 2.5, which makes her retreat;
    // before it she stays where she is.
    EXPECT_TRUE(RunUntil([&] { return nurse.Position().x > 7; }, 2));
}

TEST_F(ForestEnemies, TheLittleOneRunsAwayAndComesBackBig) {
    player.MakeMeInvincible();
    Enemy& big = CallUp(k_bigOne, {6, 0});
    const int shield = big.ShieldValue();
    Run(1);
    Hit(big, 999, TypeOfDmgOrHeal::OnlyShield);
    ASSERT_TRUE(RunUntil([&] { return big.CheckSpecificStateByIndex(3); }, 4));
    const float distance = big.Position().x;

    ASSERT_TRUE(RunUntil([&] { return big.AbilityAt(2)->IsWorking(); }, 6));
    EXPECT_GT(std::hypot(big.Position().x, big.Position().y), distance);
    ASSERT_TRUE(RunUntil([&] { return big.AbilityAt(0)->IsWorking(); }, 15));
    // It returns with four fifths of its shield. Multiplying first matters with whole numbers, as
    // 4 / 5 alone would be 0.
    EXPECT_EQ(big.ShieldValue(), shield * 4 / 5);
}

TEST_F(ForestEnemies, TheStumpsRootsComeUpWhereThePlayerStood) {
    Enemy& stump = CallUp(k_stump, {4, 0});
    // In the first round the player stays and takes the hit of 14; in the second he steps 2 units
    // aside after 0.9 seconds, when the place of the roots is already chosen.
    for (const float step : {0, 2}) {
        ASSERT_TRUE(RunUntil([&] { return stump.AbilityAt(2)->IsWorking(); }, 12));
        const int before = PlayersPoints();
        Run(0.9);
        player.AssignNewPosition({0, step});
        Run(0.8);
        EXPECT_EQ(before - PlayersPoints(), step > 0 ? 0 : Felt(14));
        player.AssignNewPosition({});
        // Old roots must not reach the player in the next round.
        level->EnemyProjectilePool().DespawnAll();
    }
}

TEST_F(ForestEnemies, TheStumpMendsItselfOnlyBelowHalfOfItsPoints) {
    Enemy& stump = CallUp(k_stump, {40, 0});
    Hit(stump, 999, TypeOfDmgOrHeal::OnlyShield);
    Run(4);
    // Still being ready after 4 seconds shows that the loss of the shield alone doesn't set it
    // off.
    EXPECT_EQ(stump.AbilityAt(1)->AbState(), BehavAbility::StateOfAb::Ready);

    Hit(stump, 100, TypeOfDmgOrHeal::OnlyStruct);
    EXPECT_TRUE(RunUntil([&] { return stump.StructValue() > 50; }, 4));
}

} // namespace
