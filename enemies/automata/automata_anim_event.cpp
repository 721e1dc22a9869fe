#include "enemies/automata/automata_anim_event.h"

#include "abilities/ability_action.h"
#include "enemies/automata/am_abilities.h"
#include "enemies/automata/automata.h"
#include "engine/fields.h"

void AutomataAnimEvent::Describe(engine::Fields<AutomataAnimEvent>& fields) {
    using E = AutomataAnimEvent;
    fields.Add<&E::AbActListRelatedWithAnimEvent>();
    fields.Event<&E::ExeAbActByIndex, &E::FailureAbActByIndex, &E::EndAbilityByAbIndex,
                 &E::OnCallOutEnd, &E::OnEnterDeath, &E::OnEndDeath>();
}

void AutomataAnimEvent::AssignAutomata(Automata& am) { RelativeAm = &am; }
void AutomataAnimEvent::BindTo(BehavAvatar& owner) { RelativeAm = owner.As<Automata>(); }

BasicAbAction* AutomataAnimEvent::ActionAt(int index) const {
    if (index < 0 || index >= std::ssize(AbActListRelatedWithAnimEvent)) return nullptr;

    BasicAbAction* action = AbActListRelatedWithAnimEvent[index].Get();
    return action && action->RelativeAmAb ? action : nullptr;
}

void AutomataAnimEvent::ExeAbActByIndex(int actIndex) {
    if (auto* action = ActionAt(actIndex)) action->RelativeAmAb->ExecuteAssignedMyAct(*action);
}

void AutomataAnimEvent::FailureAbActByIndex(int actIndex) {
    if (auto* action = ActionAt(actIndex)) action->RelativeAmAb->FailAssignedMyAct(*action);
}

void AutomataAnimEvent::EndAbilityByAbIndex(int abIndex) {
    if (BehavAbility* ability = RelativeAm->AbilityAt(abIndex)) ability->EndAbility();
}

void AutomataAnimEvent::OnCallOutEnd() { RelativeAm->OnCallOutAnimEnd(); }
void AutomataAnimEvent::OnEnterDeath() { RelativeAm->OnEnterDeath(); }
void AutomataAnimEvent::OnEndDeath() { RelativeAm->OnEndDeath(); }
