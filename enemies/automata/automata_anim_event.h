/*
 * Declares the relay that carries animation events from a sprite to its automaton, which has to be
 * assigned before the first event.
 */
#pragma once

#include "enemies/actor/behav_ava_relay.h"

class Automata;

class AutomataAnimEvent : public BehavAvaRelay {
public:
    static void Describe(engine::Fields<AutomataAnimEvent>& fields);

    void AssignAutomata(Automata& am);
    void BindTo(BehavAvatar& owner) override;

    void OnCallOutEnd();
    void OnEnterDeath();
    void OnEndDeath();

private:
    const BehavAvatar& BoundActor() const override;

    engine::Ref<Automata> RelativeAm;
};
