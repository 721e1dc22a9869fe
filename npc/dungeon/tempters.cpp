/*
 * Carries out three bargains in which the player pays with a debuff instead of money. Dialogue
 * graphs put questions to the handlers set by Answer and trigger the deals through those set by
 * On. The weapon seller holds a reserved weapon between question and deal, and gives it back if it
 * despawns unsold. The curse box and the statue each keep a flag that marks the deal as done.
 */
#include "npc/dungeon/tempters.h"

#include "abilities/passive_ability.h"
#include "actors/player/ability_component.h"
#include "data/tables/equipment_data.h"
#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/tween/tween.h"
#include "equipment/basic_armor.h"
#include "game/flow/loot/loot_manager.h"
#include "npc/dungeon/deal_steps.h"
#include "ui/framework/toast.h"
#include "ui/manager/ui_manager.h"
#include "ui/screens/acquired_ability_windows.h"

// ---- NPCWeaponSeller

void NPCWeaponSeller::Describe(engine::Fields<NPCWeaponSeller>& fields) {
    using N = NPCWeaponSeller;
    fields.Base<BasicNPC>();
    fields.Add<&N::m_DebuffAbility, &N::m_Banner, &N::m_Boxs, &N::m_DmgPercent,
               &N::m_ableInteractive>();
}

void NPCWeaponSeller::Listen() {
    Answer("NPCWeaponSellerCheckIfWeaponExist", [this] { return ReserveWeapon(); });
    On("NPCWeaponSellerGetWeapon", [this] { HandOver(); });
}

bool NPCWeaponSeller::ReserveWeapon() {
    // A reservation is kept, so asking again doesn't take a second weapon out of the loot. If the
    // request brought nothing, the next question tries again; after a sale m_ableInteractive stops
    // further requests.
    if (m_ableInteractive && !m_weaponID)
        m_weaponID = LootManager::LootMngIns().RequestGearLoot(ZoDirovu::EquipmentType::Weapon);
    engine::LogInfo("if exist ? {}", m_weaponID.has_value());
    return m_weaponID.has_value();
}

void NPCWeaponSeller::HandOver() {
    // Nothing is given or taken without a reservation, which also covers an event raised twice.
    if (!m_weaponID) return;

    // Emptying m_weaponID passes the weapon on to the player; otherwise OnDespawned would return
    // it to the loot as unsold.
    const uint32_t id = std::exchange(m_weaponID, {})->GearId;
    Kelvane::ToastFactory::Create(UIManager::Instance()->popupUITable()["获得武器"] +
                                  ZoDirovu::Data::EquipmentData::GetName(id));
    MyPlayer->PickEquipment(id);
    m_DebuffAbility->InstallOn(*MyPlayer);
    // Fee is worked out after the pick and the debuff, so it measures the player as these have
    // left him.
    MyPlayer->Hurt(*MyPlayer, {TypeOfDmgOrHeal::OnlyStruct, Fee(), MyPlayer->Position(), false});

    for (const auto& animator : {MyAnimator, m_Banner})
        if (animator) animator->SetTrigger("GotWeapon");
    for (const auto& box : m_Boxs) box->SetTrigger("GotWeapon");
    m_ableInteractive = false;
    Retire();
}

// A mecha that takes more damage than others needs more than one point of mercy.
int NPCWeaponSeller::Fee() const {
    const BasicArmor& armor = *MyPlayer->ArmorMode();
    // Rounded up: 0.25 of a maximum shield of 50 and structure of 75 is 31.25, so the fee is 32.
    int fee =
        engine::CeilToInt(m_DmgPercent * float(armor.CurMaxShieldV() + armor.CurMaxStructV()));
    // The first pass brings the fee below the current structure, later ones lower it point by
    // point until the hurt no longer kills. With a fee of 32 and 20 structure left it becomes 19,
    // then 18 if 19 would still be deadly.
    while (fee > 0 && MyPlayer->CheckIfCauseDeathByAHurt(TypeOfDmgOrHeal::OnlyStruct, fee))
        fee = std::min(fee, MyPlayer->StructValue()) - 1;
    return fee;
}

void NPCWeaponSeller::OnDespawned() {
    BasicNPC::OnDespawned();
    // An unsold weapon goes back so that it can drop elsewhere. Find is asked first, because the
    // NPC may despawn when there is no loot manager.
    if (const auto unsold = std::exchange(m_weaponID, {}); unsold && LootManager::Find())
        LootManager::LootMngIns().ReturnGearLoot(unsold->GearId);
}

// ---- NPCCurseBox

void NPCCurseBox::Describe(engine::Fields<NPCCurseBox>& fields) {
    using N = NPCCurseBox;
    fields.Base<BasicNPC>();
    fields.Add<&N::m_GainType, &N::m_GainNum, &N::m_CurseRate, &N::m_EffectPAb, &N::m_LightEffect,
               &N::m_DelyCloseLightEffect, &N::m_GainThisTime>();
}

void NPCCurseBox::Listen() {
    On("NPCCurseBoxGainCurrency", [this] { Open(); });
}

void NPCCurseBox::Open() {
    // The flag is set in the same step as it is tested, so a second event brings neither money nor
    // curse.
    if (std::exchange(m_GainThisTime, true)) return;

    // The draw decides about the curse only; the money comes either way.
    if (engine::Draws().Chance(m_CurseRate)) m_EffectPAb->InstallOn(*MyPlayer);
    deal::GainAndShow(m_GainType, m_GainNum);
    engine::Tween(this).Wait(m_DelyCloseLightEffect).Then([this] {
        m_LightEffect->SetActive(false);
    });
    MyAnimator->SetTrigger("GotTreasure");
    Retire();
}

// ---- NPCEvilStatue

void NPCEvilStatue::Describe(engine::Fields<NPCEvilStatue>& fields) {
    fields.Base<BasicNPC>();
    fields.Add<&NPCEvilStatue::m_RandomDebuffs, &NPCEvilStatue::m_CompleteThisTime>();
}

void NPCEvilStatue::Listen() {
    // Also true when nothing can be bestowed, so the graph gets the same answer as from a statue
    // that has already given.
    Answer("NPCEvilStatueCheckCompleteThisTime",
           [this] { return m_CompleteThisTime || !CanBestow(); });
    On("NPCEvilStatueGetAbility", [this] { Bestow(); });
}

// Or else there would be nothing but debuffs.
bool NPCEvilStatue::CanBestow() const {
    // Both are needed: a free slot to put the ability in, and an ability not yet used to fill it.
    const auto& found = MyPlayer->AbilityComponent().Installer(ZoDirovu::AbilityObtainWay::Acquire);
    return found.RemainingSlotNum() > 0 && !found.UnusedIds().empty();
}

void NPCEvilStatue::Bestow() {
    // The upper end is excluded, so the index fits the list, which must not be empty. With three
    // debuffs and 1 drawn, the second is installed here and again in the loop: four installations
    // in all.
    const int picked = engine::Draws().IntBelow(0, int(m_RandomDebuffs.size()));
    m_RandomDebuffs.at(size_t(picked))->InstallOn(*MyPlayer);
    for (const auto& debuff : m_RandomDebuffs) debuff->InstallOn(*MyPlayer);
    Kelvane::Window::Get<AcquiredAbilityChoiceWindow>().SpecialEnter(1);
    // Bestow doesn't test this flag itself, so the graph must ask for it before raising the event.
    m_CompleteThisTime = true;
}
