/*
 * Turns the settings of an action into calls on the player's weapons, or on the player for cooling
 * cooldowns and overheat damage. The checks establish that the player and the weapon exist, and
 * the execute methods then dereference both without testing again, so a check has to pass first.
 * Amounts are worked out in const helpers at the moment of execution. Two effects can come later:
 * heat for the other weapon may wait until that weapon opens, and the cooldown is set one frame
 * on.
 */
#include "actions/combat/heat_actions.h"

#include "actors/player/player.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/effects/effect_anim_obj.h"

void AbActAddHeat::Describe(engine::Fields<AbActAddHeat>& fields) {
    using A = AbActAddHeat;
    fields.Base<BasicAbAction>();
    fields.Add<&A::AddHeatVType, &A::EffectValue, &A::GetHeatEffectPre>();
}

bool AbActAddHeat::CheckSpecificExtraCond() {
    const BasicWeapon* weapon = MyPlayer ? MyPlayer->CurrentWeapon() : nullptr;
    // Any state but Normal refuses the action, so HeatFor is asked only about a weapon in that
    // state.
    return weapon && weapon->HeatState() == StateOfHeat::Normal;
}

void AbActAddHeat::ExecuteAction() {
    if (GetHeatEffectPre)
        SpawnEffectAttachtoAvaPos(*GetHeatEffectPre, *MyAvaOwner, Anchor::Center,
                                  TypeOfEffectRenderSort::CoverOwner)
            .FlipOnXAxis(MyPlayer->FacesLeft() ? 2 : 1);

    BasicWeapon& weapon = *MyPlayer->CurrentWeapon();
    weapon.IncreaseHeat(HeatFor(weapon));
}

// The amount to add, not the level to reach. With a maximum of 100 and an EffectValue of 0.25,
// ByRate adds 25 whatever the weapon already holds.
float AbActAddHeat::HeatFor(const BasicWeapon& weapon) const {
    switch (AddHeatVType) {
    case TypeOfAddHeatValue::GetFullHeat:
        return weapon.MaxHeat();
    case TypeOfAddHeatValue::ByRate:
        return weapon.MaxHeat() * EffectValue;
    case TypeOfAddHeatValue::ByFixedV:
        return EffectValue;
    case TypeOfAddHeatValue::GetOverHeat:
    case TypeOfAddHeatValue::GetSuperHeat:
        break;
    }
    // Both remaining types get one more than CurLostHeat returns, so they do the same here.
    return weapon.CurLostHeat() + 1;
}

void AbActDissHeat::Describe(engine::Fields<AbActDissHeat>& fields) {
    using A = AbActDissHeat;
    fields.Base<BasicAbAction>();
    fields.Add<&A::DissHeatVType, &A::ValueOfDissHeat, &A::WillTriggerRelPAb>();
}

bool AbActDissHeat::CheckSpecificExtraCond() {
    const BasicWeapon* weapon = MyPlayer ? MyPlayer->CurrentWeapon() : nullptr;
    return weapon && weapon->CurHeatValue() > 0 && weapon->HeatState() != StateOfHeat::Recovering;
}

void AbActDissHeat::ExecuteAction() {
    BasicWeapon& weapon = *MyPlayer->CurrentWeapon();
    weapon.DissHeatOnce(HeatToTakeFrom(weapon), WillTriggerRelPAb, false);
}

// The passive bonuses join only the fixed and the rate types. With a maximum of 100, a value of
// 0.2, a passive rate of 0.1 and an extra of 5, ByRate takes 5 + 100 * 0.3 = 35. Nothing here
// limits the result to the heat that is there.
float AbActDissHeat::HeatToTakeFrom(const BasicWeapon& weapon) const {
    const float extra = MyPlayer->ExPassiveDissHeatValue();
    switch (DissHeatVType) {
    case TypeOfDissHeatValue::ByFixedV:
        return extra + ValueOfDissHeat;
    case TypeOfDissHeatValue::ByRate:
        return extra + weapon.MaxHeat() * (ValueOfDissHeat + MyPlayer->ExPassiveDissHeatRate());
    case TypeOfDissHeatValue::ClearAllHeat:
        break;
    }
    return weapon.CurHeatValue();
}

