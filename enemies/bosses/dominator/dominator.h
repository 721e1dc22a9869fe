#pragma once

#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_body_part.h"
#include "enemies/bosses/part_animators.h"

class AbActDespawnEnemy;
class AbActMoveToTargetSideByPlayerPos;
class AbActMulLinearLaser;
class AbActSelectPosInRange;
class AbActTriggerExeOrFailActByPosCheck;
class BossRoom_Dominator;
class Dominator;
class SpawnEnemyUntilNum;

// A drone of the Dominator. When it is shot down it only breaks, and stays until it is called in.
class DominatorUAV : public BossBodyPartEnemy, public PartAnimators {
public:
    enum class ATK_TYPE { MODE04 = 1, MODE05 }; // it crosses the room, or guards a quarter

    static void Describe(engine::Fields<DominatorUAV>& fields);

    bool CanWorking() const { return TreeFlag("CanWorking"); }
    bool CheckSpecificStateByIndex(int index) const override { return index == int(m_AtkType); }

    void UpdateHPStateByDominator(int structValue, int shieldValue, ATK_TYPE atkType);
    void SetPosCheckTarget(const engine::Ref<engine::SceneObject>& target);

    void Death() override;
    void RealDeath() { BossBodyPartEnemy::Death(); }
    void RecycleByRecycleAction() override; // it leaves with a clip, which calls the next one
    void AnimEventDespawn();

    engine::SpawnRef<Dominator> RelDominator;

private:
    void SetWorks(bool works);
    engine::Routine Leave();

    engine::Ref<engine::SceneObject> RecycleEffect;
    std::vector<engine::Ref<AbActTriggerExeOrFailActByPosCheck>> PosCheckAct;
    ATK_TYPE m_AtkType = ATK_TYPE::MODE04;
};

// A great eye that fights on the ground, and out of reach in the air. Each drone that it loses adds
// a quarter to its gauge; those lost while it flies, when it lands. It remembers the wounds of its
// drones until it has been knocked down.
class Dominator : public BasicBoss, public PartAnimators {
public:
    enum class ENGINE_STATE { ON_GROUND = 1, ON_AIR };
    using Place = engine::Ref<engine::SceneObject>;

    static void Describe(engine::Fields<Dominator>& fields);

    // ---- Its room tells it these

    void SetMaxMovePos(Place leftsideMaxPos, Place rightsideMaxPos, Place defaultPos);
    void SetMode3(Place leftPos, Place rightPos, Place centerPos);
    void InitRoomBoundary(float topy, float bottomy, float leftx, float rightx,
                          Place mode4TargetPos, Place flyTarget, Place spawnPos);

    // ---- Ground and air

    bool CheckSpecificStateByIndex(int index) const override { return index == int(EngineState); }
    void ChangeCurSpecStateByIndex(int index) override;
    void SwitchJetParticle(bool isOn);

    // ---- For its drones

    void OnDroneLost();
    void AddHitDownCount() { m_CountToHitDown++; }
    void UpdateEnemyDataBeforeRecycle(Enemy& drone);

    // ---- As a boss

    void OnStageAnimEnd() override;
    void Hurt(const SourceRef& source, const HitInfo& hit) override;
    void GetUpFromHitDown() override;
    void OnEndDeath() override;

    void OnSpawned(engine::Pool& pool) override;

private:
    struct EnemyHpState {
        engine::Ref<Enemy> drone; // over all its lives
        int StructValue = 0, ShieldValue = 0;
    };
    using PosChecks = std::vector<engine::Ref<AbActTriggerExeOrFailActByPosCheck>>;

    void GetReadyToWork() override;
    void FuncOnEnterHitDownState() override;
    engine::Routine PlayEnterSE();
    BossRoom_Dominator* Room() const;
    void LiftEye(bool isLifted);

    void OnFlyUpMoveComplete();
    void OnLandMoveComplete();
    void TakeOff();
    void TouchDown();

    void ListenTo(SpawnEnemyUntilNum& summon, DominatorUAV::ATK_TYPE atkType);
    void SetUpDrone(DominatorUAV& drone, DominatorUAV::ATK_TYPE atkType);
    EnemyHpState* StateOf(const Enemy& drone);

    engine::Ref<engine::SceneObject> Eye, JetEffectGroupRoot, ShutdownEffectGroup;
    engine::Ref<engine::SceneObject> OnHitDownBuff;
    engine::Ref<AbActDespawnEnemy> EnemyRecycleAction;
    engine::Ref<AbActMoveToTargetSideByPlayerPos> MasterSparkMoveAct;
    engine::Ref<AbActMulLinearLaser> MulLineLaserAct, MulLaserTipsAct, M6Wave01, M6Wave02;
    engine::Ref<SpawnEnemyUntilNum> Mode4SpawnAct, Mode5SpawnAct;
    std::vector<engine::Ref<AbActSelectPosInRange>> PosSelectorList; // one for each quarter
    engine::Ref<BasicEnemyAbility> AbilityFlyUp, AbilityLand;
    PosChecks AbActFlyComplete, AbActLandComplete;
    float HPPercentToTriggerStage2 = 0.6f;
    float HPPercentToFly = 0.2f; // it takes off each time that it has lost so much
    float OnFlyTimeToCloseGroundEffect = 3;
    engine::Ref<SoundEffectObj> EnterSE;

    ENGINE_STATE EngineState = ENGINE_STATE::ON_GROUND;
    Place Mode4TargetPos;
    float m_NextTriggerValue = 0;
    int m_CountToHitDown = 0; // drones lost since the last take-off
    std::vector<EnemyHpState> m_UAVHpDic;
    int m_MaxUAVStructV = 0, m_MaxUAVShieldV = 0;
    engine::SpawnRef<Buff> m_SpawnedHitDownBuff;
};
