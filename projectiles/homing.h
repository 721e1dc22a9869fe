#pragma once

#include "engine/base/vec.h"
#include "engine/clock.h"
#include "engine/ref.h"

namespace engine {
class SceneObject;
}
class BasicAvatar;

// How a shot turns towards its target: after a delay, faster with time, and never past it.
class Homing {
public:
    struct Order {
        float rotateSpd = 120; // degrees in a second
        float delay = 0;
        double lasts = engine::k_never;
        float sway = 0;      // degrees in a second by which the turning swings to and fro
        float rampTime = 2;  // seconds until it turns its fastest
        float fullSpeed = 0; // of the shot, for those that brake near the target
    };

    engine::SceneObject* Target() const { return m_target.Get(); }
    engine::Vec3 Mark() const; // the point of it that is aimed at
    float FullSpeed() const { return m_order.fullSpeed; }
    bool HasBegun() const; // and its time is not over
    bool IsSteering() const;

    void Begin(engine::SceneObject& target, const Order& order);
    void Turn(engine::SceneObject& nose); // for one physics step
    void LetGo() { m_target = nullptr; }  // from now on it flies straight

private:
    Order m_order;
    engine::SpawnRef<engine::SceneObject> m_target;
    engine::SpawnRef<BasicAvatar> m_avatar;
    double m_beginsAt = engine::k_never;
    float m_steeredFor = 0;
    float m_swing = 0;
    float m_swingDirection = 0;
};
