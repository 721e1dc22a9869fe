/*
 * Changes the player's electricity or money when an ability triggers. For electricity, the check
 * first asks whether the trigger carries the needed number and whether the store has room or
 * charge. ExecuteAction then adds a base amount and a level bonus and hands the sum to the player
 * as a gain or a cost. Money goes straight to CurrencyManager and needs no player.
 */
#include "actions/player/resource_actions.h"

#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "engine/base/log.h"
#include "engine/fields.h"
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
    // A full store refuses the gain, so neither the effect nor the recovery is spent on it.
    if (ChangeType == TypeOfChange::Recover) return stored < most;
    return IfNeedEnoughElec ? stored >= most * DeltaElecV : stored > 0;
}

// Two kinds of amount are read from the event, and only certain triggers are accepted for them.
// The kinds that use DeltaElecV pass with any trigger, and without a passive ability there is no
// trigger to compare.
bool AbActChangeElecV::TriggerTellsTheAmount() const {
    using enum TypeOfTriggerAction;
    if (!RelativePAb) return true;
    if (DeltaElecType == TypeOfDeltaV::ByHeatOfExchangeWeapon)
        return IsTriggeredBy({OnPlayerStoreWeapon, OnPlayerOpenWeapon});
    return DeltaElecType != TypeOfDeltaV::BySkillElecCostValue ||
           IsTriggeredBy({OnPlayerReleaseActSkill});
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
        // The weapon's heat is held between the two limits before it is used as a share. With a
        // maximum of 100 and the default limits, a heat of 0.8 counts as 0.5 and gives 50, and a
        // heat of 0.01 counts as 0.05 and gives 5.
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
    // The level counts by its number in the enum. At number 2 with a parameter of 0.1 the bonus is
    // 0.2, taken as it is, or as a share of a maximum of 100, which makes 20.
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
