#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

// Slides its enemy, or a part of it, along one axis until it is level with the player. While he is
// beyond a limit it waits there, perhaps for ever.
class AbActTrackPlayerInCoordinate : public BasicAbAction {
public:
    enum class TRACK_COORDINATE { HOR, VERT };

    static void Describe(engine::Fields<AbActTrackPlayerInCoordinate>& fields);

    engine::Ref<engine::SceneObject> MaxPos, MinPos;

private:
    bool CheckSpecificExtraCond() override { return (EffectTran || MyEnemy) && MaxPos && MinPos; }
    void ExecuteAction() override;
    void StopWork() override;

    engine::Routine Track();
    bool StepToPlayer(); // true once it is level
    float& OnAxis(engine::Vec3& place) const;
    float CoordinateOf(const engine::SceneObject& object) const;
    void ReopenAgent() const;

    TRACK_COORDINATE TracklCoordinate = TRACK_COORDINATE::HOR;
    float EndOffset = 0;
    engine::Ref<engine::SceneObject> EffectTran; // the enemy itself without one
    bool UseSelfSpeed = true;
    float CustomMoveSpd = 0;
    float CondDis = 0.1f;
    engine::Ref<BasicAbAction> ActOnEnd;
    bool ReopenAgentAfterComplete = false;

    engine::RoutineHandle m_PosCheckCoro;
};

// Its enemy passes over the player to the far side, waits there, and comes back to the middle.
class AbActMoveToTargetSideByPlayerPos : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActMoveToTargetSideByPlayerPos>& fields);

    engine::Ref<engine::SceneObject> LeftsidePos, RightsidePos, DefaultPos;

private:
    bool CheckSpecificExtraCond() override; // chooses the side
    void ExecuteAction() override;
    void StopWork() override { m_CoroMoveAndCheck.Stop(); }

    engine::Routine Pass();
    engine::Routine SlideTo(float x);

    float MoveSpd = 10;
    float WaitTime = 0;
    engine::Ref<BasicAbAction> OnMoveEndAct;

    engine::Ref<engine::SceneObject> m_TargetPosThisTime;
    engine::RoutineHandle m_CoroMoveAndCheck;
};
