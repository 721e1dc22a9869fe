#pragma once

#include "foundation/collections/serializable_dictionary.h"
#include "game/modules/node_task.h"

// What one run hands on to the next: emblems, equipment and secret data.
namespace ZoDirovu::ModuleStack {

// ---- Emblems

class ProvideDizedevEmblemWhenDiedTaskConfig final : public RecordDeathNumberTaskConfig {
public:
    static void Describe(engine::Fields<ProvideDizedevEmblemWhenDiedTaskConfig>& fields);

    int ProvideNumEachLevel() const { return m_provideNum; }
    int GetProvideNum(int level) const { return ConsecutiveDeathNum() ? level * m_provideNum : 0; }

private:
    int m_provideNum = 1;
};

// Raises the pay at the end of a run.
class BadgeRecycleTask final : public NodeTask<ProvideDizedevEmblemWhenDiedTaskConfig> {
    void RunImpl() override;
};

// ---- Equipment

// Draws a quality and a type for each piece. Where no such piece is left, there is one fewer.
class DroppingEquipmentRule final : public Kelvane::IDroppingRule<uint32_t> {
public:
    static void Describe(engine::Fields<DroppingEquipmentRule>& fields);

    std::vector<EquipmentQuality> DroppingQualities() const {
        return m_droppableQualityToChance.Keys();
    }

    std::optional<int> LimitedDroppingNum() const override { return m_limitedDroppingNum; }
    void SetLimitedDroppingNum(std::optional<int>) override {} // the content alone sets it
    std::vector<uint32_t> GetAllowDropped(std::span<const uint32_t> source) override;
    bool ValidSource(std::span<const uint32_t>) const override { return true; }

private:
    EquipmentQuality DrawQuality() const;

    int m_limitedDroppingNum = 0;
    std::vector<EquipmentType> m_dropEquipmentTypes;
    // Tried in this order; General when all fail.
    Kelvane::SerializableDictionary<EquipmentQuality, float> m_droppableQualityToChance;
};

namespace Respawn {

class DroppingEquipmentWhenDiedTaskConfig final : public RecordDeathNumberTaskConfig {
public:
    static void Describe(engine::Fields<DroppingEquipmentWhenDiedTaskConfig>& fields);

    const auto& LevelToDroppingRule() const { return m_levelToDroppingRule; }
    std::optional<DroppingEquipmentRule> RequestDroppingRule(int level) const; // after a death

private:
    Kelvane::SerializableDictionary<int, DroppingEquipmentRule> m_levelToDroppingRule;
};

} // namespace Respawn

using Respawn::DroppingEquipmentWhenDiedTaskConfig;

// Puts boxes into the first room.
class DroppingEquipmentWhenDiedTask : public NodeTask<DroppingEquipmentWhenDiedTaskConfig> {
    void RunImpl() final;
    void DropBoxes();
};

class EquipmentRecycleWhenDiedTask final : public DroppingEquipmentWhenDiedTask {};
class WeaponRecycleWhenDiedTask final : public DroppingEquipmentWhenDiedTask {};

// ---- Secret data

class RetainCurrencyConfig final : public TaskConfig {
public:
    static void Describe(engine::Fields<RetainCurrencyConfig>& fields);

    float RetainRate() const { return m_rate; } // for each level
    CurrencyType RetainType() const { return m_retainType; }

private:
    float m_rate = 0;
    CurrencyType m_retainType = CurrencyType::SecrectData;
};

// A run begins with a share of the secret data with which the one before ended, lost or not.
class RetainCurrencyProportionallyAfterDiedTask final : public NodeTask<RetainCurrencyConfig> {
    void RunImpl() override;
    void GiveBack();
};

} // namespace ZoDirovu::ModuleStack
