#pragma once

#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "actors/testing/actor_test.h"

// An action that only writes down what is done with it.
class ProbeAction : public BasicAbAction {
public:
    std::vector<double> runs; // when
    int undone = 0;
    double takes = 0; // seconds for which each run is Running
    std::function<void()> does;
    TypeOfTriggerAction causes = TypeOfTriggerAction::Null;

private:
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override { return causes; }
    void ExecuteAction() override {
        runs.push_back(Now());
        if (takes > 0) Start(TakeTime());
        if (does) does();
    }
    void StopWork() override {
        StopRoutines();
        AbActionState = StateOfAbAction::ReadyOrFinished;
    }
    void Undo() override { undone++; }

    engine::Routine TakeTime() {
        AbActionState = StateOfAbAction::Running;
        co_await engine::Seconds(takes);
        AbActionState = StateOfAbAction::ReadyOrFinished;
    }
};

// One actor with one passive, which a test sets up and then installs.
struct AbilityTest : ActorTest {
    TestActor& owner = AddActor();
    BasicPassiveAbility& passive = AddPassive(TypeOfTriggerAction::OnOwnerKeepAlive);

    template <class Kind = BasicPassiveAbility> Kind& AddPassive(TypeOfTriggerAction trigger) {
        Kind& made = Add<Kind>();
        made.TriggerArea = AreaOfTrigger::GlobalTrigger;
        made.TriggerActionType = trigger;
        return made;
    }

    // The first one is the main action.
    template <class Action = ProbeAction> Action& AddAction(BasicPassiveAbility& to) {
        Action& action = Add<Action>(&to.Object());
        if (to.MainAction)
            to.AddiActionList.push_back(&action);
        else
            to.MainAction = &action;
        return action;
    }

    void Install(BasicPassiveAbility& what) {
        what.CurCDTime = what.OriCDTime;
        what.InitAsBehavAvaOriginPAb(owner);
        what.AttachToOwner();
        what.OnEquipedFunc();
    }

    std::vector<double> Since(double start, std::vector<double> times) const {
        for (double& time : times) time -= start;
        return times;
    }
};
