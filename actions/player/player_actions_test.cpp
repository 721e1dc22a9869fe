/*
 * Plays the player's actions in a running range and checks what becomes of the mecha. Some tests
 * add an action directly and execute it with ReadyToExeAction; others give the mecha an item by an
 * order and let hits, heat or buttons trigger it. Game time moves only through Run and Frames, so
 * the waits between steps are part of what is tested. Many waits stop just before or just after a
 * limit to pin down a duration.
 */
#include "abilities/gear_skill.h"
#include "abilities/passive_ability.h"
#include "actions/launch/single_launch.h"
#include "actions/player/resource_actions.h"
#include "actions/player/state_actions.h"
#include "actors/player/player_special_state_effect.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/testing/authored.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/currency/currency_manager.h"
#include "game/range/testing/played_range.h"
#include "projectiles/basic_projectile.h"

#include <gtest/gtest.h>

namespace {

struct PlayerActionTest : testing::Test, PlayedRange {
    using PlayedRange::Run;

    Player& mecha = Mecha();

    // Both the owner and the player are set by hand here, since the actions test MyPlayer in their
    // conditions and dereference it when they execute.
    template <class Action> Action& AddAction() {
        Action& action = Add<Action>();
        action.MyAvaOwner = &mecha;
        action.MyPlayer = &mecha;
        return action;
    }
    // The button is held for two frames and then left up for two, so that the next press starts
    // from a released button.
    void PressTheHeatButton() {
        input.SetButton("Space", true);
        Frames(2);
        input.SetButton("Space", false);
        Frames(2);
    }
    void Cool() {
        mecha.CurrentWeapon()->IncreaseHeat(50);
        PressTheHeatButton();
    }
};

} // namespace

TEST_F(PlayerActionTest, ElectricityChangesByAShareOrAnAmountAndMindsWhatThereIs) {
    using enum AbActChangeElecV::TypeOfChange;
    using enum AbActChangeElecV::TypeOfDeltaV;
    // The cases fit a maximum of 25 and start from 10: a share of 0.2 adds 5 and gives 15, while
    // adding 40 stops at 25. A cost of half the maximum is 12.5, more than the 10 there is, so it
    // empties the store, or is refused when enough is demanded.
    const struct {
        AbActChangeElecV::TypeOfChange change;
        AbActChangeElecV::TypeOfDeltaV by;
        float amount;
        bool needsEnough;
        float then;
    } cases[] = {{Recover, ByRate, 0.2f, false, 15},
                 {Recover, ByFixedValue, 40, false, 25},
                 {Cost, ByFixedValue, 3, false, 7},
                 {Cost, ByRate, 0.5f, false, 0},
                 {Cost, ByRate, 0.5f, true, 10}};
    for (const auto& [change, by, amount, needsEnough, then] : cases) {
        mecha.AdjustCurElecV(10);
        auto& action = AddAction<AbActChangeElecV>();
        action.ChangeType = change;
        action.DeltaElecType = by;
        action.DeltaElecV = amount;
        action.IfNeedEnoughElec = needsEnough;
        action.ReadyToExeAction();
        EXPECT_FLOAT_EQ(mecha.ElectricityValue(), then);
    }
}

TEST_F(PlayerActionTest, HeatButtonDoesWhatWasLaidOnItLastAndCoolsAgainWhenAllIsGone) {
    Order("give 4001710");
    auto& raise = AddAction<AbActChangeSpecialKeyFunction>();
    raise.m_specialKeyFuncType = SPECIAL_KEY_FUNC_TYPE::SKILL_LV_UP;
    raise.ReadyToExeAction();
    // The second execution is refused while the first can still be undone, so the single
    // FailureAction further down is enough to take the function off.
    raise.ReadyToExeAction();
    PressTheHeatButton();
    EXPECT_EQ(mecha.CurAAbLevel(), LevelOfAAb::Lv2);
    Run(3.1);
    EXPECT_EQ(mecha.CurAAbLevel(), LevelOfAAb::Lv1);

    raise.FailureAction();
    Run(10);
    // With the added function gone, the key does what the item laid on it, which leaves the weapon
    // overheated instead of raising the level.
    PressTheHeatButton();
    EXPECT_EQ(mecha.CurrentWeapon()->HeatState(), StateOfHeat::OverHeat);

    Order("take 4001710");
    EXPECT_EQ(mecha.GetCurrentSpecialFuncType(), SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL);
}

