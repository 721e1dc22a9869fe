/*
 * Turns a touch into healing or currency. The repair package works out its amount from the
 * player's maximum points, heals, shows its effect and then despawns, while the currency heap
 * passes its stored type and number on and stays in the world.
 */
#include "world/interactive/pick_ups.h"

#include "actors/player/player.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/flow/currency/currency_manager.h"

// ---- RepairPackage

void RepairPackage::Describe(engine::Fields<RepairPackage>& fields) {
    using P = RepairPackage;
    fields.Base<InteractiveObj>();
    fields.Add<&P::PackageHealType, &P::TotalHealRate, &P::StructHealRate, &P::ShieldHealRate,
               &P::HealEffectPre, &P::EffectSprite>();
}

// Ignores the order it is given: the glow follows the package's own sprite, one step above it.
void RepairPackage::UpdateSpriteRenderSort(int) {
    if (EffectSprite) EffectSprite->SetOrder(m_baseSprite->Order() + 1);
}

// The share is of the maximum, not of the points lost: a rate of 0.25 with a maximum of 200 heals
// 50.
int RepairPackage::HealValueFor(const Player& player) const {
    const float share = PackageHealType == TypeOfDmgOrHeal::OnlyShield   ? ShieldHealRate
                        : PackageHealType == TypeOfDmgOrHeal::OnlyStruct ? StructHealRate
                                                                         : TotalHealRate;
    return engine::RoundToInt(share * float(player.MaxPointsOf(PackageHealType)));
}

void RepairPackage::ActualInteractFunc() {
    Player& player = *RelativePlayer();
    player.BeHealed({}, PackageHealType, HealValueFor(player));
    player.SpawnEffectAtSpecificPos(HealEffectPre.Get(), player.VEffectTrans_Center->Position(),
                                    Player::TypeOfEffectRenderSort::CoverOwner);
    engine::Despawn(Object());
}

// ---- CurrencyHeapLoot

void CurrencyHeapLoot::Describe(engine::Fields<CurrencyHeapLoot>& fields) {
    using H = CurrencyHeapLoot;
    fields.Base<InteractiveObj>();
    fields.Add<&H::CurrencyType, &H::CurrencyNum, &H::SynMetalSprite, &H::SecDataSprite>();
}

void CurrencyHeapLoot::InitCurrencyHeap(ZoDirovu::CurrencyType type, int num) {
    CurrencyType = type;
    CurrencyNum = num;
    // Other types leave both pictures as the template has them.
    if (type != ZoDirovu::CurrencyType::SecrectData) return;
    SynMetalSprite->SetActive(false);
    SecDataSprite->SetActive(true);
}

void CurrencyHeapLoot::ActualInteractFunc() {
    CurrencyManager::AddCurrency(CurrencyType, CurrencyNum);
}
