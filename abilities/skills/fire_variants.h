#pragma once

#include "abilities/weapon_fire.h"
#include "foundation/flow/timers.h"

class AbActWeaponLaunchPro;
class OrbitalAttackArea;

// Its beams are wider while the weapon is overheated, those that burn already included.
class WFireAb_Digger : public BasicWeaponFireAb {
public:
    static void Describe(engine::Fields<WFireAb_Digger>& fields);

    void AssignRelativeObj(const AbilityOwner& owner) override;
    void OnWeaponEnterOH() override { SetWidths(OHRayWidth, OHSpriteWidth); }
    void OnWeaponExitOH() override { SetWidths(OriRayWidth, OriSpriteWidth); }

private:
    void SetWidths(float ray, float image);

    float OHRayWidth = 0.2f;
    float OHSpriteWidth = 0.2f;

    engine::Ref<AbActWeaponLaunchPro> MyWFireAct;
    float OriRayWidth = 0;
    float OriSpriteWidth = 0;
};

// Loads a stronger shot when it has had an enemy in its sights for long enough.
class WFireAb_Gazer : public BasicWeaponFireAb {
public:
    static void Describe(engine::Fields<WFireAb_Gazer>& fields);

    void OnWeaponUnloaded() override { m_seesEnemy = false; }
    void OnWeaponOpenIntoUsing() override { m_seesEnemy = false; }
    void OnWeaponBeStored() override;
    void OnUpdateAimLaserEnd(const engine::Hit* hit) override;

    void OnPhysicsStep() override;

protected:
    void CompleteFireAb(TypeOfFinishFire type) override;

private:
    bool SeesEnemy() const;

    engine::Ref<AbActSwitchWFireAbFireAct> SwitchFireAct;
    float NeedKeepTrackTime = 0;
    engine::Ref<EffectAnimObj> AimLaserEndEffectPre;
    float MaxLaserEndEffectSpawnBreak = 0;

    bool m_HasLoadPowerPro = false;
    bool m_seesEnemy = false;
    float m_Timer = 0;
    float m_LaserEndEffectSpawnTimer = 0;
};

// Marks the ground for an orbital strike, and drags the mark along for as long as the key is held.
class WFireAb_OrbitalMark : public BasicWeaponFireAb {
public:
    static void Describe(engine::Fields<WFireAb_OrbitalMark>& fields);

    bool CheckStartFireAbCondition() override;
    void OnHoldNormalKey() override;
    void ExeFireAct() override;
    std::optional<engine::Vec3> PlaceOfStrike() const override;

protected:
    bool MustPause() const override { return false; } // it strikes from elsewhere
    void SubFuncOnFireEnd() override;

private:
    float MaxDistance = 0;

    engine::SpawnRef<OrbitalAttackArea> m_SpawnedOrbitalAtkArea;
    Kelvane::Timer m_toastTimer{1, false};
};
