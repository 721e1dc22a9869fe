#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

class Buff;
class EffectAnimObj;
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

    bool BeingDashFlag() const { return m_DashMoveCoro.IsRunning(); }
    engine::Vec3 GetDashVecThisTime() const { return TheDashVec; }
    void AssignTheDashVec(engine::Vec3 direction) { TheDashVec = direction; }

    void StopDashMovingOnce();

    void FailureAction() override;
    void SuspendAction() override;
    void OnPhysicsStep() override;

    VecTypeOfDash DashVecType = VecTypeOfDash::OwnerCurAimVec;
    engine::Vec3 TheDashVec; // of the next dash, at any length
    float DashV1 = 0;        // at the start
    float DashTime1 = 0;
    float DashV2 = 0; // where the slide begins
    float DashStage2Time = 0.3f;
    bool IsUnstoppable = false;

private:
    engine::RoutineHandle m_DashMoveCoro;
};
