#pragma once

#include "actions/launch/ability_launch.h"
#include "engine/routine.h"

// Launches one shot from where the event of its passive took place, or from a point of its own.
class AbActLaunchSinglePro : public AbActLaunchProjectile, public ILaunchActIniter {
public:
    enum class TypeOfLaunchPosAndVec { ByPassiveWay, ByCustom };
    enum class TypeOfProLaunchVec {
        DefaultAtOwnerPos,
        FromOwnerToAtker,
        FromOwnerToHittedAva,
        DefaultAtProHitPos,
        FromFirePosToAtkVec,
        AtPAbPosition,
        AtPosOfEnemyInDot,
        AtPosOfTriggerAm,
        AtWeaponFirePos,
        AtKilledEnemyPos,
        RandomPosInRoom
    };

    static void Describe(engine::Fields<AbActLaunchSinglePro>& fields);

    void UpdateParamByLaunchData(const LaunchActData& data, int relProID) override;

    TypeOfLaunchPosAndVec LaunchPosAndVecType = TypeOfLaunchPosAndVec::ByPassiveWay;
    TypeOfProLaunchVec PAbProLaunchVecType = TypeOfProLaunchVec::DefaultAtOwnerPos;
    engine::Ref<engine::SceneObject> AssignedLaunchPos;
    engine::Vec2 AssignedLaunchVec;

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override;

private:
    struct Origin;

    bool SuitsThePassive() const;
    Origin FindOrigin() const;
    Origin OriginByPassive() const;
    void ActuLaunch();
    engine::Routine LaunchLater();

    float RandomRadiusOfSpawnPos = 6;
    bool IfOffsetAngle = false;
    float MaxOffsetAngle = 20;
    bool IfNeedProFollowOwner = false;
    bool IfNeedReparentToLaunchPos = false;
    bool IfNeedFlipByOwnerToward = false;
    bool NeedCustomVec = false;
    bool DelyActive = false;
    float DelyActiveTime = 0.1f;

    engine::RoutineHandle m_CoroDelyLaunch;
};

class AbActBomberbot : public AbActLaunchSinglePro {};

// Sends its shot roughly where the player's weapon points.
class AbActFireBallWhenOHAtk : public AbActLaunchSinglePro {
public:
    static void Describe(engine::Fields<AbActFireBallWhenOHAtk>& fields);

protected:
    void LaunchProjectile(engine::Vec3 launchPos, engine::Vec2 towardVec) override;

private:
    float m_PerRandomAngle = 5;
    int m_randomIndexLim = 5;
};

// Launches when an overheated weapon is put away or drawn.
class AbActHeatWaveWhenExOHW : public AbActLaunchSinglePro {
protected:
    bool CheckSpecificExtraCond() override;
};

// Its shot swings out to one side and curves back into whom the owner's shot has hit.
class AbActLaunchTrackProToHittedAva : public AbActLaunchSinglePro {
public:
    static void Describe(engine::Fields<AbActLaunchTrackProToHittedAva>& fields);

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

private:
    float TrackRotateSpd = 0;
    float TrackDelayTime = 0;
};
