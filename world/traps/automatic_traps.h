#pragma once

#include "actions/buffs/add_buff.h"
#include "engine/routine.h"
#include "world/traps/basic_trap.h"

// Sets off its first ability by the clock.
class AutoActiveTrap : public BasicTrap {
public:
    static void Describe(engine::Fields<AutoActiveTrap>& fields);

private:
    void StartWorkingFunc() override;
    void StopWorkingFunc() override { m_WorkCoro.Stop(); }
    engine::Routine Loop();

    float TriggerBreak = 0; // seconds
    bool WorkAtOnce = false;
    engine::RoutineHandle m_WorkCoro;
};

// Ground that hurts and hinders whoever steps into it, past all shields of the hit judgement. One
// that blinks does so again each time it comes on; its animator then plays "On" and "Off".
class Trap_DmgArea : public BasicTrap {
public:
    static void Describe(engine::Fields<Trap_DmgArea>& fields);

    void OnTriggerEnter(engine::Collider& other) override;

private:
    void StartWorkingFunc() override;
    void StopWorkingFunc() override { m_CoroBreakToggle.Stop(); }
    engine::Routine Blink();
    void AddBuffTo(BasicAvatar& avatar);

    bool m_CauseDmg = true;
    int m_AreaDmg = 0;
    bool m_AddBuff = true;
    engine::Ref<engine::SceneObject> m_EffectBuff;
    AbActAddOneBuff::TypeOfAddedBuff AddedBuffType{};
    float m_BuffEffectTime = 0;
    float m_BuffEffectValue = 0;
    float m_DmgBreak = 0; // seconds that it is on, and off; 0 is always on
    std::vector<engine::Ref<engine::Collider>> m_TriggerGroup;

    engine::RoutineHandle m_CoroBreakToggle;
};
