/*
 * Moves, aims and rests actors on behalf of a behaviour tree. The tasks that choose a destination
 * do not walk: they hand a place to a BtActMoveToTarget, which must start after them and be set to
 * BeAssignedByOutside, or its OnStart turns back to an object. The walk then steers the actor's
 * agent anew on each tick until it is near enough or has lost its target. Tracking goes without
 * the agent and sets the object's position directly.
 */
#include "enemies/tasks/move_tasks.h"

#include "data/definitions/definitions.h"
#include "enemies/regular/loot_box_thief.h"
#include "engine/base/random.h"
#include "engine/collision/queries.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "game/flow/level/main_level_scene.h"

using engine::Now;
using engine::SuccessIf;
using engine::TaskStatus;

// ---- BtActMoveToTarget

void BtActMoveToTarget::Describe(engine::Fields<BtActMoveToTarget>& fields) {
    using T = BtActMoveToTarget;
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&T::TargetDecideType, &T::OutsideTarget, &T::TargetType, &T::ChasePurpose,
               &T::AssignedStopDis, &T::IfHasMaxChaseTime, &T::MaxChaseTime,
               &T::IfNeedChaseToAimTarget, &T::ClosestDisForChase, &T::faceTargetPos,
               &T::CheckTargetLeave4Enemy, &T::SlowWhenRayCheckFail>();
}

void BtActMoveToTarget::AssignTheTargetObj(engine::SceneObject& target) {
    MyTarget = &target;
    TargetType = TypeOfTarget::GameObj;
}

void BtActMoveToTarget::AssignTheTargetPos(engine::Vec3 place) {
    MyTargetPos = place;
    TargetType = TypeOfTarget::Position;
    // One cannot wait for a clear aim at a mere place. Nothing here switches the flag on again, so
    // it stays off for later runs too.
    IfNeedChaseToAimTarget = false;
}

void BtActMoveToTarget::OnStart() {
    using enum DecideTypeOfTarget;
    m_startTime = Now();
    // With any other type the target is looked up at each start, and whatever was assigned before
    // gives way to it.
    if (TargetDecideType != BeAssignedByOutside) {
        MyTarget = TargetDecideType == MasterOfMyAm ? Master() : SearchedTarget();
        TargetType = TypeOfTarget::GameObj;
    } else if (OutsideTarget)
        MyTarget = OutsideTarget->Value;

    // The default of 1 becomes 1.2 for an object, while a place keeps 1. The raised value stays in
    // the field for later runs.
    if (TargetType == TypeOfTarget::GameObj) AssignedStopDis = std::max(AssignedStopDis, 1.2f);
}

TaskStatus BtActMoveToTarget::OnTick() {
    // This must come first: once it has passed, a target of type GameObj is not null, and the code
    // below uses it unchecked.
    if (!CanWalk() || HasLostTarget()) return TaskStatus::Failure;

    if (TargetType == TypeOfTarget::GameObj) MyTargetPos = MyTarget->Position();
    MyBehavAva->MoveToTargetPos(MyTargetPos, faceTargetPos);
    if (SlowWhenRayCheckFail && MyEnemy) SlowDownBehindTerrain();
    AdjustStopDisByPurpose();

    if (Now() == m_startTime) { // no legs twitch for a walk that is over at once
        MyBehavAva->StopMovementAnim();
        return TaskStatus::Running;
    }
    // This comes after AdjustStopDisByPurpose because it replaces the distance set there. The
    // purpose's distance returns on the next tick, and the walk cannot succeed while the aim is
    // blocked, however near it gets.
    if (IfNeedChaseToAimTarget && !HasClearAim()) {
        StopAt(ClosestDisForChase);
        return TaskStatus::Running;
    }

    engine::NavAgent& agent = *MyBehavAva->MyAgent;
    return agent.RemainingDistance() < agent.StoppingDistance() ? TaskStatus::Success
                                                                : TaskStatus::Running;
}

