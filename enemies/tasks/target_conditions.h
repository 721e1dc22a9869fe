#pragma once

#include "enemies/tasks/task_bases.h"

// The target is too far, behind an obstacle, or not in the line of its aim.
class BtCdtIfNeedChaseTarget : public BtCdtBehavAvaCondt {
public:
    static void Describe(engine::Fields<BtCdtIfNeedChaseTarget>& fields);

    TaskStatus OnTick() override;

private:
    bool IfChaseSearchedOne = true;
    PurposeOfChase ChasePurpose = PurposeOfChase::ForReachNormalAtkDis;
    float AssignedStopDis = 1;
    bool IfNeedCanAimTarget = true;
};

// It may attack now.
class BtCdtCheckBaseCdt : public BtCdtBehavAvaCondt {
public:
    static void Describe(engine::Fields<BtCdtCheckBaseCdt>& fields);

    TaskStatus OnTick() override;

private:
    bool NeedSearchedObj = true;
    bool NeedCanRayToTarget = true;
    bool NeedTriggerDistance = true;
    bool IfUseEnemyNormalAtkDis = true; // otherwise:
    float AssignedTriggerDis = 1;
};

// The distance to the first of any list.
class CheckDistance : public BtCdtBehavAvaCondt {
public:
    enum class MARK_TYPE { GREAT, GREAT_EQUAL, LESS, LESS_EQUAL };

    static void Describe(engine::Fields<CheckDistance>& fields);

    TaskStatus OnTick() override;

private:
    engine::Ref<engine::SharedObjectList> TargetTransform;
    MARK_TYPE MarkType = MARK_TYPE::GREAT;
    float TargetDistrance = 0;
};

// The distance to whom it knew at its start.
class BtCdtCheckTargetDis : public BtCdtBehavAvaCondt {
public:
    enum class TypeOfCondition { IsInRange, IsOutRange };

    static void Describe(engine::Fields<BtCdtCheckTargetDis>& fields);

    void OnStart() override;
    TaskStatus OnTick() override;

private:
    DecideTypeOfTarget TargetDecideType = DecideTypeOfTarget::ChaseSearchedOne;
    TypeOfCondition ConditionType = TypeOfCondition::IsInRange;
    float AssignedDistance = 2;

    engine::SpawnRef<engine::SceneObject> TargetObj;
};

// An automaton's distance to its player, measured once at the start.
class BtCdtCheckDisBtwPlayer : public BtCdtAmCondt {
public:
    enum class PurposeOfDisCheck { GreaterTargetDis, LessTargetDis };

    static void Describe(engine::Fields<BtCdtCheckDisBtwPlayer>& fields);

    void OnStart() override;
    TaskStatus OnTick() override { return engine::SuccessIf(PassFlag); }

private:
    PurposeOfDisCheck DisCheckPurpose = PurposeOfDisCheck::GreaterTargetDis;
    float TargetDis = 0;

    bool PassFlag = false;
};
