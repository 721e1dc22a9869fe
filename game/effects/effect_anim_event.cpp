/*
 * Passes two clip events on to an effect, which names itself through InitRelative whenever it
 * spawns. The end of a clip makes the effect disappear; the other event calls its namesake.
 * Without an effect neither does anything.
 */
#include "game/effects/effect_anim_event.h"

#include "engine/fields.h"
#include "game/effects/effect_anim_obj.h"

void EffectAnimEvent::Describe(engine::Fields<EffectAnimEvent>& fields) {
    fields.AddAs<&EffectAnimEvent::m_relativeEffect>("RelativeEffect");
    fields.Event<&EffectAnimEvent::OnAnimEnd, &EffectAnimEvent::NoneParaFun01>();
}

void EffectAnimEvent::InitRelative(EffectAnimObj& effect) { m_relativeEffect = &effect; }

void EffectAnimEvent::OnAnimEnd() {
    if (m_relativeEffect) m_relativeEffect->DisappearSelf();
}

void EffectAnimEvent::NoneParaFun01() {
    if (m_relativeEffect) m_relativeEffect->NoneParaFun01();
}