TEST_F(PlayerActionTest, SuperCoolLastsFromItsLastExecutionAndWithThePlayersBonus) {
    // The bonus of 1 makes the effect last 2 + 1 = 3 seconds. The second execution comes at 1
    // second and restarts the count, so the end is due at 4: the checks at 3.9 and 4.1 lie on
    // either side of it.
    mecha.EffectOnAdditFlameoutValue(1);
    auto& superCool = AddAction<AbActChangeSuperCoolState>();
    superCool.WithEffectTime = true;
    superCool.EffectTime = 2;
    superCool.ReadyToExeAction();
    Run(1);
    superCool.ReadyToExeAction();
    Run(2.9);
    EXPECT_EQ(mecha.SuperCoolState(), SUPER_COOL_STATE::IN_SUPER_COOL);
    Run(0.2);
    EXPECT_EQ(mecha.SuperCoolState(), SUPER_COOL_STATE::NORMAL_HEATING);

    const auto& aura = *mecha.Object().FindBelow<PlayerSpecialStateEffect>(); // goes a little later
    auto& motes = *aura.Object().FindBelow<engine::ParticleEmitter>();
    // Clearing the particles first means that those found 0.15 seconds later were emitted after
    // the state had already ended.
    motes.Clear();
    Run(0.15);
    EXPECT_TRUE(motes.HasParticles());
    Run(0.1);
    EXPECT_FALSE(motes.Object().Active());
}

// The first action ends at 2 seconds and restores normal heating. The second starts at 1, finds
// the state already on and remembers nothing, so its end at 3 changes nothing. Had it remembered
// super cool as the earlier state, it would bring it back at 3, which the check at 3.1 would show.
TEST_F(PlayerActionTest, TwoSuperCoolsThatOverlapDoNotLastForEver) {
    for (int count = 0; count < 2; count++) {
        auto& superCool = AddAction<AbActChangeSuperCoolState>();
        superCool.WithEffectTime = true;
        superCool.EffectTime = 2;
        superCool.ReadyToExeAction();
        Run(1);
    }
    Run(1.1);
    EXPECT_EQ(mecha.SuperCoolState(), SUPER_COOL_STATE::NORMAL_HEATING);
}

TEST_F(PlayerActionTest, BorrowedBladeKeepsItsRhythmWhenItIsLaunchedAgain) {
    Order("give 1001310");
    auto& strike = AddAction<AbActLaunchSinglePro>();
    strike.LaunchPosAndVecType = AbActLaunchSinglePro::TypeOfLaunchPosAndVec::ByCustom;
    strike.AssignedLaunchPos = &mecha.Object();
    engine::Authored<AbActLaunchProjectile::TypeOfProSource>(strike, "ProSourceType") =
        AbActLaunchProjectile::TypeOfProSource::FromCurWeapon;
    std::vector<int> openings;
    for (int launch = 0; launch < 2; launch++) {
        strike.ReadyToExeAction();
        openings.push_back(0);
        // The handler counts into the newest entry, so the wait after each launch has to cover
        // that launch's openings before the next entry is pushed.
        strike.SpawnedPro()->OnOpenCollisionEvent.Connect(&mecha, [&] { openings.back()++; });
        Run(1.03);
    }
    // The lower bound keeps the comparison below from passing with two launches that hardly opened
    // at all.
    EXPECT_GT(openings[0], 5);
    EXPECT_EQ(openings[1], openings[0]);
}

