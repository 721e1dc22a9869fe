#pragma once

#include "abilities/ability_action.h"
#include "actions/launch/launch_kit.h"

class LaserRayPro;

// An action that launches shots or beams. The subclass says whose they are, where they start and
// where they go.
class LaunchAction : public BasicAbAction, public LaunchKit {
public:
    static void Describe(engine::Fields<LaunchAction>& fields);

    float RayMaxDistance = 50;
    float RayWidth = 0.25f; // half of what hits
    float RayImageWidth = 0.5f;

    void Adopt(LaserRayPro& ray); // which one of its beams has grown on its way

    void OnDespawned() override;

protected:
    void InitAbActionProperty() override;

    // What is launched, where that isn't always TheProPre.
    virtual const engine::SceneObject* ProTemplate() const { return TheProPre.Get(); }
    bool HasProjectileTemplate() const;
    bool LaunchesBeams() const;

    // One shot, or one beam with the rays of its bounces.
    void LaunchThePro(engine::Vec3 place, engine::Vec2 toward);
    void LaunchOneGeneralPro(engine::Vec3 place, engine::Vec2 toward);
    virtual void LaunchLaserRayPro(engine::Vec3 start, engine::Vec2 toward);

    // Makes a fresh shot or ray its owner's.
    virtual void BindPro(BasicProjectile& pro) = 0;
    // What comes after the binding. A shot has been turned its way, a first ray has been laid; the
    // test for walls follows.
    virtual void SetUpShot(BasicProjectile&, engine::Vec2 /*toward*/) {}
    virtual void SetUpHeadRay(LaserRayPro&) {}
    virtual bool TurnsShots() const { return true; }
    void GrantPiercingAndBounces(BasicProjectile& pro) const;

    bool CanThroughTarget = false;
    bool CanBounce = false;
    int MaxBounceTimes = 1;
    bool m_wallsStopShots = true; // when they start inside of one

private:
    LaserRayPro& SpawnRay(engine::Vec3 start);
};
