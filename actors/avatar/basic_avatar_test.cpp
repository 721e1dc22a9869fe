/*
 * Drives actors through hits, passives, deaths, knock-backs, stuns and a second life, and checks
 * what is left of their structure, place and buffs. A scripted passive lets a test act in the
 * middle of a firing, which is how the cases of re-entry are reached. The tests of chains and
 * durations depend on the exact pauses between their steps, so a changed pause can change which
 * rule is being tested.
 */
#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "actors/testing/actor_test.h"
#include "engine/collision/body.h"
#include "projectiles/basic_projectile.h"

namespace {

using engine::Vec2;
using enum TypeOfDmgOrHeal;

// Does what the test tells it, whenever its passive is fired.
struct ScriptedAction : BasicAbAction {
    std::function<void()> script;
    int failures = 0;
    void ExecuteAction() override { script(); }
    // Being stopped counts as a failure here, so a test can tell one stop from two.
    void StopWork() override { failures++; }
};

struct BasicAvatarTest : ActorTest {
    TestActor& actor = AddActor();

    BasicPassiveAbility& When(BasicAvatar& owner, TypeOfTriggerAction trigger,
                              std::function<void()> script) {
        auto& pab = Add<BasicPassiveAbility>();
        auto& action = pab.Object().Add<ScriptedAction>();
        action.script = script;
        pab.MainAction = &action;
        pab.TriggerActionType = trigger;
        pab.TriggerArea = AreaOfTrigger::GlobalTrigger;
        pab.InitAsBehavAvaOriginPAb(owner);
        pab.AttachToOwner(false);
        return pab;
    }
    void KnockBack(BasicAvatar& target) {
        target.StartHitBackForceMove({}, {1, 0}, 10, 0.2f, TypeOfBehavLimit::Lv1);
    }
    // Without seconds the buff has no end of its own. The result is absent when the actor refuses
    // it, which the tests use as the answer.
    Buff* ShutDown(std::optional<float> seconds) {
        return actor.PlaceBuff(SharedBuff("ShutDown"), {}, {.duration = seconds});
    }
};

TEST_F(BasicAvatarTest, BlastIsSoftenedOnlyWhenItsCentreLiesAwayFromTheBody) {
    // At a distance of 3 the avoid rate of 0.3 leaves 7 of 10, and 6.3 of 9, which is cut to 6. At
    // 0.8 neither that rate nor ignoring explosions helps, and all 10 arrive.
    const struct {
        float distance;
        bool ignoresExplosions;
        int damage, arrives;
    } cases[] = {{3, false, 10, 7},
                 {3, false, 9, 6},
                 {3, true, 10, 0},
                 {0.8f, false, 10, 10},
                 {0.8f, true, 10, 10}};

    auto& blast = engine::SceneObject::CreateTemplate("Blast").Add<BasicProjectile>();
    blast.ProjectileType = BasicProjectile::TypeOfProjectile::MeleeRange;
    actor.OriExplosionDamageAvoidRate = 0.3f;
    actor.EffectOnExplosionDamageRate();
    for (const auto& [distance, ignoresExplosions, damage, arrives] : cases) {
        // Refilled for each case, so that the difference from 100 is the damage of this hit alone.
        actor.SetStructValue(100);
        actor.IgnoreExplosion = ignoresExplosions;
        blast.Object().SetPlace({distance, 0.5f});
        actor.GetHittedJudgement(blast, {Normal, damage});
        EXPECT_EQ(100 - actor.StructValue(), arrives) << damage << " from " << distance;
    }
}

TEST_F(BasicAvatarTest, PassiveThatAnswersAHitVoidsIt) {
    int answers = 0;
    When(actor, TypeOfTriggerAction::OnBeHitted, [&] { answers++; });

    actor.GetHittedJudgement({}, {.damage = 10});
    EXPECT_EQ(actor.StructValue(), 100);
    // This hit bypasses the passive, so it costs its 10 points and the count of answers stays at
    // 1.
    actor.GetHittedJudgement({}, {.damage = 10, .triggersPassives = false});
    EXPECT_EQ(actor.StructValue(), 90);
    EXPECT_EQ(answers, 1);
}

TEST_F(BasicAvatarTest, AttackersRatesCountWhileTheVictimIsInTheirState) {
    TestActor& attacker = AddActor();
    attacker.CurDmgRateToColdSlowObj = 1.5f;
    attacker.CurDmgRateToFreezeObj = 2;
    const auto damageOfTen = [&] {
        actor.GetHittedJudgement(attacker, {.damage = 10});
        return actor.FinalHurtVThisTime;
    };

    // Both rates multiply while both buffs hold: 10 * 1.5 * 2 is 30. After 1.05 seconds the freeze
    // is over and 15 remain; after 2.05 the chill is over, too.
    actor.PlaceBuff(SharedBuff("Chill"), attacker, {.effectValue = 0.3f, .duration = 2});
    actor.PlaceBuff(SharedBuff("Freeze"), attacker, {.duration = 1});
    EXPECT_EQ(damageOfTen(), 30);
    Run(1.05); // the ice is still seen melting
    EXPECT_EQ(damageOfTen(), 15);
    Run(1);
    EXPECT_EQ(damageOfTen(), 10);
}

TEST_F(BasicAvatarTest, KnowsWhetherAHurtWouldKillIt) {
    // A normal hurt of 10 has to use up shield and structure together, so 4 + 6 dies and 4 + 7
    // lives. One for the structure ignores a shield of 50. One for the shield spares the structure
    // while there is some shield left, but kills when there is none.
    const struct {
        int shield, structure;
        TypeOfDmgOrHeal type;
        bool kills;
    } cases[] = {{4, 6, Normal, true},      {4, 7, Normal, false},     {50, 10, OnlyStruct, true},
                 {4, 1, OnlyShield, false}, {0, 10, OnlyShield, true}, {10, 1, Normal, false}};
    for (const auto& [shield, structure, type, kills] : cases) {
        actor.SetShieldValue(shield);
        actor.SetStructValue(structure);
        EXPECT_EQ(actor.CheckIfCauseDeathByAHurt(type, 10), kills) << shield << " + " << structure;
    }
}

TEST_F(BasicAvatarTest, WhatItsOwnDeathSetsOffDoesNotKillItAgain) {
    int lastWords = 0;
    When(actor, TypeOfTriggerAction::OnOwnerDeath, [&] {
        lastWords++;
        actor.GetHittedJudgement({}, {.damage = 999});
        actor.Death();
        actor.MakeMeInvincible();
    });
    // A locked death must not even begin: if it left the actor dying, the deadly hit further down
    // would be refused.
    actor.SetAvaDeathLock(true);
    actor.Death();
    EXPECT_FALSE(actor.IsDying());

    actor.SetAvaDeathLock(false);
    actor.GetHittedJudgement({}, {.damage = 999});
    EXPECT_EQ(actor.deaths, 1);
    EXPECT_EQ(lastWords, 1);
    EXPECT_EQ(actor.StructValue(), 0);
    EXPECT_EQ(BuffsOutOfPool(), 0);
}

TEST_F(BasicAvatarTest, EachActionThatIsTiedToItFailsOnceWhenItDies) {
    auto& first = Add<ScriptedAction>();
    auto& second = Add<ScriptedAction>();
    actor.AddAKeepRelateActToMe(first);
    actor.AddAKeepRelateActToMe(second);
    actor.Death();
    // Despawning comes after death and must not fail the same actions a second time.
    engine::Despawn(actor.Object());
    EXPECT_EQ(first.failures, 1);
    EXPECT_EQ(second.failures, 1);
}

TEST_F(BasicAvatarTest, FiringSkipsAPassiveThatHasLeftAndOneThatHasJustCome) {
    using enum TypeOfTriggerAction;
    std::string fired;
    // Still null when the first script is made. The script captures the variable by reference and
    // runs only at the hit, when it has been set.
    BasicPassiveAbility* second = nullptr;
    When(actor, OnOwnerHurt, [&] {
        fired += "first ";
        actor.RemovePAb(OnOwnerHurt, *second);
        When(actor, OnOwnerHurt, [&] { fired += "new "; });
    });
    second = &When(actor, OnOwnerHurt, [&] { fired += "second "; });
    When(actor, OnOwnerHurt, [&] { fired += "third"; });

    actor.GetHittedJudgement({}, {.damage = 1});
    EXPECT_EQ(fired, "first third");
}

TEST_F(BasicAvatarTest, KnockBackPushesAtItsOwnSpeedAndHoldsItMeanwhile) {
    KnockBack(actor);
    Run(0.2);
    // Stopping ends the actor's own movement only, so the push has to survive this call.
    actor.StopMoving();
    EXPECT_EQ(actor.m_rigid->Velocity(), Vec2(4, 0));
    EXPECT_FALSE(actor.CanMove);

    Run(0.3);
    // Slowing evenly from 10 to 3 in 0.2 seconds covers 1.3, and from 3 to rest in another 0.2
    // covers 0.3, together 1.6.
    EXPECT_NEAR(actor.Position().x, 1.6f, 0.15f);
    EXPECT_EQ(actor.m_rigid->Velocity(), Vec2());
    EXPECT_TRUE(actor.CanMove);
    EXPECT_EQ(BuffsOutOfPool(), 0);
}

TEST_F(BasicAvatarTest, FifthKnockBackInARowMakesItImmuneForTwoSeconds) {
    actor.IfCheckBehavLimImmune = true;
    std::vector<bool> pushed;
    // The first four come within the window of 1.8 seconds, and the fifth starts the immunity. The
    // sixth, 1.9 seconds later, is still refused; the seventh comes at 2.1 and begins a new chain.
    for (double pause : {1.0, 1.0, 1.0, 1.0, 1.9, 0.2, 0.0}) {
        KnockBack(actor);
        pushed.push_back(actor.IsBeingHittedBack);
        Run(pause);
    }
    EXPECT_EQ(pushed, (std::vector{true, true, true, true, false, false, true}));
}

TEST_F(BasicAvatarTest, FourthShutdownInARowIsRefusedButNotOneThatIsHeld) {
    actor.IfCheckBehavLimImmune = true;
    for (int shutdown = 1; shutdown <= 4; shutdown++) {
        EXPECT_EQ(ShutDown(1) != nullptr, shutdown < 4);
        Run(1.1);
    }
    EXPECT_FALSE(actor.IsShutDown());
    // Only 1.1 of the 6 seconds of immunity have passed, yet a shutdown without a duration is
    // taken.
    EXPECT_TRUE(ShutDown({}));
    EXPECT_TRUE(actor.IsShutDown());
}

TEST_F(BasicAvatarTest, BeltsTogetherCannotMoveItFasterThanItsLimit) {
    // One belt moves it by 0.4, and the limit of 45 allows 0.9 in the same time. Two belts make
    // 0.8, and a third would exceed it.
    for (int belt = 0; belt < 5; belt++) actor.BeForcedKeepMoving({1, 0}, 20);
    EXPECT_FLOAT_EQ(actor.Position().x, 0.8f);
    // The sum belongs to one frame, so after this the next belt counts in full.
    Frames(1);
    actor.BeForcedKeepMoving({1, 0}, 20);
    EXPECT_FLOAT_EQ(actor.Position().x, 1.2f);
}

TEST_F(BasicAvatarTest, ForgetsACrateThatBreaksWhileItLeansOnIt) {
    auto& crate = Add<engine::BoxCollider>();
    crate.Object().SetLayer(11);
    crate.Object().SetPlace({1.5f, 0});
    actor.AssignRigiVelocity({1, 0}, true);
    Run(0.5);
    EXPECT_TRUE(actor.HasCollideObs);
    EXPECT_EQ(actor.OnColliNormal, Vec2(-1, 0));

    // The crate vanishes without either of them moving away, so the flag has to follow the
    // contacts of the latest physics step.
    crate.Object().SetActive(false);
    Run(0.1);
    EXPECT_FALSE(actor.HasCollideObs);
}

TEST_F(BasicAvatarTest, NothingOfOneLifeReachesTheNext) {
    int farewells = 0;
    actor.OnDespawnRR.Connect([&](BasicAvatar&) { farewells++; });
    actor.PlaceBuff(SharedBuff("Repair"), {}, {.duration = 9})->RemoveSelfFromTargetAva(); // fades
    actor.PlaceBuff(SharedBuff("EnemyFlames"), {}, {.hops = {{5, 0.5f}}, .duration = 9});
    actor.PlaceBuff(SharedBuff("Freeze"), {}, {.duration = 9});
    actor.PlaceBuff(SharedBuff("Chill"), {}, {.effectValue = 0.5f, .duration = 9});
    actor.GlobalDamageRate += 0.5f;
    // Never lifted by its requester: if the ban outlived the despawning, the next life could not
    // walk.
    actor.BanCanMoveByGo(level->Object());
    KnockBack(actor);
    Frames(3);

    engine::Despawn(actor.Object());
    EXPECT_EQ(BuffsOutOfPool(), 0);
    // The pool has to hand out the same object again, or the checks below would prove nothing
    // about leftovers.
    ASSERT_EQ(&AddActor(), &actor);
    actor.m_MoveVec = {0, 1};
    actor.Move({});
    Run(1);
    EXPECT_EQ(actor.StructValue(), 100);
    EXPECT_EQ(actor.GlobalDamageRate.Value(), 1);
    EXPECT_LT(Distance(actor.Position().XY(), Vec2(0, 4)), 0.1f);

    engine::Despawn(actor.Object());
    // The listener belonged to the first life, so the second despawning must not reach it.
    EXPECT_EQ(farewells, 1);
}

} // namespace
