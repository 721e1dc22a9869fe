#pragma once

#include "data/definitions/enums.h"
#include "data/tables/framework.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy_spawner.h"

// The waves that rooms share: those of each size stand below a root of their own.
class EnemyCombination final : public engine::Component {
public:
    static void Describe(engine::Fields<EnemyCombination>& fields);

    DungeonRoom::Waves GetEnemyWave(DungeonRoom::SizeTypeOfRoom roomSize,
                                    LevelOfWave waveLevel) const;

    void OnCreate() override { Object().KeepOverScenes(); }

private:
    engine::Ref<engine::SceneObject> m_smallRoomActionRoot, m_middleRoomActionRoot,
        m_largeRoomActionRoot;
};

namespace ZoDirovu::Data::Dungeon {

using TemplateRef = engine::Ref<const engine::Template>; // in content a plain key, without @
using TemplateRefs = std::vector<TemplateRef>;

// What one sub-level is made of.
struct DungeonConfigRecord final : Record<DungeonConfigRecord> {
    int subLevelIndex = 0;
    DungeonLevel level = DungeonLevel::Null;
    float twistValue = 0; // the chance that the main path turns
    int minNormalRoomNumber = 0;
    int maxNormalRoomNumber = 0;
    int battleUnderRoomNumber = 0; // at most
    int eventUnderRoomNumber = 0;

    TemplateRef originRoomRef; // begins a level
    TemplateRefs normalRoomPrefabRefs;
    TemplateRefs BossRoomPrefabRefs; // one of them ends it
    TemplateRef safeRoomRef;         // ends and begins the sub-levels in between
    TemplateRefs doorRefs, bossDoorRefs;
    TemplateRefs battleUnderRoomRefs, eventUnderRoomRefs;
    TemplateRef battleUnderRoomPortalRef, eventUnderRoomPortalRef;

    static void Describe(engine::Fields<DungeonConfigRecord>& fields);

    int NormalRoomNumber() const { return m_normalRoomNumber; } // in this run
    void RandomizeNormalRoomNumber();

private:
    int m_normalRoomNumber = -1;
};

class DungeonFixedDataTable final : public DataTableBase {
public:
    static void Describe(engine::Fields<DungeonFixedDataTable>& fields);

    std::vector<DungeonConfigRecord> records;
    // The sub-levels of a run take them in turn.
    Kelvane::SerializableDictionary<uint32_t, EnemyGlobalPropertyModifier> EnemyPropertyModifiers;
    TemplateRef waveGroupAssetRef;

private:
    std::vector<const DataRecord*> Rows() const override;
};

// Knows all sub-levels, and which of them this run leads through: two of the three outer levels in
// any order, then cyberspace.
class DungeonData final : public Data<DungeonData> {
public:
    using Configs = std::vector<DungeonConfigRecord>;

    const Configs& LevelConfigs() const { return m_levelConfigs; } // in the order of the table
    ::EnemyCombination& EnemyCombination() const { return *m_enemyCombination; }
    const DungeonConfigRecord& NextConfig() const;
    const EnemyGlobalPropertyModifier& CurrentPropertyModifier() const;
    bool IsFinalSubLevel(const DungeonConfigRecord& config) const;

    void Reset();    // draws the next run
    void MoveNext(); // and so does the end of this one
    // For trying out: the run goes on there. False when there is no such sub-level.
    bool SkipTo(DungeonLevel level, int subLevelIndex);

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    Configs m_levelConfigs;
    std::vector<EnemyGlobalPropertyModifier> m_propertyModifiers;
    engine::Ref<::EnemyCombination> m_enemyCombination;
    std::vector<const DungeonConfigRecord*> m_run;
    size_t m_next = 0; // in the run
};

} // namespace ZoDirovu::Data::Dungeon

using ZoDirovu::Data::Dungeon::DungeonConfigRecord;
using ZoDirovu::Data::Dungeon::DungeonData;
