/*
 * Keeps at most one lock effect on a box and passes its state on to the effect's animator as named
 * bools.
 */
#include "world/interactive/box_lock.h"

#include "engine/animation/animator.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"

void BoxLock::SpawnMyLockEffect() {
    if (!LockEffectPre || !LockEffectPos) return;

    RemoveLockEffect();
    MyLockEffect = &EffectPool().Spawn(*LockEffectPre, LockEffectPos->Position());
    MyLockEffect->SyncRenderSortWithAnObj(m_box);
}

void BoxLock::SetLockBool(std::string_view name, bool value) const {
    if (MyLockEffect) MyLockEffect->MyAnimator->SetBool(name, value);
}

bool BoxLock::IsBeingUnlocked() const {
    return MyLockEffect && MyLockEffect->MyAnimator->GetBool("Unlocking");
}

void BoxLock::RemoveLockEffect() {
    // The reference is emptied before the effect is told to disappear, so calls that follow find
    // no lock.
    if (const auto lock = std::exchange(MyLockEffect, {})) lock->DisappearSelf();
}
