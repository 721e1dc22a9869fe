#pragma once

#include "dungeon/under_rooms/under_room.h"

class CurrencyLootBox;
class FakeLootBox;
class LootBoxThief;
class ProcessBarUI;
class TimerUI;

// The kennel opens, and what lives in it wants to play. It pays like any room.
class UR_Doghouse : public UnderRoom {
public:
    static void Describe(engine::Fields<UR_Doghouse>& fields);

protected:
    void QuestStartFunc() override;
    void OnTheLastEnemyKilled() override { RoomQuestComplete(); }
    void OnQuestEnded() override;

private:
    engine::Routine LetThemOut();
    engine::Routine DelayDropAllLoot(double time);

    engine::Ref<BasicGizmos> Door;
};

// Four cages open. Who is still standing when the time is up has won, like who has beaten them all.
class UR_QuartetCage : public UnderRoom {
public:
    static void Describe(engine::Fields<UR_QuartetCage>& fields);

    void StopTiming() override;
    void CreateLoot() override;
    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;

protected:
    void QuestStartFunc() override;
    void OnTimerEveryTick() override;
    void OnTheLastEnemyKilled() override;
    void OnQuestEnded() override;

private:
    engine::Routine LetThemOut();
    engine::Routine DelayDropAllLoot(double time);

    std::vector<engine::Ref<BasicGizmos>> CageDoorList;
    engine::SpawnRef<ProcessBarUI> m_CurProcessBar;
};

// A box of money runs empty while the player fights for it.
class UR_TimeIsMoney : public UnderRoom {
public:
    struct UR_TimeIsMoneySaveData : UnderRoomSaveData {
        bool IsSpawned = false;
        int RemainSMNum = 0;

        static void Describe(engine::Fields<UR_TimeIsMoneySaveData>& fields);
    };

    static void Describe(engine::Fields<UR_TimeIsMoney>& fields);

    CurrencyLootBox* MoneyBox() const { return RoomLootBox.Get(); }
    float RemainSMNum = 0;

    void OnPlayerEnterRoom() override;
    void OnExitRoom() override;
    void OnPlayFailedInTheRoom() override;
    void StopTiming() override;

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;
    void RedoMidway(const ZoDirovu::SaveDataContainer&) override {}

protected:
    void InitWhenSpawned() override;
    void QuestStartFunc() override;
    void OnTimerEveryTick() override;
    void OnTheLastEnemyKilled() override;
    void OnQuestEnded() override;

private:
    void PlaceMoneyBox();
    void ShowAmount() const;
    void HideTimer();
    engine::Routine BeginFightAndCountdown();

    engine::Ref<TimerUI> TimerObj; // a template
    Node TimerPos, CurrencyBoxPos;
    float OriginSMNum = 60;
    float SMUpRateByWaveLv = 0.25f;
    float SMDeltaNum = 5; // is lost in each second

    bool m_IsSpawned = false;
    engine::SpawnRef<CurrencyLootBox> RoomLootBox;
    engine::SpawnRef<TimerUI> m_SpawnedTimerUI;
};

// Locked boxes, a thief who picks their locks, and waves that keep the player from him. What is
// left in the end is the player's.
class UR_LootBoxFight01 : public UnderRoom {
public:
    struct UR_LootBoxFight01SaveData : UnderRoomSaveData {
        bool IsBoxSpawned = false;

        static void Describe(engine::Fields<UR_LootBoxFight01SaveData>& fields);
    };

    static void Describe(engine::Fields<UR_LootBoxFight01>& fields);

    // ---- From the template
    engine::Ref<SpawnSpecificWaveEnemy> SpawnThiefAct; // with one spawn point, and no wave's place
    engine::Ref<FakeLootBox> TheLootBoxForShow;

    engine::SpawnRef<LootBoxThief> MyThief;
    Kelvane::LiveList<RoomLootBox> FightLootBoxList; // those that are still there

    // ---- For the thief
    void AfterThiefFakeUnlockShow();
    void ShowUnlockProcessBar(float maxTime);
    void CloseUnlockProcessBar();
    void OnAllLootBoxHasBeenStolen() { SuspendSpawningEnemy(); }
    void OnThiefDieCheck();

    void InitRoomData() override;
    void OnPlayerEnterRoom() override;
    void BackCameraAndRecoverPlayerAction(float camBackTime) override;

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;
    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;

protected:
    void InitWhenSpawned() override;
    void QuestStartFunc() override;
    void DealStartCombatPAbs() override {} // not before the thief's show is over
    void OnTheLastEnemyKilled() override { RoomQuestComplete(); }
    void OnQuestEnded() override;

private:
    engine::Routine SpawnTheThief();
    void OnThiefSpawned();
    engine::Routine WaitForFirstWave();

    float WaitingTimeForFirstWave = 5;
    std::vector<Node> LootBoxPosList, UnlockPosList; // at the same index
    engine::Ref<ProcessBarUI> UnlockProcessBarPre;

    bool m_IsBoxSpawned = false;
    engine::SpawnRef<ProcessBarUI> m_UnlockProcessBar;
};
