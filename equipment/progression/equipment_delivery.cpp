/*
 * Keeps equipment ids that wait, through the archive, for the next run. They enter by
 * RegisterDelivery or AddToThisLaunch, stay in m_deliveryIds, and leave when OnEnteredDungeon
 * calls DeliveryEquipment.
 */
#include "equipment/progression/equipment_delivery.h"

#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "engine/fields.h"
#include "foundation/persistence/archive.h"
#include "game/flow/level/main_level_scene.h"

using ZoDirovu::Data::EquipmentData;

void EquipmentDelivery::OnFirstFrame() {
    SaveManager::Instance().PersistentSave().RegisterService(*this);
    MainLevelScene::OnEnteredDungeon.Connect(this, &EquipmentDelivery::DeliveryEquipment);
}

bool EquipmentDelivery::RegisterDelivery(uint32_t equipmentId) {
    const bool isNew = AddToThisLaunch(equipmentId);
    // A duplicate leaves the set as it was, so it costs no write.
    if (isNew) SaveManager::Instance().PersistentSave().WriteAllAsync();
    return isNew;
}

bool EquipmentDelivery::AddToThisLaunch(uint32_t equipmentId) {
    const bool isNew = m_deliveryIds.insert(equipmentId).second;
    // The id now has two orderers, so the first must stop treating it as its own to erase.
    if (!isNew) OnSettled.Raise(equipmentId);
    return isNew;
}

void EquipmentDelivery::RegisterDelivery(std::span<const uint32_t> ids) {
    for (uint32_t id : ids) RegisterDelivery(id);
}

void EquipmentDelivery::DeliveryEquipment() {
    // The run may be over already, and the inventory with it.
    const bool isInDungeon = MainLevelScene::Instance()->GamePart() == PartOfGame::InDungeon;
    if (!isInDungeon || !Player::Current()->IsAlive()) return;
    // The set is emptied before the walk, so ids put back below, or ordered by a listener of
    // OnSettled, wait for the next run and don't alter the range under the loop.
    for (uint32_t id : std::exchange(m_deliveryIds, {})) {
        if (!EquipmentData::ContainsKey(id)) {
            m_deliveryIds.insert(id); // another version of the game may have it
            continue;
        }
        Player::Current()->PickEquipment(id);
        OnSettled.Raise(id);
    }
}

Kelvane::PersistentData EquipmentDelivery::Persist() const {
    return Kelvane::PersistentData(std::vector(m_deliveryIds.begin(), m_deliveryIds.end()));
}

void EquipmentDelivery::Restore(const Kelvane::PersistentData& data) {
    const auto ids = data.Unbox<std::vector<uint32_t>>();
    m_deliveryIds = {ids.begin(), ids.end()};
}
