#pragma once

#include "engine/base/vec.h"
#include "engine/ref.h"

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

// What effects ask of the level that they are shown in. The one that was created last counts.
class EffectLevel {
public:
    static EffectLevel* Current() { return s_current.Get(); }

    // None when sounds are switched off.
    virtual engine::SceneObject* PlaySEWithOverride(const engine::SceneObject& sfxPre,
                                                    engine::Vec3 position) = 0;
    virtual void StopAndDespawnSE(engine::SceneObject& sound) = 0;
    virtual void SpawnAutomataByID(uint32_t id) = 0; // for the player, if there is one
    virtual engine::SceneObject* EquipmentPoolNode() const = 0;

    virtual void WriteAllAsync() = 0; // every persistable object into the save archive
    virtual void OnLaunchAnimEnd() = 0;
    virtual void StartFromBornPlace() = 0;
    virtual void ShowContinueMenu() = 0;

protected:
    ~EffectLevel() = default;
    void BecomeCurrent() { s_current = this; } // from the component's OnCreate

private:
    static inline engine::Ref<EffectLevel> s_current;
};
