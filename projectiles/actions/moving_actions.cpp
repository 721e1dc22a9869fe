/*
 * Moves avatars that a shot hits: by one jerk, by a steady pull or push, or by carrying them
 * along. The jerk starts in HitAvatarFunction. The other two just take note there and act in
 * OnPhysicsStep; pulling goes through the shot's ImpactChar list, while carrying keeps a list of
 * its own that must be emptied when the shot despawns.
 */
#include "projectiles/actions/moving_actions.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/fields.h"
#include "projectiles/basic_projectile.h"

using namespace engine;

static Vec2 WayToShot(const BasicAvatar& from, const BasicProjectile& shot) {
    // Points from the avatar to the shot, so the plain vector pulls and its negative pushes.
    return (shot.Object().Position() - from.Position()).XY();
}

void ProAct_DragAva::Describe(Fields<ProAct_DragAva>& fields) {
    using A = ProAct_DragAva;
    fields.Add<&A::DragVelocity, &A::DragTime, &A::BehavLimitLv>();
}

void ProAct_DragAva::HitAvatarFunction(BasicAvatar& targetAva, Vec3) {
    targetAva.StartHitBackForceMove(Shot().OwnerAsSource(),
                                    Normalized(WayToShot(targetAva, Shot())), DragVelocity,
                                    DragTime, BehavLimitLv);
}

// ---- Sucking and blowing

void ProAct_KeepSuckOrBlow::Describe(Fields<ProAct_KeepSuckOrBlow>& fields) {
    using A = ProAct_KeepSuckOrBlow;
    fields.Add<&A::ForceMoveType, &A::ForceMoveSpd, &A::MaxForceSpd, &A::MinDistanceForSuck>();
}

void ProAct_KeepSuckOrBlow::InitProAction(BasicProjectile& relativePro) {
    BasicProAction::InitProAction(relativePro);
    m_captureFlag = false;
}

void ProAct_KeepSuckOrBlow::HitAvatarFunction(BasicAvatar&, Vec3) {
    // One hit by a piercing shot switches the force on until the next spawn; whom it moves is read
    // from ImpactChar in each step.
    if (Shot().Pierces()) m_captureFlag = true;
}

void ProAct_KeepSuckOrBlow::OnPhysicsStep() {
    if (!m_captureFlag) return;
    for (const auto& avatar : Shot().ImpactChar()) {
        if (!avatar || avatar->IsDead()) continue;
        const Vec2 way = WayToShot(*avatar, Shot());
        // With a minimum above zero this also keeps a way of length zero from being normalized.
        if (Length(way) < MinDistanceForSuck) continue;
        avatar->BeForcedKeepMoving(Normalized(ForceMoveType == TypeOfForceMove::Suck ? way : -way),
                                   std::min(ForceMoveSpd, MaxForceSpd));
    }
}

// ---- Carrying

static void SetDown(const SpawnRef<BasicAvatar>& avatar) {
    if (avatar) avatar->AssignRigiVelocity({}, false);
}

void ProAct_OnHitCaptureAva::InitProAction(BasicProjectile& relativePro) {
    BasicProAction::InitProAction(relativePro);
    // Connected anew at each spawn, which doesn't pile up because the shot clears this signal when
    // it despawns.
    relativePro.OnOpenCollisionEvent.Connect(this, [this] { Start(UpdateCapturedAvaList()); });
}

void ProAct_OnHitCaptureAva::HitAvatarFunction(BasicAvatar& targetAva, Vec3) {
    if (!Shot().IfCanThrough() || targetAva.IgnoreForceMovement) return;
    // The first velocity is measured from here. A position kept from an earlier catch would give a
    // huge leap.
    m_lastPosition = Shot().Object().Position();
    // Erasing first keeps an avatar that is hit again from standing in the list twice.
    std::erase(m_capturedAvaList, &targetAva);
    m_capturedAvaList.emplace_back(&targetAva);
}

void ProAct_OnHitCaptureAva::OnPhysicsStep() {
    if (!WorkFlag()) SetAllDown(); // or they would slide on without it
    if (m_capturedAvaList.empty()) return;
    const Vec3 position = Shot().Object().Position();
    // The velocity that covers the shot's last stride in one step: 0.1 units in a step of 0.02
    // seconds gives 5 units per second.
    const Vec2 velocity = (position - std::exchange(m_lastPosition, position)).XY() / k_stepLength;
    for (const auto& avatar : m_capturedAvaList)
        if (avatar && !avatar->HasCollideObs) avatar->AssignRigiVelocity(velocity, false);
}

// Whom the new window hasn't hit again has slipped away.
Routine ProAct_OnHitCaptureAva::UpdateCapturedAvaList() {
    // The collision has just opened, so contacts need a step to fill ImpactChar before it is
    // compared.
    co_await NextStep();
    std::erase_if(m_capturedAvaList, [this](const SpawnRef<BasicAvatar>& avatar) {
        const bool isGone = !std::ranges::count(Shot().ImpactChar(), avatar);
        if (isGone) SetDown(avatar);
        return isGone;
    });
}

void ProAct_OnHitCaptureAva::SetAllDown() {
    std::ranges::for_each(m_capturedAvaList, SetDown);
    m_capturedAvaList.clear();
}
