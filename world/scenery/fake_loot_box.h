#pragma once

#include "world/basic_gizmos.h"
#include "world/interactive/box_lock.h"

// A box with nothing in it, on which a thief shows what he is about to do to the real ones.
class FakeLootBox : public BasicGizmos, public BoxLock {
public:
    FakeLootBox() : BoxLock(this) {}
    static void Describe(engine::Fields<FakeLootBox>& fields);

    void BeOpened();

    void OnDespawned() override;
};