void BtActMoveToTarget::AdjustStopDisByPurpose() {
    StopAt(StopDistanceFor(ChasePurpose, AssignedStopDis));
}

void BtActMoveToTarget::StopAt(float distance) {
    // The agent measures along the ground, so the part that lies off it is taken away. With the
    // target 5 away and 4 left to walk, 1 is off the ground, and a wish to stop at 1.5 becomes 0.5
    // for the agent.
    MyBehavAva->OverrideEnemyStopDis(distance - FromGroundToTarget());
}

// Who stands at a wall is beside the ground on which one walks: the way ends before it is reached.
float BtActMoveToTarget::FromGroundToTarget() const {
    if (TargetType == TypeOfTarget::Position) return 0;

    // A winding way is longer than the straight line, which would make this negative; zero then
    // leaves the stop distance as it was asked for.
    return std::max(DistanceTo(*MyTarget) - MyBehavAva->MyAgent->RemainingDistance(), 0.0f);
}

bool BtActMoveToTarget::HasLostTarget() const {
    if (MyBehavAva->IsShutDown()) return true;
    // Running out of time counts as a loss, so the walk fails: begun at second 10 with a limit of
    // 6, it ends from second 16 on.
    if (IfHasMaxChaseTime && Now() >= m_startTime + double(MaxChaseTime)) return true;
    // A place needs no object, so a null target is a loss only for GameObj.
    if (!MyTarget) return TargetType == TypeOfTarget::GameObj;

    return CheckTargetLeave4Enemy && MyEnemy && !MyEnemy->ForceToKnowPlayer() &&
           DistanceTo(*MyTarget) > MyEnemy->SearchRange;
}

bool BtActMoveToTarget::HasClearAim() const {
    // A place or an inactive object counts as clear, or the walk would go on waiting for a line to
    // it.
    if (TargetType == TypeOfTarget::Position || !MyTarget->Active()) return true;

    const float distance = MyBehavAva->MyAgent->RemainingDistance() + FromGroundToTarget();
    // The tenth on top is slack: 4 to walk and 1 off the ground allow a line of 5.5.
    return MyBehavAva->CheckIfCanAimtoTarget(*MyTarget, 1.1f * distance);
}

// Behind other obstacles it stays as it is.
void BtActMoveToTarget::SlowDownBehindTerrain() {
    constexpr uint32_t k_obstacles = engine::LayerBits(Defination::LayerNTagDef::IObstacle);
    const engine::Vec3 from = MyEnemy->Position();
    const engine::Vec3 way = MyTargetPos - from;
    // The ray ends at the target, so obstacles behind it do not count. A free line lifts the
    // slowdown, and terrain calls for it again on each tick.
    if (!engine::Raycast(from, Normalized(way), Length(way), k_obstacles))
        MyEnemy->RemoveSlowBuff();
    else if (IsTerrainBetween(from, MyTargetPos, k_obstacles))
        MyEnemy->SpawnSlowBuff();
}

void BtActMoveToTarget::OnEnd() {
    // The object is forgotten, so one given by AssignTheTargetObj must be given again before the
    // next run. An assigned place is kept.
    MyTarget = nullptr;
    MyBehavAva->StopMoving();
    // No further tick will come to lift the slowdown.
    if (SlowWhenRayCheckFail && MyEnemy) MyEnemy->RemoveSlowBuff();
}

// ---- Destinations

void BtActFindRandomDest::Describe(engine::Fields<BtActFindRandomDest>& fields) {
    using T = BtActFindRandomDest;
    fields.Base<BtActBehavAvaAction>();
    DescribeIn(fields);
    fields.Add<&T::MoveTask, &T::MinSearchRadius, &T::MaxSearchRadius>();
}

