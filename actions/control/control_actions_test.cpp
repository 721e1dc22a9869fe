/*
 * Checks on a simulated clock when control actions run, fail or refuse their target, and how the
 * counter and the global value behave over repeated executions. Steering hangs a control action on
 * the passive ability, points it at the probe and installs the ability; the tests then execute it,
 * let time run and compare the times the probe has noted.
 */
#include "actions/control/control_actions.h"

#include "abilities/testing/ability_test.h"
#include "actions/control/value_actions.h"

#include <gmock/gmock.h>

namespace {

using testing::DoubleNear;
using testing::Pointwise;

struct ControlActionTest : AbilityTest {
    ProbeAction& target = Add<ProbeAction>(); // bound by nobody but the control action

    template <class Control> Control& Steering() {
        auto& control = AddAction<Control>(passive);
        // The target is set before Install, because installing is what binds it and takes over the
        // trigger type it causes.
        control.ActToBeExe = &target;
        Install(passive);
        return control;
    }
};

// Executions at 0, 0.4, 0.8 and 1.2 s are due at 1.0, 1.4, 1.8 and 2.2 s. The failure at 1.6 s
// cancels the last two and undoes the target once.
TEST_F(ControlActionTest, EachDelayRunsItsTargetAndAFailureStopsThemAll) {
    auto& delay = Steering<AbActDelayExeOrFailAnAct>();
    delay.DelayTime = 1;
    const double start = engine::Now();
    for (int i = 0; i < 4; i++) {
        delay.ReadyToExeAction();
        Run(0.4);
    }

    delay.FailureAction();
    Run(2);
    EXPECT_THAT(Since(start, target.runs), Pointwise(DoubleNear(0.05), {1.0, 1.4}));
    EXPECT_EQ(target.undone, 1);
}

// The run at 0.9 s is still within the 1 s, so one at 1.2 s follows. Completion waits for the
// break after that, hence 1.5 s.
TEST_F(ControlActionTest, RepeatsOnceMoreAfterItsTimeIsUp) {
    auto& repeat = Steering<AbActKeepBreakExeAct>();
    repeat.ContinTime = 1;
    repeat.BreakTime = 0.3f;
    const double start = engine::Now();
    double completed = 0;
    repeat.OnActCompletedEvent.Connect([&] { completed = engine::Now() - start; });

    repeat.ReadyToExeAction();
    Run(3);
    EXPECT_THAT(Since(start, target.runs), Pointwise(DoubleNear(0.08), {0.0, 0.3, 0.6, 0.9, 1.2}));
    EXPECT_NEAR(completed, 1.5, 0.1);
}

TEST_F(ControlActionTest, CountsItsRunsAnewAtEachExecution) {
    auto& repeat = Steering<AbActKeepBreakExeAct>();
    repeat.WorkType = AbActKeepBreakExeAct::TypeOfWork::UntilTargetNum;
    repeat.TargetExeNum = 3;
    // BreakTime stays 0, so the shortest break of 0.05 s applies and three runs fit easily into
    // the second. A count carried over would give fewer than 6.
    for (size_t expected : {3u, 6u}) {
        repeat.ReadyToExeAction();
        Run(1);
        EXPECT_EQ(target.runs.size(), expected);
    }
}

TEST_F(ControlActionTest, TargetThatEndsTheRepetitionIsNotRunAgain) {
    auto& repeat = Steering<AbActKeepBreakExeAct>();
    repeat.WorkType = AbActKeepBreakExeAct::TypeOfWork::ControlByOutside;
    // The target fails its own repetition from inside a run, while the routine is waiting for that
    // call to return.
    target.does = [&] { repeat.FailureAction(); };

    repeat.ReadyToExeAction();
    Run(1);
    EXPECT_EQ(target.runs.size(), 1u);
}

TEST_F(ControlActionTest, RefusesATargetBesideADelayAndTellsWhatItsTargetCauses) {
    target.causes = TypeOfTriggerAction::OnSummonAM;
    auto& repeat = Steering<AbActKeepBreakExeAct>();
    EXPECT_EQ(repeat.TriggerTypeActWillDirectCause, TypeOfTriggerAction::OnSummonAM);

    // The delay is added after installation, so the refusal must come from the check at execution.
    target.Object().Add<AbActDelayExeOrFailAnAct>();
    repeat.ReadyToExeAction();
    EXPECT_TRUE(target.runs.empty());
}

TEST_F(ControlActionTest, WatchSnapsWhatHasArrivedAndFiresOnce) {
    auto& watch = AddAction<AbActTriggerExeOrFailActByPosCheck>(passive);
    auto& boomerang = engine::SceneObject::Create("Boomerang");
    boomerang.SetPosition({3, 0});
    watch.CheckTran = &boomerang;
    watch.RecyclePosTran = &owner.Object();
    watch.TargetAction = &target;
    Install(passive);

    watch.ReadyToExeAction();
    // The second execution meets a running watch and must not add a second firing.
    watch.ReadyToExeAction();
    Run(0.5);
    EXPECT_TRUE(target.runs.empty());
    // An offset of 0.05 on both axes is about 0.07 long, which is below the default CheckDis of
    // 0.1.
    boomerang.SetPosition({0.05f, 0.05f});
    Run(0.5);
    EXPECT_EQ(target.runs.size(), 1u);
    EXPECT_EQ(boomerang.Position(), owner.Position());
}

TEST_F(ControlActionTest, CounterCompletesAtEachExecutionFromItsMaximumOn) {
    auto& counter = AddAction<AbActCounter>(passive);
    counter.Max = 3;
    Install(passive);
    std::vector<int> completedAt;
    counter.OnActCompletedEvent.Connect([&] { completedAt.push_back(counter.Counter); });

    // The first two executions only count; Counter is already raised when the completion event
    // reads it.
    for (int i = 0; i < 5; i++) counter.ReadyToExeAction();
    EXPECT_THAT(completedAt, testing::ElementsAre(3, 4, 5));
}

TEST_F(ControlActionTest, GlobalValueNeedsAFailureForEachExecution) {
    auto& table = Kelvane::GlobalFloat::Instance();
    const auto& value = table[GlobalFloatName::Id230109];
    auto& impose = AddAction<AbActChangeGlobalFloatValue>(passive);
    impose.m_locator = {table, value};
    impose.m_TargetValue = 2.5f;
    impose.m_ResetOnFail = true;
    Install(passive);

    impose.ReadyToExeAction();
    impose.ReadyToExeAction();
    impose.FailureAction();
    // Two executions were made and one failure has taken back only one of them, so the value still
    // holds.
    EXPECT_EQ(value.Value(), 2.5f);
    impose.FailureAction();
    EXPECT_EQ(value.Value(), 0);
}

} // namespace
