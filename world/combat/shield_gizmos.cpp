/*
 * Drives three shield gizmos. A piece pays when the player touches it; plundered shield chases a
 * target each frame and pays on touch, on losing the target or when time runs out; a burst shield
 * comes to rest, plays its explosion animation, and the animation's event fires its ability.
 */
#include "world/combat/shield_gizmos.h"

#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "actors/avatar/self_coll_detecter.h"
#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"

static constexpr int k_shieldOfAPiece = 5;

static Player* PlayerBehind(const engine::Collider& collider) {
    BasicAvatar* avatar = AvaSelfCollDetecter::AvatarOf(collider);
    return avatar ? avatar->As<Player>() : nullptr;
}

void ShieldPiece::OnTriggerEnter(engine::Collider& other) {
    PiecesGizmos::OnTriggerEnter(other);
    Player* player = PlayerBehind(other);
    // Asked after the base handler, since a gizmo that is no longer spawned must not pay.
    if (!player || !engine::IsSpawned(Object())) return;

    player->AddShieldOnce(k_shieldOfAPiece);
    EndLife();
}

void GizPlunderedShield::Describe(engine::Fields<GizPlunderedShield>& fields) {
    fields.Base<PiecesGizmos>();
    fields.Add<&GizPlunderedShield::MoveSpeed, &GizPlunderedShield::FlyTimeLimit,
               &GizPlunderedShield::HealValue>();
}

void GizPlunderedShield::InitPlunderedGiz(engine::SceneObject& target, int healV) {
    HealValue = healV;
    Start(FlyTo(&target));
}

engine::Routine GizPlunderedShield::FlyTo(engine::SpawnRef<engine::SceneObject> target) {
    // Reaching the target does not end the loop; it runs until the target is gone or the time is
    // up. With the defaults that is a way of about 8 * 5 = 40 units, and a frame of 0.02 s moves
    // it by 0.16.
    for (float flown = 0; target && flown < FlyTimeLimit; flown += FrameTime()) {
        Object().SetPosition(
            MoveTowards(Object().Position(), target->Position(), MoveSpeed * FrameTime()));
        co_await engine::NextFrame();
    }
    HandOverTo(Player::Current());
}

void GizPlunderedShield::OnTriggerEnter(engine::Collider& other) {
    if (Player* player = PlayerBehind(other); player && engine::IsSpawned(Object()))
        HandOverTo(player);
}

// Without a receiver the value is lost, but the gizmo still ends.
void GizPlunderedShield::HandOverTo(BasicAvatar* receiver) {
    if (receiver) receiver->BeHealed(*receiver, TypeOfDmgOrHeal::OnlyShield, HealValue);
    EndLife();
}

void GizBurstShield::Describe(engine::Fields<GizBurstShield>& fields) {
    fields.Base<PiecesGizmos>();
    fields.Add<&GizBurstShield::MyLaunchProPAb>();
}

void GizBurstShield::InitGizOnGetRelatedObj(BasicAvatar& owner) {
    PiecesGizmos::InitGizOnGetRelatedObj(owner);
    MyLaunchProPAb->InitAsLocPAbByPrefab(owner);
}

void GizBurstShield::ChangeMoveState() {
    PiecesGizmos::ChangeMoveState();
    GizAnimator->SetTrigger("Explode");
    // The object and its sprite may each be turned, so both angles go back to zero for the
    // explosion.
    Object().SetAngle(0);
    m_baseSprite->Object().SetLocalAngle(0);
}

// Called by the animation event, not by ChangeMoveState, so the shots follow the timing of the
// animation.
void GizBurstShield::ShieldExplosion() { MyLaunchProPAb->MainAction->ReadyToExeAction(); }

void BurstShieldAnimEvent::Describe(engine::Fields<BurstShieldAnimEvent>& fields) {
    fields.Base<GizmosAnimEvent>();
    fields.Event<&BurstShieldAnimEvent::Explode>();
}