TaskStatus BtActFindRandomDest::OnTick() {
    if (!MyBehavAva->MyAgent || !MyBehavAva->MyAgent->IsOnMesh()) return TaskStatus::Failure;

    // This succeeds even when no good place was found: the walk then gets the actor's own position
    // and is soon over.
    if (MoveTask) MoveTask->AssignTheTargetPos(DecideTargetPos());
    return TaskStatus::Success;
}

engine::Vec2 BtActFindRandomDest::DecideTargetPos() const {
    const engine::Vec2 own = MyBehavAva->Position().XY();
    for (int attempt = 0; attempt < Attempts(); attempt++) {
        const float radius = engine::Draws().Float(MinSearchRadius, MaxSearchRadius);
        // The point lies anywhere in the disc, not on its rim: a radius of 8 and a drawn point of
        // (0.25, 0) give a place only 2 away, though MinSearchRadius is 5.
        const engine::Vec2 place = own + engine::Draws().InUnitDisc() * radius;
        if (IsGoodPlace(*MyBehavAva, place)) return place;
    }
    return own;
}

void BtActFindRunAwayPos::Describe(engine::Fields<BtActFindRunAwayPos>& fields) {
    using T = BtActFindRunAwayPos;
    fields.Base<BtActBehavAvaAction>();
    DescribeIn(fields);
    fields.Add<&T::MoveTask, &T::RunAwayTarget, &T::NeedMinMoveDistance, &T::MinMoveDistance>();
}

TaskStatus BtActFindRunAwayPos::OnTick() {
    const engine::SceneObject* threat = RunAwayTarget == TargetOfRunAwayFrom::ThePlayer
                                            ? MainLevelScene::Instance()->PlayerObj()
                                            : SearchedTarget();
    if (!threat || !MyBehavAva->MyAgent) return TaskStatus::Failure;

    const auto [place, isGood] =
        FindEscape(*MyBehavAva, threat->Position().XY(), NeedMinMoveDistance ? MinMoveDistance : 0);
    // The place is handed on even when it is not good; only the result tells the tree so.
    if (MoveTask) MoveTask->AssignTheTargetPos(place);
    return SuccessIf(isGood);
}

void SelectLootTrans::Describe(engine::Fields<SelectLootTrans>& fields) {
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&SelectLootTrans::MoveTask>();
}

TaskStatus SelectLootTrans::OnTick() {
    auto* thief = MyBehavAva->As<LootBoxThief>();
    // An actor that is no LootBoxThief has no box to choose, and the task fails.
    const engine::SceneObject* place = thief ? thief->SelectUnlockBox() : nullptr;
    if (place && MoveTask) MoveTask->AssignTheTargetPos(place->Position());
    return SuccessIf(place);
}

void BtActRandomSelectTrans::Describe(engine::Fields<BtActRandomSelectTrans>& fields) {
    using T = BtActRandomSelectTrans;
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&T::StandByTransList, &T::MoveTask, &T::MustDiffFromLastTime>();
}

TaskStatus BtActRandomSelectTrans::OnTick() {
    // A copy, so that leaving out the last choice does not change the shared list.
    BehavAvatar::Objects places =
        StandByTransList ? StandByTransList->Value : BehavAvatar::Objects();
    if (MustDiffFromLastTime) std::erase(places, TargetTrans);
    // Forgetting the last choice keeps a failure from lasting. With a single place in the list,
    // the first run takes it, the second finds nothing left and fails, and the third may take it
    // again.
    TargetTrans = nullptr;
    if (places.empty() || !MoveTask) return TaskStatus::Failure;

    TargetTrans = places[size_t(engine::Draws().IntBelow(0, int(places.size())))];
    if (TargetTrans) MoveTask->AssignTheTargetPos(TargetTrans->Position());
    return SuccessIf(bool(TargetTrans));
}

// ---- BtActBehavAvaAimTarget

void BtActBehavAvaAimTarget::Describe(engine::Fields<BtActBehavAvaAimTarget>& fields) {
    using T = BtActBehavAvaAimTarget;
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&T::IfAimSearchedOne, &T::IfHasMaxAimTime, &T::MaxAimTime>();
}

