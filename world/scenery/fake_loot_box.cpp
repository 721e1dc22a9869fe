/*
 * Opens a box by setting one bool on its animator, if it has one, and removes the lock's effect on
 * despawning.
 */
#include "world/scenery/fake_loot_box.h"

#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "game/effects/effect_anim_obj.h"

void FakeLootBox::Describe(engine::Fields<FakeLootBox>& fields) {
    fields.Base<BasicGizmos>();
    DescribeLock(fields);
}

void FakeLootBox::BeOpened() {
    if (GizAnimator) GizAnimator->SetBool("OpenBox", true);
}

void FakeLootBox::OnDespawned() {
    BasicGizmos::OnDespawned();
    RemoveLockEffect();
}
