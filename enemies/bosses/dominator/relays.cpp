/*
 * Lets clips start and stop the whine and send a drone away. The relay keeps a single reference to
 * the running sound, so a start has to stop the former one first, and the despawn goes through the
 * same stop.
 */
#include "enemies/bosses/dominator/relays.h"

#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"

void DominatorSEAnimEvent::Describe(engine::Fields<DominatorSEAnimEvent>& fields) {
    using R = DominatorSEAnimEvent;
    fields.Add<&R::M2ChargeSE>();
    fields.Event<&R::StartM2ChargeSE, &R::EndM2ChargeSE>();
}

void DominatorSEAnimEvent::StartM2ChargeSE() {
    // If a clip starts the sound twice without its end event between, the reference to the first
    // would be overwritten and nothing could stop it.
    EndM2ChargeSE();
    m_SpawnedM2ChargeSE = PlaySoundOn(M2ChargeSE, Object());
}

void DominatorSEAnimEvent::EndM2ChargeSE() { StopSound(m_SpawnedM2ChargeSE); }

void DominatorUAVAnimEvent::Describe(engine::Fields<DominatorUAVAnimEvent>& fields) {
    fields.Base<EnemyAnimEvent>();
    fields.Add<&DominatorUAVAnimEvent::RelUAV>();
    fields.Event<&DominatorUAVAnimEvent::AnimEventDespawn>();
}
