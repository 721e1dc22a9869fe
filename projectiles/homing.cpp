#include "projectiles/homing.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/collision/collider.h"

using namespace engine;

static constexpr float k_turnGain = 0.4f; // by the end of its ramp
static constexpr float k_swingSpeed = 200;

void Homing::Begin(SceneObject& target, const Order& order) {
    *this = {};
    m_order = order;
    m_target = &target;
    m_avatar = target.Find<BasicAvatar>();
    m_beginsAt = Now() + double(order.delay);
    m_swing = order.sway;
}

bool Homing::HasBegun() const { return Now() >= m_beginsAt && Now() < m_beginsAt + m_order.lasts; }

bool Homing::IsSteering() const {
    return m_target && HasBegun() && !(m_avatar && m_avatar->IsDead());
}

// The place of an actor is where it stands; that is below a flyer, and beside all hit boxes.
Vec3 Homing::Mark() const {
    const bool hasHitBox = m_avatar && m_avatar->MyLogicColl;
    return hasHitBox ? m_avatar->MyLogicColl->Bounds().Center() : m_target->Position();
}

void Homing::Turn(SceneObject& nose) {
    m_steeredFor += k_stepLength;
    if (std::abs(m_swing) >= std::abs(m_order.sway))
        m_swingDirection = float((m_swing < 0) - (m_swing > 0));
    m_swing += m_swingDirection * k_swingSpeed * k_stepLength;

    const float ramp = std::min(m_steeredFor / m_order.rampTime, 1.0f);
    const float rate = m_order.rotateSpd * (1 + k_turnGain * ramp) + m_swing;
    const float missing = SignedAngle(nose.Right(), (Mark() - nose.Position()).XY());

    // The last degrees close in gently instead of snapping.
    const float speed = rate * k_stepLength > std::abs(missing) ? std::abs(missing) : rate;
    nose.SetAngle(nose.Angle() + (missing > 0 ? speed : -speed) * k_stepLength);
}
