#pragma once

#include "engine/collision/collider.h"

#include <limits>
#include <optional>
#include <vector>

// Questions about all enabled colliders, triggers included. They see every change at once. The
// layers to look at are bits: LayerBits(11, 22), or k_allLayers.
namespace engine {

inline constexpr uint32_t k_allLayers = ~0u;
inline constexpr float k_endless = std::numeric_limits<float>::infinity();

template <class... Layer> constexpr uint32_t LayerBits(Layer... layers) {
    return (0u | ... | (1u << layers));
}

struct Hit {
    engine::Collider* collider = nullptr;
    Vec3 point;         // where a ray meets it, or the middle of the shape that was cast
    Vec2 normal;        // of its surface in the plane; zero when it was hit from the front
    float distance = 0; // along the way

    SceneObject& Object() const { return collider->Object(); }
    int Layer() const { return Object().Layer(); }
    const std::string& Tag() const { return Object().Tag(); }
    bool IsTrigger() const { return collider->IsTrigger(); }
};

// A ray never hits a collider that contains its start.
std::optional<Hit> Raycast(Vec3 from, Vec3 direction, float length, uint32_t layers);
// The nearest first.
std::vector<Hit> RaycastAll(Vec3 from, Vec3 direction, float length, uint32_t layers,
                            size_t most = SIZE_MAX);

// The same with a shape, which also hits what it starts in, at distance 0.
//     ShapeCast(Shape::Box(muzzle, {0.1f, 0.2f, 1}, angle), direction, 5, LayerBits(11))
std::optional<Hit> ShapeCast(const Shape& shape, Vec3 direction, float length, uint32_t layers);
std::vector<Hit> ShapeCastAll(const Shape& shape, Vec3 direction, float length, uint32_t layers,
                              size_t most = SIZE_MAX);

// What a shape touches; a box without size asks for a point.
std::vector<Collider*> Overlaps(const Shape& shape, uint32_t layers, size_t most = SIZE_MAX);
bool OverlapsAny(const Shape& shape, uint32_t layers);

// For whoever asks in every step: the answer replaces what is in the caller's list, and once that
// is long enough nothing is allocated.
void RaycastAll(Vec3 from, Vec3 direction, float length, uint32_t layers, std::vector<Hit>& hits);
void ShapeCastAll(const Shape& shape, Vec3 direction, float length, uint32_t layers,
                  std::vector<Hit>& hits);
void Overlaps(const Shape& shape, uint32_t layers, std::vector<Collider*>& found);

} // namespace engine
