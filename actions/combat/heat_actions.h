#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

// Heats the weapon in hand, unless it is overheated or recovers.
class AbActAddHeat : public BasicAbAction {
public:
    enum class TypeOfAddHeatValue { GetFullHeat, ByRate, ByFixedV, GetOverHeat, GetSuperHeat };
    static void Describe(engine::Fields<AbActAddHeat>& fields);

    TypeOfAddHeatValue AddHeatVType = TypeOfAddHeatValue::GetFullHeat;
    float EffectValue = 0;
    engine::Ref<engine::SceneObject> GetHeatEffectPre;

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    float HeatFor(const BasicWeapon& weapon) const;
};

// Cools the weapon in hand.
class AbActDissHeat : public BasicAbAction {
public:
    enum class TypeOfDissHeatValue { ClearAllHeat, ByRate, ByFixedV };
    static void Describe(engine::Fields<AbActDissHeat>& fields);

    TypeOfDissHeatValue DissHeatVType = TypeOfDissHeatValue::ClearAllHeat;
    float ValueOfDissHeat = 0;
    bool WillTriggerRelPAb = true; // with steam and sound, as a passive cooling

private:
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnPlayerActiveDissHeat;
    }
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    float HeatToTakeFrom(const BasicWeapon& weapon) const;
};

// Heats the other weapon, in the first of three ways that is set.
class AbActPassHeatToW : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActPassHeatToW>& fields);

    bool IfMakeWOH = true;
    bool PassFixedValue = false;
    bool PassCurHeat = false; // it gets the heat of the one in hand instead of its own
    float AssignedHeatValue = 1;
    bool WaitTargetWeaponOpen = true;

private:
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return IfMakeWOH ? TypeOfTriggerAction::OnPlayerEnterOverHeat : TypeOfTriggerAction::Null;
    }
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    BasicWeapon* OtherWeapon() const;
    std::function<void()> HeatingOf(BasicWeapon& weapon) const;
};

class AbActPreventOHSelfDmg : public BasicAbAction {
private:
    bool CheckSpecificExtraCond() override { return MyPlayer && RelativePAb; }
    void ExecuteAction() override;
    void Undo() override;
};

// Sets how much of the cooldown of active cooling has passed.
class AbActResetActiveCoolCD : public BasicAbAction {
public:
    enum class RESET_CALC_TYPE { PERCENT, FIX_VALUE, AS_REMAIN };
    static void Describe(engine::Fields<AbActResetActiveCoolCD>& fields);

    RESET_CALC_TYPE ResetCalcType = RESET_CALC_TYPE::FIX_VALUE;
    float ResetValue = 0;

private:
    void ExecuteAction() override { Start(DelyExe()); }
    engine::Routine DelyExe();
};
