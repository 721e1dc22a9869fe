/*
 * Tests boss 3202 with its tree paused, so that traps and dogs appear only when a test calls them
 * up or uses an ability. Damage is measured as the loss of shield and structure together, and the
 * expected numbers pin down how much the host takes from a trap and from a direct hit.
 */
#include "enemies/bosses/gatekeeper/asu.h"

#include "actors/player/aiming.h"
#include "enemies/abilities/behav_ability.h"
#include "enemies/bosses/testing/fight_with.h"

#include <gtest/gtest.h>

namespace {

struct GatekeeperTest : FightWith<ASU_Host, 3202> {
    static constexpr uint32_t k_trap = 3221, k_dog = 3222;
    static constexpr int k_hatch = 1, k_layTraps = 2;

    GatekeeperTest() { boss.PauseMyBt(); }

    engine::SpawnRef<Enemy> CallUp(uint32_t id, engine::Vec2 fromTheHost) {
        Enemy& enemy = *level.SpawnEnemy(id, boss.Position() + fromTheHost);
        // A spawned enemy has to be given its room and made ready by hand, as no ability does it
        // here.
        enemy.AssignEnemyRelatedRoom(room);
        enemy.ActiveAndGetReady();
        return &enemy;
    }
    int Points() const { return boss.ShieldValue() + boss.StructValue(); }
    int LossBy(auto deed) {
        const int before = Points();
        deed();
        return before - Points();
    }
};

TEST_F(GatekeeperTest, ATrapThatIsShotBesideItHurtsItMostWhileItsHatchIsOpen) {
    const auto shootATrap = [&] {
        Hit(*CallUp(k_trap, {3, 0}), 100);
        Run(1);
    };
    boss.AdjustCurShieldV(0);
    // The shock wave costs 76 points with the hatch closed and 252 with it open.
    EXPECT_EQ(LossBy(shootATrap), 76);

    boss.AbilityAt(k_hatch)->FinishCoolDown();
    boss.AbilityAt(k_hatch)->ReadyToExeAbility();
    Run(2.8);
    EXPECT_EQ(LossBy(shootATrap), 252);
    // This is 3.8 s after the ability began, counting the second in shootATrap. Half the gauge is
    // left, so with its default of five seconds it runs out 2.5 s later.
    EXPECT_NEAR(BossBarsOnScreen().at(0)->HitDownRate(), 0.5f, 0.02f);

    Run(3.5);
    // By now the gauge is empty, and a direct hit of 100 costs just 30.
    EXPECT_EQ(LossBy([&] { Hit(boss, 100); }), 30);
    // The host overrides the push with an empty body, so nothing is added towards a knock-down.
    boss.StartHitBackForceMove(player, {1, 0}, 100, 1, TypeOfBehavLimit::Lv2);
    EXPECT_EQ(boss.CurHitDownV, 0);
}

TEST_F(GatekeeperTest, ItLaysATrapOnItsOwnDoorstep) {
    boss.AdjustCurShieldV(0);
    boss.AbilityAt(k_layTraps)->ReadyToExeAbility();
    ASSERT_TRUE(RunUntil([&] { return !Enemies<ASU_Trap>().empty(); }, 1));
    Hit(*Enemies<ASU_Trap>().front(), 100);
    // The same loss as from a trap called up three units away, so the one it lays itself is near
    // enough to hurt it.
    EXPECT_EQ(LossBy([&] { Run(1); }), 76);
}

TEST_F(GatekeeperTest, AnUnfoldedTrapSnapsAtThePlayerAndAtADogThatHasLunged) {
    const auto trap = CallUp(k_trap, {-7, 0}), dog = CallUp(k_dog, {-7, 0.3f});
    // Keeps the dog beside the trap and stops it from lunging by itself.
    dog->PauseMyBt();
    Run(3);
    // A dog in its normal state has stood there for three seconds without setting it off.
    ASSERT_TRUE(trap && trap->IsAlive());
    dog->ChangeCurSpecStateByIndex(int(ASU_Dog::DOG_STATE::CAN_CATCH));
    Run(2);
    // Both references are empty once the two have gone back to their pools.
    EXPECT_FALSE(trap || dog);

    const auto second = CallUp(k_trap, {7, -3});
    player.AssignNewPosition(second->Position());
    // The trap has to spring between 1.2 and 1.7 s after it was called up, though the player
    // stands on it from the start.
    Run(1.2);
    EXPECT_TRUE(second->IsAlive()) << "it is still unfolding";
    EXPECT_TRUE(RunUntil([&] { return second->IsDead(); }, 0.5));
}

TEST_F(GatekeeperTest, ItsPackDiesWithItAndFivePuppiesComeOutThatHarmNobody) {
    const auto trap = CallUp(k_trap, {-5, 0}), dog = CallUp(k_dog, {6, 0});
    Hit(boss, 100000);
    // Checked without any time passing, so the pack has to die in the same call as the host.
    EXPECT_TRUE(trap->IsDead() && dog->IsDead());

    Run(6);
    // A buff left from the fight could change his points during the eight seconds measured.
    player.DespawnAllBuff();
    const int points = player.ShieldValue() + player.StructValue();
    Run(8);
    // The puppies are dogs by class, so a sixth would mean that the dog called up above is still
    // there.
    EXPECT_EQ(Enemies<ASU_Dog>().size(), 5u);
    EXPECT_EQ(player.ShieldValue() + player.StructValue(), points);
    EXPECT_FALSE(player.WeaponAimControlComp().CurrentStrategy().As<AimAutomaticallyStrategy>())
        << "nor does the mecha aim at them";
}

} // namespace
