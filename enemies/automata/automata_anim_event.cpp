/*
 * Hands animation events on to the automaton that owns the sprite. AssignAutomata or BindTo must
 * have set that owner first, since the event handlers and BoundActor use it unchecked.
 */
#include "enemies/automata/automata_anim_event.h"

#include "enemies/automata/automata.h"
#include "engine/fields.h"

void AutomataAnimEvent::Describe(engine::Fields<AutomataAnimEvent>& fields) {
    using E = AutomataAnimEvent;
    fields.Base<BehavAvaRelay>();
    fields.Event<&E::OnCallOutEnd, &E::OnEnterDeath, &E::OnEndDeath>();
}

void AutomataAnimEvent::AssignAutomata(Automata& am) { RelativeAm = &am; }
// An owner of another kind leaves the relay without an automaton.
void AutomataAnimEvent::BindTo(BehavAvatar& owner) { RelativeAm = owner.As<Automata>(); }
const BehavAvatar& AutomataAnimEvent::BoundActor() const { return *RelativeAm; }

void AutomataAnimEvent::OnCallOutEnd() { RelativeAm->OnCallOutAnimEnd(); }
void AutomataAnimEvent::OnEnterDeath() { RelativeAm->OnEnterDeath(); }
void AutomataAnimEvent::OnEndDeath() { RelativeAm->OnEndDeath(); }
