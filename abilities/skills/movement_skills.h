#pragma once

#include "abilities/ability_action.h"
#include "abilities/gear_skill.h"
#include "engine/routine.h"

class AbAct_EngineTurningDash;
class AbActAddOneBuff;
class AbActAvaHideSelf;
class AbActBodyEq_Trans_Warp;
class AbActBodyEqLaunchPro;
class AbActSpawnEffectObj;

// Shoots a hook along the stick, and drags the mecha after it on the wire.
class AAb_DragToDesByWire : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_DragToDesByWire>& fields);

    void SuspendAbility() override;
    void TotalFailureAbility() override;

protected:
    void OnReleased() override;
    virtual void StartToDashToDestination();
    virtual void StopMovingToDest();

private:
    engine::Routine ThrowHook();
    engine::Routine AwaitArrival();
    float DistanceLeft() const;

    float MaxDistance = 10;
    float JudgementDis = 1; // so near it has arrived
    float HookMoveTime = 0.3f;
    float MaxMoveTime = 2;
    engine::Ref<AbActSpawnEffectObj> HookEffectAct;
    engine::Ref<AbActSpawnEffectObj> WireEffectAct;
    engine::Ref<AbActSpawnEffectObj> HookHitEffectAct;
    engine::Ref<AbActSpawnEffectObj> ArriveEffectAct;
    engine::Ref<AbAct_EngineTurningDash> DashAct;

    engine::RoutineHandle m_HookAnim;
    engine::RoutineHandle m_arrival;
};

// The same, with a strike for all that is in the way.
class AAb_Marauder : public AAb_DragToDesByWire {
public:
    static void Describe(engine::Fields<AAb_Marauder>& fields);

protected:
    void StartToDashToDestination() override;
    void StopMovingToDest() override;

private:
    engine::Ref<AbActBodyEqLaunchPro> LaunchMeleeAct;
};

// The mecha vanishes, and comes back somewhere else.
class AAb_WarpWithoutAnim : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_WarpWithoutAnim>& fields);

    void ShowSkillHUD() override; // its area grows with its reach
    void SuspendAbility() override;
    void TotalFailureAbility() override;

protected:
    void OnReleased() override;

    engine::Ref<AbActBodyEq_Trans_Warp> WarpAct;

private:
    engine::Routine Warp();
    void BreakOff();

    engine::Ref<AbActAvaHideSelf> HideSelfAct;
    float WarpDelayTime = 0.5f;
    engine::Ref<AbActSpawnEffectObj> SpawnEffectAct;
    float ShowSelfDelayTime = 0.2f;

    engine::RoutineHandle m_warping;
};

// A warp that leaves the skills stronger from the second level, and is cheaper at the third.
class AAb_StalkerTK : public AAb_WarpWithoutAnim {
public:
    static void Describe(engine::Fields<AAb_StalkerTK>& fields);

protected:
    void CompleteActiveAb() override;
    void UpdateAAbFuncByEachAAbStrength() override;
    void ChangeAAbFuncByLv1() override { UpdateLocalElecCostVoidRate(0); }
    void ChangeAAbFuncByLv2() override { UpdateLocalElecCostVoidRate(0); }
    void ChangeAAbFuncByLv3() override { UpdateLocalElecCostVoidRate(CostReduceInLv3); }

private:
    float DisEffectInEachLvPoint = 0;
    float CostReduceInLv3 = 0;
    engine::Ref<AbActAddOneBuff> AddAAbStBuff;
};

// A warp with a pulse where it leaves, from the second level, and where it arrives, at the third.
class AAb_WarpEngineE16 : public AAb_WarpWithoutAnim {
public:
    static void Describe(engine::Fields<AAb_WarpEngineE16>& fields);

protected:
    void OnReleased() override;
    void CompleteActiveAb() override;
    void UpdateAAbFuncByEachAAbStrength() override;

private:
    float WarpMaxDisRateByEachPoint = 0.002f;
    engine::Ref<AbActBodyEqLaunchPro> EMPAct;
};

// A dash with a strike. Its clip runs both; the levels make them faster and harder.
class AAb_WildRush : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_WildRush>& fields);

protected:
    void InitOriginProp() override;
    void ChangeAAbFuncByLv1() override { Tune(1, OriMeleePro); }
    void ChangeAAbFuncByLv2() override { Tune(1 + MaxDashSpdUpRate, OriMeleePro); }
    void ChangeAAbFuncByLv3() override { Tune(1 + MaxDashSpdUpRate, Lv3MeleePro); }

private:
    void Tune(float speedRate, engine::Ref<engine::SceneObject> strike);

    engine::Ref<AbAct_EngineTurningDash> DashAct;
    float MaxDashSpdUpRate = 0.2f;
    engine::Ref<AbActBodyEqLaunchPro> LaunchProAct;
    engine::Ref<engine::SceneObject> Lv3MeleePro;
    engine::Ref<engine::SceneObject> OriMeleePro;
};

// Passes while the player's engine has the common dash for its extra skill.
class EngineHoldCommonDash : public AbActCondition {
public:
    static void Describe(engine::Fields<EngineHoldCommonDash>& fields);

    bool CheckCondition() override;

private:
    engine::Ref<engine::SceneObject> m_CommonEngineDashPrefab; // its copies begin with its name
};
