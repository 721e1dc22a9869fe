#pragma once

#include "engine/component.h"
#include "engine/signal.h"
#include "foundation/persistence/midrun.h"

class BasicPassiveAbility;
class DungeonRoom;

// Something that a room has done for it: a wave, a gift, a countdown.
class BasicRoomAction : public engine::Component, public IMidwaySaveable {
public:
    struct BasicRoomActionSaveData {
        int RoomId = 0;
        std::vector<float> RoomPos;

        static void Describe(engine::Fields<BasicRoomActionSaveData>& fields);
    };

    static void Describe(engine::Fields<BasicRoomAction>&) {}

    virtual void InitRoomAction(DungeonRoom& room);

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer&) override {}
    void RedoMidway(const ZoDirovu::SaveDataContainer&) override {}

protected:
    engine::Ref<DungeonRoom> RelativeRoom;
};

// Marks for authors. The loot itself is the loot manager's business.
class RActSpawnLoot : public BasicRoomAction {};
class CurrencyLootByKillNum : public RActSpawnLoot {};
class NormalRoomBonus : public RActSpawnLoot {};

// Lends the player passive abilities for some rooms.
class RAct_AddPAbToPlayer : public BasicRoomAction {
public:
    static void Describe(engine::Fields<RAct_AddPAbToPlayer>& fields);

    void AddSpecPAbToPlayer();

    std::vector<engine::Ref<BasicPassiveAbility>> PAbPrefabListToBeAdded;
    int TargetPAbLevel = 1;
    int RoomNumBeforeRemovePAb = 1;
    std::vector<engine::SpawnRef<BasicPassiveAbility>> InstalledPAbList;
};

class RoomTimer : public BasicRoomAction {
public:
    static void Describe(engine::Fields<RoomTimer>& fields);

    engine::Signal<> OnTimeOverEvent; // for the next time only

    void StartTiming();
    void StopTiming();

    void OnFrame() override;
    void OnDespawned() override;

    float TimerTargetTime = 30;
    float passedTime = 0;
    float remainTime = 0;
    bool TimerFlag = false;
};
