/*
 * Sends the owner away from the player in one or more moves with rests between them, then ends the
 * ability. The run narrows the agent's stop distance and starts a routine; OnRunOver undoes both,
 * whether the run ended or was suspended.
 */
#include "enemies/abilities/running_away.h"

#include "enemies/actor/behav_avatar.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "game/flow/level/main_level_scene.h"

static constexpr float k_arrivedWithin = 0.1f;

void EnemyAbility_MoveToRandomPos::Describe(engine::Fields<EnemyAbility_MoveToRandomPos>& fields) {
    using A = EnemyAbility_MoveToRandomPos;
    fields.Base<BasicEnemyAbility>();
    DescribeIn(fields);
    fields.Add<&A::MotionEndType, &A::MaxMotionTimes, &A::IdleTime>();
}

void EnemyAbility_MoveToRandomPos::ExeAbilityFunc() {
    BasicEnemyAbility::ExeAbilityFunc();
    // With a stop distance of 8, a move of 4 would count as arrived before it began.
    Owner().OverrideEnemyStopDis(k_arrivedWithin);
    m_motion.Stop();
    m_motion = Start(RunAndRest());
}

engine::Routine EnemyAbility_MoveToRandomPos::RunAndRest() {
    using enum MOTION_END_TYPE;
    for (int moves = 1;; moves++) {
        StartMotion();
        // Waits a frame before asking the agent, so even a move that goes nowhere takes one.
        do co_await engine::NextFrame();
        while (IsOnItsWay());

        // With a maximum of 3 it leaves after the third move, without a rest. A maximum of 0 still
        // allows one move.
        if (MotionEndType == ONCE || (MotionEndType == MOVEMENT_COUNT && moves >= MaxMotionTimes))
            break;
        co_await engine::Seconds(IdleTime > 0 ? double(IdleTime) : 0.2);
    }
    EndAbility();
}

void EnemyAbility_MoveToRandomPos::StartMotion() {
    if (const engine::SceneObject* player = MainLevelScene::Instance()->PlayerObj())
        Owner().MoveToDestination(FindEscape(Owner(), player->Position().XY()).place);
}

// A move without a way is over, and so is one that a push has stopped.
bool EnemyAbility_MoveToRandomPos::IsOnItsWay() const {
    engine::NavAgent* agent = Owner().MyAgent.Get();
    if (!agent || agent->IsStopped()) return false;

    const float left = agent->RemainingDistance();
    return std::isfinite(left) && left > k_arrivedWithin;
}

void EnemyAbility_MoveToRandomPos::OnRunOver(bool wasSuspended) {
    BasicEnemyAbility::OnRunOver(wasSuspended);
    m_motion.Stop();
    // Its own position as the goal cancels what is left of the way after a suspension.
    Owner().MoveToDestination(Owner().Object().Position());
    Owner().ResetEnemyStopDis();
}
