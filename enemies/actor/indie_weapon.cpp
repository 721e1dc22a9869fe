/*
 * Runs a weapon that is drawn and animated apart from its owner's body. InitBehavAvaIW ties it to
 * the owner and has to come first, since showing it, its muzzle flame and its laser all use that
 * owner. Showing and hiding go through SetShown, which also switches the animator. The aim laser
 * is a flag that attacks set and clear, while OnPhysicsStep spawns the laser object and fits its
 * length.
 */
#include "enemies/actor/indie_weapon.h"

#include "data/definitions/definitions.h"
#include "enemies/actor/behav_ava_relay.h"
#include "enemies/actor/behav_avatar.h"
#include "engine/animation/animator.h"
#include "engine/collision/queries.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/special_effects.h"

void BehavAvaIndieWeapon::Describe(engine::Fields<BehavAvaIndieWeapon>& fields) {
    using W = BehavAvaIndieWeapon;
    fields.Add<&W::MainPart, &W::MainSpriteRender, &W::MyAnimator, &W::FirePos,
               &W::IfHideMainPartNaturally, &W::IfRotateWithOwnerAim, &W::IfBaseAnimWithOwner,
               &W::IfRigidityWithOwner>();
    fields.Add<&W::FireEffectObj, &W::FireEffectPos, &W::IfGunFlameFollow>();
    fields.Add<&W::HaveAimLaser, &W::AimLaserPrefab, &W::LaserStartPoint, &W::LaserWidth,
               &W::EndPointHitLayer>();
    fields.Add<&W::IdleStateAnimName, &W::LockedTransName, &W::WalkTransName,
               &W::RigidityAnimStateName, &W::ExitRigidityTransName>();
}

void BehavAvaIndieWeapon::InitBehavAvaIW(BehavAvatar& owner) {
    MyBehavAva = &owner;
    if (!LaserStartPoint) LaserStartPoint = FirePos;
    if (auto* relay = MainSpriteRender->Object().Find<BehavAvaRelay>()) relay->BindTo(owner);
    if (IfHideMainPartNaturally) {
        // A weapon that is normally hidden gives up turning with the aim, whatever was set for it.
        IfRotateWithOwnerAim = false;
        HideIndieWeapon();
    }
}

// ---- Shown and hidden

void BehavAvaIndieWeapon::GetPreparation() {
    IfHideMainPartNaturally ? HideIndieWeapon() : ShowIndieWeapon();
    // This has to follow ShowIndieWeapon, which switches the animator on. The weapon is then
    // visible but still until EnterWork shows it again.
    MyAnimator->SetEnabled(false);
}

void BehavAvaIndieWeapon::EnterWork() {
    if (IfHideMainPartNaturally) return HideIndieWeapon();

    ShowIndieWeapon();
    MyAnimator->SetBool(LockedTransName, false);
}

void BehavAvaIndieWeapon::HideIndieWeapon() { SetShown(false); }

void BehavAvaIndieWeapon::ShowIndieWeapon() {
    SetShown(true);
    MyBehavAva->WeaponTransCorrect();
    MyBehavAva->ChangeCharaToward();
}

void BehavAvaIndieWeapon::HideWhenDeath() {
    // The walk flag is cleared while the animator is still on, because SetShown switches it off.
    SetWalks(false);
    SetShown(false);
}

// A sprite that is switched off forgets its flashes.
void BehavAvaIndieWeapon::SetShown(bool isShown) {
    if (MainPart) MainPart->SetActive(isShown);
    MyAnimator->SetEnabled(isShown);
}

// ---- Animation

void BehavAvaIndieWeapon::SetWalks(bool walks) {
    if (IfBaseAnimWithOwner) MyAnimator->SetBool(WalkTransName, walks);
}

void BehavAvaIndieWeapon::PlayAssignedAnim(std::string_view transName) {
    // An empty name stands for no animation and leaves the walk as it is.
    if (transName.empty()) return;

    SetWalks(false);
    MyAnimator->SetBool(transName, true);
}

void BehavAvaIndieWeapon::PlayRigidityAnim() {
    if (!IfRigidityWithOwner) return;

    // ExitRigidityAnim leaves this flag set. Without clearing it the animator could leave the
    // state as soon as it is entered.
    MyAnimator->SetBool(ExitRigidityTransName, false);
    MyAnimator->Play(RigidityAnimStateName);
}

void BehavAvaIndieWeapon::ExitRigidityAnim() {
    // A hidden weapon has its animator off and is left alone.
    if (IfRigidityWithOwner && MyAnimator->ActiveAndEnabled())
        MyAnimator->SetBool(ExitRigidityTransName, true);
}

