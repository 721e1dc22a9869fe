#pragma once

#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_anim_event.h"

class DoubleSwingDash;
class ParticleEffectGo;
class RobGorillaMRock;

// A brawler that goes round three stages: it swings its fists, litters the room with rocks, and
// spins through them. How many rocks lie about decides what comes next.
class RobGorilla : public BasicBoss {
public:
    static void Describe(engine::Fields<RobGorilla>& fields);

    int ReadyRocks() const;

    void OnGetNewReadyMRock(RobGorillaMRock& rock);
    void OnConsumeMRock(RobGorillaMRock& rock);
    void CheckThrowStoneTimes() { CurThrowStoneCount++; }

    void DecideWhichStage() override;
    void ConvertToStage01() override;
    void ConvertToStage02() override;
    void Death() override;
    void OnSpawned(engine::Pool& pool) override;

private:
    void TellTree(std::string_view variable, int value);

    float MinStage1Time = 6, MaxStage1Time = 15;
    int MinThrowStoneCount = 1, MaxThrowStoneCount = 3;
    int MRockNumForStage03 = 9;
    float MaxTimeForStage03 = 6;

    float TargetTimeOfStage01 = 13;
    int TargetThrowStoneCount = 2;
    int CurThrowStoneCount = 0;
    std::vector<engine::SpawnRef<RobGorillaMRock>> CurReadyMRockList;
};

// It runs the actions of the gorilla's abilities by their places in the lists.
class RobGorillaAnimEvent : public BossAnimEvent {
public:
    static void Describe(engine::Fields<RobGorillaAnimEvent>& fields);

    void FirstSwingDash();
    void SecondSwingDash();
    void FirstSwingAtk();
    void EndFirstSwingAtk();
    void SecondSwingAtk();
    void EndSecondSwingAtk();
    void EndDoubleSwing();

    void RotateDash();
    void RotateAtkStart();
    void RotateAtkEnd();
    void EndRotateDash();

    void SwoopAtkStart();
    void SwoopAtkEnd();
    void EndSwoop();

    void ThrowStone();
    void EndThrowStone();
    void EndAngryPerformance();

    void Init(Enemy& enemy) override;

    engine::Ref<DoubleSwingDash> DoubleSwingDashAb; // two dashes, then two blows

private:
    engine::Ref<BasicEnemyAbility> SwoopAb;      // the blow
    engine::Ref<BasicEnemyAbility> RotateDashAb; // the dash, the blow
    engine::Ref<BasicEnemyAbility> ThrowStoneAb; // anything, the rocks
    engine::Ref<BasicEnemyAbility> AngryPerformanceAb;
    Prefab SwoopEffectPre;
    engine::Ref<ParticleEffectGo> RotateDashParticle;
};
