#pragma once

#include "world/basic_gizmos.h"

class AbActSpawnAttachedBomb;
class BasicProjectile;
class BombSpawningAction;
class SoundEffectObj;

// A gizmo whose clip "Explode" launches a blast and ends it again.
class BombGizmos : public BasicGizmos {
public:
    static void Describe(engine::Fields<BombGizmos>& fields);

    void InitGizOnGetRelatedObj(BasicAvatar& owner) override;
    BasicProjectile* StartMeleePro(); // absent when the launch was refused
    void EndMeleePro();

protected:
    engine::SpawnRef<BombSpawningAction> MyAbAct;

private:
    engine::Ref<BasicPassiveAbility> MyLaunchProPAb; // its main action launches one shot
    engine::SpawnRef<BasicProjectile> m_blast;
};

// Dives onto a point at a slant, and blows up there.
class GizAirStrike : public BombGizmos {
public:
    enum class TypeOfLandExplosion { Immediate, DelayByTime };

    static void Describe(engine::Fields<GizAirStrike>& fields);

    void StartToStrike(BombSpawningAction& abAct, engine::Vec3 landPos, bool fromTheRight);

    void OnDespawned() override;

private:
    engine::Routine Dive(engine::Vec3 landPos, float seconds);

    float StartBaseHeight = 10;
    float OffsetAngle01 = 45; // from the vertical: the flattest
    float OffsetAngle02 = 25; // and the steepest dive
    float LandBaseTime = 0.8f;
    bool LandTimeEffectByAngle = true;
    TypeOfLandExplosion LandExplosionType = TypeOfLandExplosion::Immediate;
    float DelayExpTime = 2;
    engine::Ref<SoundEffectObj> m_OnLandingSFX;

    engine::SpawnRef<SoundEffectObj> m_SpawnedLandingSFX;
};

// Sticks to an avatar, and blows up after a while or when its carrier dies.
class GizDragonBomb : public BombGizmos {
public:
    enum class StateOfBomb { Attaching, Waiting, Explode };

    static void Describe(engine::Fields<GizDragonBomb>& fields);

    void GetRelativeData(AbActSpawnAttachedBomb& abAct);
    void EnterWaitingState();
    void SpawnMeleePro();
    void DragonBombExplore();
    void DetachFromTargetAva() override;

    void OnLateFrame() override;

private:
    engine::Routine BurnFuse();

    float DelayTime = 0;
    StateOfBomb BombState = StateOfBomb::Attaching;
};

class AirStrikeGizAnimEvent : public GizmosAnimEvent {
public:
    static void Describe(engine::Fields<AirStrikeGizAnimEvent>& fields);

    void StartToExplode() { MyAS().StartMeleePro(); }
    void EndExplosionPro() { MyAS().EndMeleePro(); }

private:
    GizAirStrike& MyAS() const { return *MyGizmos->As<GizAirStrike>(); }
};

class DragonBombAnimEvent : public GizmosAnimEvent {
public:
    static void Describe(engine::Fields<DragonBombAnimEvent>& fields);

    void EnterWaitingState() { MyDragonBomb().EnterWaitingState(); }
    void SpawnMeleePro() { MyDragonBomb().SpawnMeleePro(); }
    void EndMeleePro() { MyDragonBomb().EndMeleePro(); }

private:
    GizDragonBomb& MyDragonBomb() const { return *MyGizmos->As<GizDragonBomb>(); }
};