void BehavAvaIndieWeapon::SpawnGunFlameEffect() {
    engine::SceneObject* muzzle = FireEffectPos ? FireEffectPos.Get() : FirePos.Get();
    if (!FireEffectObj || !muzzle) return;

    // The prefab must carry an EffectAnimObj, as the result is used unchecked.
    auto& flame = *EffectPool()
                       .Spawn(*FireEffectObj, muzzle->Position(), Object().Angle())
                       .Find<EffectAnimObj>();
    // One above the weapon's order draws the flame over it; the laser gets one below.
    flame.AssignSpriteRenderSort(MainSpriteRender->Order() + 1);
    if (IfGunFlameFollow) {
        flame.AttachToAvatar(*MyBehavAva); // who lets go of it when it dies or leaves
        flame.StarttoFollowTrans(*muzzle);
        flame.Object().SetParent(muzzle);
        // Set after the parenting, so that the flame takes on the muzzle's scale.
        flame.Object().SetLocalScale({1, 1, 1});
    }
}

// ---- The aim line

void BehavAvaIndieWeapon::OnNormalAtkStart() {
    if (HaveAimLaser) StartAimLaser();
}

// This only raises the flag; the object comes with the next physics step that may show it. Without
// a prefab the flag stays down, which is why OnPhysicsStep can use the prefab unchecked.
void BehavAvaIndieWeapon::StartAimLaser() { OnLaser = bool(AimLaserPrefab); }

void BehavAvaIndieWeapon::CancleAimLaser() {
    OnLaser = false;
    // The reference is emptied before the despawn, so a second call, as when an attack ends and
    // the weapon then despawns, finds nothing to do.
    if (Effect_AimLaser* laser = std::exchange(MyAimLaserEffect, {}).Get())
        engine::Despawn(laser->Object());
}

// Meant for before the laser starts: one that is already out takes the new width at its next step,
// but keeps its old look and parent until it is cancelled.
void BehavAvaIndieWeapon::ResetAimLaserParam(engine::SceneObject* laserObj,
                                             engine::SceneObject* startPoint, float width) {
    AimLaserPrefab = laserObj;
    LaserStartPoint = startPoint;
    LaserWidth = width;
}

void BehavAvaIndieWeapon::OnPhysicsStep() {
    if (!OnLaser || !MyBehavAva->IsWorking() || MyBehavAva->IsInvisible()) return;

    if (!MyAimLaserEffect) {
        engine::SceneObject& laser = EffectPool().Spawn(*AimLaserPrefab);
        laser.SetParent(LaserStartPoint.Get(), engine::Keep::Nothing);
        MyAimLaserEffect = laser.Find<Effect_AimLaser>();
    }
    if (IsLaserBlocked())
        MyAimLaserEffect->SetMySpriteSize(0.01f, LaserWidth);
    else
        StretchLaser();
    // Repeated at each step because the weapon's own order can change while the laser is out.
    MyAimLaserEffect->AssignSpriteRenderSort(MainSpriteRender->Order() - 1);
}

// The barrel sticks in the player, or in something tagged, such as a wall.
bool BehavAvaIndieWeapon::IsLaserBlocked() const {
    using namespace Defination::LayerNTagDef;
    const auto start = engine::Shape::Box(LaserStartPoint->Position(), {0.01f, 0.01f, 0.01f});
    if (OverlapsAny(start, engine::LayerBits(IPlayer))) return true;

    // The tiny box is cast along z from the muzzle, through all layers. Ground without a tag
    // doesn't block; the first thing hit decides.
    const auto below = ShapeCast(start, {0, 0, 1}, engine::k_endless, engine::k_allLayers);
    return below && !below->Tag().empty() && below->Tag() != Tag_Untagged;
}

void BehavAvaIndieWeapon::StretchLaser() {
    const engine::Vec3 start = LaserStartPoint->Position();
    const auto end = engine::Raycast(start, MyBehavAva->CurAimVec, 100, EndPointHitLayer);
    // With nothing in reach the laser keeps its last length.
    if (!end) return;

    // The length is measured flat, without z: from (1, 1) to a hit at (4, 5) it is 5.
    MyAimLaserEffect->SetMySpriteSize(Distance(start.XY(), end->point.XY()), LaserWidth);
    // The y scale repeats the weapon's own, including a negative sign.
    MyAimLaserEffect->Object().SetLocalScale({1, Object().LocalScale().y, 1});
}
