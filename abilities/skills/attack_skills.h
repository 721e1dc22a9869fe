#pragma once

#include "abilities/gear_skill.h"
#include "engine/routine.h"

class AbActAddTimelessBuff;
class AbActBodyEqLaunchPro;
class AbActKeepBreakExeAct;

// A bite that drags its prey along. It grows with the level.
class AAb_Gluttony : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_Gluttony>& fields);

protected:
    void ChangeAAbFuncByLv1() override { UseBite("BiteLv1", BiteLv1Pre); }
    void ChangeAAbFuncByLv2() override { UseBite("BiteLv1", BiteLv2Pre); }
    void ChangeAAbFuncByLv3() override { UseBite("BiteLv3", BiteLv2Pre); }

private:
    void UseBite(const std::string& state, engine::Ref<engine::SceneObject> bite);

    engine::Ref<AbActBodyEqLaunchPro> BiteAct;
    engine::Ref<engine::SceneObject> BiteLv1Pre;
    engine::Ref<engine::SceneObject> BiteLv2Pre;
};

// Throws a black hole, which asks the skill where to go and what to be.
class AAb_GravityBreaker : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_GravityBreaker>& fields);

    float CurBlackHoleScaleRate() const;
    float CurBlackHoleRadius() const { return OriBlackHoleRadius * CurBlackHoleScaleRate(); }
    float CurBlackHoleLastTime() const;
    bool CauseDmgPermit() const; // when it collapses

protected:
    void OnReleased() override;
    bool FliesToItsTarget() const override { return true; }

private:
    float MaxLaunchDis = 15;
    float OriBlackHoleRadius = 5;
    float ScaleRateOfLv2 = 1.5f;
    float OriBlackHoleLastTime = 3;
};

// Throws a saw that hovers where it was sent and comes back.
class AAb_WoodChopper : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_WoodChopper>& fields);

    bool IfOpenSawSuckFunc() const;
    void OnSawBack();

    float SawStayTime = 3;

protected:
    void OnReleased() override;
    bool FliesToItsTarget() const override { return true; }

private:
    float MaxDis = 15;
    engine::Ref<AbActBodyEqLaunchPro> LaunchSawAct;
    engine::Ref<AbActBodyEqLaunchPro> Lv3EMPAct;
};

// A fortress as a second form: it takes less damage, and at the highest level it repairs itself.
class AAb_StableWalker : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_StableWalker>& fields);

protected:
    void UpdateAAbFuncByEachAAbStrength() override;
    void ChangeAAbFuncByLv1() override;
    void ChangeAAbFuncByLv2() override;
    void ChangeAAbFuncByLv3() override { ChangeAAbFuncByLv2(); }
    void ExtraFuncOnEnterSwitchState() override;
    void ExtraFuncOnExitSwitchState() override;
    void SubFuncOnSkillSuspended() override;

private:
    BasicAbAction* ActionOfLv3() const;
    void StartActionOfLv3();

    engine::Ref<AbActAddTimelessBuff> DmgVDBuffAct;
    float OriDmgVDRate = 0.35f;
    float DmgVoidRateByEachStrength = 0.0012f;
};

// Sets off with a heat wave from the second level, and leaves a ring of flames at the third.
class AAb_TctTypeF : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_TctTypeF>& fields);

protected:
    void OnReleased() override;
    void CompleteActiveAb() override;
    void UpdateAAbFuncByEachAAbStrength() override;

private:
    float PerPointElecCostReduRate = 0.002f;
    engine::Ref<AbActBodyEqLaunchPro> HeatWaveAct;
    engine::Ref<AbActBodyEqLaunchPro> FlameRingAct;
};

// Breathes out the heat of the weapon in hand, for as long as there is some.
class AAb_DBreathHE2 : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_DBreathHE2>& fields);

    void SuspendAbility() override;
    void TotalFailureAbility() override;

protected:
    void OnReleased() override;
    void CompleteActiveAb() override;

private:
    engine::Routine BreatheWhileHot();
    void StopBreathing();

    engine::Ref<AbActKeepBreakExeAct> DissHeatAct;
    engine::Ref<AbActCondt::AbActCondition> HeatCheck;
    engine::RoutineHandle m_OnCheckCor;
};

// A thrust the way that the mecha moves.
class AAb_StrikeSE4 : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_StrikeSE4>& fields);

protected:
    void ExecuteActiveAb() override;
    void InitOriginProp() override;
    void ChangeAAbFuncByLv1() override;
    void ChangeAAbFuncByLv2() override;
    void ChangeAAbFuncByLv3() override;

private:
    engine::Ref<AbActBodyEqLaunchPro> LaunchProAct;
    engine::Ref<engine::SceneObject> Lv2Pro;
    engine::Ref<engine::SceneObject> Lv3MeleePro;
    engine::Ref<engine::SceneObject> OriPro;
};
