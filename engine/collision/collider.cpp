/*
 * Derives world shapes from a collider's fields and its object's pose, and decides which pairs may
 * meet. A collider holds a number in Collisions from OnEnable to OnDisable; setters, written
 * fields and pose changes go through OnPoseChanged, which reports that number. Collisions later
 * asks InWorld for the shape, which builds on Place.
 */
#include "engine/collision/collider.h"

#include "engine/collision/collisions.h"
#include "engine/content/layers.h"
#include "engine/fields.h"

namespace engine {

void Collider::Describe(Fields<Collider>& fields) {
    fields.Add<&Collider::m_center, &Collider::m_isTrigger, &Collider::m_meetsAlso,
               &Collider::m_meetsNever>();
}

void BoxCollider::Describe(Fields<BoxCollider>& fields) {
    fields.Base<Collider>();
    fields.Add<&BoxCollider::m_size>();
}

void SphereCollider::Describe(Fields<SphereCollider>& fields) {
    fields.Base<Collider>();
    fields.Add<&SphereCollider::m_radius>();
}

void CapsuleCollider::Describe(Fields<CapsuleCollider>& fields) {
    fields.Base<Collider>();
    fields.Add<&CapsuleCollider::m_radius, &CapsuleCollider::m_height, &CapsuleCollider::m_axis>();
}

bool Collider::Meets(const Collider& other) const {
    const int layer = Object().Layer(), otherLayer = other.Object().Layer();
    const uint32_t byTable = Layers::MeetsMask(layer);
    // Shifting by a layer brings its bit down to bit 0: layers 8 and 20 meet when this one asks
    // for 1 << 20 or the other for 1 << 8.
    const bool oneAsks = ((byTable | m_meetsAlso) >> otherLayer | other.m_meetsAlso >> layer) & 1;
    const bool oneRefuses = (m_meetsNever >> otherLayer | other.m_meetsNever >> layer) & 1;
    return oneAsks && !oneRefuses;
}

void Collider::OnEnable() {
    m_number = Collisions::Current().Enter(*this);
    Object().Listen(*this);
}

void Collider::OnDisable() {
    Object().Unlisten(*this);
    // The number may go to another collider after this, so it is cleared here, and OnPoseChanged
    // ignores changes until the next OnEnable.
    Collisions::Current().Leave(std::exchange(m_number, 0));
}

void Collider::OnPoseChanged() {
    if (m_number) Collisions::Current().Changed(m_number);
}

Collider::Placed Collider::Place() const {
    const SceneObject& object = Object();
    const Vec2 x = object.VectorToWorld({1, 0}), y = object.VectorToWorld({0, 1});
    // Depth keeps its sign for the center's offset and loses it only for the size.
    const float width = Length(x), depth = object.Scale().z;
    return {{object.ToWorld(m_center.XY()), object.Position().z + m_center.z * depth},
            width > 0 ? x / width : Vec2{1, 0},
            {width, Length(y), std::abs(depth)}};
}

Shape BoxCollider::InWorld() const {
    const Placed place = Place();
    const Vec3 half = m_size * place.scale * 0.5f;
    Shape shape = Shape::Box(place.center, half);
    shape.right = place.right;
    return shape;
}

Shape SphereCollider::InWorld() const {
    const Placed place = Place();
    return Shape::Sphere(place.center, m_radius * std::max(place.scale.x, place.scale.y));
}

Shape CapsuleCollider::InWorld() const {
    const Placed place = Place();
    const Vec3 scale = place.scale;
    const Vec3 axes[] = {place.right, Vec2{-place.right.y, place.right.x}, {0, 0, 1}};
    const float lengths[] = {scale.x, scale.y, scale.z};
    const float widths[] = {scale.y, scale.x, std::max(scale.x, scale.y)};
    // An axis out of range would index past the arrays; 5 counts as 2.
    const auto axis = size_t(std::clamp(m_axis, 0, 2));

    const float radius = m_radius * widths[axis];
    // From the middle to the center of an end: height 4 at scale 2 with radius 0.5 gives 3.5. A
    // height below two radii leaves a sphere.
    const Vec3 half = axes[axis] * std::max(m_height * lengths[axis] / 2 - radius, 0.0f);
    return Shape::Capsule(place.center - half, place.center + half, radius);
}

} // namespace engine
