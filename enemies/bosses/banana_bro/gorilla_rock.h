#pragma once

#include "engine/tween/tween.h"
#include "world/breakable_gizmos.h"

class RobGorilla;
class RobGorillaMeleePro;

// What the gorilla throws about. It lies there as cover, until one of the gorilla's blows bursts it
// into flying stones: the first of its general actions launches those.
class RobGorillaMRock : public BreakAbleGizmos {
public:
    enum class StateOfMRock { Flying, Static };

    static void Describe(engine::Fields<RobGorillaMRock>& fields);

    bool IsStatic() const { return MRockState == StateOfMRock::Static; }

    void Crumble(); // harmlessly, and at once

    void InitGizOnGetRelatedObj(BasicAvatar& owner) override;
    void FirstFuncAfterSpawned() override;
    void EndLife() override;

    void OnTriggerEnter(engine::Collider& other) override;

private:
    void StopAndGetReady();
    void BurstBy(const RobGorillaMeleePro& blow);
    std::vector<engine::Vec2> DecideSmashStoneVec(int stoneNum) const;
    std::vector<engine::Vec2> DecideSwingStoneVec(int swingIndex) const;

    float MinFlyRadius = 5, MaxFlyRadius = 8;
    int SwoopTriggerNum = 5, SwingTriggerNum = 3, RotateTriggerNum = 4;
    float MaxAngleForSwingTrigger = 120;
    engine::Ref<engine::SceneObject> ParticleObj; // shown while it flies

    engine::SpawnRef<RobGorilla> m_gorilla;
    StateOfMRock MRockState = StateOfMRock::Flying;
    engine::Tween FlyTw;
};
