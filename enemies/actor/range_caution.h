#pragma once

#include "engine/component.h"

namespace engine {
class CapsuleCollider;
}

class Enemy;

// How far an enemy's alarm carries: a trigger that is on for one physics step at a time.
class RangeCaution : public engine::Component {
public:
    static void Describe(engine::Fields<RangeCaution>& fields);

    void InitCollider(float radius, Enemy& enemy);
    void TriggerNearbyEnemy();

    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void SetPulse(bool isOn);

    engine::Ref<engine::CapsuleCollider> RelCollider;
    engine::Ref<Enemy> RelEnemy;
    bool m_hasSeenStep = false;
};
