#pragma once

#include "engine/component.h"
#include "engine/routine.h"

#include <vector>

namespace engine {
class Animator;
class ParticleEmitter;
class SpriteRenderer;
} // namespace engine

// What surrounds the whole mecha in super cool, or in super heat.
class PlayerSpecialStateEffect : public engine::Component {
public:
    static void Describe(engine::Fields<PlayerSpecialStateEffect>& fields);

    void EnterState();
    void ExitState(); // it closes a little later
    void CloseVFX();

    void OnDespawned() override { CloseVFX(); }

private:
    void Toggle(bool isShown);
    engine::Routine CloseLater();

    std::vector<engine::Ref<engine::SpriteRenderer>> SpriteGroup;
    std::vector<engine::Ref<engine::Animator>> AnimGroup;
    std::vector<engine::Ref<engine::ParticleEmitter>> PartGroup;
    float DelyClose = 0; // seconds

    bool m_Actived = false;
    engine::RoutineHandle m_CoroDelyCheck;
};
