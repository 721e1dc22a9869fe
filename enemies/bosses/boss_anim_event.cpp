/*
 * Turns calls from animation clips into calls on the boss, or the part of a boss, that owns the
 * clips. Init casts the owner to both kinds, and the handlers meant for one kind do nothing when
 * their reference is null. The explosion and the camera shake make no such check and serve either
 * kind.
 */
#include "enemies/bosses/boss_anim_event.h"

#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_body_part.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"

void BossAnimEvent::Describe(engine::Fields<BossAnimEvent>& fields) {
    using E = BossAnimEvent;
    fields.Base<EnemyAnimEvent>();
    fields.Add<&E::EffectPreOnBossEnterHitDown, &E::EffectPreOnBossPartEnterSleep,
               &E::ExtraDeadEffect, &E::ExtraEffectXOffset, &E::ExtraEffectYOffset>();
    fields.Event<&E::FinishBossOnStage, &E::OnEnterBossHitDown, &E::OnEndBossHitDown,
                 &E::OnEnterBossPartSleepMode, &E::OnEndBossPartSleepMode,
                 &E::TriggerSmallExplosion, &E::ShakeCamera>();
}

void BossAnimEvent::Init(Enemy& enemy) {
    EnemyAnimEvent::Init(enemy);
    MyBoss = enemy.As<BasicBoss>();
    MyBossPartEnemy = enemy.As<BossBodyPartEnemy>();
}

void BossAnimEvent::FinishBossOnStage() {
    if (!MyBoss) return;

    // The ability is ended before the boss hears that its entrance is over; a boss without one
    // still gets the second call.
    if (MyBoss->BossOnStageAb) MyBoss->BossOnStageAb->EndAbility();
    MyBoss->OnStageAnimEnd();
}

void BossAnimEvent::OnEnterBossHitDown() {
    if (MyBoss) CoverOwnerWith(EffectPreOnBossEnterHitDown.Get(), Owner->Position());
}

void BossAnimEvent::OnEndBossHitDown() {
    if (MyBoss) MyBoss->OnEndExitHitDown();
}

void BossAnimEvent::OnEnterBossPartSleepMode() {
    if (MyBossPartEnemy) CoverOwnerWith(EffectPreOnBossPartEnterSleep.Get(), Owner->Position());
}

void BossAnimEvent::OnEndBossPartSleepMode() {
    if (MyBossPartEnemy) MyBossPartEnemy->OnEndExitSleepAnim();
}

void BossAnimEvent::TriggerSmallExplosion() {
    // Each axis is drawn on its own, so the effect lands in a rectangle: by default up to 1.5 to
    // either side of the centre and up to 1 above or below it.
    const engine::Vec2 offset{engine::Draws().Float(-ExtraEffectXOffset, ExtraEffectXOffset),
                              engine::Draws().Float(-ExtraEffectYOffset, ExtraEffectYOffset)};
    CoverOwnerWith(ExtraDeadEffect.Get(), Owner->VEffectTrans_Center->Position() + offset);
}

void BossAnimEvent::ShakeCamera(int strength) {
    MainLevelScene::Instance()->MainCamControl().DoCameraShake({1, 1}, 45, 0.1f * float(strength),
                                                               6, 0.25f);
}
