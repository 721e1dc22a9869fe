#pragma once

#include "actions/launch/gun_action.h"
#include "projectiles/basic_projectile.h"

#include <optional>

// The launch of a trap: one shot or beam, which by default hurts everybody. It minds no walls at
// its muzzle, and keeps hold of its earlier shots, too.
class AbActTrapLaunchProjectile : public GunAction {
public:
    enum class TypeOfSort { AtTop, AtBottom, FixedValue, CoverTrap, BehindTrap };

    AbActTrapLaunchProjectile() { m_wallsStopShots = false; }
    static void Describe(engine::Fields<AbActTrapLaunchProjectile>& fields);

    // For the next launch only, and not for beams.
    void SetPosAndOriThisTime(engine::Vec3 newPos, engine::Vec2 newOri);
    void SetOriThisTime(engine::Vec2 newOri);
    void SetPosThisTime(engine::Vec3 newPos); // along the launch point's y axis

private:
    struct Course {
        engine::Vec3 place;
        engine::Vec2 toward;
    };

    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override { return RelativeTrap && HasProjectileTemplate(); }
    void ExecuteAction() override;
    void StopWork() override;

    const engine::SceneObject* ProTemplate() const override { return ProPre.Get(); }
    void BindPro(BasicProjectile& pro) override;
    void SetUpShot(BasicProjectile& shot, engine::Vec2 toward) override;
    void SetUpHeadRay(LaserRayPro& ray) override;
    void OnJudgementReopened(bool) override {}

    engine::SceneObject& Muzzle() const { return LaunchPos ? *LaunchPos : Object(); }
    void FollowMuzzle(BasicProjectile& pro) const;
    int SortOrder() const;
    void AfterAllProLaunched();

    engine::Ref<engine::SceneObject> ProPre;
    engine::Ref<engine::SceneObject> LaunchPos; // its own object without one
    AbstractProjectile::CampOfProjectile ProCamp = AbstractProjectile::CampOfProjectile::Unallied;
    TypeOfSort SortType = TypeOfSort::AtTop;
    int DefSortOrder = 300;
    bool IfProSyncRenderWithOwner = false;
    EffectAnimObj::TypeOfSyncWithObjSort SyncWithObjSortType{};
    bool IfDespawnEffectOnFail = false;

    std::optional<Course> m_handedOver;
    engine::SpawnRef<EffectAnimObj> LaunchEffectObj;
};
