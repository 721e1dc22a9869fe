/*
 * Small player actions that each do one thing when executed: switch the weapon, kill the enemy
 * just hit, leave afterimages, play a clip, or spawn a gust. A check on the player or the
 * trigger's event comes first where one is needed, and ExecuteAction then acts at once or starts a
 * routine. Routines outlive the call that started them, so they test their conditions again after
 * each wait. The Describe methods list the fields under which the actions are authored.
 */
#include "actions/player/deed_actions.h"

#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/effects/effect_anim_obj.h"
#include "game/effects/effect_collider.h"

// ---- AbActSwitchWeapon

bool AbActSwitchWeapon::CheckSpecificExtraCond() {
    return MyPlayer && MyPlayer->CurrentWeapon() && MyPlayer->UnuseWeapon();
}

void AbActSwitchWeapon::ExecuteAction() {
    // One waiting routine is enough: a second one could switch again and bring the first weapon
    // back.
    if (!m_OnlineChecker.IsRunning()) m_OnlineChecker = Start(SwitchWhenIdle());
}

engine::Routine AbActSwitchWeapon::SwitchWhenIdle() {
    // The condition is tested again each frame because the weapons can change during the wait; if
    // it fails, the routine ends without a switch.
    while (CheckSpecificExtraCond()) {
        if (MyPlayer->CurrentWeapon()->CheckWAnimInTargetTag("Idle")) {
            MyPlayer->SwitchWeapon();
            co_return;
        }
        co_await engine::NextFrame();
    }
}

// ---- AbActCauseTargetEnemyDeath

void AbActCauseTargetEnemyDeath::Describe(engine::Fields<AbActCauseTargetEnemyDeath>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActCauseTargetEnemyDeath::EffectPrefab>();
}

Enemy* AbActCauseTargetEnemyDeath::TargetEnemy() const {
    using enum TypeOfTriggerAction;
    if (!IsTriggeredBy({OnOwnerProHitAva, OnOwnerDmgAva}) || !Event().AvaOwnerAtked) return nullptr;
    Enemy* enemy = Event().AvaOwnerAtked->As<Enemy>();
    const bool isOrdinary = enemy && enemy->EnemyTotalClass == Enemy::TotalClassOfEnemy::General;
    // The whole chain of && is the condition of the ?:, and a null enemy has already made
    // isOrdinary false, so the later dereferences are not reached.
    return isOrdinary && !enemy->Invincible && enemy->CanDie() ? enemy : nullptr;
}

void AbActCauseTargetEnemyDeath::ExecuteAction() {
    Enemy* enemy = TargetEnemy();
    if (!enemy) return;
    if (EffectPrefab)
        SpawnEffectAtSpecPos(*EffectPrefab, enemy->Position(), TypeOfEffectRenderSort::CoverOwner,
                             enemy);
    enemy->Death();
}

// ---- AbActSpawnAvaShadow

void AbActSpawnAvaShadow::Describe(engine::Fields<AbActSpawnAvaShadow>& fields) {
    using A = AbActSpawnAvaShadow;
    fields.Base<BasicAbAction>();
    fields.Add<&A::SpawnType, &A::FakeImageColor, &A::FakeImageLastTime, &A::FakeImageAlpha,
               &A::ContinTime, &A::BreakTime>();
}

engine::Routine AbActSpawnAvaShadow::LeaveImages() {
    // The end is fixed once, before the first image. With ContinTime 0.3 and BreakTime 0.1, images
    // come at about 0, 0.1 and 0.2 seconds, and at 0.3 only if the routine wakes no later than the
    // end.
    const double end = Now() + double(std::max(ContinTime, 0.1f));
    do {
        MyPlayer->SpawnColorFakeImageOnce(FakeImageColor, FakeImageAlpha, FakeImageLastTime, true);
        if (SpawnType == TypeOfSpawn::Once) co_return;
        co_await engine::Seconds(double(std::max(BreakTime, 0.05f)));
    } while (MyPlayer && Now() <= end);
}

// ---- AbActChangeAnimClip

void AbActChangeAnimClip::Describe(engine::Fields<AbActChangeAnimClip>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActChangeAnimClip::TargetAnim, &AbActChangeAnimClip::TargetClipName>();
}

void AbActChangeAnimClip::ExecuteAction() { TargetAnim->Play(TargetClipName); }

// ---- AbActBlowPieceGizFly

void AbActBlowPieceGizFly::Describe(engine::Fields<AbActBlowPieceGizFly>& fields) {
    using A = AbActBlowPieceGizFly;
    fields.Base<BasicAbAction>();
    fields.Add<&A::Pre_PhyCollider, &A::EffectRange, &A::ForceInCenter, &A::RangeParam>();
}

void AbActBlowPieceGizFly::ExecuteAction() {
    static constexpr float k_lifeTime = 0.05f;
    engine::SceneObject& gust = EffectPool().Spawn(*Pre_PhyCollider, Object().Position());
    gust.Find<EffectCollider>()->InitEffectCollider(EffectRange, ForceInCenter, RangeParam,
                                                    k_lifeTime);
}
