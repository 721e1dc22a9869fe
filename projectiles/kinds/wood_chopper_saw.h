#pragma once

#include "projectiles/basic_projectile.h"

class AAb_WoodChopper;
class ProActBreakDmg;
class ProAct_OnHitCaptureAva;
class RadarDetecter;

// A thrown saw. It carries enemies to an ordered point, hovers there and grinds, and flies home.
// The first of its TriggerOnUpdateBegin is the ProActBreakDmg that makes it grind.
class WoodChopperSaw : public BasicProjectile {
public:
    enum class StateOfSaw { Null, FlyingToTargetPos, Staying, Returning };

    static void Describe(engine::Fields<WoodChopperSaw>& fields);

    StateOfSaw SawState() const { return m_state; }

    void InitDataByBodyEquip(BodyEquipment& e, AbActBodyEqLaunchPro& act) override;
    void InitDataByAbAction(AbActLaunchProjectile& abAct) override;

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

    engine::Ref<ProAct_OnHitCaptureAva> CaptureProAct;
    engine::Ref<engine::SceneObject> SmokeEffect;
    engine::Ref<engine::SceneObject> SuckEffect;
    engine::Ref<RadarDetecter> SearchRadarPre;
    float TriggerReturnDis = 20; // it doesn't wait for a thrower who is this far away
    float SuckRadius = 3.5f;
    float SuckVelocity = 6;
    float MaxMoveDisWhenLaunchByAbAct = 6;

protected:
    void Step() override;
    void ProjectileMovement() override;

private:
    void Throw(engine::Vec3 target, float stayTime, bool sucks);
    void CheckAndChangeState(float distance);
    void Enter(StateOfSaw state);
    void Hover();
    void TurnHome();
    void ComeHome();
    ProActBreakDmg& Grinding() const;
    void SpawnMyRadar();
    void DespawnMyRadar();
    void Suck();

    StateOfSaw m_state = StateOfSaw::Null;
    float m_timeInState = 0;
    engine::SpawnRef<AAb_WoodChopper> m_myWCAb;
    engine::Vec3 m_targetPos;
    float m_stayTime = 0;
    bool m_sucks = false;
    float m_shrinksAt = 0; // this far from home; 0 once it has
    engine::SpawnRef<RadarDetecter> m_radar;
    std::vector<engine::SpawnRef<BasicAvatar>> m_searchedEnerList;
};
