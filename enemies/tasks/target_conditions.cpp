/*
 * Conditions that compare the actor's distance to a target, some of them with its line of fire and
 * aim as well. Two of them look up the searched target anew on each tick, and CheckDistance reads
 * the first entry of a list variable. The last two settle something in OnStart:
 * BtCdtCheckTargetDis fixes whom it measures, BtCdtCheckDisBtwPlayer the answer itself. A missing
 * target means Failure throughout, whichever way the comparison points.
 */
#include "enemies/tasks/target_conditions.h"

#include "data/definitions/definitions.h"
#include "engine/collision/queries.h"
#include "engine/fields.h"

using engine::SuccessIf;
using engine::TaskStatus;

void BtCdtIfNeedChaseTarget::Describe(engine::Fields<BtCdtIfNeedChaseTarget>& fields) {
    using T = BtCdtIfNeedChaseTarget;
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&T::IfChaseSearchedOne, &T::ChasePurpose, &T::AssignedStopDis,
               &T::IfNeedCanAimTarget>();
}

TaskStatus BtCdtIfNeedChaseTarget::OnTick() {
    const engine::SceneObject* target = SearchedTarget();
    if (!CanWalk() || !IfChaseSearchedOne || !target) return TaskStatus::Failure;

    const engine::Vec3 way = target->Position() - MyBehavAva->Position();
    const float distance = Length(way);
    // Any one reason is enough to chase. With a stop distance of 5 and a target at 4, it still
    // succeeds if the shot is blocked or the required aim is missing.
    return SuccessIf(distance > StopDistanceFor(ChasePurpose, AssignedStopDis) ||
                     !MyBehavAva->CanShootAt(*target, way, distance) ||
                     (IfNeedCanAimTarget && !MyBehavAva->CheckIfCanAimtoTarget(*target, distance)));
}

void BtCdtCheckBaseCdt::Describe(engine::Fields<BtCdtCheckBaseCdt>& fields) {
    using T = BtCdtCheckBaseCdt;
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&T::NeedSearchedObj, &T::NeedCanRayToTarget, &T::NeedTriggerDistance,
               &T::IfUseEnemyNormalAtkDis, &T::AssignedTriggerDis>();
}

TaskStatus BtCdtCheckBaseCdt::OnTick() {
    const engine::SceneObject* target = SearchedTarget();
    if (!NeedSearchedObj || !target || !MyBehavAva->CanFire) return TaskStatus::Failure;

    const float distance = DistanceTo(*target);
    const float reach =
        IfUseEnemyNormalAtkDis ? MyBehavAva->StartAttackingRange : AssignedTriggerDis;
    // A requirement that is switched off counts as met. A target exactly at the reach is close
    // enough.
    return SuccessIf((!NeedTriggerDistance || distance <= reach) &&
                     (!NeedCanRayToTarget || MyBehavAva->CheckIfCanAimtoTarget(*target, distance)));
}

void CheckDistance::Describe(engine::Fields<CheckDistance>& fields) {
    using T = CheckDistance;
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&T::TargetTransform, &T::MarkType, &T::TargetDistrance>();
}

TaskStatus CheckDistance::OnTick() {
    // Only the first entry counts: if that object is gone, the check fails even when later entries
    // are still there.
    if (!TargetTransform || TargetTransform->Value.empty() || !TargetTransform->Value.front())
        return TaskStatus::Failure;

    const float distance = DistanceTo(*TargetTransform->Value.front());
    // At a distance equal to TargetDistrance only the two EQUAL variants succeed.
    switch (MarkType) {
    case MARK_TYPE::GREAT:
        return SuccessIf(distance > TargetDistrance);
    case MARK_TYPE::GREAT_EQUAL:
        return SuccessIf(distance >= TargetDistrance);
    case MARK_TYPE::LESS:
        return SuccessIf(distance < TargetDistrance);
    case MARK_TYPE::LESS_EQUAL:
        return SuccessIf(distance <= TargetDistrance);
    }
    // Reached only with a value outside the enumeration.
    return TaskStatus::Failure;
}

void BtCdtCheckTargetDis::Describe(engine::Fields<BtCdtCheckTargetDis>& fields) {
    using T = BtCdtCheckTargetDis;
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&T::TargetDecideType, &T::ConditionType, &T::AssignedDistance>();
}

// The target stays the same for the whole run, even if the searched list changes meanwhile.
// Whoever is picked may be null, which OnTick checks.
void BtCdtCheckTargetDis::OnStart() {
    switch (TargetDecideType) {
    case DecideTypeOfTarget::ChaseSearchedOne:
        TargetObj = SearchedTarget();
        break;
    case DecideTypeOfTarget::MasterOfMyAm:
        TargetObj = Master();
        break;
    case DecideTypeOfTarget::BeAssignedByOutside:
        TargetObj = nullptr;
        break;
    }
}

TaskStatus BtCdtCheckTargetDis::OnTick() {
    if (!TargetObj) return TaskStatus::Failure;

    // The limit belongs to the range: with 2 assigned, a target at exactly 2 satisfies IsInRange
    // and fails IsOutRange.
    const bool isInRange = DistanceTo(*TargetObj) <= AssignedDistance;
    return SuccessIf(isInRange == (ConditionType == TypeOfCondition::IsInRange));
}

void BtCdtCheckDisBtwPlayer::Describe(engine::Fields<BtCdtCheckDisBtwPlayer>& fields) {
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&BtCdtCheckDisBtwPlayer::DisCheckPurpose, &BtCdtCheckDisBtwPlayer::TargetDis>();
}

void BtCdtCheckDisBtwPlayer::OnStart() {
    const engine::SceneObject* player = Master();
    // Without a player both purposes fail. Both include equality, so at exactly TargetDis either
    // one passes. OnTick only repeats this flag, and later movement doesn't change it until the
    // next start.
    PassFlag = player && (DisCheckPurpose == PurposeOfDisCheck::GreaterTargetDis
                              ? DistanceTo(*player) >= TargetDis
                              : DistanceTo(*player) <= TargetDis);
}
