#pragma once

#include "enemies/actor/indie_weapon.h"

#include <vector>

class Automata;
class BasicAbAction;

// Stands beside the animator of an automaton's body or weapon, and passes on what the clips call.
class AutomataAnimEvent : public engine::Component, public BehavAvaRelay {
public:
    static void Describe(engine::Fields<AutomataAnimEvent>& fields);

    void AssignAutomata(Automata& am);
    void BindTo(BehavAvatar& owner) override;

    // Numbers beyond their lists are ignored.
    void ExeAbActByIndex(int actIndex);
    void FailureAbActByIndex(int actIndex);
    void EndAbilityByAbIndex(int abIndex);

    void OnCallOutEnd();
    void OnEnterDeath();
    void OnEndDeath();

private:
    BasicAbAction* ActionAt(int index) const;

    std::vector<engine::Ref<BasicAbAction>> AbActListRelatedWithAnimEvent;
    engine::Ref<Automata> RelativeAm;
};
