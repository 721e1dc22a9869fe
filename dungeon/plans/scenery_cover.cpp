/*
 * Puts the scenery to sleep while this component is enabled, and wakes it again when the component
 * is disabled.
 */
#include "dungeon/plans/scenery_cover.h"

#include "engine/fields.h"
#include "engine/scene_object.h"

void SceneryCover::Describe(engine::Fields<SceneryCover>& fields) {
    fields.Add<&SceneryCover::m_scenery>();
}

void SceneryCover::OnEnable() { m_scenery->SetActive(false); }

void SceneryCover::OnDisable() {
    // The scenery may be gone by now, and under a sleeping parent it stays asleep.
    if (m_scenery && Object().Parent()->Active()) m_scenery->SetActive(true);
}
