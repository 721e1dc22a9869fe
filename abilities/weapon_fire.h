#pragma once

#include "abilities/basic_ability.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
struct Hit;
}

class AbActShowSkillAreaHUD;
class AbActSwitchWFireAbFireAct;
class BasicAbAction;
class EffectAnimObj;
class SoundEffectObj;

enum class ActTypeOfFire { OnceRelease, ChargeWithPhaseThenRelease, ChargeMaxAutoAtkThenStop };
enum class WorkStateOfFire { NotWorking, Working };
enum class StateOfChargeLv { Null, Lv1, Lv2, Max };
enum class TypeOfFinishFire { Naturally, Suspend, CancelByNextCombo };
enum class ProcessOfCharge { Null, Rise, ChargeIdle, ChargeFire, FallBack };

// Turns the fire key into fire: it plays the weapon's clips for a shot, a charge or the next step
// of a combo, and runs the fire action at their event. The clips are all the cooldown that it has.
class BasicWeaponFireAb : public BasicAbility {
public:
    using ActTypeOfFire = ::ActTypeOfFire;
    using WorkStateOfFire = ::WorkStateOfFire;
    using StateOfChargeLv = ::StateOfChargeLv;
    using TypeOfFinishFire = ::TypeOfFinishFire;
    using ProcessOfCharge = ::ProcessOfCharge;

    // One step of a combo: it replaces the settings of the same names.
    struct SingleComboFireData {
        ActTypeOfFire ComboActionType = ActTypeOfFire::OnceRelease;
        std::string NormalFireAnimSName;
        engine::Ref<BasicAbAction> NormalFireAct;
        bool Combo_CanRotWeapon = true;
        std::string Combo_ChargeAnimSName, Combo_FallBackAnimSName;
        std::string Combo_ChaLv1FireAnimSName, Combo_ChaLv2FireAnimSName;
        std::string Combo_ChaLvMaxFireAnimSName;
        engine::Ref<BasicAbAction> Combo_ChaLv1FireAct, Combo_ChaLv2FireAct, Combo_ChaLvMaxFireAct;
        bool HasEndAnimAfterLvMaxFire = false;
        std::string Combo_LvMaxFireEndAnimSName;

        static void Describe(engine::Fields<SingleComboFireData>& fields);
    };

    static void Describe(engine::Fields<BasicWeaponFireAb>& fields);

    ActTypeOfFire FireActionType() const { return m_fireActionType; }
    WorkStateOfFire FireWorkState() const { return m_fireWorkState; }
    ProcessOfCharge CurChargeProcess() const { return m_curChargeProcess; }
    StateOfChargeLv CurChargeLvState() const { return m_curChargeLvState; }
    BasicAbAction* CurrentFireAct() const { return m_currentFireAct.Get(); } // of the next event
    const auto& AllAbActList() const { return m_allAbActList; }

    // ---- From the weapon

    virtual bool CheckStartFireAbCondition();
    virtual void OnHoldNormalKey() { ReadyToStartFireAb(); }
    void OnNormalKeyUp();
    void StopCurrentFire(TypeOfFinishFire type);
    void SuspendAbility() override { StopCurrentFire(TypeOfFinishFire::Suspend); }

    virtual void OnWeaponUnloaded() {}
    virtual void OnWeaponOpenIntoUsing() {}
    virtual void OnWeaponBeStored() { BackToComboHead(); }
    virtual void OnWeaponEnterOH() {}
    virtual void OnWeaponExitOH() {}
    // Absent for what starts at the muzzle.
    virtual std::optional<engine::Vec3> PlaceOfStrike() const { return {}; }
    virtual void OnUpdateAimLaserEnd(const engine::Hit* /*whatItHitIfAnything*/) {}

    // ---- From its clips

    virtual void ExeFireAct();
    void OnFireAnimEnd();
    void OnLvChargeCompleted(int lv);
    void OnFallBackChargeEnd();
    void JudgeNextComboFlag() { NextComboTriggerFlag = true; }

