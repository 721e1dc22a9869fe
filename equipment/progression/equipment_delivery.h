#pragma once

#include "engine/signal.h"
#include "foundation/objects/singletons.h"
#include "foundation/persistence/persistable.h"

#include <set>
#include <span>

// Pieces that the player gets when the next run has begun. They wait in the archive.
class EquipmentDelivery final : public Kelvane::SingletonMonoClass<EquipmentDelivery>,
                                public Kelvane::IPersistable {
public:
    // It has been delivered, or ordered a second time: no longer its first orderer's to withdraw.
    engine::Signal<uint32_t> OnSettled;

    const std::set<uint32_t>& DeliveryIds() const { return m_deliveryIds; }

    bool RegisterDelivery(uint32_t equipmentId); // false when it was waiting already
    void RegisterDelivery(std::span<const uint32_t> ids);
    bool AddToThisLaunch(uint32_t equipmentId); // the same, but the archive doesn't hear of it
    void DerigisterDelivery(uint32_t equipmentId) { m_deliveryIds.erase(equipmentId); }
    void DeliveryEquipment();

    std::string Key() const override { return "EquipmentDelivery"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

    void OnFirstFrame() override;

private:
    std::set<uint32_t> m_deliveryIds;
};
