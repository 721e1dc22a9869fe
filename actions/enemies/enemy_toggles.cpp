/*
 * Switches things on an enemy or on those it has found: animations, its aim laser, its separate
 * weapon, or the special state of other avatars. The weapon actions share Weapon(), which their
 * checks test before ExecuteAction() uses it, and they turn their change back through Undo() when
 * work stops. The last action gathers its targets during the check and works through that list on
 * execution, so the check has to run first.
 */
#include "actions/enemies/enemy_toggles.h"

#include "enemies/actor/indie_weapon.h"
#include "enemies/enemy.h"
#include "engine/fields.h"

void AbActEnemyPlayTargetAnim::Describe(engine::Fields<AbActEnemyPlayTargetAnim>& fields) {
    using A = AbActEnemyPlayTargetAnim;
    fields.Base<BasicAbAction>();
    fields.Add<&A::TargetAnimControllerIndex, &A::TargetAnimClipName, &A::BodyTargetStateName,
               &A::TargetProcess_Body, &A::IndieWTargetStateName, &A::TargetProcess_IndieW,
               &A::BodyAnimBoolName, &A::BodyAnimTargetBool, &A::IndieAnimBoolName,
               &A::IWAnimTargetBool>();
}

void AbActEnemyPlayTargetAnim::ExecuteAction() {
    Enemy& enemy = *MyEnemy;
    // Any index but -1 plays the one clip and skips all the states and flags below.
    if (TargetAnimControllerIndex != -1)
        return enemy.PlayIndexedAnim(TargetAnimControllerIndex, TargetAnimClipName);

    if (!BodyTargetStateName.empty())
        enemy.PlayBodyTargetAnimState(BodyTargetStateName, TargetProcess_Body);
    if (!IndieWTargetStateName.empty())
        enemy.PlayIndieWeaponTargetAnimState(IndieWTargetStateName, TargetProcess_IndieW);
    if (!BodyAnimBoolName.empty()) enemy.SetTargetAnimBool(BodyAnimBoolName, BodyAnimTargetBool);
    if (!IndieAnimBoolName.empty())
        enemy.SetWeaponTargetAnimBool(IndieAnimBoolName, IWAnimTargetBool);
}

// Null without an enemy as well as without a weapon, so callers need only this one test.
BehavAvaIndieWeapon* EnemyWeaponAction::Weapon() const {
    return MyEnemy ? MyEnemy->IndieWeaponObj.Get() : nullptr;
}

void AbActModifEnemyAimLine::Describe(engine::Fields<AbActModifEnemyAimLine>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActModifEnemyAimLine::AimLaserTargetState>();
}

// A weapon passes the inherited check even without a laser effect, so both callers ask here and do
// nothing on null.
Effect_AimLaser* AbActModifEnemyAimLine::AimLaser() const {
    return Weapon() ? Weapon()->MyAimLaserEffect.Get() : nullptr;
}

void AbActModifEnemyAimLine::ExecuteAction() {
    if (AimLaser()) AimLaser()->PlayTargetStateAnim(AimLaserTargetState);
}

void AbActModifEnemyAimLine::Undo() {
    if (AimLaser()) AimLaser()->RecoverOriAnimState();
}

bool AbActToggleEneAimLaser::CheckSpecificExtraCond() {
    // Also covers ExecuteAction(), which uses the weapon untested. Undo() runs later and tests it
    // again.
    return Weapon() && Weapon()->AimLaserPrefab;
}

void AbActToggleEneAimLaser::ExecuteAction() { Weapon()->StartAimLaser(); }

void AbActToggleEneAimLaser::Undo() {
    if (Weapon()) Weapon()->CancleAimLaser();
}

void AbActToggleEneIndieWeapon::Describe(engine::Fields<AbActToggleEneIndieWeapon>& fields) {
    using A = AbActToggleEneIndieWeapon;
    fields.Base<BasicAbAction>();
    fields.Add<&A::ToggleFunc, &A::IfNegativeToggleOnSuspend, &A::AnimBoolNameAfterShow>();
}

bool AbActToggleEneIndieWeapon::CheckSpecificExtraCond() {
    return Weapon() && MyEnemy->BodyStruct == StructOfBody::WithIndieWeapon;
}

void AbActToggleEneIndieWeapon::ExecuteAction() {
    // The weapon is shown before its animation is asked for; hiding plays none.
    SetShown(ToggleFunc == FuncOfToggle::Show);
    if (ToggleFunc == FuncOfToggle::Show) Weapon()->PlayAssignedAnim(AnimBoolNameAfterShow);
}

void AbActToggleEneIndieWeapon::StopWork() {
    // Narrows the inherited undo, so that a stop without a run since the check doesn't flip a
    // weapon this action hasn't touched.
    if (IfNegativeToggleOnSuspend && HasRunSinceCheck()) UndoOnce();
}

void AbActToggleEneIndieWeapon::Undo() {
    // Sets the opposite of ToggleFunc, not a remembered state: after Show the weapon ends up
    // hidden, even if it was visible beforehand.
    if (Weapon()) SetShown(ToggleFunc == FuncOfToggle::Hide);
}

void AbActToggleEneIndieWeapon::SetShown(bool isShown) const {
    isShown ? Weapon()->ShowIndieWeapon() : Weapon()->HideIndieWeapon();
}

void AbActChangeOwnerSearchedAvaSpecState::Describe(
    engine::Fields<AbActChangeOwnerSearchedAvaSpecState>& fields) {
    using A = AbActChangeOwnerSearchedAvaSpecState;
    fields.Base<BasicAbAction>();
    fields.Add<&A::TargetSpecState, &A::IfRestartTargetAvaBT>();
}

bool AbActChangeOwnerSearchedAvaSpecState::CheckSpecificExtraCond() {
    // Built anew on each check. If the radar holds an empty entry, an object without BehavAvatar
    // and one avatar, the list gets one entry; with none the check fails.
    TargetBehavAvaList.clear();
    const auto* owner = MyAvaOwner ? MyAvaOwner->As<BehavAvatar>() : nullptr;
    if (!owner) return false;

    for (const auto& found : owner->SearchedTargetObjList)
        if (auto* avatar = found ? found->Find<BehavAvatar>() : nullptr)
            TargetBehavAvaList.push_back(avatar);
    return !TargetBehavAvaList.empty();
}

void AbActChangeOwnerSearchedAvaSpecState::ExecuteAction() {
    for (const auto& avatar : TargetBehavAvaList) {
        // An avatar may have gone since the check.
        if (!avatar) continue;

        // The state changes first, so a restarted tree begins with it in place.
        avatar->ChangeCurSpecStateByIndex(int(TargetSpecState));
        if (IfRestartTargetAvaBT) avatar->RestartMyBT();
    }
}
