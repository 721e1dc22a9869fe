#include "world/scenery/fake_loot_box.h"

#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"

void FakeLootBox::Describe(engine::Fields<FakeLootBox>& fields) {
    fields.Base<BasicGizmos>();
    fields.Add<&FakeLootBox::LockEffectPre, &FakeLootBox::LockEffectPos>();
}

void FakeLootBox::SpawnMyLockEffect() {
    if (!LockEffectPre || !LockEffectPos || MyLockEffect) return;

    MyLockEffect = &EffectPool().Spawn(*LockEffectPre, LockEffectPos->Position());
    MyLockEffect->SyncRenderSortWithAnObj(*this, EffectAnimObj::TypeOfSyncWithObjSort::CoverTarget);
}

void FakeLootBox::SetLockBool(std::string_view name, bool value) const {
    if (MyLockEffect && MyLockEffect->MyAnimator) MyLockEffect->MyAnimator->SetBool(name, value);
}

void FakeLootBox::BeOpened() {
    if (GizAnimator) GizAnimator->SetBool("OpenBox", true);
}

void FakeLootBox::OnDespawned() {
    BasicGizmos::OnDespawned();
    if (MyLockEffect) engine::Despawn(MyLockEffect->Object());
}
