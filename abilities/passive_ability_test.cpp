/*
 * Installs passives on an owner, lets simulated time pass, and checks when their actions run and
 * when they are taken back. A test sets the fields of a passive before it is installed, since its
 * values are limited and its actions bound there, and then fires it through the owner or through
 * PAbReadyToWork. The probe action keeps each run and counts its undoings, so work or failure done
 * twice shows as a wrong number.
 */
#include "abilities/passive_ability.h"

#include "abilities/passives/long_term.h"
#include "abilities/passives/variants.h"
#include "abilities/testing/ability_test.h"
#include "engine/base/log.h"

#include <gmock/gmock.h>

namespace {

using enum TypeOfTriggerAction;
using enum TypeOfWorkStyle;
using testing::DoubleNear;
using testing::ElementsAre;
using testing::Pointwise;

struct PassiveTest : AbilityTest {
    ProbeAction& action = AddAction(passive);

    void Begin() { owner.StartOnKeepAlivePAb(); }
    void End() { owner.StopOnKeepAlivePAb(); }
    // To be called before Install: a time below 0.5 s would be raised to 0.5 there, so the tests
    // use 1 and 2.
    void EndsAfter(float seconds) {
        passive.ContinueWorkEndType = TypeOfContinueWorkEnd::ByTime;
        passive.ContinueWorkPAbTime = seconds;
    }
};

struct Switch : AbActCondition {
    bool isOn = false;
    int asked = 0;
    bool CheckCondition() override { return ++asked, isOn; }
};

TEST_F(PassiveTest, WorksOnceInEachCooldownWhichStandsStillInAPause) {
    passive.OriCDTime = 2;
    Install(passive);
    EXPECT_FALSE(passive.Enabled()) << "it costs nothing while it waits";

    Begin();
    Run(1.9);
    Begin();
    // 1.9 of the 2 seconds are over when the pause starts. If its 5 s counted, the Begin after it
    // would make a second run.
    level->SetGameState(MainLevelScene::GameTotalState::OnPause);
    Run(5);
    level->SetGameState(MainLevelScene::GameTotalState::Ongoing);
    Begin();
    EXPECT_EQ(action.runs.size(), 1u);

    Run(0.2);
    EXPECT_FALSE(passive.Enabled());
    Begin();
    EXPECT_EQ(action.runs.size(), 2u);
}

TEST_F(PassiveTest, ChancesOfPassiveAndActionAreDrawnOnceEach) {
    passive.MainActTriggerChance = 0.5f;
    action.IfHasExeChance = true;
    action.ExecuteChance = 0.6f;
    Install(passive);

    size_t worked = 0;
    for (int i = 0; i < 2000; i++) worked += passive.PAbReadyToWork();
    // 2000 * 0.5 * 0.6 = 600, and 60 is about three standard deviations. Drawing either chance
    // twice would give about 300 or 360.
    EXPECT_NEAR(double(worked), 600, 60);
    EXPECT_EQ(action.runs.size(), worked);
}

TEST_F(PassiveTest, MainActionsConditionsDecideForAllAndAreAllAsked) {
    Switch &first = Add<Switch>(), &second = Add<Switch>();
    action.ConditionsList = {&first, &second};
    second.isOn = true;
    ProbeAction& other = AddAction(passive);
    Install(passive);

    Begin();
    EXPECT_TRUE(other.runs.empty());
    // The first has already said no; a check that stopped at the first refusal would leave 0 here.
    EXPECT_EQ(second.asked, 1);
    first.isOn = true;
    Begin();
    EXPECT_EQ(other.runs.size(), 1u);
    EXPECT_EQ(second.asked, 2);
}

TEST_F(PassiveTest, BreakCountsFromTheEndOfEachWork) {
    passive.WorkStyleType = BreakWork;
    passive.BreakWorkTime = 1;
    action.takes = 2;
    Install(passive);

    const double start = engine::Now();
    Begin();
    Run(6.5);
    // Each work takes 2 s and the break of 1 s starts at its end: 0, then 0 + 2 + 1 = 3, then 3 +
    // 2 + 1 = 6.
    EXPECT_THAT(Since(start, action.runs), Pointwise(DoubleNear(0.15), {0.0, 3.0, 6.0}));

    // At 6.5 s the third work is still running, so End has to stop it and take it back. The 5 s
    // that follow are longer than work and break together, so a break still counting would show as
    // a fourth run.
    End();
    EXPECT_EQ(action.undone, 1);
    EXPECT_FALSE(action.IsRunning());
    Run(5);
    EXPECT_EQ(action.runs.size(), 3u);
}

TEST_F(PassiveTest, ToggleIgnoresTriggersUntilItsTimeIsUp) {
    passive.WorkStyleType = PositiveToggleWork;
    EndsAfter(2);
    Install(passive);

    Begin();
    Run(1.9);
    Begin();
    EXPECT_EQ(action.runs.size(), 1u);
    EXPECT_EQ(action.undone, 0);
    Run(0.2);
    EXPECT_EQ(action.undone, 1);
    Begin();
    EXPECT_EQ(action.runs.size(), 2u);
}

TEST_F(PassiveTest, NegativeToggleWorksFromItsInstallationAndPausesWhenFired) {
    passive.WorkStyleType = NegativeToggleWork;
    EndsAfter(1);
    level->SetGameState(MainLevelScene::GameTotalState::Generating);
    Install(passive);
    level->SetGameState(MainLevelScene::GameTotalState::Ongoing);
    Run(3);
    EXPECT_EQ(action.runs.size(), 1u);
    EXPECT_EQ(action.undone, 0);

    Begin();
    EXPECT_EQ(action.undone, 1);
    Run(1.1);
    EXPECT_EQ(action.runs.size(), 2u);
}

TEST_F(PassiveTest, OwnersDespawnEndsEveryPassiveOnceAndStartsNone) {
    // Of these an enemy has a hook list for the first one only.
    std::vector<ProbeAction*> actions;
    // ListToJoin puts a passive whose trigger only a player has into the Null list of any other
    // owner, where the owner's end still reaches it.
    for (auto trigger : {OnOwnerHurt, OnEquiped, OnOwnerGetHeal, OnPlayerKillEnermy}) {
        BasicPassiveAbility& each = AddPassive(trigger);
        each.WorkStyleType = NegativeToggleWork;
        actions.push_back(&AddAction(each));
        Install(each);
    }

    engine::Despawn(owner.Object());
    for (const ProbeAction* each : actions) {
        // The one run is from the installation. Ending such a passive must not put its work back
        // on a leaving owner, which would make two.
        EXPECT_EQ(each->runs.size(), 1u);
        EXPECT_EQ(each->undone, 1);
    }
}

TEST_F(PassiveTest, FailureUndoesOnlyWhatHasRunAndOnlyOnce) {
    ProbeAction& unlucky = AddAction(passive);
    unlucky.IfHasExeChance = true;
    unlucky.ExecuteChance = 0;
    Install(passive);

    Begin();
    passive.SuspendAllActions();
    EXPECT_EQ(action.undone, 0);
    passive.FailAllMyActions();
    passive.FailAllMyActions();
    EXPECT_EQ(action.undone, 1);
    EXPECT_EQ(unlucky.undone, 0);
}

TEST_F(PassiveTest, DeadOwnerRunsOnlyActionsThatDontNeedItAlive) {
    ProbeAction& lastWill = AddAction(passive);
    lastWill.IfNeedOwnerAlive = false;
    Install(passive);

    owner.Death();
    passive.PAbActualWork();
    EXPECT_TRUE(action.runs.empty());
    EXPECT_EQ(lastWill.runs.size(), 1u);
}

TEST_F(PassiveTest, ActionThatWouldFireItsOwnPassiveIsRefused) {
    action.causes = OnOwnerKeepAlive;
    Install(passive);

    Begin();
    EXPECT_TRUE(action.runs.empty());
    EXPECT_THAT(engine::Log::Recent().back().text, testing::HasSubstr("将构成循环触发"));
    engine::Log::Clear();
}

TEST_F(PassiveTest, CircleThatNobodyDeclaresEndsAtSixteenWithOneWarning) {
    // It declares no cause, so the check for circles lets it through and the limit of depth has to
    // end it: 16 runs for each Begin, 32 in all, with one warning for both.
    action.does = [&] { Begin(); };
    Install(passive);
    engine::Log::Clear();

    Begin();
    Begin();
    EXPECT_EQ(action.runs.size(), 32u);
    EXPECT_EQ(engine::Log::Recent().size(), 1u);
}

TEST_F(PassiveTest, NewLevelTakesBackTheActionsThatItDrops) {
    ProbeAction& kept = AddAction(passive);
    auto& level2 = Add<PAbLvEffect>();
    level2.MainAction = &kept;
    level2.OriCDTime = 4;
    passive.LvEffectList = {&Add<PAbLvEffect>(), &level2};
    Install(passive);
    Begin();

    // The list has two entries, so level 3 changes nothing. Level 2 drops action, which has run
    // and is undone, and makes kept the main one without undoing it.
    passive.UpdatePAbToLvEffect(3);
    EXPECT_EQ(action.undone, 0);
    passive.UpdatePAbToLvEffect(2);
    EXPECT_EQ(action.undone, 1);
    EXPECT_EQ(kept.undone, 0);
    EXPECT_TRUE(kept.IsMainAction);
    EXPECT_EQ(passive.CurCDTime, 4);
}

TEST_F(PassiveTest, CopyBeginsItsNextLifeWithoutCooldownRateOrWork) {
    auto& pattern = engine::SceneObject::CreateTemplate("Pattern").Add<BasicPassiveAbility>();
    pattern.TriggerArea = AreaOfTrigger::GlobalTrigger;
    pattern.TriggerActionType = OnOwnerKeepAlive;
    pattern.WorkStyleType = PositiveToggleWorkWithCD;
    pattern.OriCDTime = 10;
    pattern.MainAction = &pattern.Object().Add<ProbeAction>();

    BasicPassiveAbility& first = pattern.InstallOn(owner);
    first.ReCalcCD(-0.3f);
    EXPECT_FLOAT_EQ(first.CurCDTime, 7);
    Begin();
    Run(1);
    first.Uninstall();

    BasicPassiveAbility& second = pattern.InstallOn(owner);
    ASSERT_EQ(&second, &first);
    EXPECT_EQ(second.PassedCDTime, 0);
    second.ReCalcCD(-0.5f);
    // 10 * (1 - 0.5) = 5; with the rate of the first life still counted it would be less. That
    // life also ended in the middle of its work, which must not keep this one from firing.
    EXPECT_FLOAT_EQ(second.CurCDTime, 5);
    EXPECT_TRUE(second.PAbReadyToWork());
}

TEST_F(PassiveTest, ConditionToggleFollowsItsConditions) {
    auto& watcher = AddPassive<CustomConditionPositiveToggleWorkPassiveAbility>(CustomRuntimeCheck);
    ProbeAction& held = AddAction(watcher);
    Switch& condition = Add<Switch>();
    watcher.m_TriggerConditions = {&condition};
    Install(watcher);

    for (bool isOn : {false, true, true, false, true}) {
        condition.isOn = isOn;
        Frames(1);
    }
    EXPECT_EQ(held.runs.size(), 2u);
    EXPECT_EQ(held.undone, 1);

    // It is bound in place, as on a part that has been taken off and lies on the ground.
    watcher.Uninstall();
    // The condition is still true, so a passive that went on watching would make a third run here.
    Frames(2);
    EXPECT_EQ(held.runs.size(), 2u);
    EXPECT_EQ(held.undone, 2);
}

TEST_F(PassiveTest, LocalTemplateWorksByItsOwnValuesWithinTheirLimits) {
    auto& local = AddPassive<LocalPrefabTPAb>(Null);
    ProbeAction& repeated = AddAction(local);
    local.WorkStyleType = BreakWork;
    local.ContinueWorkEndType = TypeOfContinueWorkEnd::ByTime;
    local.TriggerChanceValue = 1;
    local.BreakTimeValue = 8;
    local.ContinueWorkTimeValue = 7;
    local.InitLocalPreTPAb(owner);

    const double start = engine::Now();
    local.PAbReadyToWork();
    Run(12);
    // The break of 8 s has been cut to 5, as the second run shows, and the work ends before a
    // third would be due at 10.
    EXPECT_THAT(Since(start, repeated.runs), Pointwise(DoubleNear(0.1), {0.0, 5.0}));
    EXPECT_EQ(repeated.undone, 1);
}

TEST_F(PassiveTest, LongTermBuffIsInForceOnceHoweverOftenItWorks) {
    auto& keeper = AddPassive<LTWPropertyPAb>(Null);
    keeper.RelativeBuffPreList = {
        &engine::Catalogue::Get().LoadTemplate("BuffGroup/Shared/Spurred")};
    keeper.EffectValueList = {0.5f};
    Install(keeper);
    const Buff* first = owner.PropertyBuffList.First();

    // The same value again: the buff must stay the same object and the speed 4 * 1.5 = 6, not be
    // raised twice.
    keeper.PAbReadyToWork();
    EXPECT_EQ(owner.CurMoveSpeed, 6);
    EXPECT_THAT(owner.PropertyBuffList.Items(), ElementsAre(first));

    keeper.EffectValueList = {0.25f};
    keeper.PAbReadyToWork();
    EXPECT_EQ(owner.CurMoveSpeed, 5);

    owner.DespawnAllBuff();
    keeper.PAbReadyToWork();
    EXPECT_EQ(owner.CurMoveSpeed, 5);

    keeper.Uninstall();
    EXPECT_EQ(owner.CurMoveSpeed, 4);
}

TEST_F(PassiveTest, ShorterCooldownsCountOnceAndEndWhateverTheTrigger) {
    passive.TriggerActionType = OnOwnerHurt;
    passive.OriCDTime = 10;
    Install(passive);
    auto& hurry = AddPassive<LTWReducePAbCDPAb>(OnOwnerKeepAlive);
    hurry.InitPAbData(LTWReducePAbCDPAb::TypeOfEffect::Reduce, 0.2f);
    Install(hurry);

    Begin();
    Begin();
    EXPECT_FLOAT_EQ(passive.CurCDTime, 8);
    hurry.Uninstall();
    EXPECT_EQ(passive.CurCDTime, 10);
}

TEST_F(PassiveTest, MidRunRecordBringsBackItsStateAndItsActions) {
    passive.WorkStyleType = PositiveToggleWork;
    EndsAfter(2);
    action.ExecuteChance = 0.25f;
    Install(passive);
    Begin();
    Run(1.5);
    // 1.5 of the 2 s are over here. Once the record is back, 0.5 s remain, so 0.6 s end the work,
    // although it had already ended in the meantime.
    const auto record = passive.ExtractMidway();

    Run(1);
    action.ExecuteChance = 1;
    passive.ResetMidway(record);
    passive.RedoMidway(record);
    EXPECT_TRUE(passive.IfHasToggledWork);
    EXPECT_EQ(action.ExecuteChance, 0.25f);
    Run(0.6);
    EXPECT_FALSE(passive.IfHasToggledWork);
}

} // namespace
