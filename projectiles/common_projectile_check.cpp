/*
 * Collects the colliders that a turned box overlaps on the masked layers and looks for one whose
 * object is tagged as terrain; other tags on those layers don't count.
 */
#include "projectiles/common_projectile_check.h"

#include "data/definitions/definitions.h"
#include "engine/collision/queries.h"

using namespace engine;

bool CommonProjectileCheck::CheckProSpawnPosObs(Vec3 proSpawnPos, Vec3 checkBoxHalfSize,
                                                float checkBoxOri, uint32_t layerMask) {
    // Static, so the calls share one buffer; they must not overlap.
    static std::vector<Collider*> obstacles;
    Overlaps(Shape::Box(proSpawnPos, checkBoxHalfSize, checkBoxOri), layerMask, obstacles);
    return std::ranges::any_of(obstacles, [](Collider* it) {
        return it->Object().Tag() == Defination::LayerNTagDef::Tag_TerrainObs;
    });
}
