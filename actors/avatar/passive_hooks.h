#pragma once

#include "foundation/collections/live_list.h"

#include <array>

class BasicPassiveAbility;
enum class TypeOfTriggerAction;

// Which passive abilities of an actor wait for which trigger. Triggers that mean the same event
// share a list.
class PassiveHooks {
public:
    using List = Kelvane::LiveList<BasicPassiveAbility>;

    List& operator[](TypeOfTriggerAction trigger);
    const List& operator[](TypeOfTriggerAction trigger) const;

    // The event has happened, or the lasting condition begins: each one is made ready to work.
    void Fire(TypeOfTriggerAction trigger) const;
    // Each one hears of the event right before.
    //     Hooks.Fire(OnPlayerOpenWeapon, [&](auto& pab) { pab.GetParaByWeaponTrigger(weapon); });
    template <class Tell> void Fire(TypeOfTriggerAction trigger, Tell tell) const {
        for (BasicPassiveAbility& pab : (*this)[trigger]) {
            tell(pab);
            MakeReady(pab);
        }
    }
    // The lasting condition has ended: each one is failed.
    void Stop(TypeOfTriggerAction trigger) const;

private:
    static void MakeReady(BasicPassiveAbility& pab);

    std::array<List, 54> m_lists;
};
