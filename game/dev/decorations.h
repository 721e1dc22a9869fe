#pragma once

#include "engine/base/color.h"
#include "engine/component.h"
#include "engine/routine.h"

#include <vector>

namespace engine {
class Animator;
class Image;
struct SceneSource;
} // namespace engine

// Little acts that play by themselves and know nothing of the rules. The scene "Decorations" shows
// them side by side, again and again, with those of the safe rooms (world/scenery/acts.h).
engine::SceneSource DecorationsScene();

// Throws a bottle up and catches it, until a finger stops it in the air for good.
class RollBottle : public engine::Component {
public:
    static void Describe(engine::Fields<RollBottle>& fields);
    void OnFirstFrame() override { Start(Juggle()); }

private:
    engine::Routine Juggle();

    engine::Ref<engine::SceneObject> Bottle; // its first child spins
    engine::Ref<engine::SceneObject> StartPosition;
    double TimeDelay = 0;
    float StartSpeed = 0, SpdReduParam = 0;        // upwards; what it loses in a second
    float RotateSpeed = 0, RotateSpdReduParam = 0; // degrees in each step; likewise
};

// Raises dust at the foot that the clip of a walk names.
class StableWalkerSmoke : public engine::Component {
public:
    static void Describe(engine::Fields<StableWalkerSmoke>& fields);
    void SpawnSomke(int index);

private:
    engine::Ref<engine::SceneObject> FootStepSomke;
    std::vector<engine::Ref<engine::SceneObject>> SmokePosList;
};

// A mecha that is loaded more and more as it goes, until it can't. A gauge shows how much.
class EngineCarry : public engine::Component {
public:
    static void Describe(engine::Fields<EngineCarry>& fields);
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float Load() const { return m_CurWeight / MaxWeightCarry; }
    void EnterState(const char* state, engine::Color color);

    engine::Ref<engine::SceneObject> RobotTran;
    engine::Ref<engine::Animator> ArmorAnim;  // knows "State1" and "State2"
    engine::Ref<engine::Animator> EngineAnim; // knows "stopMoving"
    engine::Ref<engine::Image> WeightScroll;
    engine::Color WarningColor, StopColor;
    float State1 = 0, State2 = 0; // the loads at which these begin
    float MaxWeightCarry = 1, WeightIncreaseSpeed = 0, DefSpeed = 0;
    float m_CurWeight = 0;
    bool m_StartWork = false;

    float m_CurSpeed = 0;
};

// Goes back into its pool after a fixed time.
class OneTimeRecycleParticle : public engine::Component {
public:
    static void Describe(engine::Fields<OneTimeRecycleParticle>& fields);
    void OnSpawned(engine::Pool&) override { Start(LiveOnce()); }

private:
    engine::Routine LiveOnce();

    double ExistTime = 0;
};

// Marks a race that its clips run alone.
class DragRacing : public engine::Component {};
