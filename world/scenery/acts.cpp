/*
 * Plays two timed scenes as routines. One shakes a target, flings it to its end position and then
 * tells two animators that it has finished. The other sends robots to a list of places, one after
 * another, and hides the sprite that belongs to each place; the hidden sprites themselves record
 * which places are done.
 */
#include "world/scenery/acts.h"

#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"

#include <cmath>

using engine::Seconds;

// ---- The thing that shakes

void ShakeObj::Describe(engine::Fields<ShakeObj>& fields) {
    using S = ShakeObj;
    fields.Add<&S::MoveableTarget, &S::EndPosition, &S::ShakeTime, &S::ShakeRange, &S::Effect,
               &S::EffectPos, &S::TargetAnim, &S::CurEnemy, &S::Boss>();
}

void ShakeObj::OnEnable() {
    // The routine sets this flag after the shaking, so enabling the object again doesn't repeat
    // the scene.
    if (!TargetAnim->GetBool("New Bool")) Start(ShakeLoose());
}

engine::Routine ShakeObj::ShakeLoose() {
    static constexpr double k_calm = 13;
    static constexpr float k_shakesPerSecond = 25, k_flight = 0.3f;
    static constexpr int k_aboveAll = 400;

    co_await Seconds(k_calm);
    const engine::Vec3 home = MoveableTarget->Position();
    for (float passed = 0; passed < ShakeTime; passed += FrameTime()) {
        // Gives 12.5 full swings a second. The strength fades evenly: halfway through ShakeTime it
        // is half of ShakeRange. Adding to home, not to the present position, keeps the target
        // from drifting.
        const float swing = std::sin(passed * k_shakesPerSecond * engine::k_pi);
        const float strength = ShakeRange * (1 - passed / ShakeTime);
        MoveableTarget->SetPosition(home + engine::Vec3(0, swing * strength));
        co_await engine::NextFrame();
    }

    TargetAnim->SetBool("New Bool", true);
    EffectPool().Spawn(*Effect, EffectPos->Position(), 180).AssignSpriteRenderSort(k_aboveAll);
    co_await engine::Tween(this).To(PositionOf(*MoveableTarget), EndPosition->Position(), k_flight);
    Boss->SetBool("OnFinish", true);
    CurEnemy->SetBool("OnFinish", true);
}

// ---- The robots that tidy up

void SpawnRecycleRobot::Describe(engine::Fields<SpawnRecycleRobot>& fields) {
    using S = SpawnRecycleRobot;
    fields.Add<&S::RecycleRobot, &S::SpawnPosList, &S::TargetSpriteRenderList, &S::StartDelay,
               &S::RespawnBreak>();
}

engine::Routine SpawnRecycleRobot::SendRobots() {
    co_await Seconds(StartDelay);
    for (size_t i = 0; i < SpawnPosList.size(); i++) {
        if (IsTaken(i)) continue;

        EffectAnimObj& robot = EffectPool().Spawn(*RecycleRobot, SpawnPosList[i]->Position());
        m_robots.push_back(&robot);
        // Applies only if the last place still needs a robot; when it is taken, the loop has
        // already skipped it.
        if (i + 1 == SpawnPosList.size()) {
            robot.MyAnimator->SetBool("Long", true);
            engine::LogInfo("long version");
        }
        // Runs beside this loop, so RespawnBreak alone sets the pace of the robots.
        Start(TakeAway(i));
        co_await Seconds(RespawnBreak);
    }
}

engine::Routine SpawnRecycleRobot::TakeAway(size_t number) {
    static constexpr double k_untilItGrabs = 1.3;

    co_await Seconds(k_untilItGrabs);
    if (number < TargetSpriteRenderList.size() && TargetSpriteRenderList[number])
        TargetSpriteRenderList[number]->SetEnabled(false);
}

// Both lists share their numbering. A place without a target sprite never counts as taken, so it
// gets a robot on every run.
bool SpawnRecycleRobot::IsTaken(size_t number) const {
    return number < TargetSpriteRenderList.size() && TargetSpriteRenderList[number] &&
           !TargetSpriteRenderList[number]->Enabled();
}

void SpawnRecycleRobot::OnDisable() {
    for (const auto& robot : m_robots)
        if (robot) engine::Despawn(robot->Object());
    m_robots.clear();
}
