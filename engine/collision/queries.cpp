/*
 * Answers casts and overlap questions in two stages: the current Collisions offers candidates by
 * their bounds, then Cast or Overlap tests the exact shapes. Rays are casts of a point, and both
 * kinds share ForEachHit, on which CastFirst keeps the nearest hit and CastAll a sorted list. The
 * versions that return a vector fill it through those that take a list, then cut it to size.
 */
#include "engine/collision/queries.h"

#include "engine/collision/collisions.h"

namespace engine {

// Passes hits on in the order in which the grid visits colliders, not by distance; whoever needs
// an order makes it in take.
template <class Take>
static void ForEachHit(const Shape& shape, Vec3 direction, float length, uint32_t layers,
                       bool isRay, Take take) {
    // With a length of 1, distances along the way are world units, and length means the same for
    // every direction.
    direction = Normalized(direction);
    const Vec3 start(shape.center, (shape.front + shape.back) / 2);
    Collisions::Current().ForEachOnWay(
        shape.Bounds(), direction, length, layers, [&](Collider& collider, const Shape& target) {
            const auto impact = Cast(shape, direction, length, target);
            // Only an overlap at distance 0 counts as inside. A ray from z = -5 straight towards a
            // front at z = -1 meets it at 4 and is kept, though its normal is zero, too.
            if (!impact || (isRay && impact->fromInside)) return;
            const Vec3 point = start + direction * impact->distance;
            take(Hit{&collider, point, impact->normal, impact->distance});
        });
}

static void CastAll(const Shape& shape, Vec3 direction, float length, uint32_t layers, bool isRay,
                    std::vector<Hit>& hits) {
    hits.clear();
    ForEachHit(shape, direction, length, layers, isRay, [&](const Hit& hit) {
        // Keeps the list sorted at every insertion; a hit goes behind those of equal distance, so
        // ties stay in the order of the visits.
        hits.insert(std::ranges::upper_bound(hits, hit.distance, {}, &Hit::distance), hit);
    });
}

static std::optional<Hit> CastFirst(const Shape& shape, Vec3 direction, float length,
                                    uint32_t layers, bool isRay) {
    std::optional<Hit> first;
    ForEachHit(shape, direction, length, layers, isRay, [&](const Hit& hit) {
        // Of two equally near hits, the one visited first stays.
        if (!first || hit.distance < first->distance) first = hit;
    });
    return first;
}

template <class T> static std::vector<T> AtMost(size_t most, std::vector<T> all) {
    // Cuts only after the whole search, so a small limit saves no time. Sorted hits lose the
    // farthest; overlaps lose whichever were visited last.
    if (all.size() > most) all.resize(most);
    return all;
}

std::optional<Hit> Raycast(Vec3 from, Vec3 direction, float length, uint32_t layers) {
    return CastFirst(Shape::Point(from), direction, length, layers, true);
}

void RaycastAll(Vec3 from, Vec3 direction, float length, uint32_t layers, std::vector<Hit>& hits) {
    CastAll(Shape::Point(from), direction, length, layers, true, hits);
}

std::vector<Hit> RaycastAll(Vec3 from, Vec3 direction, float length, uint32_t layers, size_t most) {
    std::vector<Hit> hits;
    RaycastAll(from, direction, length, layers, hits);
    return AtMost(most, std::move(hits));
}

std::optional<Hit> ShapeCast(const Shape& shape, Vec3 direction, float length, uint32_t layers) {
    return CastFirst(shape, direction, length, layers, false);
}

void ShapeCastAll(const Shape& shape, Vec3 direction, float length, uint32_t layers,
                  std::vector<Hit>& hits) {
    CastAll(shape, direction, length, layers, false, hits);
}

std::vector<Hit> ShapeCastAll(const Shape& shape, Vec3 direction, float length, uint32_t layers,
                              size_t most) {
    std::vector<Hit> hits;
    ShapeCastAll(shape, direction, length, layers, hits);
    return AtMost(most, std::move(hits));
}

void Overlaps(const Shape& shape, uint32_t layers, std::vector<Collider*>& found) {
    found.clear();
    Collisions::Current().ForEachIn(shape.Bounds(), layers,
                                    [&](Collider& collider, const Shape& target) {
                                        // Bounds that meet are not enough: a turned box leaves the
                                        // corners of its bounds empty.
                                        if (Overlap(shape, target)) found.push_back(&collider);
                                    });
}

std::vector<Collider*> Overlaps(const Shape& shape, uint32_t layers, size_t most) {
    std::vector<Collider*> found;
    Overlaps(shape, layers, found);
    return AtMost(most, std::move(found));
}

bool OverlapsAny(const Shape& shape, uint32_t layers) {
    bool any = false;
    Collisions::Current().ForEachIn(shape.Bounds(), layers, [&](Collider&, const Shape& target) {
        // The visit can't be stopped early, but after the first find the costly test is skipped.
        any = any || Overlap(shape, target);
    });
    return any;
}

} // namespace engine
