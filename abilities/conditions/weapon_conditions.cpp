/*
 * Answers questions about the heat, type and charge of the weapon in the player's hand.
 * WeaponInHandOf and IsIn take null and pass it on as null or false, so the conditions built on
 * them fail for a missing player and an empty hand alike. AbActCondWeaponHeatCond and
 * CheckWeaponType are the exceptions: a field of theirs decides the answer when there is no
 * weapon.
 */
#include "abilities/conditions/weapon_conditions.h"

#include "abilities/weapon_fire.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"

namespace AbActCondt {

static const BasicWeapon* WeaponInHandOf(const Player* player) {
    return player ? player->CurrentWeapon() : nullptr;
}

static bool IsIn(StateOfHeat state, const BasicWeapon* weapon) {
    return weapon && weapon->HeatState() == state;
}

bool WeaponMustNonOH::CheckCondition() {
    // This is not the opposite of WeaponMustOH: a recovering weapon and an empty hand fail both.
    return IsIn(StateOfHeat::Normal, WeaponInHandOf(MyPlayer()));
}

bool WeaponMustOH::CheckCondition() {
    return IsIn(StateOfHeat::OverHeat, WeaponInHandOf(MyPlayer()));
}

void WeaponHeatCond::Describe(engine::Fields<WeaponHeatCond>& fields) {
    fields.Add<&WeaponHeatCond::TargetHeatState, &WeaponHeatCond::NeedBothWeaponInThisState>();
}

bool WeaponHeatCond::CheckCondition() {
    const StateOfHeat state = TargetHeatState == TARGET_HEAT_STATE::NONE ? StateOfHeat::Normal
                              : TargetHeatState == TARGET_HEAT_STATE::RECOVERING
                                  ? StateOfHeat::Recovering
                                  : StateOfHeat::OverHeat;
    const Player* player = Player::Current();
    // The first test is false without a player, so the second one never reaches through a null
    // pointer. With NeedBothWeaponInThisState set, a missing second weapon fails the condition.
    return IsIn(state, WeaponInHandOf(player)) &&
           (!NeedBothWeaponInThisState || IsIn(state, player->UnuseWeapon()));
}

void AbActCondWeaponHeatCond::Describe(engine::Fields<AbActCondWeaponHeatCond>& fields) {
    fields.Base<WeaponHeatCond>();
    fields.Add<&AbActCondWeaponHeatCond::m_CondPassIfNonWeapon>();
}

bool AbActCondWeaponHeatCond::CheckCondition() {
    // The empty hand has to be caught before the base class is asked, since the base answers false
    // for it.
    return WeaponInHandOf(Player::Current()) ? WeaponHeatCond::CheckCondition()
                                             : m_CondPassIfNonWeapon;
}

void CheckWeaponHeatValue::Describe(engine::Fields<CheckWeaponHeatValue>& fields) {
    using C = CheckWeaponHeatValue;
    fields.Add<&C::TargetValue, &C::CheckFunc>();
}

bool CheckWeaponHeatValue::CheckCondition() {
    const BasicWeapon* weapon = WeaponInHandOf(MyPlayer());
    if (!weapon) return false;
    // Both comparisons are strict, so a heat equal to TargetValue passes neither way.
    return CheckFunc == CheckType::Bigger ? weapon->CurHeatValue() > TargetValue
                                          : weapon->CurHeatValue() < TargetValue;
}

void CheckWeaponType::Describe(engine::Fields<CheckWeaponType>& fields) {
    using C = CheckWeaponType;
    fields.Add<&C::m_weaponType, &C::m_needEqual, &C::m_canBeNull>();
}

bool CheckWeaponType::CheckCondition() {
    const BasicWeapon* weapon = WeaponInHandOf(MyPlayer());
    return weapon ? m_needEqual && weapon->WeaponType() == m_weaponType : m_canBeNull;
}

bool WeaponChargeComplete::CheckCondition() {
    const BasicWeapon* weapon = WeaponInHandOf(MyPlayer());
    // The weapon may have no fire ability, and then it counts as not charged.
    return weapon && weapon->MyFireAb() &&
           weapon->MyFireAb()->CurChargeLvState() == StateOfChargeLv::Max;
}

} // namespace AbActCondt
