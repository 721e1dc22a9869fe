/*
 * Two abilities that set actions going and are driven on by what those actions report back. The
 * first lets its opening actions run only while following is possible, and the end of the
 * following ends the ability. The second is a chain of callbacks: hiding done starts a timer, the
 * timer warps and calls off the hiding, and showing done brings the weapon back. With ByAlphaTween
 * that last step also ends the ability; with ByAnimEvent the end has to come from outside these
 * callbacks.
 */
#include "enemies/abilities/stalking.h"

#include "actions/enemies/enemy_toggles.h"
#include "actions/looks/avatar_actions.h"
#include "actions/movement/keep_follow.h"
#include "actions/movement/select_pos.h"
#include "enemies/actor/behav_avatar.h"
#include "enemies/actor/indie_weapon.h"
#include "engine/fields.h"

// ---- EnemyAb_ActThenKeepFollow

void EnemyAb_ActThenKeepFollow::Describe(engine::Fields<EnemyAb_ActThenKeepFollow>& fields) {
    using A = EnemyAb_ActThenKeepFollow;
    fields.Base<BasicEnemyAbility>();
    fields.Add<&A::ActListBeforeFollow, &A::KeepFollowAct>();
}

void EnemyAb_ActThenKeepFollow::AssignRelativeObj(const AbilityOwner& owner) {
    BasicEnemyAbility::AssignRelativeObj(owner);
    KeepFollowAct->OnFollowEndEvent.Connect(this, [this] { OnFollowEnd(); });
}

// The follow action passes straight to the base, but any other is dropped unless the follow could
// run now. Otherwise the target would suffer the opening actions with nothing to keep hold of it.
void EnemyAb_ActThenKeepFollow::ExecuteAssignedMyAct(BasicAbAction& theAct) {
    if (&theAct == KeepFollowAct.Get() || KeepFollowAct->CheckExeCondition())
        BasicEnemyAbility::ExecuteAssignedMyAct(theAct);
}

void EnemyAb_ActThenKeepFollow::OnFollowEnd() {
    // A run that has already stopped or failed is not ended a second time.
    if (IsWorking() && !BeFailedFlag) EndAbility();
}

void EnemyAb_ActThenKeepFollow::OnRunOver(bool wasSuspended) {
    BasicEnemyAbility::OnRunOver(wasSuspended);
    // Done after a suspension and after a normal end alike, so no action outlives the run.
    KeepFollowAct->FailureAction();
    for (const auto& action : ActListBeforeFollow) action->FailureAction();
}

// ---- EnemyAb_InvisibleWarp

void EnemyAb_InvisibleWarp::Describe(engine::Fields<EnemyAb_InvisibleWarp>& fields) {
    using A = EnemyAb_InvisibleWarp;
    fields.Base<BasicEnemyAbility>();
    fields.Add<&A::WarpAction, &A::ExeWarpType, &A::Act_HideSelf, &A::ActTransAnim,
               &A::InvisibleKeepTime, &A::FacePlayerWhenShow, &A::IfCloseLogicCollDuringAb,
               &A::invisibleLastTime>();
}

void EnemyAb_InvisibleWarp::InitOriginProp() {
    BasicEnemyAbility::InitOriginProp();
    InvincibleDuringAb = true;
}

void EnemyAb_InvisibleWarp::ExeAbilityFunc() {
    BasicEnemyAbility::ExeAbilityFunc();
    Act_HideSelf->OnHideCompleteEvent.Connect(this, [this] { OnHideComplete(); });
    Act_HideSelf->OnShowCompleteEvent.Connect(this, [this] { OnShowComplete(); });
    // The listeners stand before the hiding starts, so even one that completes at once is heard.
    // With ByAnimEvent nothing starts the hiding here.
    if (ExeWarpType == TypeOfExeWarp::ByAlphaTween) Act_HideSelf->ReadyToExeAction();
    ShowWeaponWithoutClip(false);
    if (IfCloseLogicCollDuringAb) Owner().ToggleSelfLogicCollider(false);
}

void EnemyAb_InvisibleWarp::OnHideComplete() {
    // A second completion replaces the earlier wait, as two waits would warp twice.
    m_InviTimer.Stop();
    m_InviTimer = Start(StayAwayThenWarp());
}

engine::Routine EnemyAb_InvisibleWarp::StayAwayThenWarp() {
    // The time counts on from where a suspension cut it. With 2 seconds to keep and 1.5 gone, the
    // next run waits only the remaining half second.
    for (; invisibleLastTime < InvisibleKeepTime; invisibleLastTime += FrameTime())
        co_await engine::NextFrame();

    invisibleLastTime = 0;
    // It lets go of its own handle, so a Stop during the calls below no longer reaches this
    // routine.
    m_InviTimer = {};
    // The warp comes before the hiding is called off; the other way round it could be seen at the
    // old place.
    WarpAction->ReadyToExeAction();
    Act_HideSelf->FailureAction();
    if (ExeWarpType == TypeOfExeWarp::ByAnimEvent && ActTransAnim) ActTransAnim->ReadyToExeAction();
}

void EnemyAb_InvisibleWarp::OnShowComplete() {
    if (FacePlayerWhenShow) Owner().FaceToMyTargetVec();
    ShowWeaponWithoutClip(true);
    if (ExeWarpType == TypeOfExeWarp::ByAlphaTween) EndAbility();
}

void EnemyAb_InvisibleWarp::OnRunOver(bool wasSuspended) {
    BasicEnemyAbility::OnRunOver(wasSuspended);
    if (wasSuspended) {
        // The listeners go before SuspendAction, so that nothing it completes can start a new wait
        // or end the ability.
        Act_HideSelf->OnHideCompleteEvent.Clear();
        Act_HideSelf->OnShowCompleteEvent.Clear();
        m_InviTimer.Stop();
        Act_HideSelf->SuspendAction();
        ShowWeaponWithoutClip(true);
    }
    if (IfCloseLogicCollDuringAb && Owner().IsAlive()) Owner().ToggleSelfLogicCollider(true);
}

void EnemyAb_InvisibleWarp::ShowWeaponWithoutClip(bool isShown) const {
    BehavAvaIndieWeapon* weapon = Owner().CarriedWeapon();
    // A weapon with an animation state named for this ability is left to that state, and a run by
    // alpha tween does not touch the weapon here.
    if (weapon && ExeWarpType == TypeOfExeWarp::ByAnimEvent &&
        TargetIndiWeaponAnimStateName.empty())
        isShown ? weapon->ShowIndieWeapon() : weapon->HideIndieWeapon();
}
