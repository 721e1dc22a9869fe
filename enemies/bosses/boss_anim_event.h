#pragma once

#include "enemies/relays/enemy_anim_event.h"

class BasicBoss;
class BossBodyPartEnemy;

// What the clips of bosses and of their parts can call besides.
class BossAnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<BossAnimEvent>& fields);

    void Init(Enemy& enemy) override;

    void FinishBossOnStage();
    void OnEnterBossHitDown();
    void OnEndBossHitDown();
    void OnEnterBossPartSleepMode();
    void OnEndBossPartSleepMode();

    void TriggerSmallExplosion();   // somewhere on its body
    void ShakeCamera(int strength); // in tenths of a unit

protected:
    engine::Ref<BasicBoss> MyBoss; // the owner, as the one of these that it is
    engine::Ref<BossBodyPartEnemy> MyBossPartEnemy;

private:
    Prefab EffectPreOnBossEnterHitDown;
    Prefab EffectPreOnBossPartEnterSleep;
    Prefab ExtraDeadEffect;
    float ExtraEffectXOffset = 1.5f; // so far from the middle of the body
    float ExtraEffectYOffset = 1;
};
