#pragma once

#include "projectiles/basic_projectile.h"

// An area that acts on everybody who enters it, once for each entry.
class RangeEffectPro : public BasicProjectile {
public:
    void OnSpawned(engine::Pool& pool) override;
    void OnFrame() override {}

protected:
    void Touch(engine::Collider& other) override;
};

class CastedRangeEffectPro : public RangeEffectPro {};

// An area with a cloud of particles, which thins out when the area has ended.
template <class Area> class Clouded : public Area {
public:
    void OnSpawned(engine::Pool& pool) override;
    void EnterTheEndOfPro(BasicProjectile::TypeOfProEndLife endLifeType) override;

    engine::Ref<engine::ParticleEmitter> ParticleSystemObj;
};
extern template class Clouded<RangeEffectPro>;
extern template class Clouded<BasicProjectile>;

class TctTypeFEffectArea : public Clouded<RangeEffectPro> {
public:
    static void Describe(engine::Fields<TctTypeFEffectArea>& fields);
};

class FlameEffectArea : public Clouded<BasicProjectile> {
public:
    static void Describe(engine::Fields<FlameEffectArea>& fields);
};

// An area that acts on whoever stays inside, once in each period, the first time after one.
class DelyDmgProjectile : public BasicProjectile {
public:
    static void Describe(engine::Fields<DelyDmgProjectile>& fields);

    void OnSpawned(engine::Pool& pool) override;
    void OnTriggerExit(engine::Collider& other) override;

    float ContactLastTime = 0.5f; // the period, in seconds

protected:
    void Step() override;
    void Touch(engine::Collider& other) override;

private:
    struct Guest {
        engine::SpawnRef<BasicAvatar> avatar;
        bool isOnOwnersSide = false;
        float untilNextHit = 0;
    };
    std::vector<Guest> m_guests; // one for each collider inside
};
