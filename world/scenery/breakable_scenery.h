#pragma once

#include "world/breakable_gizmos.h"

// Cover: it also stops the bullets that can't damage it, unless they pierce.
class Bunker : public BreakAbleGizmos {
public:
    void OnTriggerEnter(engine::Collider& other) override;
};

class SmallLanter : public BreakAbleGizmos {
public:
    void Falling() { Start(Shrink()); } // as into a pit

private:
    engine::Routine Shrink();
};

// Runs a passive for whoever has left it, after a while and unless it is broken before.
class TimeDelayActionGiz : public BreakAbleGizmos {
public:
    static void Describe(engine::Fields<TimeDelayActionGiz>& fields);

    void InitGizOnGetRelatedObj(BasicAvatar& owner) override;
    void SpecialAnimAction() override;

private:
    void InitialGizOnSpawned() override;
    engine::Routine DelayAct();

    float DelayTime = 3;
    bool IfActByAnim = false; // the clip that this bool leads to calls "SpecialAction"
    std::string ActAnimBoolName;
    engine::Ref<BasicPassiveAbility> ThePAb;
    bool startTimingFlag = true;

    engine::RoutineHandle m_delay;
};
