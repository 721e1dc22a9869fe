/*
 * Joins the visible half of a projectile to its logic. AssignRelPro writes the projectile into
 * each collider link and clip relay of the shell, after which ShotOf can lead from a touched
 * collider back to it.
 */
#include "projectiles/pro_shell.h"

#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "projectiles/basic_projectile.h"
#include "projectiles/projectile_anim_event.h"

using namespace engine;

void ProCollider::Describe(Fields<ProCollider>& fields) {
    fields.Add<&ProCollider::RelativePro, &ProCollider::RelCollider>();
}

BasicProjectile* ProCollider::ShotOf(const Collider& collider) {
    // The link is looked for on the collider's own object, so every collider needs one right
    // beside it.
    const auto* link = collider.Object().Find<ProCollider>();
    if (link && link->RelativePro) return link->RelativePro.Get();
    LogError("检测到发射物 ： {} 未绑定碰撞器相关代码", collider.Object().Name());
    return nullptr;
}

void ProShell::Describe(Fields<ProShell>& fields) {
    using S = ProShell;
    fields.Add<&S::ProSpriteRender, &S::ProAnim, &S::DisappearAnim, &S::ProAnimEventGroup,
               &S::ProColliderGroup, &S::HitTargetObjEffectPre, &S::HitObsEffectPre,
               &S::RayEndSomkeEffect>();
}

void ProShell::AssignRelPro(BasicProjectile& relPro) {
    for (const auto& link : ProColliderGroup) link->RelativePro = &relPro;
    for (const auto& relay : ProAnimEventGroup) relay->AssignProjectile(relPro);
    Object().SetParent(&relPro.Object(), Keep::LocalPose);
    // Only the offset is dropped; the shell's own rotation and scale survive the change of parent.
    Object().SetLocalPosition({});
}