TEST_F(PlayerActionTest, SlowMotionEndsWithItsTimeOrWithItsCore) {
    Order("give 4001210");
    Cool();
    EXPECT_FLOAT_EQ(engine::TimeScale(), 0.3f);
    Run(1.3);
    EXPECT_EQ(engine::TimeScale(), 1);

    Run(5);
    Cool();
    EXPECT_FLOAT_EQ(engine::TimeScale(), 0.3f);
    // No time passes between the check of the slowed scale and the removal, so it is the loss of
    // the core that restores the scale, not the timer.
    Order("take 4001210");
    EXPECT_EQ(engine::TimeScale(), 1);
}

TEST_F(PlayerActionTest, OverheatedWeaponIsPutAwayOnlyWhenItHasStoppedFiring) {
    Order("give 4001910");
    input.SetButton("Pad R2", true);
    Run(6);
    // The first weapon is asked for by its slot, so this check does not depend on which one is in
    // hand.
    EXPECT_EQ(mecha.Weapon01()->HeatState(), StateOfHeat::OverHeat);
    // The switch waits for the Idle tag, so the trigger is released before the second weapon is
    // expected.
    input.SetButton("Pad R2", false);
    Run(1.5);
    EXPECT_EQ(mecha.CurrentWeapon(), mecha.Weapon02());
}

TEST_F(PlayerActionTest, LuckyHitFinishesAnOrdinaryEnemyAndIsPaidForOnce) {
    Order("give 4002110");
    for (auto* notice : mecha.Object().FindAllBelow<BasicPassiveAbility>())
        notice->MainActTriggerChance = 1;
    Enemy& ordinary = *Room().CallUp(1101, {8, 0});
    Enemy& boss = *Room().CallUp(1101, {-8, 0});
    // Both enemies are called up with the same number, so their class is what sets the boss apart
    // here.
    boss.EnemyTotalClass = Enemy::TotalClassOfEnemy::Boss;
    Run(1);

    // The ordinary enemy is hit once more after its death, to show that neither the kill nor the
    // money is counted twice.
    for (Enemy* enemy : {&boss, &ordinary, &ordinary})
        enemy->GetHittedJudgement(mecha, {.damage = 1});
    EXPECT_TRUE(boss.IsAlive());
    EXPECT_TRUE(ordinary.IsDead());
    EXPECT_EQ(mecha.KilledEnemyCount, 1);
    EXPECT_EQ(int(CurrencyManager::GetCurrencyNum(ZoDirovu::CurrencyType::SecrectData)), 2);
}

TEST_F(PlayerActionTest, DeadlyBlowIsSurvivedOnceAndNothingHurtsDuringTheRepair) {
    Order("give 4001110; hurt 1000");
    Run(0.1);
    // This blow falls 0.1 seconds into the repair, where the structure must stay at the 1 that the
    // first blow left.
    Order("hurt 1000");
    EXPECT_EQ(mecha.StructValue(), 1);
    EXPECT_FALSE(mecha.IsFreeToAct());

    Run(4);
    EXPECT_EQ(mecha.StructValue(), 43);
    EXPECT_TRUE(mecha.IsFreeToAct());
    // After the repair the mecha is vulnerable again, and the same blow now kills it.
    Order("hurt 1000");
    EXPECT_FALSE(mecha.IsAlive());
}

TEST_F(PlayerActionTest, MechaGoesFreeWhenTheCoreIsLostDuringTheRepair) {
    Order("give 4001110; hurt 1000");
    Run(0.1);
    Order("take 4001110");
    Run(0.1);
    // Losing the core has to give back both things that the repair took: the freedom to act and
    // the ability to be hurt.
    EXPECT_TRUE(mecha.IsFreeToAct());
    EXPECT_FALSE(mecha.Invincible);
}
