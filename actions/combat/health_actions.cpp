/*
 * Takes points from an actor or gives them back, with the actor itself as the source. Each action
 * picks the rate for its type of points, turns it into a whole number and passes it to the actor's
 * hit, hurt or heal method. The conditions matter as much as the execution: they keep a cost from
 * taking the last point, lower a deadly hurt until it can be survived, and hold back healing that
 * isn't needed. AbActHurtSelfAvatar even carries its number from the check to the execution.
 */
#include "actions/combat/health_actions.h"

#include "actors/avatar/basic_avatar.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"

// Actions are authored with a number for each type.
template <class T> static T ForType(TypeOfDmgOrHeal type, T both, T shield, T structure) {
    // A type other than Normal and OnlyShield gets the structure's number.
    return type == TypeOfDmgOrHeal::Normal       ? both
           : type == TypeOfDmgOrHeal::OnlyShield ? shield
                                                 : structure;
}

// Rounds up, so a positive share of a positive whole is at least 1: a quarter of 201 is 50.25 and
// counts as 51.
static int ShareOf(float share, int whole) { return engine::CeilToInt(share * float(whole)); }

bool LacksPoints(const BasicAvatar& avatar, TypeOfDmgOrHeal type) {
    const bool lacksShield = avatar.ShieldValue() < avatar.MaxShieldValue;
    const bool lacksStructure = avatar.StructValue() < avatar.MaxStructValue;
    // For the Normal type, one of the two being short is enough.
    return ForType(type, lacksShield || lacksStructure, lacksShield, lacksStructure);
}

// ---- Taking

void AbActCostHealth::Describe(engine::Fields<AbActCostHealth>& fields) {
    using A = AbActCostHealth;
    fields.Base<BasicAbAction>();
    fields.Add<&A::CostHealthType, &A::StructRate, &A::ShieldRate, &A::TotalHPRate,
               &A::CostHPEffectPre>();
}

int AbActCostHealth::Cost() const {
    return ShareOf(ForType(CostHealthType, TotalHPRate, ShieldRate, StructRate),
                   MyAvaOwner->MaxPointsOf(CostHealthType));
}

bool AbActCostHealth::CheckSpecificExtraCond() {
    if (!MyAvaOwner) return false;
    // Losing shield alone takes no structure, so such a cost is accepted even when the shield
    // can't cover it.
    if (CostHealthType == TypeOfDmgOrHeal::OnlyShield) return true;

    const int shield = CostHealthType == TypeOfDmgOrHeal::Normal ? MyAvaOwner->ShieldValue() : 0;
    // Strictly more, so that a point is left: a cost of 50 is refused at 50 and accepted at 51.
    // The shield counts only for the Normal type, the one that may draw on it.
    return MyAvaOwner->StructValue() + shield > Cost();
}

