/*
 * Plays a clip on one chosen animator when a run begins and a resting clip when it is over, and
 * leaves the animators alone when the index is -1.
 */
#include "enemies/abilities/basic_enemy_ability.h"

#include "abilities/ability_action.h"
#include "enemies/actor/behav_avatar.h"
#include "engine/fields.h"

void BasicEnemyAbility::Describe(engine::Fields<BasicEnemyAbility>& fields) {
    using A = BasicEnemyAbility;
    fields.Base<BehavAbility>();
    fields.Add<&A::EnemyAbActionList, &A::TargetAnimContIndex, &A::TargetClipNameOnExe,
               &A::TargetClipNameOnEnd, &A::TargetClipNameOnIdle>();
}

void BasicEnemyAbility::AssignRelativeObj(const AbilityOwner& owner) {
    AbilityTotalType = TotalTypeOfAbility::EnemyAbility;
    BehavAbility::AssignRelativeObj(owner);
    // A cooldown of 0 becomes 0.1, and one of 2 stays. This must precede BindActions, which may
    // start the cooldown at once.
    CurCDTime = OriCDTime = std::max(OriCDTime, k_shortestCooldown);
    BindActions();
}

void BasicEnemyAbility::OnRunBegan() {
    if (TargetAnimContIndex != -1)
        Owner().PlayIndexedAnim(TargetAnimContIndex, TargetClipNameOnExe);
}

void BasicEnemyAbility::OnRunOver(bool wasSuspended) {
    // A dead or shut-down owner keeps the clip it has.
    if (TargetAnimContIndex != -1 && OwnerCanPose())
        Owner().PlayIndexedAnim(TargetAnimContIndex,
                                wasSuspended ? TargetClipNameOnIdle : TargetClipNameOnEnd);
}
