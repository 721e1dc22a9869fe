#pragma once

#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/inquisitor/fist_pairing.h"
#include "enemies/bosses/part_animators.h"

#include <array>

class BasicAbAction;
class InquisitorHand;

// The final boss. At first it sits behind a shield and fights with two hands; each broken one hurts
// it and brings it nearer to a knock-down, in which the shield is gone. Its first death is a fake:
// it comes back whole, without hands and shield, and fights by itself.
class Inquisitor : public BasicBoss, public PartAnimators {
public:
    enum class BOSS_STATUS { LV1 = 1, LV2 };
    enum class HAND_SIDE { LEFT, RIGHT };
    using Prefab = engine::Ref<engine::SceneObject>;

    static void Describe(engine::Fields<Inquisitor>& fields);

    // From the fake death on. Its tree goes by BossStatus, which follows when the show is over.
    bool ChangeToLv2() const { return m_changeToLv2; }
    bool CheckSpecificStateByIndex(int index) const override { return index == int(BossStatus); }
    InquisitorHand* CurHand(HAND_SIDE side) const;

    // ---- For its clips

    void OnStageMainBuildComplete();
    void TriggerFakeDeathEffect();
    void TriggerCautionEffect();
    static void ToggleCameraShake(bool isOn) { Shake(isOn, 120, 0.15f); }
    static void ToggleSmallCameraShake(bool isOn) { Shake(isOn, 180, 0.07f); }

    // ---- For its hands

    void OnOneHandBroken(HAND_SIDE side);
    void SpawnNewHandForDead(HAND_SIDE side); // in a second
    void AddDrill(Enemy& drill);              // until it dies
    void LaunchCenterAtk();                   // where the fists meet

    // ---- As a boss

    void Hurt(const SourceRef& source, const HitInfo& hit) override;
    void OnEndExitHitDown() override;
    void Death() override;
    void DieDirectly() { BasicBoss::Death(); } // in either phase
    void OnEnterDeath() override;

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

    Prefab PunchShutdownBuff; // for a fist that has struck a drill
    float PunchShutdownTime = 0;
    FistPairing Fists;

private:
    struct Arm {
        engine::SpawnRef<InquisitorHand> hand;
        int lastIndex = -1; // in the group of its side
        engine::RoutineHandle pending;
    };

    void InitEnemyData() override;
    void GetReadyToWork() override;
    void FuncOnEnterHitDownState() override;
    static void Shake(bool isOn, float speed, float distance);

    void SpawnHand(HAND_SIDE side);
    engine::Routine SpawnHandLater(HAND_SIDE side);
    void AllowSyncAtk(bool isAllowed);
    engine::Routine RaiseShieldLater();
    void ToggleMainShield(bool isOn);

    void PreToChangeToStatus2();
    void KillHandsAndDrills();
    void ChangeToStatus2();
    engine::Routine ComeBack();

    std::vector<Prefab> LeftHandGroup, RightHandGroup;
    engine::Ref<engine::SceneObject> LeftHandPos, RightHandPos;
    float ExitHitDownDmgPercent = 0;  // of all its points: so much ends a knock-down early
    float DmgPercentOnHandBroken = 0; // in tenths of them
    Prefab InviBuff;
    engine::Ref<engine::Animator> ShieldAnim, FakeDeathEffect;
    engine::Ref<BasicAbAction> SyncCenterProLaunchAct;
    engine::Ref<engine::SceneObject> SyncCenterProPos;
    engine::Vec3 Status2SpritePos{-0.26f, -2.17f, 0};
    std::string m_status2IdleState = "Idle";
    engine::Ref<SoundEffectObj> Status1BreakSE, Status1DeadSE, ScreenMaskSE, Status2DeadSE;

    BOSS_STATUS BossStatus = BOSS_STATUS::LV1;
    bool m_changeToLv2 = false;
    std::array<Arm, 2> m_arms;
    std::vector<engine::SpawnRef<Enemy>> m_SpawnedDrill;
    int m_DmgOnHandBroken = 0;
    int m_HpOnExitHitDown = 0;
    std::optional<int> m_dmgOnHitDown; // while it is down
    engine::SpawnRef<Buff> m_SpawnedInviBuff;
    engine::SpawnRef<SoundEffectObj> m_SpawnedScreenMask, m_SpawnedStatus2DeadSE;
};
