/*
 * Plays animation states on a piece of body equipment or on its independent part. Both actions
 * work through RelativeBodyEq and finish their work in a single call.
 */
#include "actions/gear/gear_animation.h"

#include "engine/fields.h"
#include "equipment/body_equipment.h"
#include "equipment/independent_part.h"

void Act_BodyEqPlayTargetAnim::Describe(engine::Fields<Act_BodyEqPlayTargetAnim>& fields) {
    using A = Act_BodyEqPlayTargetAnim;
    fields.Base<BodyEqAbAction>();
    fields.Add<&A::BodyAnimStateName, &A::BodyAnimStateProcess, &A::IndiePAnimStateName,
               &A::IndiePAnimStateProcess>();
}

void Act_BodyEqPlayTargetAnim::ExecuteAction() {
    RelativeBodyEq->PlayBodyTargetStateAnim(BodyAnimStateName, BodyAnimStateProcess);
    // Has to come second: both calls go to the body, and the later state is the one that remains.
    RelativeBodyEq->PlayBodyTargetStateAnim(IndiePAnimStateName, IndiePAnimStateProcess);
}

void AbActPlayBEIndiePartAnim::Describe(engine::Fields<AbActPlayBEIndiePartAnim>& fields) {
    using A = AbActPlayBEIndiePartAnim;
    fields.Base<BodyEqAbAction>();
    fields.Add<&A::PlayType, &A::TargetAnimSName, &A::TargetStateProcess, &A::TargetBoolName,
               &A::TargetBool>();
}

// Refuses the action when there is no part or the part has no animator. ExecuteAction relies on
// this and uses the part without a check of its own.
bool AbActPlayBEIndiePartAnim::CheckSpecificExtraCond() {
    return RelativeBodyEq->IndiePartObj() && RelativeBodyEq->IndiePartObj()->MyAnimator;
}

void AbActPlayBEIndiePartAnim::ExecuteAction() {
    if (PlayType == TypeOfPlay::SetBoolCondition)
        RelativeBodyEq->SetIndiePartTargetAnimBool(TargetBoolName, TargetBool);
    else
        RelativeBodyEq->IndiePartObj()->PlayTargetStateAnim(TargetAnimSName, TargetStateProcess);
}
