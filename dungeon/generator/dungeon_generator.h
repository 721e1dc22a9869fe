#pragma once

#include "dungeon/dungeon_room.h"
#include "engine/base/color.h"
#include "engine/signal.h"
#include "foundation/objects/singletons.h"
#include "game/flow/level/level_dungeon.h"

#include <map>

namespace engine {
struct Grading;
}

namespace ZoDirovu::Data::Dungeon {
struct DungeonConfigRecord;
}

class BasicPassiveAbility;
class EnemySpawnEffect;

// Builds each sub-level of a run on a grid: a starting room, a winding path of normal rooms, the
// final room above its end, and under-rooms far below. It also keeps what holds for all its rooms:
// the wave level, who may be called for which job, and the passives that last for some rooms.
class QzDungeonGenerator : public Kelvane::SingletonMonoClass<QzDungeonGenerator>,
                           public LevelDungeon {
public:
    using Config = ZoDirovu::Data::Dungeon::DungeonConfigRecord;
    using Rooms = std::vector<DungeonRoom*>; // valid until the next sub-level, or the way home

    struct RegionLook {
        engine::Ref<const engine::Grading> grading;
        engine::Color backColor;

        static void Describe(engine::Fields<RegionLook>& fields);
    };

    static constexpr std::string_view k_dungRoomPoolName = "DungRoom";
    static constexpr std::string_view k_roomComponentPoolName = "RoomComponent";

    engine::Signal<DungeonRoom&> OnClearedRoom;
    engine::Signal<DungeonRoom&> OnDiscoveredRoom; // but for safe and origin rooms

    static void Describe(engine::Fields<QzDungeonGenerator>& fields);

    // ---- From the scene

    int PerCellWidth = 100;
    int PerCellHeight = 100;
    int URoomCellLength = 60;
    engine::Ref<engine::SceneObject> DungeonPoolRootTrans, RoomOriginTrans, UnderRoomOriginAnchor;
    engine::Ref<EnemySpawnEffect> EnemySpawnEffectPre;

    // ---- The present sub-level (dungeon_generator.cpp)

    ZoDirovu::DungeonLevel CurrentLevel() const override { return m_currentLevel; }
    const Rooms& UpperRooms() const { return m_upperRooms; } // all of the grid, as they were placed
    const std::vector<UnderRoom*>& UnderRooms() const { return m_underRooms; }
    Rooms NormalRooms() const; // the main path, then the branches
    DungeonRoom* InitialRoom() const { return m_initialRoom.Get(); }
    DungeonRoom* FinalRoom() const { return m_finalRoom.Get(); }

    engine::Task<> Create() override; // the next one of the run
    void Build(const Config& config);
    // Its enemies, its light and its darkness: a sub-level does so itself.
    void EnterLevel(ZoDirovu::DungeonLevel level);
    void StageOnStartingRoom() override;
    void Reset() override;

    void ToggleAllTransferActionPermit(bool allow);

    engine::Pool& DungRoomPool() const;
    engine::Pool& RoomComponentPool() const; // doors and portals
    void DespawnPools();
    void DestroyPools(); // the wave level begins anew

    // ---- What its rooms ask and tell

    LevelOfWave CurrentEnemyWaveLevel() const;
    // Any of the level's enemies that fits; Null fits all. 0 when there is none.
    uint32_t GetEnemyIDByAssignedJob(ZoDirovu::EnemyJob job,
                                     ZoDirovu::StrengthOfEnemy strength) const;
    int ClearedRoomNum() const { return m_clearedRoomNum; }
    void HandleOnClearedRoom(DungeonRoom& room);
    void HandleOnDiscoveredRoom(DungeonRoom& room);

    void RecordNewPAbFromUnderRoom(BasicPassiveAbility& pab, int maxRoomCount, int pabEffectLv);
    void ReduceURoomPAbRemainTimes();

    // ---- The grid (grid_layout.cpp)

    std::map<std::string, DungeonRoom*> PlaceSituationDict; // by the key of the cell

    static std::string ConvertCoordToString(GridCoord coord); // "-1,2"
    static GridCoord ConvertStringToCoord(const std::string& key);
    static float TwistValueAdjust(float twist);
    DungeonRoom* GetARoomByCoordinate(GridCoord coord) const;
    bool IfTheCoordHasARoom(GridCoord coord) const { return GetARoomByCoordinate(coord); }
    // The other neighbours of the cell on that side.
    int CheckRoomNumAroundRoom(const DungeonRoom& baseRoom, DirOfDoor side) const;

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    struct WorkingURoomPAbStruct {
        engine::SpawnRef<BasicPassiveAbility> PAb;
        int EffectLayer = 0;
        int RemainRoomNum = 0;
    };
    struct Kit; // the templates of the sub-level that is being built

    void LayOut(const Config& config);
    bool CreateMainPath(Kit& kit, float twist);
    std::pair<DirOfDoor, DirOfDoor> PickLastTwoSides(const DungeonRoom& baseRoom) const;
    DungeonRoom& PlaceRoom(const engine::SceneObject& roomTemplate, GridCoord coord);
    DungeonRoom& PlaceRoomInDirOfBaseRoom(DungeonRoom& baseRoom, DirOfDoor side, Kit& kit);
    DungeonRoom* PlaceRoomByTwistBaseDir(DungeonRoom& baseRoom, DirOfDoor baseDir, float twist,
                                         Kit& kit);
    bool PlaceFinalRoom(DungeonRoom& baseRoom, const Kit& kit);
    static void BuildWayBtwRooms(DungeonRoom& from, DirOfDoor side, DungeonRoom& to,
                                 const DoorTemplates& doors);
    void TryPlaceExtraNormalRooms(int targetNum, Kit& kit);
    void AddExtraWay(const Kit& kit);
    static Rooms WithoutBossDoorRoom(Rooms rooms);

    void PlaceUnderRooms(const Config& config);
    void LinkUnderRoomWithUpperRoom(const Config& config);
    void UpdateEnemyJobIDByCurLv(ZoDirovu::DungeonLevel level);
    void ComeHome();

    int m_underRoomMaxNumInARaw = 3;
    std::map<ZoDirovu::DungeonLevel, RegionLook> m_looks;

    ZoDirovu::DungeonLevel m_currentLevel = ZoDirovu::DungeonLevel::Null;
    RegionLook m_lookAtHome;
    Rooms m_upperRooms, m_mainPathNormalRooms, m_branchPathNormalRooms;
    std::vector<UnderRoom*> m_underRooms;
    engine::SpawnRef<DungeonRoom> m_initialRoom, m_finalRoom;
    int m_clearedRoomNum = 0;
    std::map<ZoDirovu::EnemyJob, std::vector<uint32_t>> m_enemyJobToIds;
    std::vector<WorkingURoomPAbStruct> WorkingURoomPAbList;
};
