#pragma once

#include "projectiles/basic_projectile.h"
#include "projectiles/projectile_anim_event.h"

// The thunder stroke of an electric generator. Its picture points along its up axis.
class ProjectileElectricGenLv1 : public BasicProjectile {
public:
    static void Describe(engine::Fields<ProjectileElectricGenLv1>& fields);

    void AssignEndPosEffect(); // once it has been placed and sized

    void OnDespawned() override;

    Effect EndPosEffect;

private:
    engine::SpawnRef<EffectAnimObj> m_spawnedEffect;
};

// The clips of a mark on the ground, onto which a missile falls.
class MonitorProAnimEvent : public ProjectileAnimEvent {
public:
    static void Describe(engine::Fields<MonitorProAnimEvent>& fields);

    void ResetLayer();
    void CallMissile();
    void MissileOnPosition();
    void OnProjAnimEnd() override { TriggerDelyRecycle(); }

    engine::Ref<engine::SceneObject> Missile;
    engine::Ref<engine::SceneObject> MissileParticle;
    engine::Ref<SoundEffectObj> MissileSFXPre;
    float MissileMaxSpd = 0;
    float MissielAcc = 0; // the part of its speed that it gains in a second
    engine::Vec3 MissileLocalPos;

private:
    engine::Routine Fall();
};

// An attack that is no shot: a collider that is on for a moment.
class BasicAtkEffect : public engine::Component {
public:
    static void Describe(engine::Fields<BasicAtkEffect>& fields);

    engine::Routine ControlAtkCollider();

    engine::Ref<engine::Collider> AtkCollider;
    float ColliderLastTime = 0.2f;
};
