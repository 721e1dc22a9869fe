#include "engine/collision/body.h"

#include "engine/collision/collisions.h"
#include "engine/fields.h"

namespace engine {

void Body::Describe(Fields<Body>& fields) { fields.Add<&Body::m_velocity>(); }

static void CollectColliders(const SceneObject& object, std::vector<Collider*>& found) {
    for (Component* component : object.Components())
        if (auto* collider = component->As<Collider>()) found.push_back(collider);
    for (const SceneObject* child : object.Children())
        if (!child->Find<Body>()) CollectColliders(*child, found);
}

void Body::OnPhysicsStep() {
    if (std::exchange(m_structure, Object().Structure()) != Object().Structure()) {
        m_colliders.clear();
        CollectColliders(Object(), m_colliders);
    }
    // It goes no farther at once than this part of its thickness, or it would jump over thin walls.
    static constexpr float k_part = 0.4f;
    float thickness = std::numeric_limits<float>::infinity();
    for (const Collider* collider : m_colliders)
        if (collider->IsSolid()) thickness = std::min(thickness, collider->InWorld().Thickness());

    const Vec2 way = m_velocity * k_stepLength;
    Vec2 moved = way;
    if (thickness < std::numeric_limits<float>::infinity()) {
        static constexpr float k_mostParts = 100;
        const float parts =
            std::clamp(std::ceil(Length(way) / (thickness * k_part)), 1.0f, k_mostParts);
        moved = {};
        for (float part = 0; part < parts; part++) moved = Advanced(moved, way / parts);
    }
    if (SquaredLength(moved) == 0) return;
    SetPosition(Position() + moved);
    m_travelled += moved;
}

// Where there is no room it goes less far. Who is jammed already may go where it is no worse.
Vec2 Body::Advanced(Vec2 moved, Vec2 step) const {
    static constexpr float k_tolerated = 0.005f;
    std::optional<float> jam;
    for (const float share : {1.0f, 0.5f, 0.25f}) {
        const auto [place, overlap] = PushedOut(moved + step * share);
        if (overlap <= k_tolerated) return place;
        if (!jam) jam = -DeepestAt(moved).distance;
        if (overlap <= *jam) return place;
    }
    return moved;
}

// Out of the solid that it is deepest in, again and again: between two walls it takes a few times.
Body::Pushed Body::PushedOut(Vec2 moved) const {
    static constexpr int k_mostTimes = 6;
    Gap deepest = DeepestAt(moved);
    for (int time = 0; time < k_mostTimes && deepest.distance < 0; time++) {
        moved -= deepest.normal * deepest.distance;
        deepest = DeepestAt(moved);
    }
    return {moved, -deepest.distance};
}

Gap Body::DeepestAt(Vec2 moved) const {
    Gap deepest;
    for (const Collider* own : m_colliders) {
        if (!own->IsSolid()) continue;
        Shape shape = own->InWorld();
        shape.center += moved;
        Collisions::Current().ForEachIn(
            shape.Bounds(), ~0u, [&](const Collider& other, const Shape& solid) {
                if (!other.IsSolid() || !own->Meets(other) || !MeetInDepth(shape, solid)) return;
                if (std::ranges::find(m_colliders, &other) != m_colliders.end()) return;
                const Gap gap = GapBetween(shape, solid);
                if (gap.distance < deepest.distance) deepest = gap;
            });
    }
    return deepest;
}

} // namespace engine
