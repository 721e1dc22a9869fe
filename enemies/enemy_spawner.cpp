/*
 * Makes an enemy from a table id or a template: the pool supplies the object, InitializeEnemy sets
 * it up and places it, and a global modifier, if there is one, changes its values last.
 */
#include "enemies/enemy_spawner.h"

#include "data/tables/enemy_data.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "engine/pool.h"

void EnemyGlobalPropertyModifier::Describe(engine::Fields<EnemyGlobalPropertyModifier>& fields) {
    using M = EnemyGlobalPropertyModifier;
    fields.Add<&M::StructModifier, &M::ShieldModifier, &M::DmgModifier, &M::CritChanceModifier,
               &M::MoveSpdModifier, &M::AccuryModifier>();
}

Enemy& EnemyGlobalPropertyModifier::Effect(Enemy& enemy) const {
    enemy.GlobalMaxStructVRate += ShieldModifier;
    enemy.EffectOnMaxStructV();
    enemy.AdjustCurStructV(enemy.CurMaxStructV);

    enemy.GlobalMaxShieldVRate += StructModifier;
    enemy.EffectOnMaxShieldV();
    enemy.AdjustCurShieldV(enemy.CurMaxShieldV);

    // These amounts are added to what the enemy has, so a second call would count twice: a
    // DmgModifier of 0.2 would add 0.4. Each sum comes before the EffectOn call that applies it.
    enemy.GlobalDamageRate += DmgModifier;
    enemy.EffectOnPerHitDamage();
    enemy.GlobalCritChanceDeltaValue += CritChanceModifier;
    enemy.EffectOnCritChance();
    enemy.GlobalMoveSpeedRate += MoveSpdModifier;
    enemy.EffectOnMoveSpeed();
    enemy.GlobalAccuracyRate += AccuryModifier;
    enemy.EffectOnAccuracy();
    return enemy;
}

Enemy* EnemySpawner::Spawn(uint32_t id, engine::Vec3 position, engine::Pool& pool) const {
    const auto* row = ZoDirovu::Data::EnemyData::Instance().Fixed().TryGetValue(id);
    // Null for an unknown id and for a row without a template.
    return row && (*row)->prefab ? &Spawn(*(*row)->prefab, position, pool) : nullptr;
}

Enemy& EnemySpawner::Spawn(const engine::SceneObject& enemyTemplate, engine::Vec3 position,
                           engine::Pool& pool) const {
    return InitializeEnemy(pool.Spawn(enemyTemplate, position), position);
}

Enemy& EnemySpawner::InitializeEnemy(engine::SceneObject& spawned, engine::Vec3 position) const {
    Enemy& enemy = *spawned.Find<Enemy>();
    // Has to come before the modifier, which builds on the values read from the row.
    enemy.InitAvatar();
    enemy.PlaceMeAtAPos(position);
    return EnemyPropertyModifier ? EnemyPropertyModifier->Effect(enemy) : enemy;
}