void AbActPassHeatToW::Describe(engine::Fields<AbActPassHeatToW>& fields) {
    using A = AbActPassHeatToW;
    fields.Base<BasicAbAction>();
    fields.Add<&A::IfMakeWOH, &A::PassFixedValue, &A::PassCurHeat, &A::AssignedHeatValue,
               &A::WaitTargetWeaponOpen>();
}

// Null without a player, without a weapon in hand, or when the other slot is empty. The check
// relies on that to refuse.
BasicWeapon* AbActPassHeatToW::OtherWeapon() const {
    if (!MyPlayer || !MyPlayer->CurrentWeapon()) return nullptr;
    return MyPlayer->CurrentWeapon() == MyPlayer->Weapon01() ? MyPlayer->Weapon02()
                                                             : MyPlayer->Weapon01();
}

bool AbActPassHeatToW::CheckSpecificExtraCond() {
    return OtherWeapon() && OtherWeapon()->CanGetExtraHeatByOutside();
}

void AbActPassHeatToW::ExecuteAction() {
    BasicWeapon& other = *OtherWeapon();
    // HeatingOf runs now in both cases, so the way of heating and its amount are settled here even
    // if the weapon opens much later.
    if (WaitTargetWeaponOpen)
        other.EventOnWeaponOpen.Connect(HeatingOf(other));
    else
        HeatingOf(other)();
}

// The returned function holds the weapon by reference and the amount by value, and nothing of this
// action. It may be called only while the weapon exists. With no way set it is an empty function,
// so the caller can connect or call it without a test.
std::function<void()> AbActPassHeatToW::HeatingOf(BasicWeapon& weapon) const {
    if (IfMakeWOH) return [&weapon] { weapon.GetExtraHeatToOH(); };
    if (PassFixedValue)
        return [&weapon, heat = AssignedHeatValue] { weapon.GetExtraHeat(heat, false); };
    if (!PassCurHeat) return [] {};

    const float heat = MyPlayer->CurrentWeapon()->CurHeatValue();
    return [&weapon, heat] { weapon.GetExtraHeat(heat, true); };
}

void AbActPreventOHSelfDmg::ExecuteAction() { MyPlayer->AddNewElementToPreventOHDmg(*RelativePAb); }

// Passes the same RelativePAb as ExecuteAction did, which is how the player can tell whose element
// to remove.
void AbActPreventOHSelfDmg::Undo() {
    if (MyPlayer) MyPlayer->RemoveElementOfPreventOHDmg(*RelativePAb);
}

void AbActResetActiveCoolCD::Describe(engine::Fields<AbActResetActiveCoolCD>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActResetActiveCoolCD::ResetCalcType, &AbActResetActiveCoolCD::ResetValue>();
}

engine::Routine AbActResetActiveCoolCD::DelyExe() {
    co_await engine::NextFrame(); // the cooling that has fired it begins its cooldown afterwards
    // Asked for after the wait, since the player may have gone in that frame.
    Player* player = Player::Current();
    if (!player) co_return;

    const float cooldown = player->CurActDissHeatCD;
    // The value is the time passed, not the time left. For a cooldown of 8, PERCENT with 0.5 gives
    // 4, AS_REMAIN with 2 gives 6, and FIX_VALUE with 2 gives 2.
    player->ChangeCurActiveCoolPassedCD(
        ResetCalcType == RESET_CALC_TYPE::PERCENT     ? cooldown * ResetValue
        : ResetCalcType == RESET_CALC_TYPE::AS_REMAIN ? cooldown - ResetValue
                                                      : ResetValue);
}
