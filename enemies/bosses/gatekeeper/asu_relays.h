#pragma once

#include "enemies/relays/regular_relays.h"
#include "engine/routine.h"

class ASU_Host_AnimEvent : public BDGeneratorBAnimEvent {
public:
    static void Describe(engine::Fields<ASU_Host_AnimEvent>& fields);

    void OnStageAnimEnd();
    void ShowHitDown(); // the gauge that it has no other use for tells how long its hatch is open
    void DoorOpenSE();

private:
    engine::Routine DrainGauge();

    float HitDownBarExistTime = 5;
    engine::Ref<SoundEffectObj> HostOpenSE;

    engine::RoutineHandle m_draining;
};

class ASU_Trap_AnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<ASU_Trap_AnimEvent>& fields);

    void GetReady();
    void ExecuteShockWave();
};

class ASU_Dog_AnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<ASU_Dog_AnimEvent>& fields);

    void ChangeDogToCanCatch(); // for two seconds from now

private:
    engine::Routine StayCatchable();

    engine::RoutineHandle m_Count;
};
