#pragma once

#include "enemies/bosses/boss_anim_event.h"
#include "enemies/bosses/dominator/dominator.h"

class SoundEffectObj;

// What the clips of the Dominator and of its drones can call.

class DominatorAnimEvent : public BossAnimEvent {};

// The whine of its stare.
class DominatorSEAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<DominatorSEAnimEvent>& fields);

    void StartM2ChargeSE();
    void EndM2ChargeSE();

    void OnDespawned() override { EndM2ChargeSE(); }

private:
    engine::Ref<SoundEffectObj> M2ChargeSE;
    engine::SpawnRef<SoundEffectObj> m_SpawnedM2ChargeSE;
};

class DominatorUAVAnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<DominatorUAVAnimEvent>& fields);

    void AnimEventDespawn() { RelUAV->AnimEventDespawn(); }

private:
    engine::Ref<DominatorUAV> RelUAV;
};