void BtActBehavAvaAimTarget::OnStart() {
    m_startTime = Now();
    // Otherwise the target is the one from AssignTheTargetObj, which stays for later runs, as
    // nothing clears it.
    if (IfAimSearchedOne) MyTarget = SearchedTarget();
}

TaskStatus BtActBehavAvaAimTarget::OnTick() {
    if (!MyTarget || MyBehavAva->IsShutDown()) return TaskStatus::Failure;
    // Unlike in the walk, time running out is a success here, so the tree goes on even without a
    // clear line.
    if (IfHasMaxAimTime && Now() >= m_startTime + double(MaxAimTime)) return TaskStatus::Success;

    MyBehavAva->AimTargetObj(*MyTarget);
    return MyBehavAva->CheckIfCanAimtoTarget(*MyTarget, MyBehavAva->StartAttackingRange)
               ? TaskStatus::Success
               : TaskStatus::Running;
}

// ---- BtActTrackPlayerInCoordinate

void BtActTrackPlayerInCoordinate::Describe(engine::Fields<BtActTrackPlayerInCoordinate>& fields) {
    using T = BtActTrackPlayerInCoordinate;
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&T::TrackCoordinate, &T::TrackSpeed, &T::AcceptRange, &T::ReduceSpeedWhenClose,
               &T::ReduceSpeedInDistance, &T::ReduceSpdParam, &T::KeepTrackAfterReduceSpdStart,
               &T::NeedMaxTrackTime, &T::MaxTrackTime, &T::OutTimeRes, &T::MoveInRange,
               &T::LeftTopPos, &T::RightBottomPos, &T::OutRangeRes>();
}

float BtActTrackPlayerInCoordinate::CoordinateOf(const engine::SceneObject& object) const {
    return TrackCoordinate == TRACK_COORDINATE::X ? object.Position().x : object.Position().y;
}

void BtActTrackPlayerInCoordinate::SlideTo(float coordinate) {
    engine::Vec3 place = Object().Position();
    (TrackCoordinate == TRACK_COORDINATE::X ? place.x : place.y) = coordinate;
    Object().SetPosition(place);
}

void BtActTrackPlayerInCoordinate::OnStart() {
    m_PassedTrackTime = 0;
    m_StartTrack = false;
    // Its own position is the goal until a player is found; without one, the first tick sees a
    // distance of 0 and succeeds.
    m_TrackPos = CoordinateOf(Object());
    // An endless distance is never within ReduceSpeedInDistance, so this takes the player's
    // position without committing to it.
    FollowPlayer(engine::k_endless);
}

TaskStatus BtActTrackPlayerInCoordinate::OnTick() {
    const float own = CoordinateOf(Object());
    const float distance = std::abs(m_TrackPos - own);
    if (distance <= AcceptRange) return TaskStatus::Success;

    FollowPlayer(distance);
    const float step = SpeedAt(distance) * engine::FrameTime();
    // FollowPlayer may just have moved the goal, so the way is measured again. A step that would
    // reach or pass the goal lands on it: with speed 6 and a frame of 0.02 the step is 0.12, and a
    // goal 0.11 away is met exactly.
    const bool arrives = std::abs(m_TrackPos - own) <= step;
    const float next = arrives ? m_TrackPos : own + std::copysign(step, m_TrackPos - own);

    // The bound is asked before arrival, so a goal at or beyond it ends with OutRangeRes.
    const std::optional<float> bound = BoundInTheWay(own, next);
    SlideTo(bound.value_or(next));
    if (bound) return OutRangeRes;
    if (arrives) return TaskStatus::Success;

    m_PassedTrackTime += engine::FrameTime();
    return NeedMaxTrackTime && m_PassedTrackTime > MaxTrackTime ? OutTimeRes : TaskStatus::Running;
}

