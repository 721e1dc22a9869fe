#pragma once

#include "engine/component.h"

namespace engine {
class CapsuleCollider;
}

// The short gust of a blast, which blows debris away. It comes from the effect pool.
class EffectCollider : public engine::Component {
public:
    static void Describe(engine::Fields<EffectCollider>& fields);

    void InitEffectCollider(float effectRange, float forceInCenter, float rangeParam,
                            float lifeTime);

    void OnSpawned(engine::Pool&) override { m_lifeTimer = 0; }
    void OnFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;

    engine::Ref<engine::CapsuleCollider> Collider;
    float LifeTime = 0.1f;
    float ForceInCenter = 30;
    float RangeParam = 0.2f;

private:
    float m_lifeTimer = 0;
};
