/*
 * Turns numbers from animation clips into calls on abilities. An action number picks an entry of
 * the relay's own list, and the ability that owns this action is told to execute or fail it. An
 * ability number goes to the bound actor instead.
 */
#include "enemies/actor/behav_ava_relay.h"

#include "abilities/ability_action.h"
#include "enemies/abilities/behav_ability.h"
#include "enemies/actor/behav_avatar.h"
#include "engine/fields.h"

void BehavAvaRelay::Describe(engine::Fields<BehavAvaRelay>& fields) {
    using R = BehavAvaRelay;
    fields.Add<&R::AbActListRelatedWithAnimEvent>();
    fields.Event<&R::ExeAbActByIndex, &R::FailureAbActByIndex, &R::EndAbilityByAbIndex>();
}

void BehavAvaRelay::ExeAbActByIndex(int actIndex) {
    TellAbility(&BehavAbility::ExecuteAssignedMyAct, actIndex);
}

void BehavAvaRelay::FailureAbActByIndex(int actIndex) {
    TellAbility(&BehavAbility::FailAssignedMyAct, actIndex);
}

void BehavAvaRelay::TellAbility(void (BehavAbility::*what)(BasicAbAction&), int actIndex) const {
    // A negative number becomes a huge one as size_t, so this one test refuses -1 as well as
    // numbers past the end.
    if (size_t(actIndex) >= AbActListRelatedWithAnimEvent.size()) return;

    BasicAbAction* action = AbActListRelatedWithAnimEvent[size_t(actIndex)].Get();
    if (!action || !action->RelativeAb) return;
    // The action goes through its ability rather than being run directly, so an ability's override
    // can still refuse it.
    if (auto* ability = action->RelativeAb->As<BehavAbility>()) (ability->*what)(*action);
}

void BehavAvaRelay::EndAbilityByAbIndex(int abIndex) {
    if (BehavAbility* ability = BoundActor().AbilityAt(abIndex)) ability->EndAbility();
}
