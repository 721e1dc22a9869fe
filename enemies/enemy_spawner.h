#pragma once

#include "engine/base/vec.h"
#include "engine/class_info.h"

#include <optional>

namespace engine {
class Pool;
class SceneObject;
} // namespace engine

class Enemy;

// What makes the enemies of a sub-level tougher, stronger or faster: each is added to a rate.
struct EnemyGlobalPropertyModifier {
    // The stored dungeons rely on these two being crossed: this one acts on the shield...
    float StructModifier = 0;
    float ShieldModifier = 0; // ... and this one on the structure
    float DmgModifier = 0;
    float CritChanceModifier = 0;
    float MoveSpdModifier = 0;
    float AccuryModifier = 0;

    static void Describe(engine::Fields<EnemyGlobalPropertyModifier>& fields);

    Enemy& Effect(Enemy& enemy) const; // leaves it with full points
};

// The door through which every enemy enters a level. It comes set up and placed, but not at work.
class EnemySpawner {
public:
    // Absent when the table doesn't know it.
    Enemy* Spawn(uint32_t id, engine::Vec3 position, engine::Pool& pool) const;
    Enemy& Spawn(const engine::SceneObject& enemyTemplate, engine::Vec3 position,
                 engine::Pool& pool) const;

    std::optional<EnemyGlobalPropertyModifier> EnemyPropertyModifier; // of the present sub-level

private:
    Enemy& InitializeEnemy(engine::SceneObject& spawned, engine::Vec3 position) const;
};
