/*
 * Plays an effect once by waiting for its clip to report the end. The clip calls the relay below
 * the effect, the relay calls the effect, and the effect's signal wakes the waiting routine.
 */
#include "ui/widgets/ui_effect_obj.h"

#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/scene_object.h"

void UIEffectObj::OnFirstFrame() {
    if (auto* relay = Object().FindBelow<UIEffectAnimEvent>()) relay->AssginRelativeObj(*this);
}

engine::Routine UIEffectObj::PlayOnce() {
    bool hasEnded = false;
    // Connected before the effect is shown, so that no end is missed. The connection is scoped
    // because its listener refers to a local variable of this routine.
    const engine::ScopedConnection end = OnAnimEndEvent.Connect([&] { hasEnded = true; });
    Object().SetActive(true);
    // Starts the animation over, as the effect may have been played before.
    Object().Find<engine::Animator>()->Rebind();
    co_await engine::Until([&] { return hasEnded; });
    Object().SetActive(false);
}

void UIEffectAnimEvent::Describe(engine::Fields<UIEffectAnimEvent>& fields) {
    fields.Event<&UIEffectAnimEvent::OnEffectAnimEnd>();
}
