#pragma once

#include "engine/collision/collider.h"

#include <utility>

namespace engine {

// What a component hears in OnCollisionEnter, OnCollisionStay and OnCollisionExit.
struct Collision {
    Collider& other;
    Vec2 normal; // away from the other one
};

// Moves its object through the plane after the other step hooks. Its solid colliders, and those of
// the children, are pushed out of what is solid and slide along it; the object never turns and
// stays at its depth. Contacts of its colliders are told to the components beside it, too.
class Body : public Component {
public:
    static constexpr int k_order = 30000; // after everybody has set a velocity
    static void Describe(Fields<Body>& fields);

    // Lasts until somebody sets another one, whatever is in the way.
    Vec2 Velocity() const { return m_velocity; }
    void SetVelocity(Vec2 velocity) { m_velocity = velocity; }

    // At once, through everything.
    Vec2 Position() const { return Object().Position().XY(); }
    void SetPosition(Vec2 position) { Object().SetPlace(position); }

    // How far its steps have moved it since this was asked last.
    Vec2 TakeTravelled() { return std::exchange(m_travelled, {}); }

    void OnPhysicsStep() override;

private:
    struct Pushed {
        Vec2 moved;
        float overlap; // that remains
    };
    Vec2 Advanced(Vec2 moved, Vec2 step) const;
    Pushed PushedOut(Vec2 moved) const;
    Gap DeepestAt(Vec2 moved) const;

    Vec2 m_velocity;
    Vec2 m_travelled;
    std::vector<Collider*> m_colliders; // of this body, as long as the tree stays as it is
    uint32_t m_structure = ~0u;
};

} // namespace engine
