#pragma once

#include "dungeon/dungeon_room.h"

namespace engine {
class ParticleEmitter;
}

class OriRoomCabin;
class SafeRoomNPC;
class SoundEffectObj;

// A room in which a sub-level begins.
class ILevelStartingRoom {
public:
    virtual engine::SceneObject& PlayerBornPoint() const = 0;
    virtual void StageOn() = 0; // places the player, lifts the curtain and hands over control

protected:
    ~ILevelStartingRoom() = default;
};

// Where the cabin comes down that brings the player into a level.
class OriginDungRoom : public DungeonRoom, public ILevelStartingRoom {
public:
    static void Describe(engine::Fields<OriginDungRoom>& fields);

    engine::SceneObject& PlayerBornPoint() const override;
    engine::Vec3 RescuePlace() const override;

    void StageOn() override { ShowCabinLand(); }
    void StartOriRoomShow(); // the cabin is heard a second before it is seen
    void ShowCabinLand();
    void PlayCabinFallingSE() const;
    static void PlayPreHeatBGM();

    void OnPlayerEnterRoom() override;

    engine::Ref<OriRoomCabin> PlayerCabin;
    engine::Ref<SoundEffectObj> CabinFallingSEPre, CabinLandSEPre;

protected:
    void InitWhenSpawned() override;

private:
    engine::Routine DelyWithFallSE();
};

// The rest between two sub-levels of a level: it ends the one, with people and a box, and begins
// the other, empty.
class SafeDungeonRoom : public DungeonRoom, public ILevelStartingRoom {
public:
    static void Describe(engine::Fields<SafeDungeonRoom>& fields);

    engine::SceneObject& PlayerBornPoint() const override { return *m_playerBornPoint; }
    engine::Vec3 RescuePlace() const override;

    void StageOn() override;
    void OnPlayerEnterRoom() override;

protected:
    void InitWhenSpawned() override;

private:
    void Welcome();
    void ToggleVulthoom(bool isThere);
    void ToggleParticles(bool emit);
    engine::Routine HandOverControl();

    Node m_playerBornPoint, m_lootBoxSpawnPos;
    engine::Ref<SafeRoomNPC> Yhoundeh, Bast, Vulthoom; // the first one leads on
    Node m_vulthoomMark;
    std::vector<engine::Ref<engine::ParticleEmitter>> m_ParticleGroup;
};
