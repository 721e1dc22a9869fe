/*
 * Decides which sub-levels a run leads through and hands out their settings in turn.
 * Initialization copies the table's rows into m_levelConfigs, and Reset fills m_run with pointers
 * into that vector, so it must not be resized while a run is in use. m_next marks the place in the
 * run that NextConfig and CurrentPropertyModifier both read. The shared waves are chosen here as
 * well, by room size and wave level.
 */
#include "dungeon/generator/dungeon_data.h"

#include "dungeon/actions/enemy_wave.h"
#include "dungeon/parts_on_children.h"
#include "engine/templates.h"
#include "foundation/collections/sequences.h"

void EnemyCombination::Describe(engine::Fields<EnemyCombination>& fields) {
    using C = EnemyCombination;
    fields.Add<&C::m_smallRoomActionRoot, &C::m_middleRoomActionRoot, &C::m_largeRoomActionRoot>();
}

DungeonRoom::Waves EnemyCombination::GetEnemyWave(DungeonRoom::SizeTypeOfRoom roomSize,
                                                  LevelOfWave waveLevel) const {
    using enum DungeonRoom::SizeTypeOfRoom;
    // The middle root also serves rooms whose size is Null.
    const auto& root = roomSize == Small   ? m_smallRoomActionRoot
                       : roomSize == Large ? m_largeRoomActionRoot
                                           : m_middleRoomActionRoot;
    DungeonRoom::Waves waves;
    // The level has to match exactly: with no Lv3 wave below the root, a request for Lv3 gets an
    // empty list.
    for (auto* wave : PartsOnChildren<SpawnSpecificWaveEnemy>(root))
        if (wave->NeedOfCurWaveLv == waveLevel) waves.emplace_back(wave);
    return waves;
}

namespace ZoDirovu::Data::Dungeon {

void DungeonConfigRecord::Describe(engine::Fields<DungeonConfigRecord>& fields) {
    using R = DungeonConfigRecord;
    fields.Base<DataRecord>();
    fields.Add<&R::subLevelIndex, &R::level, &R::twistValue, &R::minNormalRoomNumber,
               &R::maxNormalRoomNumber, &R::battleUnderRoomNumber, &R::eventUnderRoomNumber,
               &R::originRoomRef, &R::normalRoomPrefabRefs, &R::BossRoomPrefabRefs, &R::safeRoomRef,
               &R::doorRefs, &R::battleUnderRoomRefs, &R::eventUnderRoomRefs, &R::bossDoorRefs,
               &R::battleUnderRoomPortalRef, &R::eventUnderRoomPortalRef>();
}

void DungeonConfigRecord::RandomizeNormalRoomNumber() {
    m_normalRoomNumber = engine::Draws().IntThrough(minNormalRoomNumber, maxNormalRoomNumber);
}

void DungeonFixedDataTable::Describe(engine::Fields<DungeonFixedDataTable>& fields) {
    using T = DungeonFixedDataTable;
    fields.Base<DataTableBase>();
    fields.Add<&T::records, &T::EnemyPropertyModifiers, &T::waveGroupAssetRef>();
}

std::vector<const DataRecord*> DungeonFixedDataTable::Rows() const {
    std::vector<const DataRecord*> rows;
    for (const DungeonConfigRecord& record : records) rows.push_back(&record);
    return rows;
}

engine::Task<> DungeonData::InitializeAsyncImpl() {
    const engine::Ref asset =
        &engine::Catalogue::Get().Load<DungeonFixedDataTable>(ResourceKey::DungeonGroup::FixedData);
    const DungeonFixedDataTable& table = *co_await Kelvane::AAExtensions::GetAssetAsync(asset);

    for (const auto& [id, row] : table.ToDictionary<DungeonConfigRecord>())
        m_levelConfigs.push_back(*row); // each run writes its number of rooms into them
    m_propertyModifiers = table.EnemyPropertyModifiers.Values();
    // Keeps the divisor in CurrentPropertyModifier above zero when the table holds no modifiers.
    if (m_propertyModifiers.empty()) m_propertyModifiers.emplace_back();
    m_enemyCombination =
        engine::Instantiate(table.waveGroupAssetRef->Root()).Find<::EnemyCombination>();
    // Comes after the copy, since Reset draws from m_levelConfigs.
    Reset();
}

// ---- The order of a run

void DungeonData::Reset() {
    using enum DungeonLevel;
    auto levels =
        Kelvane::EnumerableExtensions::PickRandom(std::array{Desert, Forest, SpaceStation}, 2);
    levels.push_back(Cyberspace);

    m_run.clear();
    m_next = 0;
    // Inside a level the rows keep the order of the table, whatever their subLevelIndex.
    for (const DungeonLevel level : levels)
        for (const DungeonConfigRecord& config : m_levelConfigs)
            if (config.level == level) m_run.push_back(&config);
    for (DungeonConfigRecord& config : m_levelConfigs) config.RandomizeNormalRoomNumber();
}

void DungeonData::MoveNext() {
    // In a run of six, the step from 5 to 6 draws a new run and goes back to 0.
    if (++m_next >= m_run.size()) Reset();
}

bool DungeonData::SkipTo(DungeonLevel level, int subLevelIndex) {
    const auto isWanted = [&](const DungeonConfigRecord& config) {
        return config.level == level && config.subLevelIndex == subLevelIndex;
    };
    // Without this check the loop below would turn forever for a sub-level that the table lacks.
    if (std::ranges::none_of(m_levelConfigs, isWanted)) return false;
    // A drawn run may leave out an outer level. MoveNext then passes its end and draws another,
    // until one contains the wanted place.
    Reset();
    while (!isWanted(NextConfig())) MoveNext();
    return true;
}

const DungeonConfigRecord& DungeonData::NextConfig() const {
    if (m_run.empty()) throw std::runtime_error("the dungeon has no sub-level for this run");
    return *m_run[m_next];
}

const EnemyGlobalPropertyModifier& DungeonData::CurrentPropertyModifier() const {
    // Wraps around: with four modifiers, place 5 takes index 1.
    return m_propertyModifiers[m_next % m_propertyModifiers.size()];
}

bool DungeonData::IsFinalSubLevel(const DungeonConfigRecord& config) const {
    // Compares with the whole table, not the run: of the indices 0, 1 and 2 in a level, 2 is the
    // final one.
    return std::ranges::none_of(m_levelConfigs, [&](const DungeonConfigRecord& other) {
        return other.level == config.level && other.subLevelIndex > config.subLevelIndex;
    });
}

} // namespace ZoDirovu::Data::Dungeon
