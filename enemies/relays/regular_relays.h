#pragma once

#include "enemies/bosses/boss_anim_event.h"
#include "engine/base/vec.h"

class BasicEnemyAbility;
class DashMeleeAtk;
class EnemyAbility_AlterOther;

// The relays of enemies whose clips say more than numbers can. Most name an action by its place in
// its ability's list.

// A hatch that lets somebody out; also that of a boss.
class BDGeneratorBAnimEvent : public BossAnimEvent {
public:
    static void Describe(engine::Fields<BDGeneratorBAnimEvent>& fields);

    void SpawnBombDog();
    void CloseCabin();
    void DeathEffect01();
    void DeathEffect02();

private:
    engine::Ref<BasicEnemyAbility> SpawnEnemyAb;
    Prefab SpawnDogEffect;
    engine::Ref<engine::SceneObject> SpawnDogTrans;
    Prefab DeathExploreEffect01;
    Prefab DeathExploreEffect02;
};

class LittleOneAnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<LittleOneAnimEvent>& fields);

    void StartDash();
    void MeleeJudgeStart();
    void MeleeJudgeEnd();
    void MeleeAtkEnd();
    void SelfArmsHeal();

private:
    engine::Ref<BasicEnemyAbility> DashMeleeAb; // the dash, then the blow
    engine::Ref<BasicEnemyAbility> SelfArmsAb;
};

class MechanicEAnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<MechanicEAnimEvent>& fields);

    void SpawnTurretEffect();
    void OnPlaceTurret();
    void OnEndPlaceTurret();
    void TriggerDeathEMP();

private:
    engine::Ref<BasicEnemyAbility> PlaceTurretAb; // the effect, then the turret
    engine::Ref<BasicEnemyAbility> DeathEMPAb;
};

class MedicalRob01AnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<MedicalRob01AnimEvent>& fields);

    void OnReleaseHealWave();
    void OnHealWaveEnd();
    void OnChargeEnd();

private:
    engine::Ref<BasicEnemyAbility> HealWaveAb; // the wave, then what follows it
    engine::Ref<BasicEnemyAbility> ChargeAb;
};

// The alarm is raised, and ended, by the clip of the first of its two effects.
class Monitor01AnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<Monitor01AnimEvent>& fields);

    void SpawnEffect();
    void OnAlter();
    void EndAlter();
    void RecycleAllEffect();

private:
    EffectAnimObj* AttachEffect(const Prefab& effectPre, engine::Vec3 localPosition) const;

    engine::Ref<EnemyAbility_AlterOther> AlterSkill; // what follows the alarm, what goes with it
    Prefab AlterEffect01, AlterEffect02;
    engine::Vec3 AE01Pos, AE02Pos;
    engine::SpawnRef<EffectAnimObj> m_SpawnedEffect01, m_SpawnedEffect02;
};

// On that first effect.
class MonitorAlterEffect : public engine::Component {
public:
    static void Describe(engine::Fields<MonitorAlterEffect>& fields);

    void DoAlter();
    void RecycleEffects();

    engine::SpawnRef<Monitor01AnimEvent> RelativeAnimEvent;
};

class RobDogH1AnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<RobDogH1AnimEvent>& fields);

    void BiteJudgement();
    void OnDashBiteEnd();
    void OnRoarEnd();

private:
    engine::Ref<DashMeleeAtk> DashBiteAb;
    engine::Ref<BasicEnemyAbility> RoarAb;
};

class RobZombieR0AnimEvent : public EnemyAnimEvent {};

class LootThiefAnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<LootThiefAnimEvent>& fields);

    void AfterFailAnimEnd();
};
