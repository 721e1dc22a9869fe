#pragma once

#include "engine/class_info.h"
#include "engine/ref.h"

namespace engine {
class SceneObject;
}

class BasicObj;
class EffectAnimObj;

// The lock that a quest hangs before a box: it shakes while somebody picks it, and springs open.
// Until there is one, the others do nothing.
class BoxLock {
public:
    void SpawnMyLockEffect();
    void SetLockEffectUnlocking(bool isUnlocking) { SetLockBool("Unlocking", isUnlocking); }
    void SetLockEffectUnlocked() { SetLockBool("Unlocked", true); }
    void RemoveLockEffect();
    bool IsBeingUnlocked() const;

protected:
    explicit BoxLock(BasicObj* box) : m_box(*box) {}
    ~BoxLock() = default;

    template <class Box> static void DescribeLock(engine::Fields<Box>& fields) {
        fields.template Add<&BoxLock::LockEffectPre, &BoxLock::LockEffectPos>();
    }

private:
    void SetLockBool(std::string_view name, bool value) const;

    BasicObj& m_box;
    engine::Ref<EffectAnimObj> LockEffectPre;
    engine::Ref<engine::SceneObject> LockEffectPos;
    engine::SpawnRef<EffectAnimObj> MyLockEffect;
};