    // ---- Others may put another of its actions in place for a while; the newest one counts.

    void SwitchCurFireActByOutsideAct(AbActSwitchWFireAbFireAct& act);
    void RecoverFireActByOutsideAct(AbActSwitchWFireAbFireAct& act);

    void AssignRelativeObj(const AbilityOwner& owner) override;

protected:
    void InitOriginProp() override;
    bool CheckUpdateFuncCondition() const override;
    void FuncOnUpdate() override;

    // Held fire would hang in the air while the mecha is gone. It begins anew with the permit.
    virtual bool MustPause() const;
    virtual void CompleteFireAb(TypeOfFinishFire type);
    virtual void SubFuncOnFireEnd() {}

    engine::Ref<AbActShowSkillAreaHUD> ShowAbAreaAct;

private:
    bool IsWorking() const { return m_fireWorkState == WorkStateOfFire::Working; }
    void ReadyToStartFireAb();
    void ExeOnceReleaseFire();
    void ShowFireAbArea();
    void BanRotation(bool bans);
    void ChooseFireAct(const engine::Ref<BasicAbAction>& act);

    void StartCharge();
    void OnReachChargeLvMax();
    void ReleaseChargeFire();
    void FireCharge();
    void FallBackCharge();
    void SetChargeLevel(StateOfChargeLv level);
    void StopChargePassives();
    void PlayChargeRiseSE();
    void UpdateRiseSEPitch();
    void ShowChargeCompleteEffect();

    void TakeComboStep();
    void BackToComboHead();

    ActTypeOfFire m_fireActionType = ActTypeOfFire::OnceRelease;
    std::vector<engine::Ref<BasicAbAction>> m_allAbActList;
    engine::Ref<BasicAbAction> DefaultFireAct; // else the first of the list
    std::string NormalFireAnimSName = "Fire";
    std::string IdleAnimTag = "Idle";
    bool CanRotateWeapon = true;

    std::string ChargeAnimSName = "Charge";
    std::string FallBackAnimSName = "FallBackCharge";
    std::string Lv1ChargeFireSName = "Lv1Fire";
    std::string Lv2ChargeFireSName = "Lv2Fire";
    std::string LvMaxChargeFireSName = "LvMaxFire";
    bool HasEndAnimAfterLvMaxFire = false;
    std::string LvMaxFireEndAnimSName;
    std::string ChargeRiseAnimTag = "ChargeRise";
    std::string ChargeIdleAnimTag = "ChargeIdle";
    engine::Ref<BasicAbAction> Lv1ChargeFireAct, Lv2ChargeFireAct, LvMaxChargeFireAct;
    bool IfUseGeneralChargeSE = true;
    engine::Ref<SoundEffectObj> ChargeRiseSoundPre;
    float ChargeSEPitchUpSpd = 1.3f; // a second; it falls as fast
    float maxChargeRiseSEPitch = 3;
    engine::Ref<EffectAnimObj> ChargeCompleteEffectPre; // else the player's

    bool EnableCombo = false;
    std::vector<SingleComboFireData> FireComboQueue;

    WorkStateOfFire m_fireWorkState = WorkStateOfFire::NotWorking;
    engine::Ref<BasicAbAction> m_currentFireAct;
    std::vector<engine::SpawnRef<AbActSwitchWFireAbFireAct>> EffectingSwitchFireActList;
    bool m_bansRotation = false;
    ProcessOfCharge m_curChargeProcess = ProcessOfCharge::Null;
    StateOfChargeLv m_curChargeLvState = StateOfChargeLv::Null;
    engine::SpawnRef<SoundEffectObj> m_ChargeRiseSE;
    float curChargeRiseSEPitch = 1;
    size_t CurrentComboIndex = 0;
    bool NextComboTriggerFlag = false; // the window for the next step is open
};
