#pragma once

#include "enemies/tasks/task_bases.h"

// Dead, shut down, knocked out, banned from the main part of its tree, or a boss before its fight.
// Once it has said yes it says so until it is started anew.
class BtCdtIfBehavAvaCantAct : public BtCdtBehavAvaCondt {
public:
    void OnStart() override { passFlag = false; }
    TaskStatus OnTick() override;

private:
    bool passFlag = false;
};

class BtCdtCheckHP : public BtCdtBehavAvaCondt {
public:
    enum class TypeOfOperate { Great, Less }; // great includes equal
    enum class TypeOfTargetValue { Struct, Shield, Total };

    static void Describe(engine::Fields<BtCdtCheckHP>& fields);

    TaskStatus OnTick() override;

private:
    TypeOfTargetValue TargetValueType = TypeOfTargetValue::Struct;
    TypeOfOperate OperateType = TypeOfOperate::Great;
    float TargetValue = 0;
    bool IsTargetPercentValue = false; // a share of both maxima together, whichever value is tested
};

// The actor is in that state, or one of the enemies of some kind that it has found.
class BtCdtCheckBehavAvaSpecState : public BtCdtBehavAvaCondt {
public:
    enum class CHECK_TARGET_TYPE { SELF, WITH_ENEMY_ID };

    static void Describe(engine::Fields<BtCdtCheckBehavAvaSpecState>& fields);

    TaskStatus OnTick() override;

private:
    bool HasFoundOneInState() const;

    BehavAvatar::TagOfSpecState SpecStateTag = BehavAvatar::TagOfSpecState::SpecState01;
    CHECK_TARGET_TYPE CheckTargetType = CHECK_TARGET_TYPE::SELF;
    uint32_t TargetEnemyID = 0;
    engine::Ref<engine::SharedBool> EffectBool;
    bool SetBoolTrueWhenSuccess = false; // only for the state of others
    bool SetBoolFalseWhenFail = false;
};

class BtActChangeBehavAvaSpecState : public BtActBehavAvaAction {
public:
    static void Describe(engine::Fields<BtActChangeBehavAvaSpecState>& fields);

    TaskStatus OnTick() override;

private:
    BehavAvatar::TagOfSpecState TargetSpecState = BehavAvatar::TagOfSpecState::SpecState01;
};

class BtCdtCheckTargetBool : public engine::ConditionTask {
public:
    static void Describe(engine::Fields<BtCdtCheckTargetBool>& fields);

    engine::TaskStatus OnTick() override;

private:
    engine::Ref<engine::SharedBool> TargetBool;
    bool InvertRes = false;
};

// Inverts it, or gives it a value.
class BtChangeTargetBool : public engine::BehaviourTask {
public:
    static void Describe(engine::Fields<BtChangeTargetBool>& fields);

    engine::TaskStatus OnTick() override;

private:
    engine::Ref<engine::SharedBool> TargetBool;
    bool ChangeIntoFixedValue = false;
    bool TargetValue = false;
};

// Lets a branch through once in so many times. Never watch it: each question counts.
class BtCdtByTaskContinTimes : public BtCdtBehavAvaCondt {
public:
    static void Describe(engine::Fields<BtCdtByTaskContinTimes>& fields);

    void OnStart() override;
    TaskStatus OnTick() override;

private:
    int ContinuousTriggerTimes = 2;
    bool IfRandomContinTimes = false; // one of these, drawn anew after each pass:
    std::vector<int> RandomContinTimesList;

    int m_finalContinTimes = 0;
    int m_CurContinTimes = 0;
};

// Fewer of its summoned enemies are alive than it wants.
class IfNeedSummonEnemy : public BtCdtEnemyCondt {
public:
    static void Describe(engine::Fields<IfNeedSummonEnemy>& fields);

    TaskStatus OnTick() override;

private:
    engine::Ref<SharedEnemyList> MyPawnList;
    int TriggerSummonLimitNum = 1;
};

// The same for the automata of an automaton.
class BtCdtCanSummonAm : public BtCdtAmCondt {
public:
    static void Describe(engine::Fields<BtCdtCanSummonAm>& fields);

    TaskStatus OnTick() override;

private:
    engine::Ref<SharedAutomataList> MyPawnList;
    int TriggerSummonLimitNum = 3;
};
