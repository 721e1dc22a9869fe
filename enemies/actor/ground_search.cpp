/*
 * Picks spots on the ground for an actor by trial and error. FindEscape draws random places around
 * it, and IsGoodPlace judges each until one passes or the tries run out. IsTerrainBetween stands
 * apart and tells whether terrain lies on the line between two points.
 */
#include "enemies/actor/ground_search.h"

#include "data/definitions/definitions.h"
#include "enemies/actor/behav_avatar.h"
#include "engine/base/random.h"
#include "engine/collision/queries.h"
#include "engine/navigation/navigation.h"

using engine::Vec2;

bool GroundSearch::IsGoodPlace(const BehavAvatar& walker, Vec2 place) const {
    using namespace Defination::LayerNTagDef;
    // A place fails if either layer is under it or within the body's radius, even when walkable
    // ground is there too.
    constexpr uint32_t k_noFloor = engine::LayerBits(IObstacle, INavCliff);
    const auto liesOn = [&](uint32_t layers) {
        // The ray starts before the ground plane and runs a tenth past it: with a height of 10 it
        // covers z from -10 to 1.
        return engine::Raycast({place, -HeightOfRayDetect}, {0, 0, 1}, HeightOfRayDetect * 1.1f,
                               layers);
    };

    // The agent is checked first because its radius and path are read further on.
    return walker.MyAgent && liesOn(engine::LayerBits(INavWalkable)) && !liesOn(k_noFloor) &&
           !OverlapsAny(engine::Shape::Sphere(place, walker.MyAgent->Radius()), k_noFloor) &&
           walker.MyAgent->HasPathTo(place);
}

EscapeSearch::Result EscapeSearch::FindEscape(const BehavAvatar& walker, Vec2 threat,
                                              float leastDistance) const {
    engine::Rng& chance = engine::Draws();
    const Vec2 start = walker.Object().Position().XY();
    const Vec2 away = Normalized(start - threat);
    const float firstSide = chance.Chance(0.5f) ? 90 : -90;

    Vec2 place;
    // A direction is given up only after all its attempts, so with 50 of them a search that fails
    // has tried 200 places.
    for (const float turn : {0.0f, firstSide, -firstSide, 180.0f}) {
        const Vec2 along = Rotated(away, turn);
        for (int attempt = 0; attempt < Attempts(); attempt++) {
            place = start + along * chance.Float(AreaMinLength, AreaMaxLength);
            place += Rotated(along, 90) * chance.Float(-AreaWidth, AreaWidth);
            // The distance counts from the walker, not from the threat. With the default area no
            // place is further than about 10.4 (10 ahead, 3 aside), so a larger leastDistance
            // fails every time.
            if (Distance(start, place) >= leastDistance && IsGoodPlace(walker, place))
                return {place, true};
        }
    }
    return {place, false};
}

bool IsTerrainBetween(engine::Vec3 from, engine::Vec3 to, uint32_t layers) {
    static std::vector<engine::Hit> hits; // reused, to allocate nothing
    engine::RaycastAll(from, Normalized(to - from), Distance(from, to), layers, hits);
    return std::ranges::any_of(hits, [](const engine::Hit& hit) {
        return hit.Tag() == Defination::LayerNTagDef::Tag_TerrainObs;
    });
}
