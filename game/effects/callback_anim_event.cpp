/*
 * Runs the callback at the index that a clip names. An index outside the list is ignored, so a
 * clip may fire before anything has been listed.
 */
#include "game/effects/callback_anim_event.h"

#include "engine/fields.h"

void CallbackAnimEvent::Describe(engine::Fields<CallbackAnimEvent>& fields) {
    fields.Add<&CallbackAnimEvent::m_ClearAllEventAfterDespawn>();
    fields.Event<&CallbackAnimEvent::TriggerAction>();
}

void CallbackAnimEvent::TriggerAction(int actionIdx) {
    if (actionIdx < 0 || size_t(actionIdx) >= InAnimEvents.size()) return;
    if (const auto callback = InAnimEvents[size_t(actionIdx)]) callback(); // it may change the list
}

void CallbackAnimEvent::OnDespawned() {
    if (m_ClearAllEventAfterDespawn) InAnimEvents.clear();
}
