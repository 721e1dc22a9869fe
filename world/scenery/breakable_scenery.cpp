/*
 * These pieces of scenery end shots that touch them, shrink away, or act after a delay. The timed
 * one starts its countdown on spawning, and separately binds its passive to an owner. When the
 * time is up, it either sets an animator bool or runs the passive and destroys itself on the spot.
 */
#include "world/scenery/breakable_scenery.h"

#include "abilities/passive_ability.h"
#include "data/definitions/definitions.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "projectiles/basic_projectile.h"
#include "projectiles/pro_shell.h"

// Working bullets that don't pierce end here, except those left to their own damage contact.
void Bunker::OnTriggerEnter(engine::Collider& other) {
    if (other.Object().Layer() != Defination::LayerNTagDef::IProjectile) return;
    BasicProjectile* shot = ProCollider::ShotOf(other);
    if (!shot || !shot->IsWorking() || !shot->IsBullet() || shot->Pierces()) return;

    // One that may damage it hears of the contact later, and then ends by itself.
    if (GizmosTotalType == TotalTypeOfGiz::BreakableObstacle && shot->MayDamage(*this)) return;
    shot->EnterTheEndOfPro(AbstractProjectile::TypeOfProEndLife::Naturally);
}

engine::Routine SmallLanter::Shrink() {
    static constexpr float k_perSecond = 30;

    // Taken once before the loop, because the scale it derives from changes. From scale 1 the
    // limit is 0.1; at 60 frames a second each loss is 0.5, so the second frame passes the limit.
    const float smallest = Object().LocalScale().x / 10;
    while (Object().LocalScale().x >= smallest) {
        co_await engine::NextFrame();
        const float loss = k_perSecond * FrameTime();
        Object().SetLocalScale(Object().LocalScale() - engine::Vec3(loss, loss));
    }
    Object().SetActive(false);
}

// ---- What ticks

void TimeDelayActionGiz::Describe(engine::Fields<TimeDelayActionGiz>& fields) {
    using G = TimeDelayActionGiz;
    fields.Base<BreakAbleGizmos>();
    fields.Add<&G::DelayTime, &G::IfActByAnim, &G::ActAnimBoolName, &G::ThePAb,
               &G::startTimingFlag>();
}

void TimeDelayActionGiz::InitialGizOnSpawned() {
    BreakAbleGizmos::InitialGizOnSpawned();
    // The handle check keeps a second call from starting another countdown beside the first.
    if (startTimingFlag && !m_delay.IsRunning()) m_delay = Start(DelayAct());
}

void TimeDelayActionGiz::InitGizOnGetRelatedObj(BasicAvatar& owner) {
    BreakAbleGizmos::InitGizOnGetRelatedObj(owner);
    if (ThePAb) ThePAb->InitAsLocPAbByPrefab(owner);
}

engine::Routine TimeDelayActionGiz::DelayAct() {
    co_await engine::Seconds(double(DelayTime));
    // It may have been broken during the wait, and then the passive must not run.
    if (BreakState() == StateOfBreak::Destroyed) co_return;

    // On this path the passive and the destroyed state are not touched here. If the flag, the
    // bool's name or the animator is lacking, the other branch does both at once.
    if (IfActByAnim && !ActAnimBoolName.empty() && IfHasAnim && GizAnimator) {
        GizAnimator->SetBool(ActAnimBoolName, true);
    } else {
        SpecialAnimAction();
        EnterDestroyedState();
    }
}

void TimeDelayActionGiz::SpecialAnimAction() {
    // A passive that no owner has been bound to is skipped, yet DelayAct still goes on to the
    // destroyed state.
    if (ThePAb && ThePAb->HasBeenInit) ThePAb->PAbReadyToWork();
}
