/*
 * Declares the rooms that differ from a plain DungeonRoom in how they are cleared or what they
 * save. They hook into the base through its virtual methods for spawning, entering, clearing and
 * saving, and add little state of their own.
 */
#pragma once

#include "dungeon/dungeon_room.h"

class BasicNPC;
class MerchantNPC;

// Shuts its doors behind the player, and opens them when its last wave has fallen.
class NormalDungRoom : public DungeonRoom {
public:
    static void Describe(engine::Fields<NormalDungRoom>& fields);

    void InitRoomData() override;
    void OnPlayerEnterRoom() override;
    // Called on every entry; it decides for itself whether a fight is still to begin.
    void SpawnFirstWaveEnemy();
    void ClearThisRoom() override;

protected:
    void InitWhenSpawned() override;
};

// Is cleared by walking in.
class EndRoom : public DungeonRoom {
public:
    static void Describe(engine::Fields<EndRoom>& fields);

    void OnPlayerEnterRoom() override;

protected:
    void InitWhenSpawned() override;

private:
    engine::Ref<BasicNPC> RelNPC;
};

class MerchantRoom : public DungeonRoom {
public:
    // Extends the base's record, so one container holds both the room's progress and the
    // merchant's stock.
    struct MerchantRoomSaveData : DungeonRoomSaveData {
        std::vector<int> LastRemainGearID;

        static void Describe(engine::Fields<MerchantRoomSaveData>& fields);
    };

    static void Describe(engine::Fields<MerchantRoom>& fields);

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;
    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;

protected:
    void InitWhenSpawned() override;

private:
    engine::Ref<MerchantNPC> MyMerchantNPC;
};
