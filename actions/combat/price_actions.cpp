/*
 * Makes an owner pay in shield and structure, and changes weapon heat and the cooldown of cooling.
 * Each action first decides in its check whether it may run, and its execute method then relies on
 * what the check found, down to unguarded dereferences. For AbActHurtSelfAvatar the check also
 * leaves the damage behind in a field. Costs and percentages are taken from maxima, not from the
 * points that are left.
 */
#include "actions/combat/price_actions.h"

#include "actors/player/player.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/effects/effect_anim_obj.h"

static int ShareOf(float rate, int whole) { return engine::CeilToInt(rate * float(whole)); }

void AbActCostHealth::Describe(engine::Fields<AbActCostHealth>& fields) {
    using A = AbActCostHealth;
    fields.Base<BasicAbAction>();
    fields.Add<&A::CostHealthType, &A::StructRate, &A::ShieldRate, &A::TotalHPRate,
               &A::CostHPEffectPre>();
}

// Each type reads its own rate and ignores the other two. Because maxima are used, the cost stays
// the same however hurt the owner is.
int AbActCostHealth::Cost() const {
    const BasicAvatar& owner = *MyAvaOwner;
    switch (CostHealthType) {
    case TypeOfDmgOrHeal::OnlyShield:
        return ShareOf(ShieldRate, owner.MaxShieldValue);
    case TypeOfDmgOrHeal::OnlyStruct:
        return ShareOf(StructRate, owner.MaxStructValue);
    case TypeOfDmgOrHeal::Normal:
        break;
    }
    return ShareOf(TotalHPRate, owner.MaxStructValue + owner.MaxShieldValue);
}

bool AbActCostHealth::CheckSpecificExtraCond() {
    if (!MyAvaOwner) return false;
    // Losing shield alone cannot end the owner, so this passes even when the shield is smaller
    // than the cost.
    if (CostHealthType == TypeOfDmgOrHeal::OnlyShield) return true;

    // The shield helps to pay only for the Normal type. The comparison is strict, so that a point
    // remains: with 10 structure and 5 shield, a cost of 14 passes and a cost of 15 is refused.
    const int shield = CostHealthType == TypeOfDmgOrHeal::Normal ? MyAvaOwner->ShieldValue() : 0;
    return MyAvaOwner->StructValue() + shield > Cost();
}

void AbActCostHealth::ExecuteAction() {
    BasicAvatar& owner = *MyAvaOwner;
    // The owner is handed in as the source of its own hit, and the cost is worked out afresh from
    // the current maxima.
    owner.GetHittedJudgement(owner, {CostHealthType, Cost(), owner.Position(), false});
    if (CostHPEffectPre)
        SpawnEffectAttachtoAvaPos(*CostHPEffectPre, owner, Anchor::Center,
                                  TypeOfEffectRenderSort::CoverOwner);
}

void AbActHurtSelfAvatar::Describe(engine::Fields<AbActHurtSelfAvatar>& fields) {
    using A = AbActHurtSelfAvatar;
    fields.Base<BasicAbAction>();
    fields.Add<&A::DmgType, &A::DmgValue, &A::m_UsePercentDmg, &A::m_DmgPercent,
               &A::m_Left1HpIfCanCauseDeath>();
}

// Has a lasting result besides its answer: m_ActuDmgValue, which ExecuteAction deals unchanged. It
// therefore has to run before each execution, and after any change to the owner's points that
// should count.
bool AbActHurtSelfAvatar::CheckSpecificExtraCond() {
    if (!MyAvaOwner) return false;
    const BasicAvatar& owner = *MyAvaOwner;
    // Reads the field at each call, so the same question can be put again after the damage has
    // been lowered.
    const auto wouldKill = [&] { return owner.CheckIfCauseDeathByAHurt(DmgType, m_ActuDmgValue); };

    // A percentage is a share of both current maxima together: 0.25 with 20 shield and 60
    // structure gives 20.
    m_ActuDmgValue = m_UsePercentDmg
                         ? ShareOf(m_DmgPercent, owner.CurMaxShieldV + owner.CurMaxStructV)
                         : DmgValue;
    if (!wouldKill()) return true;
    // Only a fixed value without the flag is refused. The rest goes on to be reduced.
    if (!m_UsePercentDmg && !m_Left1HpIfCanCauseDeath) return false;

    // All but one point is still too much when it passes the shield, or is made worse on its way.
    m_ActuDmgValue = owner.ShieldValue() + owner.StructValue() - 1;
    while (m_ActuDmgValue > 0 && wouldKill()) m_ActuDmgValue--;
    // For a hurt that passes the shield, 30 shield and 10 structure start the search at 39, and it
    // ends at 9. The search stops at 0 at the latest, and the action still runs then, with no
    // damage.
    return true;
}

void AbActHurtSelfAvatar::ExecuteAction() {
    MyAvaOwner->Hurt(*MyAvaOwner, {DmgType, m_ActuDmgValue, MyAvaOwner->Position()});
}

// ---- Heat

void AbActAddHeat::Describe(engine::Fields<AbActAddHeat>& fields) {
    using A = AbActAddHeat;
    fields.Base<BasicAbAction>();
    fields.Add<&A::AddHeatVType, &A::EffectValue, &A::GetHeatEffectPre>();
}

bool AbActAddHeat::CheckSpecificExtraCond() {
    const BasicWeapon* weapon = MyPlayer ? MyPlayer->CurrentWeapon() : nullptr;
    // Allows heating in the Normal state alone. This also covers the weapon pointer that
    // ExecuteAction uses without a test.
    return weapon && weapon->HeatState() == StateOfHeat::Normal;
}

