#pragma once

#include "abilities/ability_action.h"
#include "enemies/abilities/basic_enemy_ability.h"

// What relays do with an ability, and with an action that they name by its place in the ability's
// list. All of these do nothing without the ability or its action.
namespace Cue {

using Ability = engine::Ref<BasicEnemyAbility>;

inline BasicAbAction* ActionOf(const Ability& ability, size_t index) {
    return ability && index < ability->Actions().size() ? ability->Actions()[index].Get() : nullptr;
}

// Also after the ability has ended.
inline void Run(const Ability& ability, size_t index) {
    if (BasicAbAction* action = ActionOf(ability, index)) action->ReadyToExeAction();
}

inline void RunWhileWorking(const Ability& ability, size_t index) {
    if (BasicAbAction* action = ActionOf(ability, index)) ability->ExecuteAssignedMyAct(*action);
}

inline void Fail(const Ability& ability, size_t index) {
    if (BasicAbAction* action = ActionOf(ability, index)) action->FailureAction();
}

inline void End(const Ability& ability) {
    if (ability) ability->EndAbility();
}

} // namespace Cue
