/*
 * Plays the combat gizmos on a range and checks what they do to structure and shield. The fixture
 * installs passives that work at each hit, stands in for real hits and counts the gizmos that are
 * still spawned. The cases note a value, set something off, run for a chosen time and compare.
 * Those times are picked to fall between two events, so a change to a flight or fuse time can
 * break a case whose logic still holds.
 */
#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "engine/pool.h"
#include "game/range/testing/played_range.h"
#include "projectiles/basic_projectile.h"
#include "world/combat/bomb_gizmos.h"
#include "world/combat/middle_spider_pro.h"
#include "world/combat/shield_gizmos.h"

#include <gtest/gtest.h>

namespace {

struct CombatGizmosTest : testing::Test {
    // Must stay the first member, because mecha is taken from it when the fixture is built.
    PlayedRange range;
    Player& mecha = range.Mecha();
    engine::Pool& gizmos = MainLevelScene::Instance()->GizmosPool();

    // One that works at every hit.
    void InstallEager(const std::string& name) {
        auto& passive = range.Template("AutomataGroup/Abilities/" + name)
                            .Find<BasicPassiveAbility>()
                            ->InstallOn(mecha);
        // Chance and cooldown are both removed; with either left in, several hits in a row would
        // give counts that depend on luck or timing.
        passive.MainAction->IfHasExeChance = false;
        passive.MainActTriggerChance = 1;
        passive.OriCDTime = passive.CurCDTime = 0;
    }
    void Hit(Enemy& enemy) {
        // The shot is only there to be passed to the trigger. It is despawned in the same call and
        // never flies, so any loss the tests measure comes from the gizmos.
        engine::SceneObject& shot = MainLevelScene::Instance()->PlayerProjectilePool().Spawn(
            range.Template("Projectiles/Base/PlayerBullet"));
        mecha.TriggerOnProHitAvaPAb(enemy, *shot.Find<BasicProjectile>(), enemy.Position());
        engine::Despawn(shot);
    }
    template <class Kind> int Count() const {
        return int(std::ranges::count_if(gizmos.Spawned(), [](const engine::SceneObject* gizmo) {
            return gizmo->Find<Kind>();
        }));
    }
};

TEST_F(CombatGizmosTest, AnAirStrikeHurtsOnceAndItsBlastCallsNoOther) {
    InstallEager("FromUpstairs");
    Enemy& target = range.Target(2);
    const int before = target.StructValue();
    Hit(target);
    // No dive is shorter than 0.3 seconds, so the target must still be unhurt.
    range.Run(0.3);
    EXPECT_EQ(target.StructValue(), before);

    range.Run(1.4);
    // Exactly one blast of 35: the passive works at each hit, so a blast that counted as one would
    // have called a second strike.
    EXPECT_EQ(target.StructValue(), before - 35);
    EXPECT_EQ(Count<GizAirStrike>(), 0);
}

TEST_F(CombatGizmosTest, AnEnemyCarriesThreeNotesAndMoreOnceTheyHaveGoneOff) {
    InstallEager("StickyNote");
    Enemy& target = range.Target(2);
    const int before = target.StructValue();
    // No time passes between these hits, so no note can go off and make room; the last two must
    // add nothing.
    for (int hits = 0; hits < 5; hits++) Hit(target);
    EXPECT_EQ(Count<GizDragonBomb>(), 3);

    range.Run(2.4);
    // Three notes at 18 each, the same 18 that a single note deals in the next test.
    EXPECT_EQ(target.StructValue(), before - 54);
    EXPECT_EQ(Count<GizDragonBomb>(), 0);
    Hit(target);
    EXPECT_EQ(Count<GizDragonBomb>(), 1);
}

TEST_F(CombatGizmosTest, ANoteGoesOffWhenItsCarrierIsTakenAway) {
    InstallEager("StickyNote");
    Enemy& carrier = *range.Room().CallUp(1102, {5, 0});
    Enemy& bystander = *range.Room().CallUp(1102, {5, 0});
    carrier.StopWorking();
    bystander.StopWorking();
    range.Run(1);
    const int before = bystander.StructValue();
    Hit(carrier);
    // Moved only after the hit, so the note sticks to the carrier while the bystander stands
    // within reach of its blast.
    bystander.PlaceMeAtAPos(carrier.Position());
    carrier.DespawnByTransportEffect();

    range.Run(0.9);
    EXPECT_EQ(bystander.StructValue(), before - 18);
    EXPECT_EQ(Count<GizDragonBomb>(), 0);
}

TEST_F(CombatGizmosTest, ASkillPullsShieldOverFromThoseWhoHaveSome) {
    range.Order("give 251150; go 4 0; hurt 40");
    range.Run(0.2);
    const int own = mecha.ShieldValue(), theirs = range.Target(1).ShieldValue();
    mecha.Hooks.Fire(TypeOfTriggerAction::OnPlayerReleaseActSkill);
    range.Run(1.8);
    // The same 12 must leave one side and arrive at the other.
    EXPECT_EQ(range.Target(1).ShieldValue(), theirs - 12);
    EXPECT_EQ(mecha.ShieldValue(), own + 12);
    EXPECT_EQ(Count<GizPlunderedShield>(), 0);
}

TEST_F(CombatGizmosTest, AKillDropsAButtonThatMendsTheShieldOfWhoFetchesIt) {
    range.Order("give 251151; hurt 40");
    range.Target().GetHittedJudgement(mecha, {.damage = 5000});
    range.Run(1.2);
    ASSERT_EQ(Count<ShieldPiece>(), 1);

    const int before = mecha.ShieldValue();
    // Where the button comes to rest is not fixed, so the mecha is put on top of it wherever it
    // lies.
    for (const engine::SceneObject* gizmo : gizmos.Spawned())
        if (gizmo->Find<ShieldPiece>()) mecha.AssignNewPosition(gizmo->Position());
    range.Run(0.1);
    EXPECT_EQ(mecha.ShieldValue(), before + 5);
    EXPECT_EQ(Count<ShieldPiece>(), 0);
}

TEST_F(CombatGizmosTest, AHitOnTheShieldThrowsOneLidThatBurstsIntoSplinters) {
    range.Order("give 251152; go 3 0; hurt 5");
    range.Run(0.3);
    // The lid from the first hit is still out, so this second one must not throw another.
    range.Order("hurt 5");
    EXPECT_EQ(Count<GizBurstShield>(), 1);

    const int before = range.Target().StructValue();
    range.Run(1.5);
    EXPECT_LT(range.Target().StructValue(), before);
    EXPECT_EQ(Count<GizBurstShield>(), 0);

    // With no shield left the next hit cannot land on it, so no lid may appear.
    mecha.AdjustCurShieldV(0);
    range.Run(3);
    range.Order("hurt 5");
    EXPECT_EQ(Count<GizBurstShield>(), 0);
}

TEST_F(CombatGizmosTest, AShellLandsWhereThePlayerStoodWhenItWasThrown) {
    range.Room().CallUp(1103, {6, 0});
    range.RunUntil([&] { return Count<MiddleSpiderPro>() > 0; }, 10);
    ASSERT_EQ(Count<MiddleSpiderPro>(), 1);

    const int before = mecha.ShieldValue();
    // The shell flies for one second. The mecha leaves at once and is back after 0.8, just before
    // it lands: unhurt until then, and hit within the next 0.4. A shell that followed the player
    // would fail this.
    range.Order("go -4 0");
    range.Run(0.8);
    range.Order("go 0 0");
    EXPECT_EQ(mecha.ShieldValue(), before);
    range.Run(0.4);
    EXPECT_LT(mecha.ShieldValue(), before);
}

} // namespace
