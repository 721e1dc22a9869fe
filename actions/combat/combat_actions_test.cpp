/*
 * Tests the cost, heal, heat, effect damage, explosion and arc actions on a live mecha, and the
 * recovery of time after a parry. Most tests add an action, set its fields, execute it with
 * ReadyToExeAction and compare points or state. Where the result comes from an effect, a routine
 * or a radar, they let frames or time pass before they look.
 */
#include "abilities/testing/ability_range.h"
#include "actions/combat/effect_damage.h"
#include "actions/combat/health_actions.h"
#include "actions/combat/heat_actions.h"
#include "game/effects/effect_anim_obj.h"
#include "projectiles/basic_projectile.h"

namespace {

struct CombatActionTest : AbilityRangeTest {
    void SetPoints(int shield, int structure) {
        mecha.AdjustCurShieldV(shield);
        mecha.AdjustCurStructV(structure);
    }
    BasicWeapon& Weapon() const { return *mecha.CurrentWeapon(); }
};

// The cost is 50 and must be less than what is there: 50 points refuse it, 51 pay it and keep 1.
TEST_F(CombatActionTest, CostIsRefusedUnlessSomethingIsLeft) {
    auto& cost = AddAction<AbActCostHealth>();
    cost.TotalHPRate = 0.25f; // of 200
    SetPoints(0, 50);
    cost.ReadyToExeAction();
    EXPECT_EQ(mecha.StructValue(), 50);
    SetPoints(0, 51);
    cost.ReadyToExeAction();
    EXPECT_EQ(mecha.StructValue(), 1);
}

TEST_F(CombatActionTest, SelfHurtLeavesOnePointAlsoPastTheShieldAndWhenMadeWorse) {
    auto& hurt = AddAction<AbActHurtSelfAvatar>();
    hurt.DmgValue = 500;
    hurt.DmgType = TypeOfDmgOrHeal::OnlyStruct;
    SetPoints(30, 40);
    hurt.ReadyToExeAction();
    // A deadly fixed hurt is refused outright while the flag is off, so nothing is lost.
    EXPECT_EQ(mecha.StructValue(), 40);

    // The search for a bearable value starts at 30 + 40 - 1 = 69. The shield doesn't help against
    // OnlyStruct, so it goes down to 39, which leaves 1.
    hurt.m_Left1HpIfCanCauseDeath = true;
    hurt.ReadyToExeAction();
    EXPECT_EQ(mecha.StructValue(), 1);

    hurt.DmgType = TypeOfDmgOrHeal::Normal;
    SetPoints(0, 40);
    // Makes each hurt larger than its number, so 39 would now kill. Rounding on the way decides
    // the exact rest, hence a bound and not an equality.
    mecha.GlobalDmgVoidDeltaValue -= 0.5f;
    mecha.EffectOnDmgVoidRate();
    hurt.ReadyToExeAction();
    EXPECT_TRUE(mecha.IsAlive());
    EXPECT_LE(mecha.StructValue(), 2);
}

TEST_F(CombatActionTest, HealTakesItsShareOfTheMaximumThatItsTypeNames) {
    using enum TypeOfDmgOrHeal;
    const struct {
        TypeOfDmgOrHeal type;
        bool hasAMinimum;
        int shield, structure;
    } cases[] = {{OnlyShield, false, 15, 20},
                 {OnlyStruct, false, 0, 55},
                 {Normal, false, 0, 70},
                 {OnlyShield, true, 20, 20}};
    for (const auto& [type, hasAMinimum, shield, structure] : cases) {
        // Each case starts from the same points. A quarter is 15 for the shield, 35 for the
        // structure (20 + 35 = 55) and 50 for both, which here all goes to the structure (20 + 50
        // = 70). The last case has a minimum that lifts 15 to 20.
        SetPoints(0, 20);
        auto& heal = AddAction<AbActGetHealed>();
        heal.HealType = type;
        heal.StructHealRate = heal.ShieldHealRate = heal.TotalHPHealRate = 0.25f;
        heal.IfLimitHealValue = hasAMinimum;
        heal.ReadyToExeAction();
        EXPECT_EQ(mecha.ShieldValue(), shield);
        EXPECT_EQ(mecha.StructValue(), structure);
    }
}

TEST_F(CombatActionTest, HeatIsAddedTakenAndPassedOnAtTheChangeOfWeapons) {
    auto& add = AddAction<AbActAddHeat>();
    add.AddHeatVType = AbActAddHeat::TypeOfAddHeatValue::ByRate;
    add.EffectValue = 0.5f;
    auto& take = AddAction<AbActDissHeat>();
    take.DissHeatVType = AbActDissHeat::TypeOfDissHeatValue::ByRate;
    take.ValueOfDissHeat = 0.1f;
    mecha.UpdatePlayerExPassiveDissHeatValue(6);

    add.ReadyToExeAction();
    take.ReadyToExeAction();
    EXPECT_FLOAT_EQ(Weapon().CurHeatValue(), 50);

    // The heat waits for the change: the resting weapon still counts as normal, and is overheated
    // once it is in hand. Adding more is then refused.
    AddAction<AbActPassHeatToW>().ReadyToExeAction();
    EXPECT_EQ(mecha.UnuseWeapon()->HeatState(), StateOfHeat::Normal);
    ChangeWeapons();
    EXPECT_EQ(Weapon().HeatState(), StateOfHeat::OverHeat);
    EXPECT_FALSE(add.CheckExeCondition());
}

TEST_F(CombatActionTest, ActiveCoolingIsReadyAgainWhenItsRestHasPassed) {
    auto& reset = AddAction<AbActResetActiveCoolCD>();
    reset.ResetCalcType = AbActResetActiveCoolCD::RESET_CALC_TYPE::AS_REMAIN;
    reset.ResetValue = 1;
    // Executed before the cooling, so the rest of 1 second counts from CoolActively: not over at
    // 0.9, over by 1.2.
    reset.ReadyToExeAction();
    CoolActively();
    Run(0.9);
    EXPECT_TRUE(mecha.ActDissHeatIsCD());
    Run(0.3);
    EXPECT_FALSE(mecha.ActDissHeatIsCD());
}

TEST_F(CombatActionTest, EffectDealsWhatItsKindWorksOutWithinItsLimits) {
    using enum AbActSpawnEffectToDmg::TypeOfCalculation;
    auto& strike = AddAction<AbActSpawnEffectToDmg>(TypeOfTriggerAction::OnOwnerProHitAva);
    strike.DealDmgEffectPre = &Template("AbilityGroup/Effects/Lightning");
    strike.RateAboutDmg = 0.1f;
    strike.FixedDmgVForAdjust = 2;
    strike.DmgUpperLim = 200;
    Enemy& target = TargetAt({4, 0});
    target.EnemyTotalClass = Enemy::TotalClassOfEnemy::TaskSpecial;
    // Gives the action its target, which it reads from the triggering event.
    strike.RelativePAb->GetParaByProHitAva(&target, nullptr, {});

    // The limits turn 0 into 1 and 800 into 200. The mecha's power is 25 here: 3 for each point
    // makes 75, and 70 less 2 for each point makes 20. Without flames there is nothing to count,
    // so the last case is refused and deals 0, not the minimum of 1.
    const struct {
        AbActSpawnEffectToDmg::TypeOfCalculation kind;
        int fixed, dealt;
    } cases[] = {{FixValue, 0, 1},
                 {FixValue, 800, 200},
                 {RateOfTargetStructV, 0, 100},
                 {RateOfOwnerShieldV, 0, 6},
                 {ByPlayerCurElecV_Positive, 3, 75},
                 {ByPlayerCurElecV_Negative, 70, 20},
                 {ByTargetDotLayers, 10, 0}};
    for (const auto& [kind, fixed, dealt] : cases) {
        strike.CalculationType = kind;
        strike.FixedDmgV = fixed;
        // Losses add up over the cases, so each is measured from its own start.
        const int before = Lost(target);
        strike.ReadyToExeAction();
        Run(0.5);
        EXPECT_EQ(Lost(target) - before, dealt) << engine::NameOf(kind);
    }
}

TEST_F(CombatActionTest, ExplosionIsReadyAgainWhenItsVictimIsDespawnedBeforeTheBlast) {
    auto& explode = AddAction<AbActExplodeDotObj>();
    explode.ExplodeType = AbActExplodeDotObj::TypeOfExplode::ProHitted;
    explode.ExplosionEffectPre = &Template("AbilityGroup/Effects/Flashover");
    Enemy& target = TargetAt({4, 0});
    explode.RelativePAb->GetParaByProHitAva(&target, nullptr, {});
    explode.ReadyToExeAction();
    // No fuse was lit, so the wait is over as soon as it begins.
    EXPECT_FALSE(explode.IsRunning()) << "nobody burns";

    Order("buff PlayerFlames");
    explode.ReadyToExeAction();
    EXPECT_TRUE(explode.IsRunning());
    // The fuse never blasts; the action must notice that its effect is gone.
    engine::Despawn(target.Object());
    Frames(2);
    EXPECT_FALSE(explode.IsRunning());
}

TEST_F(CombatActionTest, ArcsStayTheSameUntilTheirTargetsAreGone) {
    const auto arcs = [] {
        auto effects = EffectPool().Spawned();
        std::erase_if(effects, [](auto* effect) { return effect->Name() != "Arc"; });
        return std::vector<engine::SpawnRef<engine::SceneObject>>(effects.begin(), effects.end());
    };
    Enemy &first = TargetAt({2, 0}), &second = TargetAt({-3, 0});
    Give(231203);
    Run(0.2);
    const auto atFirst = arcs();
    EXPECT_EQ(atFirst.size(), 2u);
    Run(1);
    // Compares the spawned objects themselves: several searches later they must be the same arcs,
    // not equal new ones.
    EXPECT_EQ(arcs(), atFirst);

    Hurt(first, k_points);
    // Two frames are enough for a death, which is noticed each frame; walking out of range takes
    // the next search, hence the longer run below.
    Frames(2);
    EXPECT_EQ(arcs().size(), 1u);
    second.AssignNewPosition({-9, 0});
    Run(0.5);
    EXPECT_TRUE(arcs().empty());
}

TEST_F(CombatActionTest, TimeRecoversFromAParryWhoseAbilityIsTakenOffAtOnce) {
    Give(251106);
    mecha.StartOnKeepStaticPAb();
    Run(1.6);
    engine::Pool& shots = MainLevelScene::Instance()->EnemyProjectilePool();
    auto& bullet =
        *shots.Spawn(Template("Projectiles/Base/EnemyBullet"), {0, 9}).Find<BasicProjectile>();
    mecha.GetHittedJudgement(bullet, {.damage = 10});
    // The ability goes while time is still slowed, and the scale must come back to 1 without it.
    Order("take 251106");
    Frames(2);
    EXPECT_LT(engine::TimeScale(), 0.2f);
    Run(1.5);
    EXPECT_EQ(engine::TimeScale(), 1);
}

} // namespace
