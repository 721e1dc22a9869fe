#pragma once

#include "world/basic_gizmos.h"

class EffectAnimObj;

// A box with nothing in it, on which a thief shows what he is about to do to the real ones.
class FakeLootBox : public BasicGizmos {
public:
    static void Describe(engine::Fields<FakeLootBox>& fields);

    void SpawnMyLockEffect();
    void SetLockEffectUnlocking(bool isUnlocking) { SetLockBool("Unlocking", isUnlocking); }
    void SetLockEffectUnlocked() { SetLockBool("Unlocked", true); }
    void BeOpened();

    void OnDespawned() override;

private:
    void SetLockBool(std::string_view name, bool value) const;

    engine::Ref<EffectAnimObj> LockEffectPre;
    engine::Ref<engine::SceneObject> LockEffectPos;
    engine::SpawnRef<EffectAnimObj> MyLockEffect;
};
