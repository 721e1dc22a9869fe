#pragma once

#include "actions/enemies/behav_launch.h"

class BasicWeapon;

// An enemy fires: one shot or a fan, bullets or beams.
class AbActEnemyLaunchPro : public BehavLaunchAction {
public:
    enum class TypeOfLaunchPos { ByRelativeTrans, AtEnemyTargetObjPos };
    enum class TypeOfLaunchVec {
        DefaultByEnemyAim,
        ByCharacterToward,
        ByAssignedVec,
        ByCharacterNegToward,
        ByAssignedTransToward,
        ByRandomToward
    };

    static void Describe(engine::Fields<AbActEnemyLaunchPro>& fields);

    TypeOfLaunchPos LaunchPosType = TypeOfLaunchPos::ByRelativeTrans;
    TypeOfLaunchVec LaunchVecType = TypeOfLaunchVec::DefaultByEnemyAim;

protected:
    bool CheckSpecificExtraCond() override;

    engine::SceneObject* ChooseLaunchPos() override;
    engine::Vec2 StartAt(const engine::SceneObject& launchPos) const override;
    engine::Vec2 ChooseToward(engine::SceneObject& launchPos) override;
    void ShowMuzzleFlash(engine::SceneObject& launchPos) override;
    void GiveToOwner(BasicProjectile& pro) override;
    void SetUpShot(BasicProjectile& shot, engine::Vec2 toward) override;
    float ScatterTurn(int index) const override;
    bool CheckProSpawnPosObs(engine::Vec3 place) const override {
        return IsInTerrainOrBunker(place);
    }
    const engine::SceneObject* RadarTemplate() const override;
    void SendAfter(BasicProjectile& shot, engine::SceneObject& target) const override;

    engine::Vec2 BaseToward() const;

private:
    bool SetLaunchPosRotateIfForceToFace = false;
    bool ScatterInBothSide = false;
    bool CircusTrack = false;
    bool IfHasMaxTrackTime = true;
    float MaxTrackTime = 2;
};

// Its fan lies around the x axis, wherever the enemy looks.
class AbActEnemyFalloutPro : public AbActEnemyLaunchPro {
protected:
    void InitAbActionProperty() override;
};

class AbActLaunchSingleProWithAdditEffect : public AbActEnemyLaunchPro {
public:
    static void Describe(engine::Fields<AbActLaunchSingleProWithAdditEffect>& fields);

protected:
    void ShowMuzzleFlash(engine::SceneObject& launchPos) override;

private:
    engine::Ref<engine::SceneObject> AdditEffect;
    engine::Ref<engine::SceneObject> CustomEffectPos; // the launch point without one
};

// Fires from one of several muzzles: in turn, at random, or from the one nearest to the target.
class AbActEnemyLaunchMulPro : public AbActEnemyLaunchPro {
public:
    static void Describe(engine::Fields<AbActEnemyLaunchMulPro>& fields);

protected:
    void ExecuteAction() override;
    void StopWork() override;
    engine::SceneObject* ChooseLaunchPos() override;
    engine::Vec2 ChooseToward(engine::SceneObject& launchPos) override;
    void ShowMuzzleFlash(engine::SceneObject& launchPos) override;

private:
    engine::SceneObject* TakeMuzzle(int index);
    int MuzzleNearestTo(engine::Vec3 place) const;

    std::vector<engine::Ref<engine::SceneObject>> LaunchPosList;
    std::vector<engine::Ref<engine::SceneObject>> EffectPosList; // of the same muzzles
    bool RandomFirePos = false;
    bool AutoSelectNearestPos = false;
    bool RecycleEffectWhenFail = false;

    int m_CurLaunchPosIndex = 0;
    engine::SpawnRef<EffectAnimObj> LaunchEffectObj;
};

// Holds the enemy's aim on its target for a while, and ends its ability a moment later.
class AbActEnemyDelyAtk : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActEnemyDelyAtk>& fields);

protected:
    void ExecuteAction() override;
    void StopWork() override;

private:
    engine::Routine AimAndEnd();
    void AllowAimLaser(bool allows);

    float DelyTime = 0;
    engine::Ref<BasicWeapon> m_RelativeWeaon; // may be absent
    engine::RoutineHandle m_OnlineDely;
};
