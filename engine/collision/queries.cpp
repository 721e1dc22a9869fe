#include "engine/collision/queries.h"

#include "engine/collision/collisions.h"

namespace engine {

static std::vector<Hit> CastAll(const Shape& shape, Vec3 direction, float length, uint32_t layers,
                                size_t most, bool isRay) {
    std::vector<Hit> hits;
    direction = Normalized(direction);
    const Vec3 start(shape.center, (shape.front + shape.back) / 2);
    Collisions::Current().ForEachOnWay(
        shape.Bounds(), direction, length, layers, [&](Collider& collider, const Shape& target) {
            const auto impact = Cast(shape, direction, length, target);
            if (!impact || (isRay && impact->fromInside)) return;
            const Vec3 point = start + direction * impact->distance;
            hits.push_back({&collider, point, impact->normal, impact->distance});
        });
    std::ranges::stable_sort(hits, {}, &Hit::distance);
    if (hits.size() > most) hits.resize(most);
    return hits;
}

static std::optional<Hit> First(const std::vector<Hit>& hits) {
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<Hit> RaycastAll(Vec3 from, Vec3 direction, float length, uint32_t layers, size_t most) {
    return CastAll(Shape::Point(from), direction, length, layers, most, true);
}

std::vector<Hit> ShapeCastAll(const Shape& shape, Vec3 direction, float length, uint32_t layers,
                              size_t most) {
    return CastAll(shape, direction, length, layers, most, false);
}

std::optional<Hit> Raycast(Vec3 from, Vec3 direction, float length, uint32_t layers) {
    return First(RaycastAll(from, direction, length, layers));
}

std::optional<Hit> ShapeCast(const Shape& shape, Vec3 direction, float length, uint32_t layers) {
    return First(ShapeCastAll(shape, direction, length, layers));
}

std::vector<Collider*> Overlaps(const Shape& shape, uint32_t layers, size_t most) {
    std::vector<Collider*> found;
    Collisions::Current().ForEachIn(shape.Bounds(), layers,
                                    [&](Collider& collider, const Shape& target) {
                                        if (found.size() < most && Overlap(shape, target))
                                            found.push_back(&collider);
                                    });
    return found;
}

} // namespace engine
