#pragma once

#include "dungeon/dungeon_types.h"
#include "engine/collision/queries.h"
#include "engine/routine.h"
#include "foundation/collections/live_list.h"
#include "foundation/persistence/midrun.h"

class BasicGizmos;
class BasicNPC;
class BasicObj;
class BasicTrap;
class BossRoomDoorPortal;
class ChangableRoomArea;
class Door;
class DungeonRoom;
class Enemy;
class RoadGroup;
class RoomLootBox;
class RoomNewArea;
class SpawnSpecificWaveEnemy;
class TransportMachine;
class UnderRoom;
class UnderRoomPortal;

using DoorTemplates = PerSide<const engine::SceneObject*>;

// All that a room knows of its present life. Rooms are pooled, and each life begins with a new one.
struct RoomLife {
    // ---- Its place in the sub-level
    GridCoord Coordinate{};
    int PathCostToOriginRoom = 0;
    std::vector<DirOfDoor> CurOpenedLinkIndex; // in the order in which the ways were opened
    std::vector<DirOfDoor> CurCanLinkIndexList{k_allSides.begin(), k_allSides.end()};
    PerSide<engine::SpawnRef<DungeonRoom>> LinkedDungRoomArray; // the boss room, too
    PerSide<engine::SpawnRef<RoadGroup>> ExpandedRoadArray, AllLinkedRoadArray;
    std::vector<engine::Ref<RoomNewArea>> ActivedNewAreaList;
    PerSide<engine::SpawnRef<Door>> Doors;
    engine::SpawnRef<BossRoomDoorPortal> MyBossRoomPortal;

    // ---- What wakes up with the player's presence
    Kelvane::LiveList<BasicObj> NeedSortRenderObjList;
    Kelvane::LiveList<BasicGizmos> RoomAnimedGizmosList;
    Kelvane::LiveList<BasicTrap> RoomTrapList;
    bool HasBeenExplored = false;
    bool CurIfPlayerInRoom = false;
    int LootBoxNum = 0; // icons on its cell of the map, which counts them

    // ---- Its battle
    Kelvane::LiveList<Enemy> CurRoomAliveEnemyList; // each adds itself when it is given the room
    int TotalKilledEnemyNum = 0;                    // before it was cleared
    int TotalKilledEliEnemyNum = 0;
    int TotalKilledNorEnemyNum = 0;

protected:
    PerSide<engine::Ref<ChangableRoomArea>> m_OriginAreaObjs; // the walls that close its sides
    PerSide<engine::Ref<RoomNewArea>> m_NewAreaObjs;          // and the doorways that replace them
    std::vector<engine::Ref<SpawnSpecificWaveEnemy>> m_decidedSpawnWaveEActList;
    int m_curEnemyWaveIndex = -1;
    bool m_isCleared = false;
    bool m_isRunLost = false; // or given up
    bool m_spawnNewEnemyPermission = true;
    bool m_isConfiguredWidgetUsage = false;
};

// One room of a sub-level: its ways to the neighbours, its floor, who fights in it, and whether
// that is over.
class DungeonRoom : public engine::Component, public RoomLife, public IMidwaySaveable {
public:
    enum class ClassOfRoom {
        Null,
        Normal,
        Origin,
        UnderRoom,
        BossRoom,
        EndRoom,
        MerchantRoom,
        TutorialRoom,
        SafeRoom
    };
    enum class SizeTypeOfRoom { Null, Small, Middle, Large };
    using Node = engine::Ref<engine::SceneObject>;
    using Waves = std::vector<engine::Ref<SpawnSpecificWaveEnemy>>;

    struct DungeonRoomSaveData {
        int Id = 0;
        std::vector<int> Coord;
        std::vector<float> Pos;
        std::vector<int> OpenDirections;
        bool IsCleared = false;
        bool IsExplored = false;

        static void Describe(engine::Fields<DungeonRoomSaveData>& fields);
    };

    static void Describe(engine::Fields<DungeonRoom>& fields);

    // ---- From the template. All references may be absent.

