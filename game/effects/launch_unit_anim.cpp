/*
 * Passes the events of a launch animation on to the current EffectLevel: the sound of the cabin,
 * the end of the launch and the continue menu. Describe registers the handlers as events. Only
 * StartLaunch works without a level, as it just raises the sprite.
 */
#include "game/effects/launch_unit_anim.h"

#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "game/effects/effect_hosts.h"

using Unit = LaunchUnitAnim;

void Unit::Describe(engine::Fields<Unit>& fields) {
    fields.Add<&Unit::AnimCont, &Unit::BaseSprite, &Unit::CabinCloseSFXPre>();
    fields.Event<&Unit::StartLaunch, &Unit::PlayCabinCloseSFX, &Unit::CompleteLaunch,
                 &Unit::ShowContinueMenu>();
}

void Unit::StartLaunch() {
    static constexpr int k_aboveTheHall = 500;
    BaseSprite->SetOrder(k_aboveTheHall);
}

void Unit::PlayCabinCloseSFX() {
    EffectLevel* level = EffectLevel::Current();
    if (level && CabinCloseSFXPre)
        level->PlaySEWithOverride(*CabinCloseSFXPre, Object().Position());
}

// The run starts while the archive is still being written.
void Unit::CompleteLaunch() {
    EffectLevel* level = EffectLevel::Current();
    // Without a level the animator's "Launch" stays as it is, too.
    if (!level) return;
    level->WriteAllAsync();
    // Cleared before the level goes on to the run.
    AnimCont->SetBool("Launch", false);
    level->OnLaunchAnimEnd();
    level->StartFromBornPlace();
}

void Unit::ShowContinueMenu() {
    if (EffectLevel* level = EffectLevel::Current()) level->ShowContinueMenu();
}
