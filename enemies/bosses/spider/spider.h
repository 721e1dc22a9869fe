#pragma once

#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_body_part.h"
#include "enemies/bosses/part_animators.h"

class AbActEnterByLand;
class SpawnEnemyUntilNum;

// Each time it has lost a share of its points it goes up to the ceiling and sends down its brood.
// Its tree hears of that by "Leave", "SpawnMSpider" and "AllMiddleSpiderDead".
class Boss_Spider : public BasicBoss, public PartAnimators {
public:
    enum class CLIMB_STATE { ON_AIR = 1, ON_LAND };

    static void Describe(engine::Fields<Boss_Spider>& fields);

    void UpdateSpawnActionPos(std::span<const engine::Ref<engine::SceneObject>> spawnPosList);

    bool CheckSpecificStateByIndex(int index) const override { return index == int(LandState); }
    void ChangeCurSpecStateByIndex(int index) override;
    void Hurt(const SourceRef& source, const HitInfo& hit) override;

    void OnCreate() override;
    void OnSpawned(engine::Pool& pool) override;

private:
    void TellTree(std::string_view variable) const;
    void OnMiddleSpiderDead();
    engine::Routine RestartTree();
    engine::Routine AllowSummonAfterCD();

    float TriggerLeaveHP = 0.15f; // of all its points, between two departures
    engine::Ref<SpawnEnemyUntilNum> MSpiderSpawner;
    float SpawnCD = 20; // from the end of a wave until it may summon on land

    CLIMB_STATE LandState = CLIMB_STATE::ON_LAND;
    float m_NextRateToTriggerLeave = 0;
    engine::RoutineHandle m_OnlineTimer, m_ReCoro;
};

// Comes down from the ceiling, and bursts into young ones when it is killed.
class Boss_MiddleSpider : public Enemy {
public:
    enum class CLIMB_STATE { ON_AIR, ON_LAND };

    static void Describe(engine::Fields<Boss_MiddleSpider>& fields);

    void UpdateSpiderHP(int /*structValue*/, int /*shieldValue*/) { m_IsRecycleByAction = false; }

    // Trees set the state counting from 1, but ask for it counting from 0.
    bool CheckSpecificStateByIndex(int index) const override { return index == int(AirState); }
    void ChangeCurSpecStateByIndex(int index) override;
    void InitMyHpBar() override;
    void RecycleByRecycleAction() override; // it takes its time, and leaves no young
    void EnterDyingInLogic() override;

    void OnSpawned(engine::Pool& pool) override;

private:
    engine::Routine RecycleAfterLeaving();

    engine::Ref<AbActSpawnEnemy> SpawnActBeforeDeath;
    engine::Ref<BasicEnemyAbility> ActBeforeRecycle;
    engine::Ref<AbActEnterByLand> EnterAct;

    CLIMB_STATE AirState = CLIMB_STATE::ON_AIR;
    bool m_IsRecycleByAction = false;
    engine::RoutineHandle m_DelyReCoro;
};

// Hatches from a nest. However it ends, that frees one of the room's places for small spiders.
class Boss_SmallSpider : public Enemy, public PartAnimators {
public:
    static void Describe(engine::Fields<Boss_SmallSpider>& fields);

    void EnterDyingInLogic() override;
    void OnDespawned() override;

protected:
    void InitEnemyData() override;

private:
    engine::SpawnRef<SoundEffectObj> m_SpawnedSmallSpiderSE;
};

// A nest, which the room counts likewise.
class Boss_SmallSpiderSpawner : public BossBodyPartEnemy {
public:
    void EnterDyingInLogic() override;
};

class SpiderAdditSEAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<SpiderAdditSEAnimEvent>& fields);

    void PlaySE_JumpAtkStart();
    void PlaySE_JumpAtkLand();
};