    int DungRoomID = 0;
    ClassOfRoom RoomClass = ClassOfRoom::Normal;
    SizeTypeOfRoom RoomSizeType = SizeTypeOfRoom::Null;
    bool IfClearedAtBegin = false;
    bool IfAutoOpenDoorOnCleared = true;

    Node DoorOriAreaParent; // of a ChangableRoomArea for each side
    Node DoorNewAreaParent; // of a RoomNewArea for each side
    Node DoorTransParent;   // of the doors' anchors: up, down, left, right
    std::vector<Node> OriSortObjParentGroup, OriAnimedGizParentGroup, TrapParentGroup;
    Node AllInteractObjParent;
    Node RoomMask;           // covers it while the player is elsewhere
    std::vector<Node> m_air; // is switched off below the mask: dust, lights, what moves outside
    engine::Ref<TransportMachine> MyTPM;
    // An under-room brings its own, which leads up; a normal room is given the one that leads down.
    engine::Ref<UnderRoomPortal> URPortal;
    Node m_UnderRoomPortalPos;
    std::vector<engine::Ref<BasicNPC>> RelativeNPCList; // are there for as long as the player is

    Waves SpawnSpecWaveEActList;      // its own
    bool ExternalWaveSetting = false; // it fights the shared waves of its size instead
    Node SpawnPosGroup;               // the points for those

    // ---- Its life (dungeon_room.cpp)

    virtual void InitRoomData(); // when all rooms of the sub-level are placed and linked

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;
    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;

    void OnCreate() override;
    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnDestroy() override { RestoreWidgets(); }
    void OnFrame() override;

    // ---- Ways and doors (room_links.cpp)

    DungeonRoom* LinkedRoom(DirOfDoor side) const { return LinkedDungRoomArray[side].Get(); }
    DungeonRoom* GetRoomByLinkToward(DirOfDoor side) const; // in that cell, linked or not
    std::vector<DirOfDoor> FindAroundUnLinkedDir() const;

    void CheckCanLinkDirection(); // it and its neighbours forget the sides between them
    void OpenTheWay(DirOfDoor toward, const DoorTemplates& doors);
    void AssignLinkedNewArea(DirOfDoor side); // once both rooms have opened the way
    void PlaceBossRoomPortal(DungeonRoom& bossRoom, DirOfDoor toward, const DoorTemplates& doors);
    void AddLinkedRoom(DungeonRoom& room, DirOfDoor side);
    void AddAllLinkedRoad(RoadGroup& road, DirOfDoor side);
    void AddExpandRoad(RoadGroup& road, DirOfDoor side);
    void AssignMyURPortal(UnderRoom& theUR, const engine::SceneObject& portalTemplate);
    void OpenMyURPortal();

    void CloseRoomAllDoors();
    void OpenRoomAllDoors();
    void CloseRoomDirectionDoor(DirOfDoor side);
    void OpenRoomDirectionDoor(DirOfDoor side);

    // ---- The player comes and goes (room_presence.cpp)

    static DungeonRoom* OfThePlayer(); // where the player is, or none

    virtual void OnPlayerEnterRoom();
    virtual void OnExitRoom();
    virtual void OnPlayFailedInTheRoom();
    // Where whoever is transported here arrives, and where the player is put when it is stuck.
    virtual engine::Vec3 ArrivalPlace() const;
    virtual engine::Vec3 RescuePlace() const;

    void FrameView() const; // the camera leans towards the middle while it follows the player here
    void ToggleRoomMask(bool isShown);
    void ToggleMyRoomTPM(bool toggle); // a machine that was opened stays open
    void UpdateNeedRenderSortObjList(BasicObj& obj, bool isSorted);
    void ToggleRoomObjRenderSort(bool toggle);
    void ToggleVDoorRenderSort(bool toggle);
    void ToggleRoomGizmosAnimator(bool toggle);
    void AllTrapEnterWork();
    void AllTrapQuitWork();

    // ---- The fight (room_battle.cpp)

