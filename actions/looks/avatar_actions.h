#pragma once

#include "abilities/ability_action.h"
#include "actors/avatar/avatar_types.h"
#include "engine/routine.h"

class BehavAvatar;
class SoundEffectObj;

// Makes its owner invisible. A failure shows it again by and by, a suspension at once.
class AbActAvaHideSelf : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActAvaHideSelf>& fields);

    // Each is raised once and then forgets its listeners. A hiding that is broken off tells nobody.
    engine::Signal<> OnHideCompleteEvent;
    engine::Signal<> OnShowCompleteEvent;

    void SuspendAction() override;
    void OnDespawned() override;

    engine::Ref<engine::SceneObject> EnterHideEffectPre;
    engine::Ref<SoundEffectObj> EnterHideSFXPre;
    float TimeForEnterHide = 0;
    engine::Ref<engine::SceneObject> ExitHideEffectPre;
    engine::Ref<SoundEffectObj> ExitHideSFXPre;
    float TimeForExitHide = 0;

private:
    bool CheckSpecificExtraCond() override { return bool(MyAvaOwner); }
    void ExecuteAction() override;
    void StopWork() override;
    void Undo() override;

    void Flourish(const engine::Ref<engine::SceneObject>& effect,
                  const engine::Ref<SoundEffectObj>& sound) const;
    engine::Routine WaitForHideComplete();
    engine::Routine WaitForShowComplete();

    engine::RoutineHandle m_hiding;
    engine::RoutineHandle m_showing;
};

// Keeps the aim of an enemy or an automaton on its target, until it is stopped or has none.
class AbActAvaKeepAimTarget : public BasicAbAction {
public:
    // The last two leave the aim alone, and let the centres point to one of two sides.
    enum class AIM_TYPE { NORMAL, HORIZONTAL_SIDE, VERTICAL_SIDE };
    static void Describe(engine::Fields<AbActAvaKeepAimTarget>& fields);

    TypeOfClass OwnerClassType{};
    AIM_TYPE AimType = AIM_TYPE::NORMAL;
    bool SetAimCenter = false;
    engine::Ref<engine::SceneObject> AimCenter;
    std::vector<engine::Ref<engine::SceneObject>> AimCenterList;
    bool IfUseOwnerDefaultAimSpd = true;
    float AssignedAimSpd = 7;

    bool CanAimTargetFlag = true; // not while the target is invisible

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override;
    void Undo() override;

    engine::Routine KeepAiming();
    void AimAt(engine::Vec3 target);
    void TurnCentre(engine::SceneObject& centre, engine::Vec3 target);

    engine::SpawnRef<BehavAvatar> MyBehavAva;
};