void BtActTrackPlayerInCoordinate::FollowPlayer(float distance) {
    const bool commits =
        ReduceSpeedWhenClose && !KeepTrackAfterReduceSpdStart && distance <= ReduceSpeedInDistance;
    // The exchange lets the first close tick through, which refreshes the goal once more; later
    // close ticks return here and keep it. If that refresh puts the goal out of reach again,
    // following resumes.
    if (commits && std::exchange(m_StartTrack, true)) return;

    if (const auto* player = MainLevelScene::Instance()->PlayerObj())
        m_TrackPos = CoordinateOf(*player);
}

float BtActTrackPlayerInCoordinate::SpeedAt(float distance) const {
    if (!ReduceSpeedWhenClose || distance > ReduceSpeedInDistance) return TrackSpeed;

    // Slows down by the share of the distance left: at 1.5 of 3, a speed of 6 becomes 3 with
    // exponent 1, and 1.5 with exponent 2. The cap matters for negative exponents, which would
    // speed it up.
    return TrackSpeed * std::min(std::pow(distance / ReduceSpeedInDistance, ReduceSpdParam), 1.0f);
}

std::optional<float> BtActTrackPlayerInCoordinate::BoundInTheWay(float from, float to) const {
    if (!MoveInRange) return std::nullopt;
    // Both corners must be there; with one missing, the movement has no bounds.
    for (const auto& corner : {LeftTopPos, RightBottomPos})
        if (!corner || !corner->Value) return std::nullopt;

    // Sorted, so it does not matter which corner has the smaller coordinate.
    const auto [least, most] =
        std::minmax({CoordinateOf(*LeftTopPos->Value), CoordinateOf(*RightBottomPos->Value)});
    // Only the bound ahead counts, so an object that starts outside can come back in. Between 2
    // and 10, a step from 9.9 to 10.2 stops at 10. Landing exactly on the upper bound counts as
    // reaching it, while the lower one must be passed.
    if (to > from && to >= most) return most;
    if (to < from && to < least) return least;
    return std::nullopt;
}

// ---- BtActBehavAvaEnterIdle

void BtActBehavAvaEnterIdle::Describe(engine::Fields<BtActBehavAvaEnterIdle>& fields) {
    using T = BtActBehavAvaEnterIdle;
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&T::IfTowardToSearchedObj, &T::DurationTime, &T::IfRandomDuraTime, &T::MinDuraTime,
               &T::MaxDuraTime>();
}

void BtActBehavAvaEnterIdle::OnLoad() {
    constexpr float k_instant = 0.01f;

    BtActBehavAvaAction::OnLoad();
    if (DurationTime <= 0) DurationTime = k_instant;
    if (MinDuraTime < 0) MinDuraTime = k_instant;
    // Gives the random draw a range that is not empty, whether or not it is used: the defaults 0
    // and 0, or 3 and 2, become 0.01 and 0.02.
    if (MinDuraTime >= MaxDuraTime) {
        MinDuraTime = k_instant;
        MaxDuraTime = 2 * k_instant;
    }
}

void BtActBehavAvaEnterIdle::OnStart() {
    // The length is drawn once per run, so the end stays fixed while the ticks go by.
    m_until = Now() + double(IfRandomDuraTime ? engine::Draws().Float(MinDuraTime, MaxDuraTime)
                                              : DurationTime);
    MyBehavAva->EnterIdleState();
}

TaskStatus BtActBehavAvaEnterIdle::OnTick() {
    if (MyBehavAva->IsShutDown()) return TaskStatus::Failure;
    if (Now() >= m_until) return TaskStatus::Success;

    // The target is looked up on each tick, so the actor turns to a new one; having none does not
    // cut the rest short.
    if (const auto* target = SearchedTarget(); target && IfTowardToSearchedObj)
        MyBehavAva->AimTargetObj(*target);
    return TaskStatus::Running;
}
