/*
 * Runs two kinds of bomb: one dives onto a point from above, the other rides on an avatar and
 * burns a fuse. Both end by triggering the clip "Explode". Events of the clip then come back
 * through the event classes below and reach StartMeleePro and EndMeleePro, which launch the blast
 * as a projectile and end it. The action behind the bomb is kept in MyAbAct and hears of the blast
 * at both ends.
 */
#include "world/combat/bomb_gizmos.h"

#include "abilities/passive_ability.h"
#include "actions/launch/single_launch.h"
#include "actions/spawning/gizmo_variants.h"
#include "actors/avatar/basic_avatar.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/sound_effect_obj.h"
#include "projectiles/basic_projectile.h"

using namespace engine;

// The angle in degrees at which a dive takes exactly LandBaseTime; flatter dives take longer in
// proportion.
static constexpr float k_angleOfBaseTime = 25;
static constexpr float k_shortestDive = 0.3f;

void BombGizmos::Describe(Fields<BombGizmos>& fields) {
    fields.Base<BasicGizmos>();
    fields.Add<&BombGizmos::MyLaunchProPAb>();
}

void BombGizmos::InitGizOnGetRelatedObj(BasicAvatar& owner) {
    BasicGizmos::InitGizOnGetRelatedObj(owner);
    MyLaunchProPAb->InitAsLocPAbByPrefab(owner);
    // A reused bomb must not report to the action of its last life. StartToStrike and
    // GetRelativeData set the new one, so they have to be called after this.
    MyAbAct = nullptr;
}

BasicProjectile* BombGizmos::StartMeleePro() {
    auto& launch = *MyLaunchProPAb->MainAction->As<AbActLaunchSinglePro>();
    launch.ReadyToExeAction();
    // The condition is read after the attempt. A refused launch empties m_blast, so that
    // EndMeleePro cannot end an older blast.
    m_blast = launch.ConditionOfExe ? launch.SpawnedPro() : nullptr;
    if (m_blast && MyAbAct) MyAbAct->RecordBombSpawnedMeleePro(*m_blast);
    return m_blast.Get();
}

void BombGizmos::EndMeleePro() {
    if (m_blast) m_blast->EnterTheEndOfPro(AbstractProjectile::TypeOfProEndLife::Naturally);
    if (m_blast && MyAbAct) MyAbAct->IgnoreBombSpawnedMeleePro(*m_blast);
}

// ---- From above

void GizAirStrike::Describe(Fields<GizAirStrike>& fields) {
    using G = GizAirStrike;
    fields.Base<BombGizmos>();
    fields.Add<&G::StartBaseHeight, &G::OffsetAngle01, &G::OffsetAngle02, &G::LandBaseTime,
               &G::LandTimeEffectByAngle, &G::LandExplosionType, &G::DelayExpTime,
               &G::m_OnLandingSFX>();
}

void GizAirStrike::StartToStrike(BombSpawningAction& abAct, Vec3 landPos, bool fromTheRight) {
    MyAbAct = &abAct;
    // A base height of 10 gives between 8.8 and 12, so strikes do not all look alike.
    const float height = StartBaseHeight * (1 + Draws().Float(-0.12f, 0.2f));
    const float angle = Draws().Float(OffsetAngle02, OffsetAngle01);
    // The angle is measured from the vertical: from a height of 10, 45 degrees start the dive 10
    // to the side and 25 degrees about 4.7.
    const float aside = height * float(std::tan(double(angle / k_degreesPerRadian)));
    const Vec2 up{fromTheRight ? aside : -aside, height};
    Object().SetPosition(landPos + up);
    AssignTowardVec(-up);

    m_SpawnedLandingSFX = PlaySound(m_OnLandingSFX, Object().Position());
    // With the default fields a dive at 45 degrees takes 0.8 * 45 / 25 = 1.44 seconds and one at
    // 25 degrees 0.8.
    const float seconds = LandBaseTime * (LandTimeEffectByAngle ? angle / k_angleOfBaseTime : 1);
    Start(Dive(landPos, std::max(seconds, k_shortestDive)));
}

