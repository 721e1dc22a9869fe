#pragma once

#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/actor/ground_search.h"

// Runs away from the player, rests, and runs again.
class EnemyAbility_MoveToRandomPos : public BasicEnemyAbility, public EscapeSearch {
public:
    enum class MOTION_END_TYPE { WORK_TIME, MOVEMENT_COUNT, ONCE };

    static void Describe(engine::Fields<EnemyAbility_MoveToRandomPos>& fields);

    void ExeAbilityFunc() override;

protected:
    void OnRunOver(bool wasSuspended) override;

private:
    engine::Routine RunAndRest();
    void StartMotion();
    bool IsOnItsWay() const;

    MOTION_END_TYPE MotionEndType = MOTION_END_TYPE::WORK_TIME; // that is, by its fixed time
    int MaxMotionTimes = 1;
    float IdleTime = 0.2f;

    engine::RoutineHandle m_motion;
};
