#pragma once

#include "engine/collision/queries.h"
#include "foundation/collections/live_list.h"

class Enemy;
class Player;

// One room of a sub-level: its floor, who fights in it, and whether that is over.
class DungeonRoom : public engine::Component {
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

    static void Describe(engine::Fields<DungeonRoom>& fields);

    ClassOfRoom RoomClass = ClassOfRoom::Normal;
    bool IfClearedAtBegin = false;
    bool HasBeenExplored = false;
    bool CurIfPlayerInRoom = false;
    Kelvane::LiveList<Enemy> CurRoomAliveEnemyList; // each adds itself when it is given the room

    bool IsCleared() const { return m_isCleared; }
    void SetIsCleared(bool isCleared) { m_isCleared = isCleared; }
    bool SpawnNewEnemyPermission() const { return m_spawnNewEnemyPermission; }
    void SetSpawnNewEnemyPermission(bool isAllowed) { m_spawnNewEnemyPermission = isAllowed; }
    virtual bool CheckRoomIfCleared() const { return CurRoomAliveEnemyList.IsEmpty(); }

    // ---- The player comes and goes

    virtual void OnPlayerEnterRoom();
    virtual void OnExitRoom();
    virtual void OnPlayFailedInTheRoom() { StopAllEnemyBehav(); }
    void ToggleRoomMask(bool isShown);
    // Where whoever is transported here arrives, and where the player is put when it is stuck.
    virtual engine::Vec3 ArrivalPlace() const;
    virtual engine::Vec3 RescuePlace() const { return ArrivalPlace(); }

    // ---- The fight

    virtual void OnMyEnemyDie(Enemy& enemy);
    virtual void ClearThisRoom(); // once
    virtual void KillAllAliveEnemy();
    virtual void StopAllEnemyBehav();

    // ---- Places on its floor

    std::vector<engine::Ref<engine::Collider>> RoomGroundCollList; // those below "NavMeshGroup"
    float m_CenterExpandRadius = 15;
    float m_GroundPosCollRadius = 0.5f;

    static std::optional<engine::Hit> IsWalkable(engine::Vec3 checkPos); // on any floor
    bool IsRoomGround(const engine::Collider& collider) const;
    bool IsOnRoomGround(engine::Vec3 position) const;
    bool IsRoomPosAvailable(engine::Vec3 centerPos, float collRadius) const; // and free
    // A free one near the target; the target itself when none is found.
    engine::Vec3 RandomGetRoomGroundPos(engine::Vec3 targetPos, float expandRadius,
                                        float collRadius) const;

    void OnCreate() override;
    void OnFrame() override;

protected:
    virtual void CheckIfNextWaveOrCleared();
    virtual void OnTheLastEnemyKilled();
    void BeginCombat(); // for the player's passives

    engine::Ref<engine::SceneObject> RoomMask; // covers it while the player is elsewhere
    engine::Ref<engine::SceneObject> m_arrivalPlace;

private:
    void SpeedUpAfterClear(Player& player);

    bool m_isCleared = false;
    bool m_spawnNewEnemyPermission = true;
};