    bool IsCleared() const { return m_isCleared; }
    void SetIsCleared(bool isCleared) { m_isCleared = isCleared; }
    bool SpawnNewEnemyPermission() const { return m_spawnNewEnemyPermission; }
    void SetSpawnNewEnemyPermission(bool isAllowed) { m_spawnNewEnemyPermission = isAllowed; }
    bool CheckRoomIfCleared() const { return CurRoomAliveEnemyList.IsEmpty(); }
    bool CheckRoomIfHasBattle() const;
    // Begun, and not won yet: the map is hidden for exactly that long. Whoever comes back in the
    // middle of it finds the doors shut and nothing newly discovered.
    bool IsBattleOpen() const { return m_isConfiguredWidgetUsage; }

    const Waves& DecidedSpawnWaveEActList() const { return m_decidedSpawnWaveEActList; }
    int CurEnemyWaveIndex() const { return m_curEnemyWaveIndex; } // of the last one that began
    void SetCurEnemyWaveIndex(int index) { m_curEnemyWaveIndex = index; }
    void DecideTotalEnemyWaveByCurWaveLv();
    void BeginWave(const SpawnSpecificWaveEnemy& wave); // called by the wave when it begins
    void OnWaveSpawned(); // it may have brought nobody, whose death would let the battle go on
    void SuspendSpawningEnemy();

    void GetCurEnemyReady();
    void OnMyEnemyDie(Enemy& enemy);
    virtual void KillAllAliveEnemy();
    void StopAllEnemyWorking();
    void StopAllEnemyBehav();

    // Once. An override adds its steps only to a room that wasn't cleared before.
    virtual void ClearThisRoom();
    void ClearRoomFunctionally(); // without loot, and nobody hears of it
    virtual void CreateLoot();
    RoomLootBox* CreateCurrencyLoot();
    RoomLootBox* CreateGearLoot(); // by chance

    // ---- Places on its floor (room_ground.cpp)

    std::vector<engine::Ref<engine::Collider>> RoomGroundCollList; // those below "NavMeshGroup"

    static std::optional<engine::Hit> IsWalkable(engine::Vec3 checkPos); // on any floor
    bool IsRoomGround(const engine::Collider& collider) const;
    bool IsOnRoomGround(engine::Vec3 position) const;
    bool IsRoomPosAvailable(engine::Vec3 centerPos, float collRadius) const; // and free
    // A free one near the target; the target itself when none is found.
    engine::Vec3 RandomGetRoomGroundPos(engine::Vec3 targetPos, float expandRadius,
                                        float collRadius) const;
    // One that is also clear of boxes and of the ways out; the start when none is found.
    engine::Vec3 SearchClearAreaPosition(int maxIteratorNum, engine::Vec3 searchStartPos,
                                         float searchRaidus, float clearAreaRaius) const;

protected:
    virtual bool BlocksAWayOut(engine::Vec3 place) const;

    virtual void InitWhenSpawned();
    virtual void InitRoomActions();
    DungeonRoomSaveData RoomRecord() const;
    void ResetFrom(const DungeonRoomSaveData& record);

    virtual void AddKilledEnemyCount(Enemy& enemy);
    virtual void CheckIfNextWaveOrCleared();
    virtual void OnTheLastEnemyKilled();

    // ---- Steps of a battle that the kinds of rooms share

    void BeginCombat();              // for the player's passives, haste and music
    static void EndBattlePassives(); // those that last for a battle, or for some rooms
    void HideMapWidget();            // once, however often it is asked; see IsBattleOpen()
    void RestoreWidgets();

    Node m_arrivalPlace;

private:
    void GatherAreas();
    void GatherPieces();
    void PlaceDoor(DirOfDoor side, const DoorTemplates& doors);
    bool LeadsDown() const;
    void ShowWayDown();
    void PlayMusicOfEntry() const;
    void CloseTips();
    bool IsAnyWaveSpawning() const;
    engine::Routine CheckInNextFrame();
    engine::Routine DelySEEventPortalShow();
};
