#include "actions/player/resource_actions.h"

#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/currency/currency_manager.h"

// ---- Electricity

void AbActChangeElecV::Describe(engine::Fields<AbActChangeElecV>& fields) {
    using A = AbActChangeElecV;
    fields.Base<BasicAbAction>();
    fields.Add<&A::ChangeType, &A::DeltaElecType, &A::DeltaElecV, &A::IfNeedEnoughElec,
               &A::ElecRecRateLowerLimByOutside, &A::ElecRecRateUpperLimByOutside,
               &A::PlayerEffectProperty, &A::PlayerPropertyEffectType, &A::PropertyEffectParam,
               &A::ChangeElecEffectPre>();
}

bool AbActChangeElecV::CheckSpecificExtraCond() {
    if (!MyPlayer || !TriggerTellsTheAmount()) return false;
    const float stored = MyPlayer->ElectricityValue(), most = MyPlayer->CurElecMaxLim;
    if (ChangeType == TypeOfChange::Recover) return stored < most;
    return IfNeedEnoughElec ? stored >= most * DeltaElecV : stored > 0;
}

bool AbActChangeElecV::TriggerTellsTheAmount() const {
    using enum TypeOfTriggerAction;
    if (!RelativePAb) return true;
    const TypeOfTriggerAction trigger = RelativePAb->TriggerActionType;
    if (DeltaElecType == TypeOfDeltaV::ByHeatOfExchangeWeapon)
        return trigger == OnPlayerStoreWeapon || trigger == OnPlayerOpenWeapon;
    return DeltaElecType != TypeOfDeltaV::BySkillElecCostValue ||
           trigger == OnPlayerReleaseActSkill;
}

void AbActChangeElecV::ExecuteAction() {
    const float amount = BaseAmount() + Bonus();
    if (ChangeElecEffectPre)
        SpawnEffectAttachtoAvaPos(*ChangeElecEffectPre, *MyPlayer, Anchor::Center,
                                  TypeOfEffectRenderSort::CoverOwner);
    if (ChangeType == TypeOfChange::Cost)
        MyPlayer->CostElectricity(amount);
    else
        MyPlayer->RecoverElecOnce(amount);
}

float AbActChangeElecV::BaseAmount() const {
    switch (DeltaElecType) {
    case TypeOfDeltaV::ByRate:
        return MyPlayer->CurElecMaxLim * DeltaElecV;
    case TypeOfDeltaV::ByFixedValue:
        return DeltaElecV;
    case TypeOfDeltaV::BySkillElecCostValue:
        return Event().SkillElecCost;
    case TypeOfDeltaV::ByHeatOfExchangeWeapon:
        return MyPlayer->CurElecMaxLim * WithinLimits(Event().HeatRateWhenExchange,
                                                      ElecRecRateLowerLimByOutside,
                                                      ElecRecRateUpperLimByOutside);
    }
    return 0;
}

float AbActChangeElecV::Bonus() const {
    if (PlayerEffectProperty == PLAYER_EFFECT_PROPERTY::ABILITY_STRENGTH)
        engine::LogError("需要根据实际情况下进行重新调整，目前仅用作占位");
    if (PlayerEffectProperty != PLAYER_EFFECT_PROPERTY::ABILITY_LEVEL) return 0;
    const float bonus = PropertyEffectParam * float(int(MyPlayer->CurAAbLevel()));
    const bool isShare = PlayerPropertyEffectType == PLAYER_PROPERTY_EFFECT_TYPE::RATE;
    return isShare ? bonus * MyPlayer->CurElecMaxLim : bonus;
}

// ---- Money

void AbActCurrencyChange::Describe(engine::Fields<AbActCurrencyChange>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActCurrencyChange::m_currencyType, &AbActCurrencyChange::m_currencyNum>();
}

void AbActCurrencyChange::ExecuteAction() {
    CurrencyManager::AddCurrency(m_currencyType, m_currencyNum);
}

// ---- Healing

template <class T> static T ForHealOf(TypeOfDmgOrHeal type, T both, T shield, T structure) {
    return type == TypeOfDmgOrHeal::Normal       ? both
           : type == TypeOfDmgOrHeal::OnlyShield ? shield
                                                 : structure;
}

static int ShareOfMaximum(const BasicAvatar& owner, TypeOfDmgOrHeal type, float share) {
    const int shield = owner.MaxShieldValue, structure = owner.MaxStructValue;
    return engine::CeilToInt(share * float(ForHealOf(type, shield + structure, shield, structure)));
}

void AbActGetHealed::Describe(engine::Fields<AbActGetHealed>& fields) {
    using A = AbActGetHealed;
    fields.Base<BasicAbAction>();
    fields.Add<&A::HealType, &A::HealVAssignType, &A::StructHealRate, &A::ShieldHealRate,
               &A::TotalHPHealRate, &A::ConvertToHealRate, &A::IfLimitHealValue,
               &A::HealVLimitHPRate, &A::m_isStopWhenFull, &A::HealEffectPre>();
}

bool AbActGetHealed::CheckSpecificExtraCond() {
    if (!MyAvaOwner) return false;
    if (HealVAssignType == AssignTypeOfHealV::ByOwnerCausedDmg &&
        !(RelativePAb && RelativePAb->TriggerActionType == TypeOfTriggerAction::OnOwnerDmgAva))
        return false;
    const bool lacksShield = MyAvaOwner->ShieldValue() < MyAvaOwner->MaxShieldValue;
    const bool lacksStructure = MyAvaOwner->StructValue() < MyAvaOwner->MaxStructValue;
    return !m_isStopWhenFull ||
           ForHealOf(HealType, lacksShield || lacksStructure, lacksShield, lacksStructure);
}

int AbActGetHealed::Amount() const {
    const float given = ForHealOf(HealType, TotalHPHealRate, ShieldHealRate, StructHealRate);
    switch (HealVAssignType) {
    case AssignTypeOfHealV::ByAssignedV:
        return ShareOfMaximum(*MyAvaOwner, HealType, given);
    case AssignTypeOfHealV::ByOwnerCausedDmg:
        return engine::CeilToInt(ConvertToHealRate * float(Event().OwnerCausedDmg));
    case AssignTypeOfHealV::ByFixValue:
        return engine::TruncateToInt(given);
    }
    return 0;
}

void AbActGetHealed::ExecuteAction() {
    BasicAvatar& owner = *MyAvaOwner;
    const int least = engine::TruncateToInt(HealVLimitHPRate *
                                            float(owner.MaxShieldValue + owner.MaxStructValue));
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
    if (!IsTriggerByAnim) HealFun();
}

void AbActEnemyGetHeal::HealFun() {
    if (!MyAvaOwner) return;
    BasicAvatar& owner = *MyAvaOwner;
    const float share = ForHealOf(HealType, TotalHealRate, ShieldHealRate, StructHealRate);
    owner.BeHealed(owner, HealType, ShareOfMaximum(owner, HealType, share));
    if (!IsTriggerByAnim) OnEndFun();
    PlaySound(HealSFXPre, owner.Position());
}

void AbActEnemyGetHeal::OnEndFun() {
    if (RelativeEnemyAb) RelativeEnemyAb->EndAbility();
}
