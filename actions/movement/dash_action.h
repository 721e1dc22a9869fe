/*
 * Declares the settings, entry points and running state of the dash. Describe hands the class to
 * the engine's field list, and the public speeds, times and direction can also be set by other
 * code ahead of an execution. One routine handle stands for the dash under way: BeingDashFlag
 * reads it, and an interruption through StopWork takes the same path as a direct call of
 * StopDashMovingOnce.
 */
#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

class Buff;
class SoundEffectObj;

// Throws its owner in one direction: the speed falls to a slide, and the slide to a stop. The owner
// cannot walk meanwhile.
class AbActDashOnce : public BasicAbAction {
public:
    enum class VecTypeOfDash {
        OwnerCurAimVec,
        CursorVec,
        CustomAssigned,
        ByOutside,
        SameWithRelateDashAct,
        AntiOwnerCurAnimVec,
        AlignMovementVector,
        AlignNotZeroMovementVector
    };
    enum class TypeOfSpawnTrail { AtOwnerSpecPos, AtAssignedPos };
    enum class AttachPosOfTrailEffect { AtBottom, AtCenter };

    static void Describe(engine::Fields<AbActDashOnce>& fields);

    // Answered from the routine handle itself, so there is no separate flag that could fall out of
    // step with the dash.
    bool BeingDashFlag() const { return m_DashMoveCoro.IsRunning(); }
    engine::Vec3 GetDashVecThisTime() const { return TheDashVec; }
    // Stores the vector as given. Nothing is normalised here, so whoever reads TheDashVec must not
    // count on a length of one.
    void AssignTheDashVec(engine::Vec3 direction) { TheDashVec = direction; }

    // Cuts off the one that runs.
    void StartDashDisplace(engine::Vec2 vec, float velocity, float dashTime, float velocity02,
                           bool ifUnstoppable);
    void StopDashMovingOnce();

    void OnPhysicsStep() override;

    VecTypeOfDash DashVecType = VecTypeOfDash::OwnerCurAimVec;
    engine::Vec3 TheDashVec; // of the next dash, at any length
    float DashV1 = 0;        // at the start
    float DashTime1 = 0;
    float DashV2 = 0; // where the slide begins
    // Starts at 0.3. The constant is declared further down, which is allowed because member
    // initialisers see the whole class.
    float DashStage2Time = k_usualSlideTime;
    bool IsUnstoppable = false;

protected:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override { StopDashMovingOnce(); }

private:
    static constexpr float k_usualSlideTime = 0.3f;

    void AssignDirection();
    engine::Routine DoCurveSpdDisplace(float time, float slideSpeed);
    engine::Routine ChangeSpeed(float to, float seconds);
    void ReleaseOwner();
    void SpawnTrail();

    engine::Vec2 CustomDashVec;
    engine::Ref<AbActDashOnce> RelatedDashAct;
    bool IfOppositeDashVec = false;
    bool HasOffsetAngle = false;
    float OffsetAngle = 0; // to either side
    bool m_ResetDirBeforeExe = false;
    bool NeedFaceToDashVec = false;
    engine::Ref<engine::SceneObject> TrailEffectPre;
    TypeOfSpawnTrail SpawnTrailType = TypeOfSpawnTrail::AtOwnerSpecPos;
    AttachPosOfTrailEffect AttachPosType = AttachPosOfTrailEffect::AtBottom;
    engine::Ref<engine::SceneObject> AssignedTrailPos;
    bool IfTrailTowardDashVec = true;
    engine::Ref<SoundEffectObj> DashSFXPre;

    engine::Vec2 DashVec;
    float DashVelocity = 0;
    engine::RoutineHandle m_DashMoveCoro;
    engine::SpawnRef<Buff> m_UnStoppableBuffByDash;
    engine::SpawnRef<EffectAnimObj> TrailEffect;
};
