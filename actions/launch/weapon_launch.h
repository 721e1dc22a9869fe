#pragma once

#include "actions/launch/gun_action.h"

struct LaunchActData;

// The fire action of the player's weapons: every shot heats the weapon and counts as an attack.
class AbActWeaponLaunchPro : public GunAction {
public:
    enum class DefaultTowardOfPro { WeaponAnimVec, Right };

    AbActWeaponLaunchPro() { RayMaxDistance = 200; }
    static void Describe(engine::Fields<AbActWeaponLaunchPro>& fields);

    const Shots& SpawnedProListThisFire() const { return SpawnedProList(); }

    // Takes its shot and the way to launch it from a row of the projectile table.
    void UpdateParamByLaunchData(int relProID, const LaunchActData& launchData);

protected:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

    void BindPro(BasicProjectile& pro) override;
    void SetUpShot(BasicProjectile& shot, engine::Vec2 toward) override;
    void LaunchLaserRayPro(engine::Vec3 start, engine::Vec2 toward) override;
    void SetUpHeadRay(LaserRayPro& ray) override;
    bool CheckProSpawnPosObs(engine::Vec3 place) const override;
    engine::Vec2 ShakeToward() const override;
    engine::Vec3 WatchedMuzzle() const override;
    void OnJudgementReopened(bool anyCanHit) override;

private:
    void AfterAllProLaunched();
    void ReportAttack();

    int ProjectileID = 0; // its row; with 0 it launches TheProPre as it was authored
    engine::Ref<engine::SceneObject> LaunchPosOnWeapon;
    DefaultTowardOfPro ProDefaultToward = DefaultTowardOfPro::WeaponAnimVec;
    bool IfFlipProWithWeapon = false;
    bool IfAccuracyWork = true; // of beams

    bool m_hasTakenItsRow = false; // in this life
};

class TestFirePAb : public AbActWeaponLaunchPro {};
