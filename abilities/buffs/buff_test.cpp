/*
 * Places buffs on test actors, lets game time run and compares stats, shield, structure and the
 * pool with numbers worked out by hand. A buff arrives directly through PlaceBuff, through Stack
 * when it should merge with its like, or through an action that the fixture's passive ability sets
 * off. Actions are filled in first, then the ability is initialised for its owner, and then it is
 * triggered. BuffsOutOfPool tells whether a refused or ended buff has really gone back. The last
 * fixture adds a second actor at some distance, for marks that act between two targets.
 */
#include "abilities/buffs/duration_buff.h"
#include "abilities/buffs/electric_mark.h"
#include "abilities/passive_ability.h"
#include "actions/buffs/add_buff.h"
#include "actors/testing/actor_test.h"
#include "engine/collision/body.h"
#include "engine/tween/curve.h"

namespace {

using engine::SceneObject;

struct BuffTest : ActorTest {
    TestActor& actor = AddActor({.shield = 60});

    // Makes a bare template with nothing but its kind and property set; strength, duration and
    // layers have to come with the values at placing.
    static SceneObject& Property(TypeOfProperty property,
                                 TotalTypeOfBuff kind = TotalTypeOfBuff::PropertyBuff) {
        auto& buff = SceneObject::CreateTemplate("Property").Add<PropertyBuff>();
        buff.BuffTotalType = kind;
        buff.PropertyType = property;
        return buff.Object();
    }

    // As a shot places it.
    Buff* Stack(BasicAvatar& target, const SceneObject& buffPre, const BuffValues& values,
                const SourceRef& source = {}) {
        return target.PlaceBuff(buffPre, source, values, BuffStacking());
    }

