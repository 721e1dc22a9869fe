#pragma once

#include "abilities/ability_action.h"

enum class LevelOfAAb;

// Questions about the player's mecha.
namespace AbActCondt {

// All of these abilities are installed, or none of them.
class AbActCondAbilityInstallationStatusChecker : public AbActCondition {
public:
    static void Describe(engine::Fields<AbActCondAbilityInstallationStatusChecker>& fields);
    bool CheckCondition() override;

    std::vector<uint32_t> m_targetIds;
    bool m_expectStatus = true;
};

// The level of its skills.
class AbActCondAbilityLv : public AbActCondition {
public:
    enum class COND_PARM { SMALLER, SMALLER_EQUAL, EUQAL, HIGHER, HIGHER_EQUAL };
    static void Describe(engine::Fields<AbActCondAbilityLv>& fields);
    bool CheckCondition() override;

    COND_PARM m_CondParam = COND_PARM::SMALLER;
    LevelOfAAb TargetAbilityLv{};
};

class AbActCondPlayerSpecialState : public AbActCondition {
public:
    enum class PLAYER_SPECIAL_STATE { NORMAL, SUPER_COOL, IN_ANY_SPECIAL_STATE };
    static void Describe(engine::Fields<AbActCondPlayerSpecialState>& fields);
    bool CheckCondition() override;

    PLAYER_SPECIAL_STATE TargetState = PLAYER_SPECIAL_STATE::NORMAL;
};

// How TargetNum compares to the number of its automata: GREAT passes with fewer of them.
class AbActCondUAVNumber : public AbActCondition {
public:
    enum class PASS_CONDITION { GREAT, EUQAL, SMALL };
    static void Describe(engine::Fields<AbActCondUAVNumber>& fields);
    bool CheckCondition() override;

    int TargetNum = 0;
    PASS_CONDITION PassCondition = PASS_CONDITION::GREAT;
};

class HaveOneMoreAM : public AbActCondition {
public:
    bool CheckCondition() override;
};

// Its mass as a share of what it can carry.
class CheckPlayerCarryWeightPercent : public AbActCondition {
public:
    enum class TypeOfCompare { LessThen, GreaterThan };
    static void Describe(engine::Fields<CheckPlayerCarryWeightPercent>& fields);
    float Threshold() const { return m_threshold; }
    void SetThreshold(float share) { m_threshold = share; }
    bool CheckCondition() override;

    float m_threshold = 0;
    TypeOfCompare m_playerCompareThreshold = TypeOfCompare::LessThen;
    bool m_canEqual = false;
};

class CheckPlayerMovementInputValid : public AbActCondition {
public:
    static void Describe(engine::Fields<CheckPlayerMovementInputValid>& fields);
    bool CheckCondition() override;

    float MinEffectiveInputValue = 0.01f;
};

// Whether the skill of a part has given it another form, or is about to.
class CheckTrasformEState : public AbActCondition {
public:
    enum class TypeOfTargetEqupiment { Engine, Armor };
    enum class TypeOfState { Origin, Transformed };
    static void Describe(engine::Fields<CheckTrasformEState>& fields);
    bool CheckCondition() override;

    TypeOfTargetEqupiment TargetEquip = TypeOfTargetEqupiment::Engine;
    TypeOfState StateType = TypeOfState::Origin;
};

// Its power as a share of the most that it holds. Equal passes.
class ElecValueRateLimit : public AbActCondition {
public:
    enum class TypeOfLim { HigherThan, LowerThan };
    static void Describe(engine::Fields<ElecValueRateLimit>& fields);
    bool CheckCondition() override;

    TypeOfLim LimType = TypeOfLim::HigherThan;
    float RateOfElec = 0;
};

class IsMechaMaxLevel : public AbActCondition {
public:
    bool CheckCondition() override;
};

} // namespace AbActCondt
