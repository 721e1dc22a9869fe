#pragma once

#include "world/basic_gizmos.h"

// Shows one of its states "0", "1" and so on, drawn anew in each life.
class BillboardGiz : public BasicGizmos {
public:
    static void Describe(engine::Fields<BillboardGiz>& fields);

private:
    void InitialGizOnSpawned() override;

    int RandomAnimNum = 0; // one more than it has states
};

// Twitches now and then, for as long as its animator is on.
class RandomBreakLoopAnim : public BasicGizmos {
public:
    static void Describe(engine::Fields<RandomBreakLoopAnim>& fields);

    void ToggleMyAnimator(bool isOn) override;

private:
    engine::Routine Twitch();

    std::string m_TransformTriggerName;
    float m_MaxBreak = 0; // seconds; without any it twitches once
    engine::RoutineHandle m_CoroBreakTran;
};

// These have only their clips.
class Neon : public BasicGizmos {};
class GKK36Wreckage : public BasicGizmos {};

// Marks a thing that lies on a belt.
class ConveyorMoveableObj : public engine::Component {};

// Hands its object, or its children, to another parent. Not for pooled trees, whose pool needs them
// as they were.
class AutoAddGroup : public engine::Component {
public:
    enum class EAddType { SingleObject, ChildrenObject };

    static void Describe(engine::Fields<AutoAddGroup>& fields);

    void OnFirstFrame() override;

    engine::Ref<engine::SceneObject> TargetParent;
    EAddType AddType = EAddType::SingleObject;
};
