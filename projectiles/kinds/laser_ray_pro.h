#pragma once

#include "projectiles/basic_projectile.h"

namespace engine {
class BoxCollider;
}

// A beam. It doesn't fly: whenever it is aimed it is laid anew, up to the first wall or, unless it
// pierces, the first target. One that bounces is a chain of beams, led by its head.
class LaserRayPro : public BasicProjectile {
public:
    static constexpr engine::Vec3 k_noImpact{-1000, -1000, 0}; // where the first ray comes from

    // How a ray ended, which is where the next one of its chain begins.
    struct ImpactInfor {
        bool ContinueBouncy = false;
        engine::Vec3 EndPosition;
        engine::Vec2 NextJumpOrient;
        engine::Vec3 LastImpactCenter = k_noImpact; // of the wall, which the next ray ignores
    };

    static void Describe(engine::Fields<LaserRayPro>& fields);

    const ImpactInfor& CurrentImpactInfor() const { return m_impact; }
    float Length() const { return m_length; }
    bool IsHeadRay() const { return m_isHeadRay; }
    const auto& DerivedBounceRayList() const { return m_derivedBounceRayList; }

    void SetRaySizeProperty(float maxDis, float rayWidth, float rayImageWidth, float xScale = 1);
    // True when it has ended on something that a further ray may bounce off.
    bool SetRay(engine::Vec3 rayStartPositon, engine::Vec2 rayOrient,
                engine::Vec3 lastImpactCenter = k_noImpact);
    void AssignAsHeadRay() { m_isHeadRay = true; }
    void GetMyDerivedBounceRay(LaserRayPro& ray); // the head takes it into its chain

    void SetTowardVec(engine::Vec2 assignVec) override; // lays the whole chain anew
    void SetAsSpawnInObs() override;
    void ToggleProCollision(bool toggle) override;

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnTriggerExit(engine::Collider&) override {}

    float RayWidth = 0.25f; // half of it
    float RayMaxDistance = 50;
    float RayLengthOnSpawnInObs = 0.03f;
    engine::Vec3 m_CheckBoxHalfSize{0.01f, 0.01f, 0.01f};
    engine::Ref<engine::BoxCollider> CurBoxCollider;
    engine::Ref<engine::SpriteRenderer> BlenderSprite; // a second picture of the same size
    Effect RayEndSomkeEffect;

protected:
    void Step() override { SyncTransformWithATransOnFixUpdate(); }
    void Touch(engine::Collider& other) override;

private:
    struct Ahead;
    Ahead LookAhead(engine::Vec3 lastImpactCenter) const;
    bool StartsInTarget() const;
    float FindEnd(engine::Vec3 lastImpactCenter);
    void Stretch(float length);
    bool LayBehind(const LaserRayPro& previous);
    void CheckMyBounceRayOnTransChanged();
    bool ExtendChain();
    void CutChain(size_t kept);
    bool HitsAnew(BasicAvatar& target);

    engine::Pool* m_pool = nullptr;
    ImpactInfor m_impact;
    float m_length = 0;
    float m_tail = 0; // from RayDe1Center on, the first ray hits who stands beside the barrel
    bool m_isHeadRay = false;
    engine::SpawnRef<LaserRayPro> MyHeadLaserRay;
    std::vector<engine::SpawnRef<LaserRayPro>> m_derivedBounceRayList;
    engine::SpawnRef<EffectAnimObj> m_rayEndImpactEffect;
    engine::SpawnRef<EffectAnimObj> m_spawnedSmokeEffect;
};
