#pragma once

#include "data/records/mecha_records.h"
#include "data/tables/framework.h"
#include "data/tables/mecha_surroundings.h"
#include "foundation/persistence/persistable.h"
#include "foundation/values/notifiable.h"

#include <set>

namespace ZoDirovu::Data {

// What one mecha has learned. Levels count from 0; screens show one more.
class MechaLevelInfo {
public:
    static constexpr float ExpPerLevel = 100;
    static constexpr int MaxLevel = 14;

    struct Gain {
        int levels = 0;
        float exp = 0; // what is left towards the next level
        bool operator==(const Gain&) const = default;
    };

    int CurrentLevel() const { return m_currentLevel; }
    float Exp() const { return m_exp; }
    float TotalExp() const { return m_exp + float(m_currentLevel) * ExpPerLevel; }
    bool IsMaxLevel() const { return m_currentLevel == MaxLevel; }
    Gain AddExpWhatIf(float exp) const;
    bool AddExp(float exp); // whether it gained a level

    void SetTotalExp(float exp); // as TotalExp has told it

    int RemainingFreeTrialCount() const { return m_remainingFreeTrialCount; }
    void SetRemainingFreeTrialCount(int count) { m_remainingFreeTrialCount = std::max(0, count); }

private:
    int m_currentLevel = 0;
    float m_exp = 0;
    int m_remainingFreeTrialCount = 3;
};

// The mechas, and how far the player has come with each of them.
class MechaData final : public Data<MechaData>, public Kelvane::IPersistable {
public:
    static constexpr uint32_t kOriginMechaId = 1000;

    struct SaveData {
        Kelvane::SerializableDictionary<uint32_t, float> idToExp;
        Kelvane::SerializableDictionary<uint32_t, int> idToRemainingFreeTrialCount;
        std::vector<uint32_t> currentUnlockedIds;
        uint32_t currentMechaId = 0;
        bool isCurrentFreeTry = false;

        static void Describe(engine::Fields<SaveData>& fields);
    };

    Kelvane::UIntNotifiableValue CurrentMechaId{kOriginMechaId};

    void SetSurroundings(std::unique_ptr<MechaSurroundings> surroundings);
    MechaSurroundings&
    Surroundings() const; // the main level sets them, before it restores the save

    const Records<MechaFixedDataRecord>& Fixed() const { return m_idToFixed; }
    const Records<MechaLocalizedDataRecord>& Localized() const { return m_idToLocalized; }
    const auto& LevelInfo() const { return m_idToLevelInfo; }

    const MechaLevelInfo& CurrentLevelInfo() const { return m_idToLevelInfo.At(CurrentMechaId); }
    int CurrentLevel() const { return CurrentLevelInfo().CurrentLevel(); }
    float CurrentExp() const { return CurrentLevelInfo().Exp(); }
    bool IsCurrentMechaMaxLv() const { return CurrentLevelInfo().IsMaxLevel(); }
    int GetLevel(uint32_t id) const { return m_idToLevelInfo.At(id).CurrentLevel(); }
    float GetExp(uint32_t id) const { return m_idToLevelInfo.At(id).Exp(); }
    // Of the present one; whether it gained a level.
    bool AddExp(float exp) { return m_idToLevelInfo.At(CurrentMechaId).AddExp(exp); }

    const std::set<uint32_t>& UnlockedIds() const { return m_unlockedIds; }
    bool IsUnlocked(uint32_t id) const { return m_unlockedIds.contains(id); }
    bool IfCanUnlock(uint32_t id) const;
    void Unlock(uint32_t id);

    // A free try needs no unlocking. It ends when the player comes home.
    bool IsFreeTrying() const { return m_isFreeTrying; }
    void SetIsFreeTrying(bool isFreeTrying) { m_isFreeTrying = isFreeTrying; }
    bool EnterDungeon() const { return m_enterDungeon; }
    void SetEnterDungeon(bool enterDungeon) { m_enterDungeon = enterDungeon; }
    void ChangeEnterDungeonFlag(bool flag);

    bool Install(IMechaOwner& player, uint32_t id, bool isFreeTry); // false for a locked one
    void Uninstall(IMechaOwner& player);                            // back to the origin mecha

    std::string Key() const override { return "MechaData"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

    void OnFirstFrame() override;

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    void InstallWhenThereIsAPlayer(uint32_t id);

    std::unique_ptr<MechaSurroundings> m_surroundings;
    AssetTableLoader<DataTableBase> m_localizedTableLoader;
    Records<MechaFixedDataRecord> m_idToFixed;
    Records<MechaLocalizedDataRecord> m_idToLocalized;
    Kelvane::SerializableDictionary<uint32_t, MechaLevelInfo> m_idToLevelInfo;
    std::set<uint32_t> m_unlockedIds{kOriginMechaId};
    SaveData m_restored;
    bool m_isFreeTrying = false;
    bool m_enterDungeon = false;
    uint32_t m_mechaToInstall = 0; // as soon as there is a player
    engine::ScopedConnection m_installing;
};

} // namespace ZoDirovu::Data
