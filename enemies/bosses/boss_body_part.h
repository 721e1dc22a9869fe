#pragma once

#include "enemies/enemy.h"

class BasicBoss;
class BasicBossRoom;

// An enemy that belongs to a boss: a battery, a drone, a hand. Nothing pushes it, and where others
// die it may only fall asleep for a while.
class BossBodyPartEnemy : public Enemy {
public:
    static void Describe(engine::Fields<BossBodyPartEnemy>& fields);

    virtual void AssignMyRelatedBoss(BasicBoss& boss);
    // For one that comes with its boss: it waits from the first of these until the second.
    void FuncAfterBossPartSpawn(BasicBossRoom& room);
    virtual void FormallyEnterWork();

    // ---- Sleep

    void EnterSleepMode();
    void ExitSleepMode();
    void ExitSleepImmediately();                         // without the clip
    void ResetSleepModeTimerByTargetTime(float seconds); // of one that sleeps
    virtual void OnEndExitSleepAnim();

    // ---- As an enemy

    void AssignEnemyRelatedRoom(DungeonRoom& room) override;
    void Hurt(const SourceRef& source, const HitInfo& hit) override;
    void StructHurt(int damage) override;
    void StartHitBackForceMove(const SourceRef&, engine::Vec2, float, float,
                               TypeOfBehavLimit) override {}
    void BeForcedKeepMoving(engine::Vec2, float) override {}
    void EnterDyingInLogic() override;

    void OnSpawned(engine::Pool& pool) override;

    // ---- From the template

    bool IfEnterSleepOnNearDeath = true;
    float HPRestoreRateAfterSleep = 1; // of all its points
    std::string EnterSleepModeAnimSName = "EnterSleepMode";
    std::string ExitSleepModeAnimSName = "ExitSleepMode";

    // ---- Of this life

    engine::SpawnRef<BasicBoss> RelatedBoss;
    engine::SpawnRef<BasicBossRoom> RelatedBossRoom;
    float SleepModeLastTime = 3; // the hitDownTime of its row
    bool IsInSleepMode = false;  // until it has got up again

protected:
    void InitEnemyData() override;
    virtual void FuncOfEnterSleepMode();
    virtual void ShowSleepModeEffect() {}
    virtual void RemoveSleepModeEffect() {}

private:
    engine::Routine Sleep(float seconds);
    void WakeUpRestored();

    engine::RoutineHandle SleepModeTimerCoro;
};
