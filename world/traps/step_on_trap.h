#pragma once

#include "engine/routine.h"
#include "world/traps/basic_trap.h"

#include <array>

// A plate in the floor. It reacts to each who steps on it, at once or after a delay, and perhaps
// again and again. The player, enemies and automata are counted apart.
class StepOnTrap : public BasicTrap {
public:
    static void Describe(engine::Fields<StepOnTrap>& fields);

    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    virtual void WhenTargetStepOn() {}
    virtual void WhenTargetStepOut() {} // the last of a kind
    void StopWorkingFunc() override;

    bool IsEmpty() const;

private:
    struct Kind {
        std::vector<Guest> caught;
        engine::RoutineHandle delay;
        engine::RoutineHandle repeat;
    };

    template <class Test> void StepOff(Test isLeaving);
    engine::Routine ReactLater(Kind& kind);
    engine::Routine Repeat();

    bool TriggerByBasePoint = false;
    float TriggerDely = 0;  // seconds; once begun, it ends in a reaction even on an empty plate
    bool BreakType = false; // it repeats
    float TriggerBreak = 0;
    bool KeepOnWhenAvaLeave = false;

    std::array<Kind, 3> m_kinds; // by TypeOfClass
};

// Each step sets off its first ability.
class StepOnHammer : public StepOnTrap {
protected:
    void WhenTargetStepOn() override;
};

// Runs its first ability from a step on, and then needs a rest.
class StepOnTriggerAbilityIndexOne : public StepOnTrap {
public:
    // What begins the rest.
    enum class CD_TRIGGER_TYPE { ONCE_TIRGGER_TRAP, ON_ALL_TARGET_LEAVE, ANY_TARGET_LEAVE };

    static void Describe(engine::Fields<StepOnTriggerAbilityIndexOne>& fields);

private:
    void WhenTargetStepOn() override;
    void WhenTargetStepOut() override;
    void StopWorkingFunc() override;
    engine::Routine CoolDown();
    void DataReset();
    void MoveTriggersTo(float z);

    float m_TriggerCD = 0; // seconds; without any it works once for each visit to its room
    CD_TRIGGER_TYPE m_CDTriggerType = CD_TRIGGER_TYPE::ONCE_TIRGGER_TRAP;
    std::vector<engine::Ref<engine::Collider>> m_TrapTriggerColliderGroup;

    bool m_InCD = false;
    engine::RoutineHandle m_CoroTriggerCD;
};
