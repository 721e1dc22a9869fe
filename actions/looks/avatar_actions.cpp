/*
 * Hides an avatar for a while, or keeps its aim on a target. Hiding starts at once and a routine
 * reports its completion after the set time; the undo shows the avatar again and reports in the
 * same way, unless a suspension cuts the wait short. Aiming runs as a routine that turns the
 * avatar, its aim centres or both in each frame, and fails the action once the target is gone.
 */
#include "actions/looks/avatar_actions.h"

#include "enemies/enemy.h"
#include "engine/fields.h"
#include "engine/scene_object.h"
#include "game/audio/sound_effect_obj.h"

void AbActAvaHideSelf::Describe(engine::Fields<AbActAvaHideSelf>& fields) {
    using A = AbActAvaHideSelf;
    fields.Base<BasicAbAction>();
    fields.Add<&A::EnterHideEffectPre, &A::EnterHideSFXPre, &A::TimeForEnterHide,
               &A::ExitHideEffectPre, &A::ExitHideSFXPre, &A::TimeForExitHide>();
}

void AbActAvaHideSelf::ExecuteAction() {
    if (MyEnemy) MyEnemy->CancleColorFlashOnHited();
    Flourish(EnterHideEffectPre, EnterHideSFXPre);
    MyAvaOwner->HideCharacter(TimeForEnterHide);
    // Ends the wait of an earlier hiding, which would otherwise report completion too early for
    // this one.
    m_hiding.Stop();
    m_hiding = Start(WaitForHideComplete());
    MyAvaOwner->FailAllActKeepRelateWithMe();
}

engine::Routine AbActAvaHideSelf::WaitForHideComplete() {
    co_await engine::Seconds(double(TimeForEnterHide));
    // The signal is emptied before it is raised, so a listener that registers during the call is
    // kept for the next hiding.
    std::exchange(OnHideCompleteEvent, {}).Raise();
}

void AbActAvaHideSelf::StopWork() {
    m_hiding.Stop();
    OnHideCompleteEvent.Clear();
}

void AbActAvaHideSelf::Undo() {
    if (!MyAvaOwner) return;

    Flourish(ExitHideEffectPre, ExitHideSFXPre);
    MyAvaOwner->ShowCharacter(TimeForExitHide);
    m_showing.Stop();
    if (Object().Active()) m_showing = Start(WaitForShowComplete()); // not as its owner is put away
}

engine::Routine AbActAvaHideSelf::WaitForShowComplete() {
    co_await engine::Seconds(double(TimeForExitHide));
    std::exchange(OnShowCompleteEvent, {}).Raise();
}

void AbActAvaHideSelf::SuspendAction() {
    // Asked first, because the calls below can change both answers: the undo may itself start a
    // showing.
    const bool isOutOfSight = HasSomethingToUndo() || m_showing.IsRunning();
    BasicAbAction::SuspendAction();
    UndoOnce();
    if (!isOutOfSight || !MyAvaOwner) return;

    // Replaces the gradual showing with an immediate one. The stopped routine can no longer raise
    // the event, so it is raised here.
    m_showing.Stop();
    MyAvaOwner->ShowCharacter(0);
    std::exchange(OnShowCompleteEvent, {}).Raise();
}

void AbActAvaHideSelf::Flourish(const engine::Ref<engine::SceneObject>& effect,
                                const engine::Ref<SoundEffectObj>& sound) const {
    const engine::Vec3 place = MyAvaOwner->Position();
    if (effect) SpawnEffectAtSpecPos(*effect, place, TypeOfEffectRenderSort::CoverOwner);
    PlaySound(sound, place);
}

void AbActAvaHideSelf::OnDespawned() {
    OnHideCompleteEvent.Clear();
    OnShowCompleteEvent.Clear();
    BasicAbAction::OnDespawned();
}

// ---- Aiming

void AbActAvaKeepAimTarget::Describe(engine::Fields<AbActAvaKeepAimTarget>& fields) {
    using A = AbActAvaKeepAimTarget;
    fields.Base<BasicAbAction>();
    fields.Add<&A::OwnerClassType, &A::AimType, &A::SetAimCenter, &A::AimCenter, &A::AimCenterList,
               &A::IfUseOwnerDefaultAimSpd, &A::AssignedAimSpd>();
}

bool AbActAvaKeepAimTarget::CheckSpecificExtraCond() {
    MyBehavAva = MyAvaOwner ? MyAvaOwner->As<BehavAvatar>() : nullptr;
    return MyBehavAva && MyBehavAva->CurrentTarget;
}

void AbActAvaKeepAimTarget::ExecuteAction() {
    AbActionState = StateOfAbAction::Running;
    if (!IfUseOwnerDefaultAimSpd) MyBehavAva->AssignNewAimSpd(AssignedAimSpd);
    StopRoutines();
    Start(KeepAiming());
}

engine::Routine AbActAvaKeepAimTarget::KeepAiming() {
    // Waiting first means that a target lost at once fails the action from this routine, not from
    // inside ExecuteAction.
    co_await engine::NextFrame();
    while (MyBehavAva && MyBehavAva->CurrentTarget) {
        // A target without an avatar always counts as visible. While an avatar is invisible the
        // loop goes on without aiming, so the aim resumes when it reappears.
        CanAimTargetFlag = !MyBehavAva->TargetAvatar || !MyBehavAva->TargetAvatar->IsInvisible();
        if (CanAimTargetFlag) AimAt(MyBehavAva->CurrentTarget->Position());
        co_await engine::NextFrame();
    }
    FailureAction();
}

void AbActAvaKeepAimTarget::AimAt(engine::Vec3 target) {
    if (AimType == AIM_TYPE::NORMAL) MyBehavAva->CheckDirection(target.XY());
    if (!SetAimCenter) return;

    // AimCenter may be empty, but the entries of the list may not.
    if (AimCenter) TurnCentre(*AimCenter, target);
    for (const auto& centre : AimCenterList) TurnCentre(*centre, target);
}

void AbActAvaKeepAimTarget::TurnCentre(engine::SceneObject& centre, engine::Vec3 target) {
    const engine::Vec3 place = centre.Position();
    switch (AimType) {
    case AIM_TYPE::NORMAL:
        return MyBehavAva->CheckDirection(centre, target);
    case AIM_TYPE::HORIZONTAL_SIDE:
        // With the centre at x 3, a target at x 5 gives 0 degrees; one at x 3 or less gives 180.
        return centre.SetAngle(place.x < target.x ? 0 : 180);
    case AIM_TYPE::VERTICAL_SIDE: // towards its owner's middle, wherever the target is
        return centre.SetAngle(place.y < MyBehavAva->Position().y ? 90 : 270);
    }
}

void AbActAvaKeepAimTarget::StopWork() {
    StopRoutines();
    AbActionState = StateOfAbAction::ReadyOrFinished;
    UndoOnce();
}

void AbActAvaKeepAimTarget::Undo() {
    // Only a speed that ExecuteAction assigned is taken back; the owner's default was never
    // replaced.
    if (!IfUseOwnerDefaultAimSpd && MyBehavAva) MyBehavAva->RecoverOriAimSpd();
}
