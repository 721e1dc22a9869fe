#pragma once

#include "dungeon/boss_rooms/basic_boss_room.h"

namespace engine {
class ParticleEmitter;
}

// It tells the Dominator where it may go, and smokes under its jets.
class BossRoom_Dominator : public BasicBossRoom {
public:
    static void Describe(engine::Fields<BossRoom_Dominator>& fields);

    // Each replaces one of its kind that still waits.
    void StartGroundParticle(float startDely);
    void EndGroundParticle(float endDely);

    void OnBossBeDefeated() override;
    void OnPlayFailedInTheRoom() override;

private:
    void SpawnTheBoss() override;
    engine::Routine SmokeAfter(float seconds, bool smokes);
    void Smoke(bool smokes);
    void EndEffectGroup();

    Place LeftMaxPos, RightMaxPos;
    Place RoomBoundaryLeft, RoomBoundaryRight, RoomBoundaryTop, RoomBoundaryBottom;
    Place Mode3LeftPos, Mode3RightPos, Mode4TargetPos, FlyCheckPos;
    std::vector<engine::Ref<engine::ParticleEmitter>> GroundParticleGroup;

    engine::RoutineHandle m_OnlineStartWaitCoro, m_OnlineEndWaitCoro;
};