void AbActAddHeat::ExecuteAction() {
    if (GetHeatEffectPre)
        SpawnEffectAttachtoAvaPos(*GetHeatEffectPre, *MyAvaOwner, Anchor::Center,
                                  TypeOfEffectRenderSort::CoverOwner)
            .FlipOnXAxis(MyPlayer->CharaToward == CharacterToward::Left ? 2 : 1);

    BasicWeapon& weapon = *MyPlayer->CurrentWeapon();
    weapon.IncreaseHeat(HeatFor(weapon));
}

// Returns an increase. GetFullHeat therefore adds a whole maximum on top of the present heat, and
// ByFixedV passes EffectValue on as it is.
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
    // One above CurLostHeat, for either of the two types that leave the switch.
    return weapon.CurLostHeat() + 1;
}

void AbActDissHeat::Describe(engine::Fields<AbActDissHeat>& fields) {
    using A = AbActDissHeat;
    fields.Base<BasicAbAction>();
    fields.Add<&A::DissHeatVType, &A::ValueOfDissHeat, &A::WillTriggerRelPAb>();
}

bool AbActDissHeat::CheckSpecificExtraCond() {
    const BasicWeapon* weapon = MyPlayer ? MyPlayer->CurrentWeapon() : nullptr;
    // A weapon without heat has nothing to lose, so the action is refused before it can trigger
    // anything.
    return weapon && weapon->CurHeatValue() > 0 && weapon->HeatState() != StateOfHeat::Recovering;
}

void AbActDissHeat::ExecuteAction() {
    BasicWeapon& weapon = *MyPlayer->CurrentWeapon();
    weapon.DissHeatOnce(HeatToTakeFrom(weapon), WillTriggerRelPAb, false);
}

float AbActDissHeat::HeatToTakeFrom(const BasicWeapon& weapon) const {
    // Added on top for ByFixedV and ByRate. ClearAllHeat leaves it out, since it already takes the
    // current heat in full.
    const float extra = MyPlayer->ExPassiveDissHeatValue();
    switch (DissHeatVType) {
    case TypeOfDissHeatValue::ByFixedV:
        return extra + ValueOfDissHeat;
    case TypeOfDissHeatValue::ByRate:
        // The two rates are summed before the maximum is applied: 0.3 and 0.2 of a maximum of 80
        // take 40, plus the extra.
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

BasicWeapon* AbActPassHeatToW::OtherWeapon() const {
    if (!MyPlayer || !MyPlayer->CurrentWeapon()) return nullptr;
    // If the weapon in hand is not the first one, the first one is the answer. It may be null when
    // only one weapon is carried.
    return MyPlayer->CurrentWeapon() == MyPlayer->Weapon01() ? MyPlayer->Weapon02()
                                                             : MyPlayer->Weapon01();
}

bool AbActPassHeatToW::CheckSpecificExtraCond() {
    return OtherWeapon() && OtherWeapon()->CanGetExtraHeatByOutside();
}

void AbActPassHeatToW::ExecuteAction() {
    BasicWeapon& other = *OtherWeapon();
    // Waiting connects a listener to the other weapon's own event, otherwise the heating happens
    // within this call.
    if (WaitTargetWeaponOpen)
        other.EventOnWeaponOpen.Connect(HeatingOf(other));
    else
        HeatingOf(other)();
}

// The order of the tests is the priority: IfMakeWOH beats PassFixedValue, which beats PassCurHeat.
// As IfMakeWOH is true by default, it has to be switched off for the others to count.
std::function<void()> AbActPassHeatToW::HeatingOf(BasicWeapon& weapon) const {
    if (IfMakeWOH) return [&weapon] { weapon.GetExtraHeatToOH(); };
    if (PassFixedValue)
        return [&weapon, heat = AssignedHeatValue] { weapon.GetExtraHeat(heat, false); };
    if (!PassCurHeat) return [] {};

    // Read now, not inside the function, because the weapon in hand may be another one or have
    // cooled by the time it is called.
    const float heat = MyPlayer->CurrentWeapon()->CurHeatValue();
    return [&weapon, heat] { weapon.GetExtraHeat(heat, true); };
}

void AbActPreventOHSelfDmg::ExecuteAction() { MyPlayer->AddNewElementToPreventOHDmg(*RelativePAb); }

void AbActPreventOHSelfDmg::Undo() {
    if (MyPlayer) MyPlayer->RemoveElementOfPreventOHDmg(*RelativePAb);
}

void AbActResetActiveCoolCD::Describe(engine::Fields<AbActResetActiveCoolCD>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActResetActiveCoolCD::ResetCalcType, &AbActResetActiveCoolCD::ResetValue>();
}

engine::Routine AbActResetActiveCoolCD::DelyExe() {
    co_await engine::NextFrame(); // the cooling that has fired it begins its cooldown afterwards
    Player* player = Player::Current();
    // The routine outlasts the frame that started it, so there may be no player left to change.
    if (!player) co_return;

    const float cooldown = player->CurActDissHeatCD;
    // Each type is converted into time already passed. With a cooldown of 10 and a value of 3,
    // AS_REMAIN sets 7, which leaves 3 to wait.
    player->ChangeCurActiveCoolPassedCD(
        ResetCalcType == RESET_CALC_TYPE::PERCENT     ? cooldown * ResetValue
        : ResetCalcType == RESET_CALC_TYPE::AS_REMAIN ? cooldown - ResetValue
                                                      : ResetValue);
}
