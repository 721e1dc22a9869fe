#pragma once

#include "projectiles/basic_projectile.h"
#include "projectiles/projectile_anim_event.h"

// The mark of an orbital strike. The weapon drags it along; its clips open it and bring the strike
// down. Given up while it opens it only fades, later it burns out and leaves a remnant.
class OrbitalAttackArea : public BasicProjectile {
public:
    static void Describe(engine::Fields<OrbitalAttackArea>& fields);

    const auto& TargetList() const { return m_targetList; } // all whom it has hit
    void AddTarget(BasicAvatar& avatar);

    void TrackingTraget(engine::Vec3 targetPosition); // for one frame
    void ExecuteExplode();
    void EndOrbitalLaser() { EnterTheEndOfPro(TypeOfProEndLife::Naturally); }
    void EnterTheEndOfPro(TypeOfProEndLife endLifeType) override;

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

    std::vector<engine::Ref<engine::Animator>> AnimList; // the second one tells the state
    std::vector<engine::Ref<engine::SpriteRenderer>> SpriteRenderList; // the third is the column
    std::vector<Effect> SmokeEffectList;
    Effect GroundRemin;

private:
    void FadeAway(TypeOfProEndLife endLifeType);
    void BurnOut();
    void SpawnSmokeEffect();
    void DespawnSmokeEffect();

    bool m_isEnding = false;
    std::vector<engine::SpawnRef<BasicAvatar>> m_targetList;
    std::vector<engine::SpawnRef<EffectAnimObj>> m_onlineSmokeEffectList;
};

class OrbitalMarkProAnimEvent : public ProjectileAnimEvent {
public:
    static void Describe(engine::Fields<OrbitalMarkProAnimEvent>& fields);

    void ExecuteExplosion();
    void PlayAimSE();
    void StopAnimSE();

    void OnDespawned() override { StopAnimSE(); }

    engine::Ref<SoundEffectObj> AimSE;

private:
    engine::SpawnRef<SoundEffectObj> m_spawnedAimSE;
};