    // Must run before the ability is initialised, as the tests do, so that the action is already
    // its main one by then. The caller sets the action's fields in between.
    template <class Action> Action& ActionOfItsOwn() {
        pab.MainAction = &pab.Object().Add<Action>();
        return *pab.MainAction->As<Action>();
    }
    BasicPassiveAbility& pab = Add<BasicPassiveAbility>();
};

// Rates multiply: 4 * 1.2 * 1.5 = 7.2 once the debuff has gone. A debuff of 1 makes its factor 0,
// which no division could take out again, so the buffs have to be undone in another way. While it
// lasts, the speed is expected to stay at 1.5 and not to reach 0.
TEST_F(BuffTest, StatIsExactlyAsItWasInWhateverOrderItsBuffsEnd) {
    Buff* faster = actor.PlaceBuff(Property(TypeOfProperty::MoveSpeed), {}, {.effectValue = 0.2f});
    Buff* stuck =
        actor.PlaceBuff(Property(TypeOfProperty::MoveSpeed, TotalTypeOfBuff::PropertyDebuff), {},
                        {.effectValue = 1});
    Buff* fastest = actor.PlaceBuff(Property(TypeOfProperty::MoveSpeed), {}, {.effectValue = 0.5f});
    EXPECT_EQ(actor.CurMoveSpeed, 1.5f);

    stuck->RemoveSelfFromTargetAva();
    EXPECT_FLOAT_EQ(actor.CurMoveSpeed, 7.2f);
    faster->RemoveSelfFromTargetAva();
    fastest->RemoveSelfFromTargetAva();
    // Compared exactly, since a rest of rounding would pile up over many buffs.
    EXPECT_EQ(actor.CurMoveSpeed, 4);
}

// 60 * 1.3 = 78 with the buff, and 60 * 1.25 = 75 after it. Putting back a remembered rate would
// lose the 0.25 and give 60; dividing 1.55 by 1.3 would give about 71.5.
TEST_F(BuffTest, WhatWasAddedToARateMeanwhileOutlastsTheBuff) {
    actor.PlaceBuff(Property(TypeOfProperty::MaxShieldV), {}, {.effectValue = 0.3f, .duration = 1});
    EXPECT_EQ(actor.CurMaxShieldV, 78);
    actor.GlobalMaxShieldVRate += 0.25f;
    Run(1.1);
    EXPECT_EQ(actor.CurMaxShieldV, 75);
}

TEST_F(BuffTest, AttackClipsPlayAsMuchFasterAsTheLimitsAllow) {
    // A bonus of 9 would mean clips ten times as fast, but the limit leaves 2. An interval of 0
    // must not spoil the rate, which follows the bonus as usual.
    const struct {
        float interval, bonus, clipRate;
    } cases[] = {{1, 0.5f, 1.5f}, {0.1f, 9, 2}, {0, 0.5f, 1.5f}};
    for (const auto& [interval, bonus, clipRate] : cases) {
        actor.OriAtkSpeed = interval;
        Buff* haste =
            actor.PlaceBuff(Property(TypeOfProperty::AtkSpeed), {}, {.effectValue = bonus});
        EXPECT_FLOAT_EQ(actor.ActualAtkSpeedRate, clipRate);
        haste->RemoveSelfFromTargetAva();
        EXPECT_EQ(actor.ActualAtkSpeedRate, 1);
    }
}

TEST_F(BuffTest, PropertyOfThePlayerIsRefusedByAnybodyElse) {
    EXPECT_FALSE(actor.PlaceBuff(Property(TypeOfProperty::ElecMaxLim), {}, {.effectValue = 5}));
    // The refused buff had been taken from the pool to be tried, so it has to be back there.
    EXPECT_EQ(BuffsOutOfPool(), 0);
    EXPECT_TRUE(actor.PlaceBuff(Property(TypeOfProperty::WRotSpeed), {}, {.effectValue = 0.5f}));
}

TEST_F(BuffTest, ActionStacksItsLayersInOneBuffThatLastsFromTheLastOne) {
    auto& action = ActionOfItsOwn<AbActAddOneBuff>();
    action.AddToAvaType = AbActAddOneBuff::TypeOfAddToAva::AddToOwner;
    action.AddedBuffType = AbActAddOneBuff::TypeOfAddedBuff::PropertyWithSup;
    action.RelativeBuffPre = &Property(TypeOfProperty::Damage);
    action.PropertyEffectValue = 0.1f;
    action.SuperposMaxLayers = 3;
    action.EffectTime = 2;
    pab.InitAsBehavAvaOriginPAb(actor);

    // Layers add up, 1.1, 1.2, 1.3, and do not multiply. The fourth round finds no room for a
    // layer but still refreshes: each round takes 1.9 of the 2 seconds, so a buff that was not
    // renewed would end during the next one.
    for (float rate : {1.1f, 1.2f, 1.3f, 1.3f}) {
        pab.PAbReadyToWork();
        Run(1.9);
        EXPECT_FLOAT_EQ(actor.GlobalDamageRate, rate);
        EXPECT_EQ(BuffsOutOfPool(), 1);
    }
    // 1.9 + 0.2 = 2.1 seconds after the last layer, just past its duration.
    Run(0.2);
    EXPECT_EQ(actor.GlobalDamageRate.Value(), 1);
}

// The second Chill comes after 1.5 seconds and returns the first buff, which now lasts until 3.5;
// so at 3 seconds the speed is still halved to 2. Placed without stacking, another buff joins it
// and the rates multiply to 0.25.
TEST_F(BuffTest, OneThatDoesNotStackIsRefreshedAndOneThatIsNotCheckedComesTwice) {
    const BuffValues chill{.effectValue = 0.5f, .duration = 2};
    Buff* first = Stack(actor, SharedBuff("Chill"), chill);
    Run(1.5);
    EXPECT_EQ(Stack(actor, SharedBuff("Chill"), chill), first);
    Run(1.5);
    EXPECT_EQ(actor.CurMoveSpeed, 2);
    EXPECT_NE(actor.PlaceBuff(SharedBuff("Chill"), {}, chill), first);
    EXPECT_EQ(actor.GlobalMoveSpeedRate.Value(), 0.25f);
}

// 10 seconds at a rate of 0.1 leave 1, so it is over at 1.05.
TEST_F(BuffTest, ShortenedBuffEndsEarly) {
    actor.PlaceBuff(Property(TypeOfProperty::MoveSpeed), {}, {.effectValue = 1, .duration = 10})
        ->ReassignBuffEffectTimeByRate(0.1f);
    Run(1.05);
    EXPECT_EQ(actor.CurMoveSpeed, 4);
}

// An ended buff stays out of the pool while its end is seen, and can be told to go again in that
// time. The repeated call must neither signal twice nor touch the limit, which the first Freeze
// still holds.
TEST_F(BuffTest, OneThatIsSeenFadingIsNotUndoneASecondTime) {
    int recycled = 0;
    actor.PlaceBuff(SharedBuff("Freeze"), {}, {});
    Buff* second = actor.PlaceBuff(SharedBuff("Freeze"), {}, {});
    second->OnBuffRecycle.Connect([&](BasicAvatar*) { recycled++; });
    second->RemoveSelfFromTargetAva();
    second->RemoveSelfFromTargetAva();
    EXPECT_EQ(BuffsOutOfPool(), 2);
    Run(0.3);
    EXPECT_EQ(BuffsOutOfPool(), 1);
    EXPECT_EQ(recycled, 1);
    EXPECT_FALSE(actor.CanMove);
}

// Two layers of 5 at a rate of 1.25 make 12.5 a hop, which costs 12 structure: 30, 18, 6, dead.
// The first hop comes at once and the others 0.5 seconds apart, so the third falls into the last
// run. The death is put down to the one who lit the flames and ends the buff.
TEST_F(BuffTest, FlamesHopWithTheirLayersAndTheRateOfWhoLitThem) {
    TestActor& arsonist = AddActor();
    TestActor& victim = AddActor({.structure = 30});
    arsonist.CurFlameDotDmgRate = 1.25f;
    for (int layer = 0; layer < 2; layer++)
        Stack(victim, SharedBuff("EnemyFlames"),
              {.hops = {{5, 0.5f}}, .duration = 3, .maxLayers = 3}, arsonist);

    Run(0.1);
    EXPECT_EQ(victim.StructValue(), 18);
    Run(0.5);
    EXPECT_EQ(victim.StructValue(), 6);
    Run(1);
    EXPECT_EQ(victim.deaths, 1);
    EXPECT_EQ(victim.AvaHurtMeThisTime, &arsonist);
    EXPECT_EQ(BuffsOutOfPool(), 0);
}

// One hop of the 99 asked for would use up the shield of 60. The values at placing are passed over
// instead: there are at most 3 layers, not 9, and the whole burn costs 40.
TEST_F(BuffTest, PlayersFlamesBurnAsTheTableSaysWhoeverLightsThem) {
    auto* flames = Stack(actor, SharedBuff("PlayerFlames"),
                         {.hops = {{99, 0.1f}}, .duration = 1, .maxLayers = 9})
                       ->As<DotFromPlayer>();
    EXPECT_EQ(flames->SuperpositionMaxTimes, 3);
    Run(1.3);
    EXPECT_EQ(flames->RemainValue(), 20);
    Run(3);
    EXPECT_EQ(actor.ShieldValue(), 20);
}

// Hops at 0, 0.5, 1 and 1.5 seconds fit into 1.9, and 4 * 3 added to 50 makes 62.
TEST_F(BuffTest, RepairHealsHopByHop) {
    actor.SetStructValue(50);
    actor.PlaceBuff(SharedBuff("Repair"), {}, {.hops = {{3, 0.5f}}, .duration = 1.9f});
    Run(3);
    EXPECT_EQ(actor.StructValue(), 62);
}

// Two buffs hold the same state, so the end of the first may not lift it. Different states are
// held apart: giving up one leaves the other in force.
TEST_F(BuffTest, StateHoldsUntilItsLastBuffEndsAndKeepsTimedLimitsOff) {
    Buff* first = actor.MakeMeInvincible();
    Buff* second = actor.MakeMeInvincible();
    first->RemoveSelfFromTargetAva();
    actor.GetHittedJudgement({}, {.damage = 10});
    EXPECT_EQ(actor.ShieldValue(), 60);
    EXPECT_FALSE(actor.PlaceBuff(SharedBuff("Freeze"), {}, {.duration = 1}));

    second->RemoveSelfFromTargetAva();
    actor.GetHittedJudgement({}, {.damage = 10});
    EXPECT_EQ(actor.ShieldValue(), 50);

    actor.MakeMeIgnoreForeceMove();
    actor.MakeMeIgnoreExplosion()->RemoveSelfFromTargetAva();
    EXPECT_TRUE(actor.IgnoreForceMovement);
    EXPECT_FALSE(actor.IgnoreExplosion);
}

TEST_F(BuffTest, ShutdownLastsAsLongAsItsTargetAllows) {
    // A player is held for 3 seconds at most, an enemy for at least 1, and the target's own rate
    // halves 4 to 2. Looking 0.05 seconds before and after the end pins the duration down.
    const struct {
        TypeOfClass side;
        float rate, asked, lasts;
    } cases[] = {{TypeOfClass::Player, 1, 5, 3},
                 {TypeOfClass::Enemy, 1, 0.5f, 1},
                 {TypeOfClass::Enemy, 0.5f, 4, 2}};
    for (const auto& [side, rate, asked, lasts] : cases) {
        TestActor& target = AddActor({.side = side});
        target.CurShutDownTimeRate = rate;
        target.PlaceBuff(SharedBuff("ShutDown"), {}, {.duration = asked});
        Run(double(lasts) - 0.05);
        EXPECT_TRUE(target.IsShutDown());
        Run(0.1);
        EXPECT_FALSE(target.IsShutDown());
    }
}

// Five hits of 30 go into the extra shields without costing any of the actor's own 60. The hit
// that breaks the last one is swallowed whole, with no rest passed on; the sixth is the first to
// get through.
TEST_F(BuffTest, ExtraShieldsTakeWholeHitsOneAfterTheOther) {
    actor.PlaceBuff(SharedBuff("ShieldByHits"), {}, {.shield = {{DMG_CALC_TYPE::COUNT, 2}}});
    actor.PlaceBuff(SharedBuff("ShieldByDamage"), {}, {.shield = {{DMG_CALC_TYPE::VALUE, 50}}});
    for (int shieldsLeft : {2, 1, 1, 1, 0}) {
        actor.GetHittedJudgement({}, {.damage = 30});
        EXPECT_EQ(actor.AdditShieldBuffList.Count(), shieldsLeft);
    }
    EXPECT_EQ(actor.ShieldValue(), 60);
    actor.GetHittedJudgement({}, {.damage = 30});
    EXPECT_EQ(actor.ShieldValue(), 30);
}

TEST_F(BuffTest, HeldBuffComesOnceAndGoesWithItsAction) {
    auto& action = ActionOfItsOwn<AbActAddTimelessBuff>();
    action.TargetType = AbActAddTimelessBuff::TargetTypeOfAvatar::ToOwner;
    action.PropBuffPre = &Property(TypeOfProperty::MoveSpeed);
    action.BuffEffectValue = 0.5f;
    action.IsSingleton = action.IfRemoveBuffOnSuspend = true;
    pab.InitAsBehavAvaOriginPAb(actor);

    // Triggered twice, the singleton still gives 4 * 1.5 = 6 and not 9. The second round shows
    // that a removed buff is forgotten, or the action would refuse to place it again.
    for (int round = 0; round < 2; round++) {
        pab.PAbReadyToWork();
        pab.PAbReadyToWork();
        EXPECT_EQ(actor.CurMoveSpeed, 6);
        action.FailureAction();
        EXPECT_EQ(actor.CurMoveSpeed, 4);
    }
}

TEST_F(BuffTest, BuffGrowsAlongItsCurveWhileThePassiveWorks) {
    auto& action = ActionOfItsOwn<AbActBuffValueByContiTime>();
    auto& placing = pab.Object().Add<AbActAddOneBuff>();
    placing.AddToAvaType = AbActAddOneBuff::TypeOfAddToAva::AddToOwner;
    placing.RelativeBuffPre = &Property(TypeOfProperty::Damage);
    placing.EffectTime = 9;
    placing.IfRemoveBuffWhenFailureAct = true;
    engine::Authored<engine::Ref<AbActAddOneBuff>>(action, "MyAddBuffAction") = &placing;
    // On a straight line the bonus is the share of the time that has passed: 2 of 4 seconds give
    // half of 0.5, hence 1.25. At 4 seconds 0.5 takes the place of 0.25 instead of being added to
    // it.
    const engine::Curve straight({{0, 0}, {1, 1}});
    engine::Authored<engine::Ref<const engine::Curve>>(action, "BuffValueCurve") = &straight;
    engine::Authored<float>(action, "MaxValueOfBuff") = 0.5f;
    engine::Authored<float>(action, "MaxContinueTime") = 4;
    pab.WorkStyleType = TypeOfWorkStyle::BreakWork;
    pab.InitAsBehavAvaOriginPAb(actor);

    for (auto [seconds, rate] : {std::pair{2.0f, 1.25f}, {4.0f, 1.5f}}) {
        pab.PassedContiWorkTime = seconds;
        action.ReadyToExeAction();
        EXPECT_FLOAT_EQ(actor.GlobalDamageRate, rate);
    }
    // No time has run, so the 9 seconds of the buff are not what ends it here; the failure is.
    action.FailureAction();
    EXPECT_EQ(BuffsOutOfPool(), 0);
}

struct ElectricMarkTest : BuffTest {
    TestActor& other = AddActor({.place = {5, 0}});

