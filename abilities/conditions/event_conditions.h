#pragma once

#include "abilities/ability_action.h"
#include "enemies/enemy.h"

// Questions about the event that has fired the passive. What is missing in it means no.
namespace AbActCondt {

// ---- The other one

// Of who has hit the owner; else of who was hit; else of who was killed.
class AbActCondEnemyType : public AbActCondition {
public:
    static void Describe(engine::Fields<AbActCondEnemyType>& fields);
    bool CheckCondition() override;

    Enemy::TotalClassOfEnemy m_TargetEnemyType = Enemy::TotalClassOfEnemy::General;
    bool m_SameAsTargetType = true;
};

class CheckHitTargetID : public AbActCondition {
public:
    static void Describe(engine::Fields<CheckHitTargetID>& fields);
    bool CheckCondition() override;

    int TargetID = 0;
};

class CheckKilledTargetID : public AbActCondition {
public:
    static void Describe(engine::Fields<CheckKilledTargetID>& fields);
    bool CheckCondition() override;

    int TargetID = 0;
};

// It burns with the player's flames.
class CheckHittedAvaIsInDot : public AbActCondition {
public:
    bool CheckCondition() override;
};

class AbActCondTargetInColdSlow : public AbActCondition {
public:
    static void Describe(engine::Fields<AbActCondTargetInColdSlow>& fields);
    bool CheckCondition() override;

    bool NeedTargetInColdSlow = true;
};

class AbActCondTargetInFreeze : public AbActCondition {
public:
    static void Describe(engine::Fields<AbActCondTargetInFreeze>& fields);
    bool CheckCondition() override;

    bool NeedTargetInFreeze = true;
};

class AbActCondTargetInSpecialBuffState : public AbActCondition {
public:
    enum class TARGET_STATE { SHUT_DONW, FREEZE, COLD_SLOW };
    static void Describe(engine::Fields<AbActCondTargetInSpecialBuffState>& fields);
    bool CheckCondition() override;

    TARGET_STATE m_TargetState = TARGET_STATE::SHUT_DONW;
    bool m_Reversed = false;
};

// ---- The damage

// The damage taken against the player's power.
class AbActCompareHurtDmgWithProperty : public AbActCondition {
public:
    enum class PLAYER_PROPERTY { CUR_ELECT };
    enum class COMPARE_TYPE { SMALLER, SMALLER_EUQAL, EUQAL, HIGHER, HIGHER_EUQAL };
    static void Describe(engine::Fields<AbActCompareHurtDmgWithProperty>& fields);
    bool CheckCondition() override;

    PLAYER_PROPERTY m_TargetProperty = PLAYER_PROPERTY::CUR_ELECT;
    COMPARE_TYPE m_CompareType = COMPARE_TYPE::EUQAL;
};

// The damage taken or dealt against a share of all that the owner can bear. Equal passes.
class CheckHurtDmgValue : public AbActCondition {
public:
    enum class TargetOfCheck { Owner, HurtedTarget };
    enum class TypeOfCheck { Higher, Lower };
    static void Describe(engine::Fields<CheckHurtDmgValue>& fields);
    bool CheckCondition() override;

    TargetOfCheck CheckTarget = TargetOfCheck::Owner;
    TypeOfCheck CheckType = TypeOfCheck::Higher;
    float CompareRate = 0;
};

// ---- The shot, as it was fired

class OverheatProHit : public AbActCondition {
public:
    bool CheckCondition() override;
};

class NotOverheatProHit : public AbActCondition {
public:
    bool CheckCondition() override;
};

class AbActCondProFlameout : public AbActCondition {
public:
    static void Describe(engine::Fields<AbActCondProFlameout>& fields);
    bool CheckCondition() override;

    bool NeedFlameout = true; // in super cool
};

class ProIsCharged : public AbActCondition {
public:
    static void Describe(engine::Fields<ProIsCharged>& fields);
    bool CheckCondition() override;

    bool NeedChargedPro = true;
};

} // namespace AbActCondt
