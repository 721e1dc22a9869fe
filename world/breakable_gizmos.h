#pragma once

#include "world/basic_gizmos.h"
#include "world/breakage.h"

class SpriteCustomRender;

// Scenery that breaks under fire: a crate, a lamp, a bunker. What is left of it lies out of play.
class BreakAbleGizmos : public BasicGizmos, public Breakage {
public:
    static void Describe(engine::Fields<BreakAbleGizmos>& fields);

    TotalTypeOfGiz CurGizmosTotalType() const final { return GizmosTotalType; }

    void EnterDestroyedState(); // at the end of the clip in which it collapses

    void OnTriggerEnter(engine::Collider& other) override;

protected:
    void InitialGizOnSpawned() override;

private:
    void OnHit() override;
    void OnCracked(int stage) override;
    void OnDestroyed() override;
    void OnBreakDown(bool hidesSprite);
    engine::Routine DelayEndLife();
    int EffectOrder() const;

    bool DireDisableGizAfterOnBreakDown = false; // even when a clip could show its remains
    engine::Ref<engine::SceneObject> RemainPart;
    bool HasVFXOnDmgLv1 = false;
    engine::Ref<EffectAnimObj> VFXPreOnDmgLv1;
    engine::Ref<engine::SceneObject> VFXPosDmgLv1;
    bool HasVFXOnDmgLv2 = false;
    engine::Ref<EffectAnimObj> VFXPreWhenDmgLv2;
    engine::Ref<engine::SceneObject> VFXPosDmgLv2;

    engine::Ref<SpriteCustomRender> SpriteCR;
};
