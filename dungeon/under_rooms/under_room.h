#pragma once

#include "dungeon/dungeon_room.h"
#include "engine/signal.h"

namespace ZoDirovu {
enum class CurrencyType;
}

class RAct_AddPAbToPlayer;

// A room below the grid, reached through a portal. It offers one quest, which its people start;
// while that lasts, the way up is closed.
class UnderRoom : public DungeonRoom {
public:
    enum class StateOfQuest { Inactived, OnGoing, Completed, Failed };
    enum class ROOM_EVENT_TYPE { UNMARK, COMBAT, EVENT };

    struct UnderRoomSaveData : DungeonRoomSaveData {
        std::vector<int> LinkedRoomCoord;
        int LinkedId = 0;
        StateOfQuest State = StateOfQuest::Inactived;
        std::vector<ZoDirovu::SaveDataContainer> NpcSaveDataContainers;

        static void Describe(engine::Fields<UnderRoomSaveData>& fields);
    };

    static void Describe(engine::Fields<UnderRoom>& fields);

    engine::Signal<> OnTimeOverEvent; // for the next time only

    ROOM_EVENT_TYPE RoomEventType() const { return m_RoomEventType; }
    DungeonRoom* UpperRoom() const;
    bool IconChanged() const { return m_IconChanged; } // the map shows that it is done
    engine::Vec3 ArrivalPlace() const override;

    // ---- The quest. It runs once, and ends once: in one way, or with the run.

    StateOfQuest QuestState = StateOfQuest::Inactived;

    void StartRoomQuest();
    void RoomQuestComplete() { EndQuest(StateOfQuest::Completed); }
    void RoomQuestFail() { EndQuest(StateOfQuest::Failed); }
    virtual void BackCameraAndRecoverPlayerAction(float camBackTime);

    // ---- Its countdown

    float TimerTargetTime = 30;
    float PassedTime = 0;
    float RemainTime = 0;
    bool TimerFlag = false;

    void StartToTime();
    virtual void StopTiming();

    // ---- For its people

    static bool CheckIfHasEnoughCurrency(ZoDirovu::CurrencyType type, int targetNum);
    void AddSpecPAbToPlayer(int rActIndex);
    void AddSpecPAbToPlayer(); // any of its gifts
    void ChangeIconAndPortalToCompleteState();

    void OnPlayerEnterRoom() override;
    void OnPlayFailedInTheRoom() override;

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;
    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;

    void OnFrame() override;

protected:
    virtual void QuestStartFunc();
    virtual void OnQuestEnded() {} // what the single quests add; QuestState tells how it went
    virtual void OnTimerEveryTick() {}
    virtual void DealStartCombatPAbs();
    void DealStopCombatPAbs();
    bool IsQuestRunning() const { return QuestState == StateOfQuest::OnGoing && !m_isRunLost; }
    void StartFirstWave();
    void StopTheFight(); // nobody comes any more, and who is there stands still
    void HideAllNPCs();

    UnderRoomSaveData QuestRecord() const;
    void ResetFrom(const UnderRoomSaveData& record);
    void RedoFrom(const UnderRoomSaveData& record);

    void InitWhenSpawned() override;
    void InitRoomActions() override;
    void AddKilledEnemyCount(Enemy& enemy) override;
    void OnTheLastEnemyKilled() override {}

private:
    void EndQuest(StateOfQuest outcome);
    engine::Routine GiveControlBack(float camBackTime);

    ROOM_EVENT_TYPE m_RoomEventType = ROOM_EVENT_TYPE::UNMARK;
    bool IfDirectStart = true; // otherwise its transport machine opens at once
    bool RemoveSpdExtrBuffWhenQS = true;
    bool ChangeIconOnceComplete = true;
    std::vector<engine::Ref<RAct_AddPAbToPlayer>> AddPAbToPlayerRActList;

    bool m_IconChanged = false;
};
