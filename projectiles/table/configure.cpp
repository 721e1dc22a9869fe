/*
 * Tells the engine which fields the settings of shells and shot buffs have, so that they can be
 * filled from data.
 */
#include "projectiles/table/configure.h"

#include "engine/fields.h"
#include "engine/scene_object.h"
#include "game/effects/effect_anim_obj.h"

using namespace engine;

void Configure::Describe(Fields<Configure>& fields) { fields.Add<&Configure::m_featureCode>(); }

void ShellConfigure::Describe(Fields<ShellConfigure>& fields) {
    using C = ShellConfigure;
    // Without the base the feature code would be missing, and table rows name these settings by
    // it.
    fields.Base<Configure>();
    fields.Add<&C::ProType, &C::ColliderType, &C::Center, &C::Size, &C::TrailParticleObj,
               &C::TrailExistTime, &C::HealEffectObj, &C::IndieEffectAnimPre>();
}

void BuffConfigure::Describe(Fields<BuffConfigure>& fields) {
    using C = BuffConfigure;
    fields.Base<Configure>();
    fields.Add<&C::EffectTarget, &C::TriggerType, &C::BuffType, &C::EffectTime, &C::EffectValue,
               &C::EffectBreak, &C::BehavLimLv, &C::SuperposMaxLayers, &C::SuperposLayersPerTime>();
}
