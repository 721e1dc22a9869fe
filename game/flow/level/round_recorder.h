#pragma once

#include "engine/signal.h"

#include <optional>

namespace ZoDirovu {

enum class InformationRecorderStatus { Idle, Recording, Pause, End };

// Counts what happens in one run, and tells at its end what the player has earned.
class GameRoundInfomationRecorder {
public:
    struct Reward {
        int dizedevEmbleReward = 0;
        float mechaExpReward = 0;

        bool operator==(const Reward&) const = default;
    };

    ~GameRoundInfomationRecorder();

    InformationRecorderStatus Status() const { return m_status; }
    void StartRecord(); // or goes on after a pause
    void PauseRecord();
    void EndRecord(bool isGameClear); // the first end counts

    void AddExtraHammonReward(int extra) { m_extraDizedevReward += extra; }
    void AddExtraExpRewardFactor(float extra) { m_extraExpRewardFactor += extra; }

    // ---- Counted on the way

    int64_t StartTime() const { return m_startTime; } // local, in seconds
    int Difficulty() const { return 1; }
    int SubLevelNum() const { return m_subLevelNum; } // after the end: those that were finished
    int DiscoveredRoomNum() const { return m_discoveredRoomNum; }
    int ClearedRoomNum() const { return m_clearedRoomNum; }
    int ClearedBattleUnderRoomNum() const { return m_clearedBattleUnderRoomNum; }
    int BossKilledNum() const { return m_bossKilledNum; }
    int CausedDamage() const { return m_causedDamage; } // by shots, but those of traps
    int TookDamage() const { return m_tookDamage; }

    // ---- Known from the end on

    bool IsClearedGame() const { return m_isClearedGame; }
    std::optional<Reward> RoundReward() const { return _roundReward; }
    std::optional<int64_t> RoundDuration() const { return m_roundDuration; } // seconds
    std::optional<int> FinalSectDataNum() const { return m_finalSectDataNum; }
    std::optional<int> RoomNum() const { return m_roomNum; } // of all four levels
    float ProgressRate() const;                              // the discovered part of them
    int PickedEquipmentNum() const { return m_pickedEquipmentNum; }
    const std::vector<uint32_t>& CurrentEquipmentIds() const { return m_currentEquipmentIds; }
    const std::vector<uint32_t>& NatureAbilityIds() const { return m_natureAbilityIds; }
    const std::vector<uint32_t>& AcquireAbilityIds() const { return m_acquiredAbilityIds; }

private:
    void Listen();
    void RecordTheMecha();
    Reward Earned() const;

    InformationRecorderStatus m_status = InformationRecorderStatus::Idle;
    std::vector<engine::ScopedConnection> m_handlers;
    int m_extraDizedevReward = 0;
    float m_extraExpRewardFactor = 1;

    int64_t m_startTime = 0;
    int m_subLevelNum = 0;
    int m_discoveredRoomNum = 0;
    int m_clearedRoomNum = 0;
    int m_clearedBattleUnderRoomNum = 0;
    int m_bossKilledNum = 0;
    int m_causedDamage = 0;
    int m_tookDamage = 0;

    bool m_isClearedGame = false;
    std::optional<Reward> _roundReward;
    std::optional<int64_t> m_roundDuration;
    std::optional<int> m_finalSectDataNum;
    std::optional<int> m_roomNum;
    int m_pickedEquipmentNum = 0;
    std::vector<uint32_t> m_currentEquipmentIds, m_natureAbilityIds, m_acquiredAbilityIds;
};

} // namespace ZoDirovu
