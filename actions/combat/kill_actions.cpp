/*
 * Both actions work on the avatar that the firing event names as struck. One kills it outright if
 * it qualifies; the other leaves it as it is and only gives the player what a kill brings.
 */
#include "actions/combat/kill_actions.h"

#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "game/effects/effect_anim_obj.h"

void AbActCauseTargetEnemyDeath::Describe(engine::Fields<AbActCauseTargetEnemyDeath>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActCauseTargetEnemyDeath::EffectPrefab>();
}

// Null unless every condition holds. The trigger is tested before the event is read, and the cast
// gives null for a target that is not an Enemy. The check and ExecuteAction share this lookup, so
// both apply the same conditions.
Enemy* AbActCauseTargetEnemyDeath::TargetEnemy() const {
    using enum TypeOfTriggerAction;
    if (!IsTriggeredBy({OnOwnerProHitAva, OnOwnerDmgAva}) || !Event().AvaOwnerAtked) return nullptr;
    Enemy* enemy = Event().AvaOwnerAtked->As<Enemy>();
    const bool isOrdinary = enemy && enemy->EnemyTotalClass == Enemy::TotalClassOfEnemy::General;
    return isOrdinary && !enemy->Invincible && enemy->CanDie() ? enemy : nullptr;
}

void AbActCauseTargetEnemyDeath::ExecuteAction() {
    Enemy* enemy = TargetEnemy();
    if (!enemy) return;
    if (EffectPrefab)
        SpawnEffectAtSpecPos(*EffectPrefab, enemy->Position(), TypeOfEffectRenderSort::CoverOwner,
                             enemy);
    // Comes last, so that the effect is placed while the enemy still stands there.
    enemy->Death();
}

void AbActTriggerKillPAb::Describe(engine::Fields<AbActTriggerKillPAb>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActTriggerKillPAb::EffectPrefab>();
}

void AbActTriggerKillPAb::ExecuteAction() {
    BasicAvatar* victim = Event().AvaOwnerAtked.Get();
    Player* player = MyPlayer.Get();
    if (!victim || !player) return;

    // Counted before the two triggers, so whatever they run already reads the new number.
    player->KilledEnemyCount++;
    player->TriggerOnKillPAb(*victim);
    player->TriggerLTWPAbByKillEnemy();
    if (EffectPrefab)
        SpawnEffectAtSpecPos(*EffectPrefab, victim->Position(), TypeOfEffectRenderSort::CoverOwner);
}
