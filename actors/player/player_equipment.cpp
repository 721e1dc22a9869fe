/*
 * Five slots hold the mecha's parts, and each change of a slot goes through Vacate and Replace,
 * which keep the slot, the part and the weapon in hand in step. The public ways in, for weapons,
 * body parts and removal, first sort out which slots are meant and finish with AfterInstall once
 * the slots are filled. Parts are named by id, and an empty slot has no id. The inventory is a
 * separate set of ids, so taking a part off does not remove it from there.
 */
#include "actors/player/player.h"

#include "data/tables/equipment_data.h"
#include "data/tables/mecha_data.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_core.h"
#include "equipment/basic_engine.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"

// What the mecha is made of, and what it owns.

using ZoDirovu::Data::EquipmentData;
using Slot = EquipmentInstallSlot;

// In the order of the slots' numbers, which is also the order that GetInstalledEqupment counts on.
static constexpr Slot k_slots[] = {Slot::Weapon01, Slot::Weapon02, Slot::Armor, Slot::Engine,
                                   Slot::Core};

// Looked up at each call, so it follows a change of CurrentMechaId. That id must have a record in
// the table.
static const ZoDirovu::Data::MechaFixedDataRecord& PresentMecha() {
    const auto& mechas = ZoDirovu::Data::MechaData::Instance();
    return *mechas.Fixed().At(mechas.CurrentMechaId);
}

// An empty slot gives an empty id, which equals no real one, so callers can compare without asking
// for null first.
static Player::OptionalId IdOf(const Equipment* part) {
    return part ? Player::OptionalId(part->EquipmentID()) : std::nullopt;
}

// ---- The slots

Equipment* Player::GetInstalledEqupment(Slot slot) const {
    Equipment* const parts[] = {Weapon01(), Weapon02(), ArmorMode(), EngineMode(), CoreMode()};
    // The slot's number is the index into the array, so the array must keep the order of the enum.
    // The cast to size_t turns a negative number into a huge one, and this one test catches both
    // ends. An empty slot is no error and gives null.
    if (size_t(slot) >= std::size(parts))
        throw std::invalid_argument(fmt::format("there is no slot {}", int(slot)));
    return parts[int(slot)];
}

// Only sets the slot and neither installs nor uninstalls. The casts are not checked at run time,
// so the caller must bring a part of the slot's own kind, or null to empty it.
void Player::PutInto(Slot slot, Equipment* part) {
    switch (slot) {
    case Slot::Weapon01:
        return ListenableWeapon01.SetValue(static_cast<BasicWeapon*>(part));
    case Slot::Weapon02:
        return ListenableWeapon02.SetValue(static_cast<BasicWeapon*>(part));
    case Slot::Armor:
        return ListenableArmorMode.SetValue(static_cast<BasicArmor*>(part));
    case Slot::Engine:
        return ListenableEngineMode.SetValue(static_cast<BasicEngine*>(part));
    case Slot::Core:
        m_coreMode = static_cast<BasicCore*>(part);
    }
}

Slot Player::ConvertEquipmentTypeToInstallSlot(ZoDirovu::EquipmentType type, int weaponSlot) {
    using enum ZoDirovu::EquipmentType;
    // The cast needs these three types to have the same numbers in both enums. Weapon slots are
    // counted from 1 outside and from 0 in the enum, so weapon slot 2 becomes Slot(1), which is
    // Weapon02.
    if (type == Armor || type == Engine || type == Core) return Slot(type);
    if (type == Weapon && (weaponSlot == 1 || weaponSlot == 2)) return Slot(weaponSlot - 1);
    throw std::invalid_argument(
        fmt::format("no slot for equipment of type {} at {}", int(type), weaponSlot));
}

// Gives a list of its own without nulls, so a caller may change the slots while it walks through
// it.
std::vector<Equipment*> Player::InstalledEquipments() const {
    std::vector<Equipment*> parts{Weapon01(), Weapon02(), CoreMode(), EngineMode(), ArmorMode()};
    std::erase(parts, nullptr);
    return parts;
}

// Has an entry for each of the five slots, with an empty id where nothing is installed.
std::map<Slot, Player::OptionalId> Player::InstallSlotToId() const {
    std::map<Slot, OptionalId> ids;
    for (Slot slot : k_slots) ids[slot] = IdOf(GetInstalledEqupment(slot));
    return ids;
}

engine::Animator* Player::ArmorAnim() const {
    return ArmorMode() ? ArmorMode()->EquipmentAnim() : nullptr;
}

