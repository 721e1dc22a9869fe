#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

// Moves any object straight to another one. An interrupted move puts it back.
class AbActMoveToTargetPos : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActMoveToTargetPos>& fields);

    engine::Ref<engine::SceneObject> TranToMove;
    engine::Ref<engine::SceneObject> TargetPos;

protected:
    void ExecuteAction() override;
    void StopWork() override;
    void Undo() override;

private:
    engine::Routine Move();

    float MoveSpd = 0;
    engine::Ref<BasicAbAction> ActAfterMoveComplete;

    engine::Vec3 m_OriPos; // at the last execution
    engine::RoutineHandle m_MoveCoro;
};

// Carries its enemy along a way over the ground, with the agent off: nobody steps aside for it.
class AbActMoveToTargetTransform : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActMoveToTargetTransform>& fields);

    engine::Ref<engine::SceneObject> TargetTran;

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override;

private:
    std::vector<engine::Vec3> FindWay() const;
    engine::Routine Follow(std::vector<engine::Vec3> way);
    void ReopenAgent() const;

    bool UseOwnerMoveSpeed = true;
    float MoveSpeed = 0;
    engine::Ref<BasicAbAction> OnMoveCompleteAct;
    bool ReopenAgentAfterComplete = false;

    engine::RoutineHandle m_MoveCoro;
};
