#pragma once

#include "engine/component.h"

namespace engine {
class Animator;
class SpriteRenderer;
} // namespace engine

class SoundEffectObj;

// Stands beside the animator of the launch pad's unit, out of which every run begins.
class LaunchUnitAnim : public engine::Component {
public:
    static void Describe(engine::Fields<LaunchUnitAnim>& fields);

    void StartLaunch();
    void PlayCabinCloseSFX();
    void CompleteLaunch();
    void ShowContinueMenu();

    engine::Ref<engine::Animator> AnimCont;
    engine::Ref<engine::SpriteRenderer> BaseSprite;
    engine::Ref<SoundEffectObj> CabinCloseSFXPre;
};