    void Mark(BasicAvatar& target) {
        Stack(target, SharedBuff("Mark"), {.effectValue = 0, .duration = 9, .maxLayers = 3});
    }
};

// The actors start 5 apart and stop with a gap of about 1.9 between them, instead of running into
// one another.
TEST_F(ElectricMarkTest, MarkedActorsCloseInAndStop) {
    Mark(actor);
    Mark(other);
    Run(0.15);
    EXPECT_EQ(actor.m_rigid->Velocity(), engine::Vec2(6, 0));
    Run(1);
    EXPECT_NEAR(other.Position().x - actor.Position().x, 1.9f, 0.15f);
    EXPECT_EQ(actor.m_rigid->Velocity(), engine::Vec2());
}

TEST_F(ElectricMarkTest, WhoIsLeftAloneOnTheWayStandsStill) {
    Mark(actor);
    Mark(other);
    Run(0.15);
    other.Death();
    // Taken straight after the death, with no time run in between, so even one more step of the
    // old movement would show.
    const engine::Vec3 left = actor.Position();
    Run(1);
    EXPECT_EQ(actor.Position(), left);
}

TEST_F(ElectricMarkTest, OneLevelIsSeenAtATimeAndNoneAfterTheEnd) {
    // The fourth mark finds the layers full and keeps the look of level 3. A single effect out of
    // the pool means that the look of the level before has been put back.
    for (const char* look : {"MarkLevel1", "MarkLevel2", "MarkLevel3", "MarkLevel3"}) {
        Mark(actor);
        const auto shown = MainLevelScene::EffectPool().Spawned();
        ASSERT_EQ(shown.size(), 1u);
        EXPECT_EQ(engine::TemplateOf(*shown[0]), &SharedBuff(look));
    }
    Run(9.1);
    EXPECT_TRUE(MainLevelScene::EffectPool().Spawned().empty());
}

} // namespace
