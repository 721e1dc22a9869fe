/*
 * Declares the conditions on the heat, type and charge of the player's weapon. Their public fields
 * are the settings that Describe lists, and CheckCondition reads them without changing them. Most
 * derive directly from AbActCondition, while two build on another weapon condition.
 */
#pragma once

#include "abilities/ability_action.h"
#include "data/definitions/enums.h"

// Questions about the weapon in the player's hand.
namespace AbActCondt {

// Neither overheated nor recovering.
class WeaponMustNonOH : public AbActCondition {
public:
    bool CheckCondition() override;
};

class WeaponMustOH : public AbActCondition {
public:
    bool CheckCondition() override;
};

// It inherits the check unchanged and exists as a type of its own, so that it can be registered
// under this name too.
class WeaponMustOverHeat : public WeaponMustOH {};

class WeaponHeatCond : public AbActCondition {
public:
    // The three in the middle all mean overheated.
    enum class TARGET_HEAT_STATE {
        NONE,
        OVER_HEAT,
        SUPER_HEAT,
        OVER_HEAT_OR_SUPER_HEAT,
        RECOVERING
    };
    static void Describe(engine::Fields<WeaponHeatCond>& fields);
    bool CheckCondition() override;

    TARGET_HEAT_STATE TargetHeatState = TARGET_HEAT_STATE::OVER_HEAT;
    // When set, the weapon that is put away must be in the same state as the one in hand.
    bool NeedBothWeaponInThisState = false;
};

class AbActCondWeaponHeatCond : public WeaponHeatCond {
public:
    static void Describe(engine::Fields<AbActCondWeaponHeatCond>& fields);
    bool CheckCondition() override;

    // The whole answer for an empty hand; with a weapon in hand it has no effect.
    bool m_CondPassIfNonWeapon = false;
};

class CheckWeaponHeatValue : public AbActCondition {
public:
    enum class CheckType { Bigger, Less };
    static void Describe(engine::Fields<CheckWeaponHeatValue>& fields);
    bool CheckCondition() override;

    float TargetValue = 0;
    CheckType CheckFunc = CheckType::Bigger;
};

class CheckWeaponType : public AbActCondition {
public:
    static void Describe(engine::Fields<CheckWeaponType>& fields);
    bool CheckCondition() override;

    ZoDirovu::TypeOfWeapon m_weaponType{};
    bool m_needEqual = true; // without it no weapon passes
    bool m_canBeNull = true; // the answer for an empty hand
};

class WeaponChargeComplete : public AbActCondition {
public:
    bool CheckCondition() override;
};

} // namespace AbActCondt
