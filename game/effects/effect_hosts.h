#pragma once

#include <cstdint>

namespace engine {
class SceneObject;
class SpriteRenderer;
} // namespace engine

class EffectAnimObj;
class EnemySpawnEffect;

// What effects need of the things that they belong to, and nothing more.

// An actor that effects are attached to. It lets them go when it dies.
class EffectCarrier {
public:
    virtual void GetEffectObjAttachToSelf(EffectAnimObj& effect) = 0;
    virtual void RemoveAttachedEffectObj(EffectAnimObj& effect) = 0;

protected:
    ~EffectCarrier() = default;
};

// Something whose drawing order effects follow.
class SortedObj {
public:
    virtual engine::SpriteRenderer* BaseSprite() const = 0;

protected:
    ~SortedObj() = default;
};

// A wave of enemies that arrive out of effects.
class EnemyWave {
public:
    virtual bool IsSpawningLastOne() const = 0;
    virtual void SpawnEnemyAtEndOfEffect(EnemySpawnEffect& effect, uint32_t enemyID,
                                         engine::SceneObject& place) = 0;

protected:
    ~EnemyWave() = default;
};
