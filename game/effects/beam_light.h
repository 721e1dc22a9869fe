#pragma once

#include "engine/component.h"

namespace engine {
class SpriteRenderer;
}

// The light that a beam throws: it lies below the beam's sprite, goes along with it, and is several
// times as wide. One that falls lies as a pool on the ground.
class BeamLight : public engine::Component {
public:
    static void Describe(engine::Fields<BeamLight>& fields);

    void OnCreate() override;
    void OnLateFrame() override;

private:
    float m_width = 3; // times that of the beam
    float m_alpha = 0.25f;
    float m_fall = 0; // units down the screen
    engine::Ref<const engine::SpriteRenderer> m_beam;
    engine::Ref<engine::SpriteRenderer> m_light;
};
