#pragma once

#include "actors/avatar/basic_avatar.h"
#include "actors/player/player_types.h"
#include "foundation/flow/timers.h"

class BasicWeapon;

// An actor whose weapons are things of their own: two slots, one weapon in hand and the other one
// stored. The weapon turns towards the aim as fast as it can, and the body flips to follow it.
class AvaWithIndeWeapon : public BasicAvatar {
public:
    using TowardOfAimDir = ::TowardOfAimDir;
    using PurposeOfWTransform = ::PurposeOfWTransform;
    using ListenableWeapon = Kelvane::ReferenceNotifiableValue<BasicWeapon>;

    static void Describe(engine::Fields<AvaWithIndeWeapon>& fields);

    engine::Signal<BasicWeapon*> OnSwitchWeapon;   // begins, with what was in hand
    engine::Signal<BasicWeapon&> OnSwitchedWeapon; // raised by the weapon that has opened

    // ---- Slots and hand

    ListenableWeapon ListenableCurrentWeapon, ListenableUnusedWeapon;
    ListenableWeapon ListenableWeapon01, ListenableWeapon02;
    BasicWeapon* CurrentWeapon() const { return ListenableCurrentWeapon; }
    BasicWeapon* UnuseWeapon() const { return ListenableUnusedWeapon; }
    BasicWeapon* Weapon01() const { return ListenableWeapon01; }
    BasicWeapon* Weapon02() const { return ListenableWeapon02; }
    int CurrentWeaponIndex() const { return m_CurrentWeaponIndex; } // 1 or 2
    engine::Animator* MyWeaponAnim() const;
    engine::Ref<engine::SceneObject> WeaponInstallPos;
    bool HoldsOverheatedWeapon() const override;

    void AssignCurrentWeapon(BasicWeapon* targetW);
    // After any change of the slots: the weapon of the present index is in hand, the other one is
    // stored, and a running switch is over.
    void SettleHand();

    // ---- Switching. The clips of the weapons pace it.

    PurposeOfWTransform WTransPurpose = PurposeOfWTransform::Null;
    virtual bool CanSwitchWeapon() const;
    bool SwitchWeapon(); // whether it has begun
    float GetSwitchWeaponAnimLength() const;
    void EndWeaponSwitch(); // another one may begin

    float OriWExchangeSpdRate = 1, CurWExchangeSpdRate = 1;
    float WExchangeSpdLowerLim = 0.33f, WExchangeSpdUpperLim = 3;
    GlobalDelta GlobalWExchangeSpdRate;
    void EffectOnWExchangeSpd();

    // ---- Aiming

    engine::Vec2 AimTargetDir;       // of length 1, or zero while nothing is aimed at
    engine::Vec2 WeaponAimDir{1, 0}; // follows it
    TowardOfAimDir AimDirToward = TowardOfAimDir::Right;
    bool HasAimedLockedArea = false;  // the target lies behind a body that cannot turn
    bool HasWEnterLockedArea = false; // the weapon has reached where the body turns

    void CheckDirection(engine::Vec2 targetPos); // a direction; in every frame
    bool IsInLockedArea(engine::Vec2 direction) const;
    engine::Vec2 AimOriginFor(engine::Vec2 target) const; // of a place in the world
    engine::Vec2 MiddleOfMounts; // where the weapon hangs on either side; seen from its centre
    void WeaponTransCorrect();
    void AssignAvaToward(CharacterToward toward) override;
    void BodyPartSpriteCorrect(CharacterToward toward) override;
    void AssignCurWeaponRotation(float degrees);
    void AutoRotWeaponAndToward(CharacterToward toward); // takes a second
    void CorrectWeaponRotation();

    bool CanRotateWeapon() const { return LimitWeaponRotGoList.IsEmpty(); }
    void BanCanRotWByGo(const engine::SceneObject& go) { LimitWeaponRotGoList.Toggle(false, go); }
    void RecoverRotWByGo(const engine::SceneObject& go) { LimitWeaponRotGoList.Toggle(true, go); }
    void BanAllBehaviourByBuff(Buff& buff) override;

    // Radians in a second.
    float OriWRotateSpeed = 2.5f, CurWRotateSpeed = 2.5f;
    float WRotSpeedLowerLim = 0.5f, WRotSpeedUpperLim = 200;
    GlobalRate GlobalWRotateSpeedRate;
    void EffectOnWRotSpeed();
    void UpdateNewWRotSpd(float newWRotSpd);

    // ---- The stats of its attack are those of the weapon in hand

    void EffectOnPerHitDamage() override;
    void EffectOnProSpeed() override;
    void EffectOnAtkSpeed() override;
    void EffectOnCritChance() override;
    void EffectOnAccuracy() override;
    void EffectOnHitForce() override;
    void EffectOnHitTime() override;

    void PreInitPropertyData() override;
    void UpdateSpriteRenderSort(int order) override;
    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

protected:
    bool UpdateWeaponInHand(void (BasicWeapon::*update)()); // false when there is none
    void DeriveHand();
    void TurnWeaponSlowly(CharacterToward toward);

    Kelvane::BanList LimitWeaponRotGoList;

private:
    BasicWeapon* TurningWeapon() const; // in hand, and not a fixed one
    void CheckAimDir();
    void ChangeCharaToward();
    void Face(CharacterToward toward);

    int m_CurrentWeaponIndex = 1;
    Kelvane::Timer m_exchangeWeaponCDTimer;
    engine::Vec2 BodyAimDir{1, 0}; // a step ahead of the weapon
    float AimSpdWhenNonWeapon = 10;
    engine::Tween m_slowTurn;
};
