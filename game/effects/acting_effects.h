#pragma once

#include "engine/signal.h"
#include "game/effects/effect_anim_obj.h"

// Effects that are more than a picture: at the key frame of their clip they hurt or set on fire.

class AbActAddOneBuff;
class BasicAvatar;
class BasicPassiveAbility;
class Buff;
class Enemy;
class Player;
class RadarDetecter;
enum class TypeOfDmgOrHeal;

// Hurts one actor in the player's name.
class DmgEnemyEffect : public EffectAnimObj {
public:
    static void Describe(engine::Fields<DmgEnemyEffect>& fields);

    // At the key frame, and again when it is detached. Loses its listeners with every life.
    engine::Signal<> AfterDealDmgEvent;

    void ReadyForDmg(BasicAvatar& target, Player* source, TypeOfDmgOrHeal dmgType, int dmgValue);

    void NoneParaFun01() override;
    void DetachFromTargetAva() override;
    void OnDespawned() override;

    bool m_TriggerDmgPAb = true;

private:
    void DealDmgAtAnimPoint();

    engine::SpawnRef<BasicAvatar> m_target;
    engine::SpawnRef<Player> m_source;
    TypeOfDmgOrHeal m_dmgType{};
    int m_dmgValue = 0;
};

// Puts out an enemy's flames, and deals at once what they would have dealt in time.
class ExpDotObjEffect : public EffectAnimObj {
public:
    static void Describe(engine::Fields<ExpDotObjEffect>& fields);

    // At the key frame, and again when it is detached. Loses its listeners with every life.
    engine::Signal<> AfterExplosionEvent;

    void ReadyForDotExplosion(Enemy& target, Player* source);

    void NoneParaFun01() override;
    void DetachFromTargetAva() override;
    void OnDespawned() override;

    float HitBackV = 8;
    float HitBackT = 0.3f;

private:
    void DealDmgByDotLayers();

    engine::SpawnRef<Enemy> m_targetEnemy;
    engine::SpawnRef<Player> m_source;
    int m_dmgValue = 0;
};

// Gives the buff of its passive to all enemies that its radar finds.
class SpreadDotEffect : public EffectAnimObj {
public:
    static void Describe(engine::Fields<SpreadDotEffect>& fields);

    void GetRelativeData(int supLayerPerTime);
    void StartToSpreadDot();
    void NoneParaFun01() override { StartToSpreadDot(); }

    engine::Ref<RadarDetecter> MyRadar;
    engine::Ref<BasicPassiveAbility> AddDotPAb;

protected:
    void InitSelfData() override;

private:
    AbActAddOneBuff& AddDotAct() const;
};

// What an electric mark becomes at its third layer. It hurts those around it, and when enough of
// them touch each other they go off.
class Alternator : public EffectAnimObj {
public:
    static void Describe(engine::Fields<Alternator>& fields);

    Buff* RelElectricMark() const { return m_relElectricMark.Get(); }
    void SetRelElectricMark(Buff* mark);
    void FindEnoughNearbyAlternator();

    void OnDespawned() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

    engine::Ref<BasicPassiveAbility> m_RangeDmgPAb; // a template
    engine::Ref<BasicPassiveAbility> m_ElectricBloomPAb;
    engine::Ref<engine::Collider> m_CheckTrigger;

protected:
    void InitSelfData() override;

private:
    engine::Routine EndMark();

    engine::SpawnRef<Buff> m_relElectricMark;
    engine::SpawnRef<BasicPassiveAbility> m_spawnedRangeDmgPAb;
};