engine::Animator* Player::EngineAnim() const {
    return EngineMode() ? EngineMode()->EquipmentAnim() : nullptr;
}

void Player::ForEachBodyPart(const std::function<void(BodyEquipment&)>& call) const {
    if (ArmorMode()) call(*ArmorMode());
    if (EngineMode()) call(*EngineMode());
}

void Player::ForEachWeapon(const std::function<void(BasicWeapon&)>& call) const {
    if (Weapon01()) call(*Weapon01());
    if (Weapon02()) call(*Weapon02());
}

// Armor and engine always take part. BodyAndHand adds just the weapon in hand, any other choice
// adds both weapons, and only All adds the core.
void Player::ForEachPart(Parts parts, const std::function<void(Equipment&)>& call) const {
    ForEachBodyPart(std::cref(call));
    if (parts == Parts::BodyAndHand && CurrentWeapon()) call(*CurrentWeapon());
    if (parts != Parts::BodyAndHand) ForEachWeapon(std::cref(call));
    if (parts == Parts::All && CoreMode()) call(*CoreMode());
}

// ---- Installing

void Player::InstallNonWeaponEquipment(const std::vector<uint32_t>& ids) {
    const auto slotFor = [](uint32_t id) {
        return ConvertEquipmentTypeToInstallSlot(EquipmentData::GetEquipmentType(id));
    };
    // All parts are in place before AfterInstall runs, so speed and weapon count are worked out
    // once for the whole set.
    for (uint32_t id : ids) Replace(slotFor(id), id);
    AfterInstall();

    // A part starts its passives by itself, but not on a mecha that is still being put together.
    if (MainLevelScene::Instance()->GameState() == MainLevelScene::GameTotalState::Initialization)
        for (uint32_t id : ids) GetInstalledEqupment(slotFor(id))->SpecialInitAction();
}

void Player::InstallWeapon(OptionalId first, OptionalId second) {
    // A weapon that sits in the second slot moves to the first only if another one takes its
    // place. With A and B installed, asking for (B, nothing) changes no slot, while (B, A) swaps
    // them.
    if (first && first == IdOf(Weapon02()) && (!second || second == first)) first.reset();
    // The same weapon must not end up in both slots. If no first one is asked for, the one that
    // already sits there is compared.
    if (second && second == (first ? first : IdOf(Weapon01()))) second.reset();

    if (second) Vacate(Slot::Weapon02); // the first one may come from there
    for (auto [slot, id] : {std::pair(Slot::Weapon01, first), {Slot::Weapon02, second}}) {
        if (!id) continue;
        Replace(slot, *id);
        PickEquipment(*id);
    }
    AfterInstall();
}

// The old part leaves before the new one is created, and the new one is in its slot before its
// Install runs, so whatever Install looks up on the mecha finds it there.
void Player::Replace(Slot slot, uint32_t id) {
    Vacate(slot);
    Equipment& part = Equipment::Create(id);
    PutInto(slot, &part);
    part.Install(Object());
}

// The part is uninstalled while it is still in its slot, and the hand is derived after the slot is
// empty, so that it cannot keep a weapon that has gone. Callers still owe an AfterInstall.
void Player::Vacate(Slot slot) {
    Equipment* part = GetInstalledEqupment(slot);
    if (!part) return;
    part->Uninstall();
    PutInto(slot, nullptr);
    DeriveHand();
}

void Player::AfterInstall() {
    SettleHand();
    CalculateMoveSpeedPunishment();
    CountWeapons();
    // New parts arrive visible, so an invisible mecha has to be hidden once more.
    if (IsInvisible()) HideCharacter();
}

void Player::CountWeapons() {
    TriggerLTWPAbByWeaponNum();
    TriggerOnEquipOneWeapon();
}

void Player::ReplaceArmorAndEngine() {
    InstallNonWeaponEquipment({PresentMecha().relativeArmorId, PresentMecha().relativeEngineId});
}

// Each slot wants its own origin weapon, unless the other slot has that one.
void Player::ProvideOriginWeapons() {
    constexpr uint32_t first = EquipmentData::OriginWeapon01;
    constexpr uint32_t second = EquipmentData::OriginWeapon02;
    // With both slots empty, the first gets OriginWeapon01 and then the second gets
    // OriginWeapon02. If the second slot already holds OriginWeapon01, the first gets
    // OriginWeapon02 instead. The second line relies on the first having run.
    if (!Weapon01()) InstallWeapon(IdOf(Weapon02()) == first ? second : first, {});
    if (!Weapon02()) InstallWeapon({}, IdOf(Weapon01()) == second ? first : second);
}

