/*
 * Declares a launcher whose settings come from its described fields and can be overwritten by a
 * row of the projectile table. The condition check turns the chosen kind of base point into a
 * stored position, from which execution fires at once, after a delay or repeatedly.
 */
#pragma once

#include "actions/launch/ability_launch.h"
#include "engine/routine.h"

#include <optional>

// Launches a ring or a spray of shots from one point, once or in volleys for a while.
class AbActLaunchProByFallout : public AbActLaunchProjectile, public ILaunchActIniter {
public:
    enum class TypeOfDeflection { Fixed, Random };
    enum class TypeOfFallOutVec { Average, Random };
    enum class TypeOfBasePoint {
        AtOwnerPos,
        AtHitPro,
        AtTargetAva,
        AtPAbPos,
        AtOwnerAtkPos,
        AT_CUSTOM_POS,
        AT_WEAPON_FIRE_POS
    };
    enum class OffsetOfStartPoint { OriginCenter, OffsetWithFixedDis, OffsetWithRandomDis };

    static void Describe(engine::Fields<AbActLaunchProByFallout>& fields);

    void UpdateParamByLaunchData(const LaunchActData& data, int relProID) override;

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    bool TurnsShots() const override { return IfCorrectProToward; }
    void SetUpShot(BasicProjectile& shot, engine::Vec2 toward) override;

private:
    // Empty when the trigger doesn't fit the chosen kind of point or the thing to start from is
    // gone; the action then doesn't launch.
    std::optional<engine::Vec3> FindBasePoint() const;
    engine::Routine BeginLater();
    void Begin();
    engine::Routine KeepFiringVolleys();
    void ActuExecute();
    engine::Vec2 DirectionOf(int index) const;

    TypeOfDeflection BaseVecDeflectionType = TypeOfDeflection::Fixed;
    bool m_NeedLimRandomAngle = false;
    // Degrees to either side of the middle; used only for random directions with the limit
    // switched on.
    float m_LimRandomAngle = 0;
    bool m_BaseOnAimDir = false;
    TypeOfFallOutVec FalloutVecType = TypeOfFallOutVec::Average;
    TypeOfBasePoint BasePointType = TypeOfBasePoint::AtOwnerPos;
    engine::Ref<engine::SceneObject> m_CustomBasePoint;
    int FalloutDirNum = 0;
    // Holds the last drawn angle, not the configured one, once an even ring with random deflection
    // has fired.
    float DeflectionAngle = 0;
    bool IfCorrectProToward = true;
    OffsetOfStartPoint StartPointOffset = OffsetOfStartPoint::OriginCenter;
    float StartPOffsetBaseDis = 0;
    float StartPOffsetRandomRate = 0.33f;
    bool DelySpawn = false;
    float DelyTime = 0.1f;
    bool m_ContinueSpawnForAWhile = false;
    float m_ContinueTime = 0;
    float m_MinBreak = 0;
    float m_MaxBreak = 0;

    // Written by the condition check and read by each volley, also by those of a series that is
    // already running.
    engine::Vec3 BasePosition;
    // Kept so that a new series can stop the former one.
    engine::RoutineHandle m_CoroContinueSpawn;
};

class AbActLaunchRandomPro : public AbActLaunchProByFallout {};
