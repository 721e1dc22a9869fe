/*
 * Files an actor's buffs by kind, with extra lists for those that chill or freeze, and keeps each
 * state flag in step with the buffs behind it. Whatever File puts into a list, Unfile has to take
 * out again.
 */
#include "actors/avatar/held_buffs.h"

#include "abilities/buffs/buff.h"

// In the order of TotalTypeOfBuff.
std::array<BuffList*, 7> HeldBuffs::ListsOfAllKinds() {
    return {&PropertyBuffList,     &PropertyDebuffList,   &HotBuffList,        &DotDebuffList,
            &BehavLimitDebuffList, &SpecialStateBuffList, &AdditShieldBuffList};
}

BuffList* HeldBuffs::ListOf(TotalTypeOfBuff kind) {
    // Null has no list, so kind 1 is at index 0.
    return kind == TotalTypeOfBuff::Null ? nullptr : ListsOfAllKinds()[size_t(kind) - 1];
}

void HeldBuffs::File(Buff& buff) {
    using enum TotalTypeOfBuff;
    const TotalTypeOfBuff kind = buff.BuffTotalType;
    // The kind must not be Null, for which there is no list to append to.
    ListOf(kind)->Append(buff);
    if (buff.SubTypeBuff == SPE_SUB_TYPE_BUFF::COLD_SLOW &&
        (kind == PropertyBuff || kind == PropertyDebuff))
        ColdSlowBuffList.Append(buff);
    if (buff.SubTypeBuff == SPE_SUB_TYPE_BUFF::FREEZE && kind == BehavLimit)
        FreezeBuffList.Append(buff);
}

void HeldBuffs::Unfile(const Buff& buff) {
    for (BuffList* held : {ListOf(buff.BuffTotalType), &ColdSlowBuffList, &FreezeBuffList})
        held->Remove(buff);
}

void HeldBuffs::SetHeldBy(TypeOfSpecialState state, Buff& buff, bool isHeld) {
    // Indexed by the value of the state, so the rows must keep the order of TypeOfSpecialState.
    static constexpr std::pair<bool HeldBuffs::*, BuffList HeldBuffs::*> k_states[] = {
        {&HeldBuffs::Invincible, &HeldBuffs::MyInvincibleBuffList},
        {&HeldBuffs::UnStoppable, &HeldBuffs::MyUnstoppableBuffList},
        {&HeldBuffs::IgnoreForceMovement, &HeldBuffs::MyIgnoreFMBuffList},
        {&HeldBuffs::IgnoreExplosion, &HeldBuffs::MyIgnoreEPBuffList},
    };
    const auto [flag, list] = k_states[size_t(state)];
    BuffList& holders = this->*list;
    if (isHeld)
        holders.Add(buff);
    else
        holders.Remove(buff);
    // With two holders, removing one leaves the state on.
    this->*flag = !holders.IsEmpty();
}