Routine GizAirStrike::Dive(Vec3 landPos, float seconds) {
    // Read from the object, so StartToStrike has to place it before it starts the dive.
    const Vec3 start = Object().Position();
    for (float elapsed = 0; elapsed < seconds;) {
        co_await NextFrame();
        elapsed += FrameTime();
        Object().SetPosition(Lerp(start, landPos, Eased(Ease::InSine, elapsed / seconds)));
    }
    StopSound(m_SpawnedLandingSFX);
    if (LandExplosionType == TypeOfLandExplosion::DelayByTime)
        co_await Seconds(double(DelayExpTime));

    GizAnimator->SetTrigger("Explode");
    // The dive had turned the bomb along its path; both angles go back to 0 so that the explosion
    // is shown upright.
    Object().SetAngle(0);
    m_baseSprite->Object().SetLocalAngle(0);
}

void GizAirStrike::OnDespawned() {
    // Needed for a bomb that is removed in the middle of its dive, whose sound would otherwise go
    // on.
    StopSound(m_SpawnedLandingSFX);
    BombGizmos::OnDespawned();
}

// ---- Stuck on

void GizDragonBomb::Describe(Fields<GizDragonBomb>& fields) {
    fields.Base<BombGizmos>();
    fields.Add<&GizDragonBomb::DelayTime, &GizDragonBomb::BombState>();
}

void GizDragonBomb::GetRelativeData(AbActSpawnAttachedBomb& abAct) { MyAbAct = &abAct; }

void GizDragonBomb::EnterWaitingState() {
    // The clip may report this more than once, but only one fuse is lit, and none after the
    // explosion.
    if (BombState != StateOfBomb::Attaching) return;

    BombState = StateOfBomb::Waiting;
    Start(BurnFuse());
}

Routine GizDragonBomb::BurnFuse() {
    co_await Seconds(double(DelayTime));
    DragonBombExplore();
}

void GizDragonBomb::DragonBombExplore() {
    // The fuse and the loss of the carrier can both lead here. The exchange marks the bomb as
    // exploded and tells whether it already was, so only the first call goes off.
    if (std::exchange(BombState, StateOfBomb::Explode) == StateOfBomb::Explode) return;

    GizAnimator->SetTrigger("Explode");
    if (MyAbAct) MyAbAct->As<AbActSpawnAttachedBomb>()->OnTheBombExplored(*this);
}

// It drops off first, or its clip would fall asleep with the corpse.
void GizDragonBomb::DetachFromTargetAva() {
    Object().SetParent(BasicAvatar::GizmosPool().Node());
    if (MyAbAct) MyAbAct->SuspendAction();
    DragonBombExplore();
}

void GizDragonBomb::SpawnMeleePro() {
    if (BasicProjectile* blast = StartMeleePro()) blast->SetTowardVec(Object().Right());
}

void GizDragonBomb::OnLateFrame() {
    // The carrier's order can change from frame to frame, so the bomb follows it and stays one
    // above. Without a carrier it keeps its last order.
    if (AttachedAva()) ChangeSortOrder(AttachedAva()->BaseSprite()->Order() + 1);
}

void AirStrikeGizAnimEvent::Describe(Fields<AirStrikeGizAnimEvent>& fields) {
    fields.Base<GizmosAnimEvent>();
    fields.Event<&AirStrikeGizAnimEvent::StartToExplode, &AirStrikeGizAnimEvent::EndExplosionPro>();
}

void DragonBombAnimEvent::Describe(Fields<DragonBombAnimEvent>& fields) {
    using E = DragonBombAnimEvent;
    fields.Base<GizmosAnimEvent>();
    fields.Event<&E::EnterWaitingState, &E::SpawnMeleePro, &E::EndMeleePro>();
}
