#pragma once

#include "enemies/actor/ground_search.h"
#include "enemies/tasks/task_bases.h"

// Walks after somebody, or to the place that another task has given it, until it is near enough.
class BtActMoveToTarget : public BtActBehavAvaAction {
public:
    enum class TypeOfTarget { GameObj, Position };

    static void Describe(engine::Fields<BtActMoveToTarget>& fields);

    void AssignTheTargetObj(engine::SceneObject& target);
    void AssignTheTargetPos(engine::Vec3 place);

    void OnStart() override;
    TaskStatus OnTick() override;
    void OnEnd() override;

private:
    void AdjustStopDisByPurpose();
    void StopAt(float distance); // from the target itself
    float FromGroundToTarget() const;
    bool HasLostTarget() const;
    bool HasClearAim() const;
    void SlowDownBehindTerrain();

    DecideTypeOfTarget TargetDecideType = DecideTypeOfTarget::ChaseSearchedOne;
    engine::Ref<engine::SharedObject> OutsideTarget;
    TypeOfTarget TargetType = TypeOfTarget::GameObj;
    PurposeOfChase ChasePurpose = PurposeOfChase::ForReachNormalAtkDis;
    float AssignedStopDis = 1;
    bool IfHasMaxChaseTime = true;
    float MaxChaseTime = 6;
    bool IfNeedChaseToAimTarget = false; // without a clear line it comes on, as near as this:
    float ClosestDisForChase = 1.5f;
    bool faceTargetPos = true;
    bool CheckTargetLeave4Enemy = false; // an enemy gives up beyond its SearchRange
    bool SlowWhenRayCheckFail = false;

    engine::SpawnRef<engine::SceneObject> MyTarget;
    engine::Vec3 MyTargetPos;
    double m_startTime = 0;
};

// Gives its move task a place nearby; its own when it finds none.
class BtActFindRandomDest : public BtActBehavAvaAction, public GroundSearch {
public:
    static void Describe(engine::Fields<BtActFindRandomDest>& fields);

    TaskStatus OnTick() override;

private:
    engine::Vec2 DecideTargetPos() const;

    engine::Ref<BtActMoveToTarget> MoveTask;
    float MinSearchRadius = 5; // of the disc in which it looks: a place may lie nearer
    float MaxSearchRadius = 8;
};

// Gives its move task a place away from somebody; fails when there is no good one.
class BtActFindRunAwayPos : public BtActBehavAvaAction, public EscapeSearch {
public:
    enum class TargetOfRunAwayFrom { ThePlayer, SearchedObj };

    static void Describe(engine::Fields<BtActFindRunAwayPos>& fields);

    TaskStatus OnTick() override;

private:
    engine::Ref<BtActMoveToTarget> MoveTask;
    TargetOfRunAwayFrom RunAwayTarget = TargetOfRunAwayFrom::ThePlayer;
    bool NeedMinMoveDistance = false;
    float MinMoveDistance = 0;
};

// Gives its move task the box that the thief chooses next.
class SelectLootTrans : public BtActEnemyAction {
public:
    static void Describe(engine::Fields<SelectLootTrans>& fields);

    TaskStatus OnTick() override;

private:
    engine::Ref<BtActMoveToTarget> MoveTask;
};

// Gives its move task one of several places.
class BtActRandomSelectTrans : public BtActBehavAvaAction {
public:
    static void Describe(engine::Fields<BtActRandomSelectTrans>& fields);

    TaskStatus OnTick() override;

private:
    engine::Ref<engine::SharedObjectList> StandByTransList;
    engine::Ref<BtActMoveToTarget> MoveTask;
    bool MustDiffFromLastTime = true;

    engine::SpawnRef<engine::SceneObject> TargetTrans; // the last choice
};

// Turns the aim until the target is in line, or the time is up.
class BtActBehavAvaAimTarget : public BtActBehavAvaAction {
public:
    static void Describe(engine::Fields<BtActBehavAvaAimTarget>& fields);

    void AssignTheTargetObj(engine::SceneObject& target) { MyTarget = &target; }

    void OnStart() override;
    TaskStatus OnTick() override;

private:
    bool IfAimSearchedOne = true;
    bool IfHasMaxAimTime = true;
    float MaxAimTime = 3;

    engine::SpawnRef<engine::SceneObject> MyTarget;
    double m_startTime = 0;
};

// Slides along one axis until it is level with the player, whatever is in the way.
class BtActTrackPlayerInCoordinate : public BtActBehavAvaAction {
public:
    enum class TRACK_COORDINATE { X, Y };

    static void Describe(engine::Fields<BtActTrackPlayerInCoordinate>& fields);

    void OnStart() override;
    TaskStatus OnTick() override;

private:
    float CoordinateOf(const engine::SceneObject& object) const;
    void SlideTo(float coordinate);
    void FollowPlayer(float distance);
    float SpeedAt(float distance) const;
    std::optional<float> BoundInTheWay(float from, float to) const;

    TRACK_COORDINATE TrackCoordinate = TRACK_COORDINATE::X;
    float TrackSpeed = 0;
    float AcceptRange = 0.1f;
    bool ReduceSpeedWhenClose = false;
    float ReduceSpeedInDistance = 3;
    float ReduceSpdParam = 1; // an exponent
    bool KeepTrackAfterReduceSpdStart = true;
    bool NeedMaxTrackTime = false;
    float MaxTrackTime = 0;
    TaskStatus OutTimeRes = TaskStatus::Success;
    bool MoveInRange = false;
    engine::Ref<engine::SharedObject> LeftTopPos, RightBottomPos;
    TaskStatus OutRangeRes = TaskStatus::Success;

    float m_TrackPos = 0;
    bool m_StartTrack = false; // it has come close, and keeps the goal that it had then
    float m_PassedTrackTime = 0;
};

// Stands for a while, and keeps its eye on the target.
class BtActBehavAvaEnterIdle : public BtActBehavAvaAction {
public:
    static void Describe(engine::Fields<BtActBehavAvaEnterIdle>& fields);

    void OnLoad() override;
    void OnStart() override;
    TaskStatus OnTick() override;

private:
    bool IfTowardToSearchedObj = true;
    float DurationTime = 1;
    bool IfRandomDuraTime = false;
    float MinDuraTime = 0;
    float MaxDuraTime = 0;

    double m_until = 0;
};
