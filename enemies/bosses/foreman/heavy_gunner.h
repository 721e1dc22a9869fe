#pragma once

#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_anim_event.h"
#include "enemies/bosses/part_animators.h"

// A walking gun platform, each of whose weapons has clips of its own. Its tree tells it when a
// phase begins: the first opens with rings of shots, the second with ten invincible seconds.
class HeavyGunner : public BasicBoss, public PartAnimators {
public:
    enum class BOSS_STATE { BEFORE_PHASE1, PHASE1, PHASE2 }; // 1 to 3 for its tree

    static void Describe(engine::Fields<HeavyGunner>& fields);

    bool CheckSpecificStateByIndex(int index) const override;
    void ChangeCurSpecStateByIndex(int index) override;

    void AssignEnemyRelatedRoom(DungeonRoom& room) override;
    void GetUpFromHitDown() override;
    void OnEnterDeath() override;
    void OnDespawned() override;

protected:
    void FuncOnEnterHitDownState() override;

private:
    engine::Routine EnterPhase1();
    engine::Routine EnterPhase2();
    void SetPartsWorking(bool work);

    std::string PartHitDownAnimName = "HitDown";
    engine::Ref<engine::SceneObject> JetPartRoot;
    engine::Ref<BasicAbAction> ActEnterPhaseBullet;
    engine::Ref<BasicAbAction> ActInviBuff; // ends by its failure

    BOSS_STATE m_BossState = BOSS_STATE::BEFORE_PHASE1;
    engine::RoutineHandle m_Phase1EnterCoro, m_Phase2EnterCoro;
};

// Its engine is heard all the time, in one of two ways.
class HeavyGunnerAnimEvent : public BossAnimEvent {
public:
    static void Describe(engine::Fields<HeavyGunnerAnimEvent>& fields);

    void StartWalk() { Hum(MoveSE); }
    void StartIdle() { Hum(IdleSE); }

    void OnDespawned() override { Hum({}); }

private:
    void Hum(engine::Ref<SoundEffectObj> sound);

    engine::Ref<SoundEffectObj> MoveSE, IdleSE;

    engine::Ref<SoundEffectObj> m_hummed; // the template of:
    engine::SpawnRef<SoundEffectObj> m_hum;
};
