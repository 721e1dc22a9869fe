#pragma once

#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_anim_event.h"

#include <array>

class AXTerminal_Battery;
class BossRoom_AXTerminal;

// It stands in the wall and takes next to nothing until it is down. Its two batteries do the
// fighting, and beating them fells it. The switch in its room rolls its eyes: one battery goes off,
// or both attack in step, and then a single one is enough.
class AXTerminal : public BasicBoss {
public:
    static void Describe(engine::Fields<AXTerminal>& fields);

    bool IsInSyncMode() const { return !myBatteryInSync.empty(); }

    void RelateWithMyBattery(AXTerminal_Battery& left, AXTerminal_Battery& right);

    // ---- The switch

    void ToggleRandomEyeEffect(bool rolls);
    void ResultAfterInteractSwitch(); // when the eyes have stopped

    // ---- What its batteries tell it

    void OnMyBatteryTurnOnOrOff(const AXTerminal_Battery& battery, bool isOn);
    void OnMyBatteryEnterSleep();
    void OnMySyncBatteryEnterSleep();
    void AfterSyncModeEnd(AXTerminal_Battery& battery);

    // ---- As a boss

    void ActiveAndGetReady() override;
    void FormallyEnterWork() override;
    void StartHitBackForceMove(const SourceRef&, engine::Vec2, float, float,
                               TypeOfBehavLimit) override {}
    void GetUpFromHitDown() override;
    void OnEndExitHitDown() override;
    void EnterDyingInLogic() override;

    int BatterySyncModeAtkMaxTimes = 6;
    float SyncModeChance = k_leastSyncChance; // grows with each roll that brings none

protected:
    void InitEnemyData() override;
    void OnLifeTime() override;
    void FuncOnEnterHitDownState() override;

private:
    static constexpr float k_leastSyncChance = 0.33f;

    BossRoom_AXTerminal& MyAXBossRoom() const;
    std::array<AXTerminal_Battery*, 2> Batteries() const;
    void ShowEyes(std::string_view state) const;
    void ShowEye(const AXTerminal_Battery& battery, bool isOn) const;
    void RaiseDmgVoid();

    void TurnOnOneBattery();
    static void DealForBatteryAfterInteractSwitch(AXTerminal_Battery& battery, bool turnsOn);
    void OnBatteryEnterSyncMode();
    engine::Routine RestAfterSync();
    void BlockSwitch();
    void ReleaseSwitch();

    engine::Ref<engine::SceneObject> AXDmgVoidBuffPre;
    float DmgVoidRate = 0.95f;
    float HitDownVRateOnBatterySleep = 0.35f;
    float TurnOffBatteryTimrAfterSync = 3;
    engine::Ref<engine::Animator> LeftEyeEffect, RightEyeEffect;
    engine::Ref<engine::SceneObject> LeftEyeOriPos, RightEyeOriPos;
    engine::Ref<engine::Animator> RandomEyeEffect; // its first state is the roll
    std::string EyeActiveAnimSName = "EyeActive";
    std::string EyeInactiveAnimSName = "EyeInactive";
    std::string EyeSyncAnimSName = "EyeSync";
    std::string EyeBlankAnimSName = "Blank";
    std::string SyncModeAnimSName = "SyncMode";

    engine::SpawnRef<AXTerminal_Battery> Battery_Left, Battery_Right;
    std::vector<const AXTerminal_Battery*> myBatteryInSync; // those that haven't finished
    engine::SpawnRef<Buff> AXDmgVoidBuff;
    bool m_blocksSwitch = false;
    engine::RoutineHandle m_restAfterSync;
};

class AXTerminalAnimEvent : public BossAnimEvent {
public:
    static void Describe(engine::Fields<AXTerminalAnimEvent>& fields);

    void ShowRandomEyesResult();
    void SEOnSelect();
};
