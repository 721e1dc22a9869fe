/*
 * Relays clip events to the projectile they belong to. The receiver is looked up through Shot at
 * each event, so a relay works whether AssignProjectile has named the projectile or it merely sits
 * on or below one.
 */
#include "projectiles/projectile_anim_event.h"

#include "engine/fields.h"
#include "projectiles/basic_projectile.h"

using namespace engine;

void ProjectileAnimEvent::Describe(Fields<ProjectileAnimEvent>& fields) {
    using R = ProjectileAnimEvent;
    fields.Add<&R::RelativeProjectile>();
    fields.Event<&R::SpecialAction, &R::OnProjAnimStart, &R::OnAtkJudgeStart, &R::OnAtkJudgeEnd,
                 &R::EnterProEndAnim, &R::OnProjAnimEnd, &R::BeforeTriggerDelyRecycle,
                 &R::TriggerDelyRecycle, &R::SpawnIndieEffectAnim, &R::DoProShake>();
}

void ProjectileAnimEvent::AssignProjectile(BasicProjectile& bp) { RelativeProjectile = &bp; }

BasicProjectile& ProjectileAnimEvent::Shot() const {
    // The assigned projectile comes first, then one on the same object, then one above it. Finding
    // none is an error in the setup and throws, so callers needn't check for null.
    BasicProjectile* shot = RelativeProjectile.Get();
    if (!shot) shot = Object().Find<BasicProjectile>();
    if (!shot) shot = Object().FindAbove<BasicProjectile>();
    if (!shot) throw std::logic_error(Object().Name() + " belongs to no projectile");
    return *shot;
}

void ProjectileAnimEvent::SpecialAction() { Shot().SpecialAction(); }
void ProjectileAnimEvent::OnProjAnimStart() { Shot().OnProjAnimStart(); }
void ProjectileAnimEvent::OnAtkJudgeStart() { Shot().OnAtkJudgeStart(); }
void ProjectileAnimEvent::OnAtkJudgeEnd() { Shot().OnAtkJudgeEnd(); }
void ProjectileAnimEvent::EnterProEndAnim() { Shot().EnterProEndAnim(); }
void ProjectileAnimEvent::OnProjAnimEnd() { Shot().OnProAnimEnd(); }
void ProjectileAnimEvent::BeforeTriggerDelyRecycle() { Shot().BeforeTriggerDelyRecycle(); }
void ProjectileAnimEvent::SpawnIndieEffectAnim() { Shot().SpawnIndieEffectAnim(); }
void ProjectileAnimEvent::DoProShake() { Shot().DoProShake(); }

void ProjectileAnimEvent::TriggerDelyRecycle() {
    // EnterTheEndOfPro is virtual, so the kind of shot decides what follows: a NonSpritePro is
    // recycled at once, an OrbitalAttackArea fades or burns out first.
    Shot().EnterTheEndOfPro(BasicProjectile::TypeOfProEndLife::Naturally);
}