void AbActCostHealth::ExecuteAction() {
    BasicAvatar& owner = *MyAvaOwner;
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

bool AbActHurtSelfAvatar::CheckSpecificExtraCond() {
    if (!MyAvaOwner) return false;
    const BasicAvatar& owner = *MyAvaOwner;
    // Reads m_ActuDmgValue at each call, so the loop below tests every lowered value afresh.
    const auto wouldKill = [&] { return owner.CheckIfCauseDeathByAHurt(DmgType, m_ActuDmgValue); };

    m_ActuDmgValue = m_UsePercentDmg
                         ? ShareOf(m_DmgPercent, owner.CurMaxShieldV + owner.CurMaxStructV)
                         : DmgValue;
    if (!wouldKill()) return true;
    // A fixed hurt that would kill is refused unless it may leave one point; a percentage is
    // always lowered instead. With 30 shield and 40 structure, an OnlyStruct hurt is tried from 69
    // downwards and stops at 39. The search ends at 0 at the latest.
    if (!m_UsePercentDmg && !m_Left1HpIfCanCauseDeath) return false;

    // All but one point is still too much when it passes the shield, or is made worse on its way.
    m_ActuDmgValue = owner.ShieldValue() + owner.StructValue() - 1;
    while (m_ActuDmgValue > 0 && wouldKill()) m_ActuDmgValue--;
    return true;
}

void AbActHurtSelfAvatar::ExecuteAction() {
    // Uses the number that the condition check has just stored, so it must not run without that
    // check.
    MyAvaOwner->Hurt(*MyAvaOwner, {DmgType, m_ActuDmgValue, MyAvaOwner->Position()});
}

// ---- Healing

void AbActGetHealed::Describe(engine::Fields<AbActGetHealed>& fields) {
    using A = AbActGetHealed;
    fields.Base<BasicAbAction>();
    fields.Add<&A::HealType, &A::HealVAssignType, &A::StructHealRate, &A::ShieldHealRate,
               &A::TotalHPHealRate, &A::ConvertToHealRate, &A::IfLimitHealValue,
               &A::HealVLimitHPRate, &A::m_isStopWhenFull, &A::HealEffectPre>();
}

bool AbActGetHealed::CheckSpecificExtraCond() {
    if (!MyAvaOwner) return false;
    // Amount reads the damage from the event, so this kind of healing accepts only the trigger for
    // damage dealt by the owner.
    if (HealVAssignType == AssignTypeOfHealV::ByOwnerCausedDmg &&
        !IsTriggeredBy({TypeOfTriggerAction::OnOwnerDmgAva}))
        return false;
    return !m_isStopWhenFull || LacksPoints(*MyAvaOwner, HealType);
}

int AbActGetHealed::Amount() const {
    const float given = ForType(HealType, TotalHPHealRate, ShieldHealRate, StructHealRate);
    switch (HealVAssignType) {
    case AssignTypeOfHealV::ByAssignedV:
        return ShareOf(given, MyAvaOwner->MaxPointsOf(HealType));
    case AssignTypeOfHealV::ByOwnerCausedDmg:
        return engine::CeilToInt(ConvertToHealRate * float(Event().OwnerCausedDmg));
    case AssignTypeOfHealV::ByFixValue:
        // Here the rate fields hold points and not shares, and a fraction is dropped: 12.7 heals
        // 12.
        return engine::TruncateToInt(given);
    }
    return 0;
}

void AbActGetHealed::ExecuteAction() {
    BasicAvatar& owner = *MyAvaOwner;
    // The minimum is a share of shield and structure together, whatever type is healed: 0.1 of 200
    // is 20, which lifts a shield heal of 15 to 20.
    const int least =
        engine::TruncateToInt(HealVLimitHPRate * float(owner.MaxPointsOf(TypeOfDmgOrHeal::Normal)));
    owner.BeHealed(owner, HealType, IfLimitHealValue ? std::max(Amount(), least) : Amount());
    if (HealEffectPre)
        SpawnEffectAttachtoAvaPos(*HealEffectPre, owner, Anchor::Center,
                                  TypeOfEffectRenderSort::CoverOwner);
}

void AbActEnemyGetHeal::Describe(engine::Fields<AbActEnemyGetHeal>& fields) {
    using A = AbActEnemyGetHeal;
    fields.Base<BasicAbAction>();
    fields.Add<&A::HealType, &A::StructHealRate, &A::ShieldHealRate, &A::TotalHealRate,
               &A::IsTriggerByAnim, &A::HealSFXPre>();
}

void AbActEnemyGetHeal::ExecuteAction() {
    // With IsTriggerByAnim set, executing heals nobody; that is left to a direct call of HealFun.
    if (!IsTriggerByAnim) HealFun();
}

void AbActEnemyGetHeal::HealFun() {
    if (!MyAvaOwner) return;
    BasicAvatar& owner = *MyAvaOwner;
    const float share = ForType(HealType, TotalHealRate, ShieldHealRate, StructHealRate);
    owner.BeHealed(owner, HealType, ShareOf(share, owner.MaxPointsOf(HealType)));
    // A heal on execution also ends the enemy's ability. With IsTriggerByAnim set, the ability
    // goes on until OnEndFun is called separately.
    if (!IsTriggerByAnim) OnEndFun();
    PlaySound(HealSFXPre, owner.Position());
}

void AbActEnemyGetHeal::OnEndFun() {
    if (RelativeEnemyAb) RelativeEnemyAb->EndAbility();
}
