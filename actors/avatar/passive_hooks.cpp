/*
 * Looks up the abilities waiting for a trigger and makes each one ready or fails it; both
 * operators map the trigger through HookListOf first.
 */
#include "actors/avatar/passive_hooks.h"

#include "abilities/passive_ability.h"

PassiveHooks::List& PassiveHooks::operator[](TypeOfTriggerAction trigger) {
    // Ties the array size in the header to k_triggerCount, so changing only one stops the build.
    static_assert(std::tuple_size_v<decltype(m_lists)> == k_triggerCount);
    return m_lists[size_t(HookListOf(trigger))];
}

const PassiveHooks::List& PassiveHooks::operator[](TypeOfTriggerAction trigger) const {
    return m_lists[size_t(HookListOf(trigger))];
}

void PassiveHooks::Fire(TypeOfTriggerAction trigger) const {
    for (BasicPassiveAbility& pab : (*this)[trigger]) MakeReady(pab);
}

void PassiveHooks::Stop(TypeOfTriggerAction trigger) const {
    for (BasicPassiveAbility& pab : (*this)[trigger]) pab.FailurePAb();
}

void PassiveHooks::MakeReady(BasicPassiveAbility& pab) { pab.PAbReadyToWork(); }
