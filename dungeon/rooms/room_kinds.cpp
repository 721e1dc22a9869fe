/*
 * Gives three kinds of room their own rules on top of DungeonRoom. A normal room starts its first
 * wave when the player walks in and ends the battle passives when it is cleared, an end room
 * clears itself on entry, and a merchant room carries the merchant's remaining stock through a
 * save. The overrides call the base as well, and whether they do so before or after their own work
 * matters.
 */
#include "dungeon/rooms/room_kinds.h"

#include "actors/player/player.h"
#include "dungeon/actions/enemy_wave.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "npc/dungeon/merchant.h"

using ZoDirovu::SaveDataContainer;

// ---- NormalDungRoom

void NormalDungRoom::Describe(engine::Fields<NormalDungRoom>& fields) {
    fields.Base<DungeonRoom>();
}

void NormalDungRoom::InitWhenSpawned() {
    // Set ahead of the base's initialisation, so that it already finds the class of the room.
    RoomClass = ClassOfRoom::Normal;
    DungeonRoom::InitWhenSpawned();
}

void NormalDungRoom::InitRoomData() {
    DungeonRoom::InitRoomData();
    // Set after the base's call, so that the base cannot overwrite it.
    IfAutoOpenDoorOnCleared = true;
}

void NormalDungRoom::OnPlayerEnterRoom() {
    DungeonRoom::OnPlayerEnterRoom();
    SpawnFirstWaveEnemy();
}

// May be called repeatedly: a wave index of 0 or more means that the fight has begun, and the call
// then does nothing. The index is set to 0 even when there is no wave to spawn, so an empty list
// is reported once and not at every entry.
void NormalDungRoom::SpawnFirstWaveEnemy() {
    if (IsCleared() || CurEnemyWaveIndex() >= 0) return;

    HasBeenExplored = false; // until it is won
    DecideTotalEnemyWaveByCurWaveLv();
    if (DecidedSpawnWaveEActList().empty()) {
        engine::LogError("room {} has no wave of this level, and is cleared", Object().Name());
        OnWaveSpawned();
    } else
        DecidedSpawnWaveEActList().front()->SpawnTheWaveEnemyByEffect();
    SetCurEnemyWaveIndex(0);
    Player::Current()->StartOnRoomInBattlePAb();
}

void NormalDungRoom::ClearThisRoom() {
    // Without this check a second call would end the battle passives again.
    if (IsCleared()) return;
    DungeonRoom::ClearThisRoom();
    EndBattlePassives();
}

// ---- EndRoom

void EndRoom::Describe(engine::Fields<EndRoom>& fields) {
    fields.Base<DungeonRoom>();
    fields.Add<&EndRoom::RelNPC>();
}

void EndRoom::InitWhenSpawned() {
    // Added before the base initialises, so that the character is in the list by then.
    RelativeNPCList.emplace_back(RelNPC.Get());
    DungeonRoom::InitWhenSpawned();
}

void EndRoom::OnPlayerEnterRoom() {
    DungeonRoom::OnPlayerEnterRoom();
    ClearThisRoom();
}

// ---- MerchantRoom

void MerchantRoom::MerchantRoomSaveData::Describe(engine::Fields<MerchantRoomSaveData>& fields) {
    fields.Base<DungeonRoomSaveData>();
    fields.Add<&MerchantRoomSaveData::LastRemainGearID>();
}

void MerchantRoom::Describe(engine::Fields<MerchantRoom>& fields) {
    fields.Base<DungeonRoom>();
    fields.Add<&MerchantRoom::MyMerchantNPC>();
}

void MerchantRoom::InitWhenSpawned() {
    RelativeNPCList.emplace_back(MyMerchantNPC.Get());
    DungeonRoom::InitWhenSpawned();
}

// Without a merchant the list stays empty, which RedoMidway takes as nothing to restore.
SaveDataContainer MerchantRoom::ExtractMidway() {
    MerchantRoomSaveData record{RoomRecord()};
    if (MyMerchantNPC) record.LastRemainGearID = MyMerchantNPC->LastTimeRemainedEIDList;
    return SaveDataContainer(record);
}

void MerchantRoom::ResetMidway(const SaveDataContainer& container) {
    ResetFrom(container.Unbox<MerchantRoomSaveData>());
}

// A saved stock of {3, 8} replaces the merchant's list, and the mark of a first opening is taken
// off. An empty list leaves the merchant as it was spawned.
void MerchantRoom::RedoMidway(const SaveDataContainer& container) {
    DungeonRoom::RedoMidway(container);
    const std::vector<int> stock = container.Unbox<MerchantRoomSaveData>().LastRemainGearID;
    if (!MyMerchantNPC || stock.empty()) return;
    MyMerchantNPC->SetIsFirstOpen(false);
    MyMerchantNPC->LastTimeRemainedEIDList = stock;
}
