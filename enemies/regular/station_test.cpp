/*
 * Plays the station's enemies against a player on a stage and checks what their abilities do to
 * the player, to the room and to each other. Works is the common step: it runs the stage until a
 * given ability is at work, and the timed part of a test starts from there. Damage is read as the
 * difference in the player's points and compared through Felt.
 */
#include "enemies/testing/enemy_stage.h"
#include "game/testing/walls.h"

#include <gtest/gtest.h>

namespace {

constexpr uint32_t k_sweeper = 1301, k_inspector = 1302, k_cart = 1303, k_signal = 1304,
                   k_ironBall = 2301, k_fireDog = 2302;

struct StationEnemies : EnemyTest {
    // The number after the enemy is the ability's place in its list and not a time; the time limit
    // comes third.
    bool Works(const Enemy& enemy, int ability, double within = 6) {
        return RunUntil([&] { return enemy.AbilityAt(ability)->IsWorking(); }, within);
    }
};

TEST_F(StationEnemies, HitWhoStaysAndMissWhoStepsAsideInTime) {
    // The time to step aside is counted from the moment the first ability starts to work.
    const struct {
        uint32_t id;
        double stepAfter;
        int damage;
    } cases[] = {{k_sweeper, 0.6, 10}, {k_ironBall, 0.7, 22}, {k_inspector, 1.2, 11}};
    for (const auto [id, stepAfter, damage] : cases)
        for (const bool steps : {false, true}) {
            // Every round begins alike: no enemies, the player back at the origin with its points
            // restored, and only then are the points read.
            level->EnemyPool().DespawnAll();
            Run(3);
            player.AssignNewPosition({});
            player.RecoverToBestState(true);
            const int before = PlayersPoints();

            ASSERT_TRUE(Works(CallUp(id, {5.5f, 0}), 0)) << id;
            Run(stepAfter);
            if (steps) player.AssignNewPosition({0, 2});
            Run(1.2);
            EXPECT_EQ(before - PlayersPoints(), steps ? 0 : Felt(damage)) << id;
        }
}

TEST_F(StationEnemies, ASuitcaseWaitsForAFoot) {
    // Looks the pool up on each call, so it shows what lies there at that moment.
    const auto lying = [] { return engine::Pool::Find("EnermyPro")->Spawned(); };
    Enemy& cart = CallUp(k_cart, {4.5f, 0});
    ASSERT_TRUE(RunUntil([&] { return !lying().empty(); }, 4));
    // With the cart gone, only what it left behind can still hurt the player.
    engine::Despawn(cart.Object());
    const engine::Vec3 place = lying()[0]->Position();
    // Read before the wait, so damage done while nobody stands on the suitcase would also spoil
    // the sum below.
    const int before = PlayersPoints();
    Run(3);

    player.AssignNewPosition(place);
    Run(0.2);
    EXPECT_EQ(before - PlayersPoints(), Felt(15));
    EXPECT_TRUE(lying().empty());
}

TEST_F(StationEnemies, AGreenLampHurriesTheRoomForAWhile) {
    // Stands far from the lamp, to show that the whole room is hurried and not just those nearby.
    const Enemy& other = CallUp(k_sweeper, {50, 0});
    const float speed = other.CurMoveSpeed;
    ASSERT_TRUE(Works(CallUp(k_signal, {6, 0}), 0));
    Run(1.2);
    EXPECT_FLOAT_EQ(other.CurMoveSpeed, speed * 1.5f);
    Run(4);
    EXPECT_EQ(other.CurMoveSpeed, speed);
}

TEST_F(StationEnemies, WithoutItsShellTheBallPanicsAndRollsNoMore) {
    player.MakeMeInvincible();
    Enemy& ball = CallUp(k_ironBall, {4, 0});
    ASSERT_TRUE(Works(ball, 0));
    // Takes only the shield, so the ball loses its shell and stays alive to show its other
    // abilities.
    Hit(ball, 999, TypeOfDmgOrHeal::OnlyShield);
    EXPECT_TRUE(Works(ball, 1));
    EXPECT_TRUE(Works(ball, 3));
    EXPECT_FALSE(Works(ball, 0, 10));
    EXPECT_FALSE(ball.Object().Child("Body/Hull/Shell")->Active());
}

TEST_F(StationEnemies, TheBallDoesNotRollIntoALowBlock) {
    AddWall({2, -0.45f}, {1, 1}); // it could look over that
    // From the same distance, but without a wall, the ball does roll in the test before this one.
    EXPECT_FALSE(Works(CallUp(k_ironBall, {4, 0}), 0));
}

TEST_F(StationEnemies, TheDogSetsAlightAndBurstsWhenHalfOfItIsGone) {
    const engine::SpawnRef<Enemy> dog = &CallUp(k_fireDog, {6, 0});
    EXPECT_TRUE(RunUntil([&] { return !player.DotDebuffList.IsEmpty(); }, 4));

    Hit(*dog, 260);
    ASSERT_TRUE(RunUntil([&] { return dog->IsDead(); }, 6));
    // Read after the death, so that only the burst is measured. The check asks for at least that
    // much, since a burn may still take points as well.
    const int before = PlayersPoints();
    Run(1.5);
    EXPECT_GE(before - PlayersPoints(), Felt(25));
    EXPECT_FALSE(dog);
}

TEST_F(StationEnemies, TheLampStartsADogThatIsStillWhole) {
    player.MakeMeInvincible();
    const Enemy& dog = CallUp(k_fireDog, {6, 0});
    ASSERT_TRUE(Works(dog, 0));
    const Enemy& sweeper = CallUp(k_sweeper, {6, 3});
    Enemy& lamp = CallUp(k_signal, {6, -4});
    ASSERT_TRUE(Works(lamp, 0));
    // The lamp's first ability must leave the dog alone; it is the second one that sets it off.
    EXPECT_TRUE(dog.IsAlive());
    ASSERT_TRUE(Works(lamp, 1, 3));
    EXPECT_TRUE(Works(dog, 1, 2));
    EXPECT_TRUE(RunUntil([&] { return dog.IsDead(); }, 8));
    // The sweeper stands near the dog and must outlive its burst.
    EXPECT_TRUE(sweeper.IsAlive());
    EXPECT_TRUE(Works(lamp, 0)) << "there is no other dog, but the room can still be hurried";
}

} // namespace
