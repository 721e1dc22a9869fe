/*
 * Plays short scenes with a mecha and movable targets, and checks whom it locks, where it aims and
 * what it hits. Each test sets the scene, lets frames pass so that the game reacts, and then reads
 * the lock, the direction or the damage. Orders to the game switch the targets off where the aim
 * between fights is tested.
 */
#include "actors/player/aiming.h"
#include "enemies/enemy.h"
#include "engine/pool.h"
#include "equipment/testing/mecha_test.h"
#include "world/breakable_gizmos.h"

struct AimingTest : MechaTest {
    void SetUp() override {} // the targets stay

    static AimStrategy& Aim() { return Mecha().WeaponAimControlComp().CurrentStrategy(); }
    // Works only while the current strategy is an automatic one, as the cast gives null for the
    // others.
    static Enemy* Locked() { return Aim().As<AimAutomaticallyStrategy>()->LockedEnemy(); }
};

TEST_F(AimingTest, LocksTheNearestEnemyThatCanBeSeen) {
    Enemy &hidden = game.Target(0), &offScreen = game.Target(1), &far = game.Target(2);
    hidden.AssignNewPosition({2, 0});
    hidden.SetIsInvisible(true);
    // Seen from the origin, the targets are 2, 11 and 12 away. The farthest can only win if the
    // other two are rejected.
    offScreen.AssignNewPosition({0, -11});
    far.AssignNewPosition({12, 0});
    game.Frames(2);
    EXPECT_EQ(Locked(), &far);
}

TEST_F(AimingTest, KeepsItsLockWhileThePlayerFires) {
    game.Frames(2);
    Enemy* first = Locked();
    Enemy& other = game.Target(1);
    // If the other target were locked already, moving it closer would prove nothing.
    ASSERT_NE(first, &other);

    HoldFire(0.1);
    other.AssignNewPosition({-2, 0});
    HoldFire(0.1);
    EXPECT_EQ(Locked(), first);
    ReleaseFire();
    // The strategy alone would keep a valid lock, so this also checks that a new search follows
    // the end of firing.
    game.Frames(2);
    EXPECT_EQ(Locked(), &other);
}

TEST_F(AimingTest, ATargetOnTheLineBetweenItsSidesIsHitWithoutFlippingToAndFro) {
    game.Order("invincible");
    Enemy& target = game.Target();
    // The places pass from one side of the mecha to the other, with two of them close to the line
    // between.
    for (const engine::Vec3 place :
         {engine::Vec3{1.6f, 4}, {0.35f, 2}, {-0.5f, 0.5f}, {-1.5f, -4}}) {
        target.AssignNewPosition(place);
        game.Run(1.2);
        const CharacterToward side = Mecha().CharaToward;
        for (int frame = 0; frame < 10; frame++) {
            game.Frames(1);
            ASSERT_EQ(Mecha().CharaToward, side) << place.x;
        }
        // Shield and structure are added up, so damage shows whichever of them takes it.
        const int before = target.StructValue() + target.ShieldValue();
        Fire(0.3);
        game.Run(0.3);
        EXPECT_LT(target.StructValue() + target.ShieldValue(), before) << place.x;
    }
}

TEST_F(AimingTest, ArmorSkillFindsAnEnemyUnasked) {
    const auto way = Mecha().ArmorSkillAimControlComp().CurrentStrategy().GetAimDirection();
    ASSERT_TRUE(way);
    // The answer is the whole way to the enemy and not a unit vector, so it can be longer than 1.
    EXPECT_GT(way->x, 4);
}

TEST_F(AimingTest, WithoutEnemiesTheMechaAimsWhereItWalks) {
    game.Order("targets off");
    Walk({-1, 0}, 1.2);
    EXPECT_LT(Mecha().WeaponAimDir.x, -0.99f);
}

// It reaches no higher than the weapon hangs.
TEST_F(AimingTest, BetweenFightsTheMechaHitsTheCrateThatItWalksUpTo) {
    game.Order("targets off");
    const auto& crate = *MainLevelScene::Instance()
                             ->GizmosPool()
                             .Spawn(game.Template("Regions/Desert/Crate"), {3, 0})
                             .Find<BreakAbleGizmos>();
    // The short walk turns the aim towards the crate, which stands within the 6 units that the
    // strategy looks ahead.
    Walk({1, 0}, 0.3);
    Fire(1.5);
    EXPECT_EQ(crate.BreakState(), Breakage::StateOfBreak::Destroyed);
}
