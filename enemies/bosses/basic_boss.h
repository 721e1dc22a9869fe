#pragma once

#include "enemies/enemy.h"

namespace engine {
class Curve;
}

class BasicBossRoom;
class BossStateBar;
class SoundEffectObj;

// What waits at the end of a level. It makes an entrance, fights in stages, and can be hurt only
// while its room is in battle. Nothing pushes it: pushes fill a gauge, and a full one fells it.
class BasicBoss : public Enemy {
public:
    enum class StageOfBoss { NotReady, Stage01, Stage02, Stage03, Stage04 };

    static void Describe(engine::Fields<BasicBoss>& fields);

    // ---- Its entrance, in this order

    void FuncAfterBossSpawn(BasicBossRoom& room); // it stands still, in the pose "Locked"
    void PlayOnstageShow();
    virtual void OnStageAnimEnd();
    virtual void FormallyEnterWork();

    // ---- Stages. Their clocks run only while the tree is in the branch of the present one.

    virtual void DecideWhichStage() {}
    virtual void ConvertToStage01() { EnterStage(StageOfBoss::Stage01); }
    virtual void ConvertToStage02() { EnterStage(StageOfBoss::Stage02); }
    virtual void ConvertToStage03() { EnterStage(StageOfBoss::Stage03); }
    virtual void ConvertToStage04() { EnterStage(StageOfBoss::Stage04); }
    void ChanceToEnterAssignedStage(StageOfBoss stage, float chance);
    void StartToTimeBossStage() { StageTimerFlag = true; }
    void StopTimingBossStage() { StageTimerFlag = false; }

    // ---- The knock-down. It IsShutDown from its fall until it stands again, and by nothing else.

    float HitDownRate() const { return HitDownMaxValue > 0 ? CurHitDownV / HitDownMaxValue : 0; }

    void IncreaseHitDownValue(int points);
    void IncreaseHitDownValue(float share); // of the whole gauge, rounded down
    void EnterHittedDownState();            // at once, if it stands and the battle is on
    virtual void GetUpFromHitDown();
    virtual void OnEndExitHitDown(); // called by the clip in which it gets up

    void GetMyBornUnstoppableBuff(); // it holds until the first knock-down
    void RemoveMyBornUnstoppableBuff();

    // ---- As an enemy

    void AssignEnemyRelatedRoom(DungeonRoom& room) override;
    void InitMyHpBar() override {} // its room shows the bars when the entrance is over
    void Hurt(const SourceRef& source, const HitInfo& hit) override;
    void StartHitBackForceMove(const SourceRef& source, engine::Vec2 vec, float velocity,
                               float time, TypeOfBehavLimit limLevel) override;
    bool FeelsEveryShot() const override { return true; } // or no gun would ever fell it
    void BeForcedKeepMoving(engine::Vec2 vec, float velocity) override;
    void ToggleSelfRigiCollider(bool isOn) override;
    void JudgeIsShutDown() override {}
    void CheckUnstoppableVisionEffectWork() override { DisableUnstoppableVisionEffect(); }
    void Death() override;
    void OnEndDeath() override;

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

    // ---- From the template

    engine::Ref<BasicEnemyAbility> BossOnStageAb; // its entrance; may be absent
    std::string EnterHitDownAnimSName = "EnterHitDown";
    std::string ExitHitDownAnimSName = "ExitHitDown";
    bool IfOpenRigiColl = true;
    bool IfDespawnAfterDeath = true; // or it stays, as a wreck

    // ---- From its row

    float HitDownMaxValue = 80;
    float HitDownBaseTime = 5;

    // ---- Of this life

    engine::SpawnRef<BasicBossRoom> RelativeBossRoom;
    engine::SpawnRef<BossStateBar> MyBossHPBar;
    StageOfBoss BossStage = StageOfBoss::NotReady;
    float CurHitDownV = 0;

protected:
    bool IsInBattle() const;
    float TimeInStage(StageOfBoss stage) const { return stage == m_timedStage ? m_timeInStage : 0; }
    void ResetStageTime() { m_timeInStage = 0; }
    void ShowHitDownValue(); // the gauge on the screen glides to CurHitDownV

    void InitEnemyData() override;
    void OnLifeTime() override;
    virtual void FuncOnEnterHitDownState();
    void StopHitDownTimer(); // and its sound

    bool HasStartedHDTimer = false; // it is down, and the gauge drains

private:
    void EnterStage(StageOfBoss stage);
    void EliminateHDVNaturally();
    engine::Routine StayDown(float startDelay);

    engine::Ref<const engine::Curve> m_hitFlash; // of all its sprites: a giant mustn't strobe

    bool StageTimerFlag = false;
    StageOfBoss m_timedStage = StageOfBoss::NotReady; // the clocks of all others stand at 0
    float m_timeInStage = 0;
    engine::SpawnRef<Buff> myBornUnstoppableBuff;
    engine::SpawnRef<Buff> HitDownBehavLimitBuff;
    engine::SpawnRef<SoundEffectObj> HitDownSFX;
    engine::RoutineHandle HitDownTimerCoro;
};
