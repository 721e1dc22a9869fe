#pragma once

#include "actions/launch/launch_action.h"
#include "engine/routine.h"

#include <optional>

class BasicAvatar;
class BasicWeapon;
class SoundEffectObj;
struct LaunchActData;

// A launcher that a row of the projectile table can set up, for the shots that a shot leaves
// behind.
class ILaunchActIniter {
public:
    virtual void UpdateParamByLaunchData(const LaunchActData& data, int relProID) = 0;

protected:
    ~ILaunchActIniter() = default;
};

// The base of what passives and shots launch with. It chooses the template, which may be borrowed
// from a weapon, and gives the shots their values; subclasses choose places and directions.
class AbActLaunchProjectile : public LaunchAction {
public:
    enum class TypeOfWork { IndieLaunchPro, AsProLocExplosionPro };
    enum class TypeOfProSource { FromPAbInspector, FromCurWeapon, FromTheOtherWeapon, TheHitPro };
    enum class TypeOfProRender { Default, OnGround, Fixed };

    struct AbProData {
        int ProDmg = 0;
        float ProSpd = 0;
        float ProLifeTime = 0;
        float ProCritChance = 0;
        float ProHitForceV = 0;
        float ProHitTime = 0;

        static void Describe(engine::Fields<AbProData>& fields);
    };

    static void Describe(engine::Fields<AbActLaunchProjectile>& fields);

    // What a shot that is bound to it gets: the base values within the owner's rates and limits.
    int CurProDmg() const { return m_current.ProDmg; }
    float CurProSpd() const { return m_current.ProSpd; }
    float CurProLifeTime() const { return m_current.ProLifeTime; }
    float CurProCritChance() const { return m_current.ProCritChance; }
    float CurProHitForceV() const { return m_current.ProHitForceV; }
    float CurProHitTime() const { return m_current.ProHitTime; }
    bool OverrideDefPAbTypeProRenderLayer() const { return m_OverrideDefPAbTypeProRenderLayer; }

    // A shot that doesn't accept the action's base values brings its own.
    void BeUpdatedProDataByProInspector(int dmg, float spd, float lifeTime, float critChance,
                                        float hitForce, float hitTime);

protected:
    bool CheckSpecificExtraCond() override;
    void StopWork() override;

    BasicWeapon* WeaponInHand() const;
    // Of a borrowed shot that doesn't start at a muzzle.
    std::optional<engine::Vec3> PlaceOfBorrowedShot() const;
    virtual void LaunchProjectile(engine::Vec3 launchPos, engine::Vec2 towardVec);
    void AfterAllProLaunched();
    void TakeConditionsShotAndShake(const LaunchActData& data, int relProID);

    void BindPro(BasicProjectile& pro) override;

    engine::Vec3 LaunchPos;
    engine::Vec2 LaunchTowardVec;
    engine::SpawnRef<BasicAvatar> m_IgnoredAva; // by the next shots

private:
    bool IfTriggeredByPro() const;
    bool DecideThePro();
    engine::Routine HoldBorrowedShot(float pulseTime);
    void UpdateProDataByOwnerParam(const AbProData& base);
    void DoCamShake() const;
    void ShowLaunchEffect() const;

    TypeOfWork WorkType = TypeOfWork::IndieLaunchPro;
    TypeOfProSource ProSourceType = TypeOfProSource::FromPAbInspector;
    bool CanBeTriggeredBySelfPro = false;
    AbProData ProData;
    bool IfOverrideCollRadius = false;
    float ProCollRadius = 1;
    TypeOfProRender ProRenderType = TypeOfProRender::Default;
    int FixedSortOrder = 400;
    bool m_OverrideDefPAbTypeProRenderLayer = false;
    engine::Ref<SoundEffectObj> LaunchProSoundEffectPre;
    bool ShakeCamWhenSpawn = false;
    float ShakeSpeed = 0;
    float ShakeRange = 0;
    int ShakeTime = 0;
    float ShakeDecay = 0.6f;
    bool RecycleProAfterFail = false;
    engine::Ref<EffectAnimObj> m_LaunchVFX;
    engine::Ref<engine::SceneObject> m_LaunchVFXSpawnPos;
    bool m_SyncRenderWithLauncher = false;
    bool m_FollowLauncher = false;

    engine::SpawnRef<BasicWeapon> m_theWeaponToGetPro;
    std::optional<float> m_borrowedPulse;
    engine::RoutineHandle m_holding;
    AbProData m_current;
};
