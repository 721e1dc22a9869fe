#pragma once

#include "engine/component.h"
#include "engine/routine.h"

#include <vector>

namespace engine {
class Animator;
class SpriteRenderer;
} // namespace engine

class EffectAnimObj;

// Little acts at the edge of a room, which know nothing of the rules. Each plays once in every life
// of its room, for whoever comes in: left before its end, it starts anew when he is back.

// After a long while something rattles, bursts loose and moves away, and those who watch it react.
class ShakeObj : public engine::Component {
public:
    static void Describe(engine::Fields<ShakeObj>& fields);
    void OnEnable() override;

private:
    engine::Routine ShakeLoose();

    engine::Ref<engine::SceneObject> MoveableTarget, EndPosition;
    float ShakeTime = 0, ShakeRange = 0;
    engine::Ref<EffectAnimObj> Effect;
    engine::Ref<engine::SceneObject> EffectPos;
    engine::Ref<engine::Animator> TargetAnim;     // knows "New Bool"
    engine::Ref<engine::Animator> CurEnemy, Boss; // know "OnFinish"
};

// Sends a robot to each of some places, which takes away the sprite of the same number.
class SpawnRecycleRobot : public engine::Component {
public:
    static void Describe(engine::Fields<SpawnRecycleRobot>& fields);
    void OnEnable() override { Start(SendRobots()); }
    void OnDisable() override; // nor does a robot fly on through the next room

private:
    engine::Routine SendRobots();
    engine::Routine TakeAway(size_t number);
    bool IsTaken(size_t number) const;

    engine::Ref<EffectAnimObj> RecycleRobot; // its animator knows "Long", for the last one
    std::vector<engine::Ref<engine::SceneObject>> SpawnPosList;
    std::vector<engine::Ref<engine::SpriteRenderer>> TargetSpriteRenderList;
    double StartDelay = 0, RespawnBreak = 0;

    std::vector<engine::SpawnRef<EffectAnimObj>> m_robots;
};
