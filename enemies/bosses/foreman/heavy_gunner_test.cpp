/*
 * Tests the phases, the paired weapons and the knock-down of boss 3102. One fixture pauses the
 * tree, so that phases and abilities happen only when the test calls for them; the other leaves it
 * running to see what it chooses by itself.
 */
#include "enemies/bosses/foreman/heavy_gunner.h"

#include "enemies/abilities/behav_ability.h"
#include "enemies/bosses/testing/fight_with.h"
#include "projectiles/basic_projectile.h"

#include <gtest/gtest.h>

namespace {

struct ForemanTest : FightWith<HeavyGunner, 3102> {
    ForemanTest() { boss.PauseMyBt(); }

    size_t ShotsInTheAir() const { return Shots<BasicProjectile>().size(); }
};

TEST_F(ForemanTest, ItsPhasesComeInOrderAndOnceEach) {
    // Skipping ahead from the first state has to be refused.
    boss.ChangeCurSpecStateByIndex(3);
    EXPECT_TRUE(boss.CheckSpecificStateByIndex(1) && !boss.Invincible);

    boss.ChangeCurSpecStateByIndex(2);
    // The second call must not start a second set of rings, which would double the counts below.
    boss.ChangeCurSpecStateByIndex(2);
    Run(0.45);
    // A ring has 14 shots. By 0.45 s the one of 0.3 s is out, and by 0.75 s that of 0.6 s as well.
    EXPECT_EQ(ShotsInTheAir(), 14u);
    Run(0.3);
    EXPECT_EQ(ShotsInTheAir(), 28u);

    boss.ChangeCurSpecStateByIndex(3);
    // The buff ends after 10.6 s, so it is still there at 10.5 and gone at 10.7.
    Run(10.5);
    EXPECT_TRUE(boss.CheckSpecificStateByIndex(3) && boss.Invincible);
    Run(0.2);
    EXPECT_FALSE(boss.Invincible);
}

struct ForemanAtWork : FightWith<HeavyGunner, 3102> {
    // The values are the indexes of the abilities.
    enum Weapon { Rivets = 1, Cement, Cones };

    bool Uses(Weapon weapon) const { return boss.AbilityAt(weapon)->IsWorking(); }
};

TEST_F(ForemanAtWork, AfterItsOvertimeItFiresTwoWeaponsAtOnceAgainAndAgain) {
    boss.AdjustCurShieldV(0);
    boss.AdjustCurStructV(boss.CurMaxStructV / 3);
    ASSERT_TRUE(RunUntil([&] { return boss.Invincible; }, 10));
    // Outlasts the 10.6 s of the second phase's opening.
    Run(11);

    for (const Weapon second : {Cones, Cement, Cones, Cement})
        EXPECT_TRUE(RunUntil([&] { return Uses(Rivets) && Uses(second); }, 9)) << second;
}

TEST_F(ForemanTest, FelledInTheMiddleOfABurstItFiresNoMore) {
    boss.AbilityAt(1)->ReadyToExeAbility();
    // More than one shot shows that the burst is under way.
    ASSERT_TRUE(RunUntil([&] { return ShotsInTheAir() > 1; }, 2));
    boss.EnterHittedDownState();
    // Clears what is already flying, so a shot seen later must be a new one. The wait is meant to
    // run its full seven seconds, by which time the boss is up again.
    level.EnemyProjectilePool().DespawnAll();

    EXPECT_FALSE(RunUntil([&] { return ShotsInTheAir() > 0; }, 7));
    EXPECT_EQ(boss.PartAnimator(0)->State().name, "Idle");
    EXPECT_EQ(boss.CurAimRotateSpd, boss.OriAimRotateSpd);
}

} // namespace
