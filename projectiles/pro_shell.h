#pragma once

#include "engine/component.h"

#include <vector>

namespace engine {
class Animator;
class SpriteRenderer;
} // namespace engine

class BasicProjectile;
class EffectAnimObj;
class ProjectileAnimEvent;

// Stands beside each collider of a shot, and leads whoever touches it to the shot.
class ProCollider : public engine::Component {
public:
    static void Describe(engine::Fields<ProCollider>& fields);

    // Absent, with an error in the log, when the collider has no such link.
    static BasicProjectile* ShotOf(const engine::Collider& collider);

    engine::Ref<BasicProjectile> RelativePro;
    engine::Ref<engine::Collider> RelCollider;
};

// The look of a shot of the table: its picture, clips, colliders and hit effects.
class ProShell : public engine::Component {
public:
    static void Describe(engine::Fields<ProShell>& fields);

    void AssignRelPro(BasicProjectile& relPro); // and becomes its child

    engine::Ref<engine::SpriteRenderer> ProSpriteRender;
    engine::Ref<engine::Animator> ProAnim;
    bool DisappearAnim = true;
    std::vector<engine::Ref<ProjectileAnimEvent>> ProAnimEventGroup;
    std::vector<engine::Ref<ProCollider>> ProColliderGroup;
    engine::Ref<EffectAnimObj> HitTargetObjEffectPre;
    engine::Ref<EffectAnimObj> HitObsEffectPre;
    engine::Ref<EffectAnimObj> RayEndSomkeEffect;
};