// Each part is unloaded right before it starts again, so that its effects do not add up.
void Player::ReactiveAllSpeicalInitAction() {
    for (Equipment* part : InstalledEquipments()) {
        part->SpecialUnloadAction();
        part->SpecialInitAction();
    }
    CountWeapons();
}

void Player::MakeAnew(uint32_t id) {
    const auto slot = std::ranges::find(
        k_slots, OptionalId(id), [this](Slot each) { return IdOf(GetInstalledEqupment(each)); });
    // The slot is emptied before the part is destroyed, or it would go on pointing to it. A part
    // that is not installed is only destroyed, and nothing is built in its place.
    if (slot != std::end(k_slots)) Vacate(*slot);
    Equipment::Destory(id);
    if (slot == std::end(k_slots)) return;
    Replace(*slot, id);
    AfterInstall();
    RecoverToBestState(true);
}

// ---- Uninstalling

void Player::UninstallEquipment(bool provideOriginEquipmentIfNull,
                                const std::vector<OptionalId>& ids) {
    for (OptionalId id : ids)
        for (Slot slot : k_slots)
            if (id && id == IdOf(GetInstalledEqupment(slot))) Vacate(slot);

    // Only armor and engine are replaced here. Empty weapon slots are left to
    // ProvideOriginWeapons, and an empty core slot stays empty.
    if (provideOriginEquipmentIfNull && !ArmorMode())
        InstallNonWeaponEquipment({PresentMecha().relativeArmorId});
    if (provideOriginEquipmentIfNull && !EngineMode())
        InstallNonWeaponEquipment({PresentMecha().relativeEngineId});
    AfterInstall();
}

// The core always goes, the other parts only if they are not initial equipment. The ids are
// collected first, and the slots change afterwards.
void Player::UninstallAllEquipments() {
    std::vector<OptionalId> found;
    for (const Equipment* part : InstalledEquipments())
        if (part == CoreMode() || !EquipmentData::IsInitialEquipment(part->EquipmentID()))
            found.push_back(part->EquipmentID());
    UninstallEquipment(found);
}

// ---- The inventory

void Player::RefillInventory() { m_inventoryEquipmentIds = EquipmentData::InitialEquipmentIds(); }

std::set<uint32_t> Player::InventoryEquipmentIds() const {
    const std::set own{PresentMecha().relativeArmorId, PresentMecha().relativeEngineId,
                       EquipmentData::OriginWeapon01, EquipmentData::OriginWeapon02};
    std::set<uint32_t> ids = m_inventoryEquipmentIds;
    // Initial equipment that does not belong to the present mecha is left out of the answer. The
    // stored set keeps it, so it shows up again once its mecha is the present one.
    std::erase_if(ids, [&](uint32_t id) {
        return EquipmentData::InitialEquipmentIds().contains(id) && !own.contains(id);
    });
    return ids;
}

// Initial equipment can't be destroyed. A part in use is taken off first, and origin weapons come
// only when both weapon slots are empty, so one remaining weapon is enough.
void Player::DestoryEquipment(uint32_t id) {
    if (EquipmentData::IsInitialEquipment(id)) return;
    if (std::ranges::count(InstalledEquipments(), id, &Equipment::EquipmentID))
        UninstallEquipment({id});
    // In the next fight nobody can go back for a weapon.
    if (!Weapon01() && !Weapon02()) ProvideOriginWeapons();
    m_inventoryEquipmentIds.erase(id);
}

// ---- For the aim

Enemy* Player::FindNearestEnemy() const {
    if (!RelativeDungRoom()) return nullptr;
    // Tuples compare from left to right and false comes before true: the living go before the
    // dead, then those that draw the aim, and distance decides last. An enemy that draws the aim
    // at distance 10 beats another at distance 2. The squared length gives the same order as the
    // length.
    const auto rank = [centre = VEffectTrans_Center->Position()](const Enemy& enemy) {
        return std::tuple(enemy.IsDead(), !enemy.DrawsAim(),
                          SquaredLength(enemy.VEffectTrans_Center->Position() - centre));
    };
    Enemy* nearest = nullptr;
    // The first enemy is taken as it is, and a living one later in the list replaces it if it
    // ranks better. Null comes back only without a room or with an empty list.
    for (Enemy& enemy : RelativeDungRoom()->CurRoomAliveEnemyList)
        if (!nearest || (enemy.IsAlive() && rank(enemy) < rank(*nearest))) nearest = &enemy;
    return nearest;
}
