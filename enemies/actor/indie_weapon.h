/*
 * Declares a weapon that its owner drives through calls: one to bind it, then others to show it,
 * animate it and fire its effects. The fields hold its parts, its switches and the names its
 * animator knows, while the laser fields at their end are state that changes during an attack.
 */
#pragma once

#include "engine/component.h"

#include <string>

namespace engine {
class Animator;
class SpriteRenderer;
} // namespace engine

class BehavAvatar;
class Effect_AimLaser;

// The weapon of an enemy or automaton, drawn and animated apart from its body. Its owner turns,
// sorts and flashes it.
class BehavAvaIndieWeapon : public engine::Component {
public:
    static void Describe(engine::Fields<BehavAvaIndieWeapon>& fields);

    // Needed once before anything else, as the owner is read unchecked afterwards.
    void InitBehavAvaIW(BehavAvatar& owner);
    // Shows the weapon with its animator off; EnterWork switches it on.
    void GetPreparation();
    void EnterWork();
    void HideIndieWeapon();
    void ShowIndieWeapon();
    void HideWhenDeath();

    // Without IfBaseAnimWithOwner this and PlayWalkAnim do nothing.
    void PlayIdleAnim() { SetWalks(false); }
    void PlayWalkAnim() { SetWalks(true); }
    void PlayAssignedAnim(std::string_view transName);
    void PlayRigidityAnim();
    void ExitRigidityAnim();
    // Only stores the name and plays nothing.
    void ChangeIdleSName(std::string_view name) { IdleStateAnimName = name; }
    void RecoverIdleSNameToOrigin() { IdleStateAnimName = "Idle"; }

    void SpawnGunFlameEffect();
    void OnNormalAtkStart();
    void OnNormalAtkEnd() { CancleAimLaser(); }
    void StartAimLaser();
    void CancleAimLaser();
    void ResetAimLaserParam(engine::SceneObject* laserObj, engine::SceneObject* startPoint,
                            float width);

    void OnPhysicsStep() override;
    // The laser is a pooled object of its own and has to be given back when the weapon goes.
    void OnDespawned() override { CancleAimLaser(); }

    // Optional: without it, showing and hiding only switch the animator.
    engine::Ref<engine::SceneObject> MainPart;
    engine::Ref<engine::SpriteRenderer> MainSpriteRender;
    engine::Ref<engine::Animator> MyAnimator;
    engine::Ref<engine::SceneObject> FirePos;
    // When set, InitBehavAvaIW also clears IfRotateWithOwnerAim.
    bool IfHideMainPartNaturally = false; // only abilities show it
    bool IfRotateWithOwnerAim = true;
    bool IfBaseAnimWithOwner = false; // it walks and rests
    bool IfRigidityWithOwner = false;

    engine::Ref<engine::SceneObject> FireEffectObj;
    engine::Ref<engine::SceneObject> FireEffectPos; // FirePos without one
    bool IfGunFlameFollow = false;

    bool HaveAimLaser = false; // during a normal attack
    engine::Ref<engine::SceneObject> AimLaserPrefab;
    engine::Ref<engine::SceneObject> LaserStartPoint; // FirePos without one
    float LaserWidth = 0.1f;
    // What the aim line ends at. With no layers its ray hits nothing and the laser is not
    // stretched.
    uint32_t EndPointHitLayer = 0;
    engine::SpawnRef<Effect_AimLaser> MyAimLaserEffect;
    // While this is set, MyAimLaserEffect can still be empty, until a physics step spawns it.
    bool OnLaser = false;

    std::string IdleStateAnimName = "Idle";
    std::string LockedTransName = "Locked";
    std::string WalkTransName = "Walk";
    std::string RigidityAnimStateName = "RigidityState";
    std::string ExitRigidityTransName = "RecoverRigidity";

private:
    void SetWalks(bool walks);
    void SetShown(bool isShown);
    bool IsLaserBlocked() const;
    void StretchLaser();

    engine::Ref<BehavAvatar> MyBehavAva;
};
