#pragma once

#include "enemies/bosses/inquisitor/hands.h"

namespace engine {
class ParticleEmitter;
}

class AbActMoveToTargetTransform;
class AbActTrackPlayerInCoordinate;
class InquisitorHand_PunchHand;

// The shoulder of a fist. It stays where it was built, and has the points of both.
class InquisitorHand_Punch : public InquisitorHand {
public:
    static void Describe(engine::Fields<InquisitorHand_Punch>& fields);

    void ActiveAndGetReady() override; // it brings its fist
    void OnBuildComplete() override;
    void SetSyncAtk(bool isAllowed) override;

    void Hurt(const SourceRef& source, const HitInfo& hit) override;
    void ColorFlashOnHited() override;
    void CancleColorFlashOnHited() override;
    void Death() override;
    void OnEnterDeath() override;

    engine::SpawnRef<InquisitorHand_PunchHand> RelHand;

private:
    engine::Routine WakeFist();

    engine::Ref<engine::SceneObject> HandPre, HandSpanwPos;

    bool m_SyncStore = false;
    engine::RoutineHandle m_DelyActive;
};

// It lines up with the player at its side of the room and punches across: alone, or to meet the
// other fist in the middle. Alone it is stunned when it strikes a drill.
class InquisitorHand_PunchHand : public BossBodyPartEnemy {
public:
    enum class SYNC_STATE {
        NORMAL = 1,
        REQUEST_SYNC,
        WAITING_SYNC,
        MOVE_TO_START_POS,
        READY_TO_SYNC_ATK
    };

    static void Describe(engine::Fields<InquisitorHand_PunchHand>& fields);

    // ---- For its shoulder

    void ToggleSprite(bool isShown);
    void BuildingComplete();
    void ReciveHPChange(int structV, int shieldV);
    void Hurt(const SourceRef& source, const HitInfo& hit) override; // passes it on
    void Death() override;

    // ---- The clap

    InquisitorHand_PunchHand* OtherFist() const;
    bool SyncIsInCD() const;
    bool StartSyncAtk() const { return TreeFlag(m_StartSyncAtkName); }
    void SetStartSyncAtk(bool starts) { TreeFlag(m_StartSyncAtkName) = starts; }
    void SetAbleSyncAtk(bool isAble) { TreeFlag(m_AbleSycnAtkName) = isAble; }
    bool CheckSpecificStateByIndex(int index) const override { return index == int(SyncState); }
    void ChangeCurSpecStateByIndex(int index) override;

    // ---- Drills

    bool AbleToSpawnDmg() const { return !m_CoroShutdown.IsRunning(); }
    void HitDrill();

    // ---- For its clips

    void ToggleTrackTrail(bool isOn);
    void ToggleCenterTrail(bool isOn);
    void ToggleDestoryDrill(bool isOn) { PunchChecker->SetActive(isOn); }
    void SuspendAllBehaviour() override; // ends those three

    void OnSpawned(engine::Pool& pool) override;

    engine::SpawnRef<InquisitorHand_Punch> RelShoulder;
    engine::SpawnRef<Inquisitor> RelInquisitor;
    SYNC_STATE SyncState = SYNC_STATE::NORMAL;

private:
    void ActiveComponent() override;
    void BeforeSyncToCenter();
    engine::Routine StayStunned();

    engine::Ref<engine::SceneObject> SpritePart, PunchChecker;
    engine::Ref<BasicEnemyAbility> SyncAbility;
    engine::Ref<AbActMoveToTargetTransform> ActMove2SyncStartPos, SyncHitDownAct;
    engine::Ref<AbActTrackPlayerInCoordinate> ActTrackPlayer;
    engine::Ref<BasicAbAction> SyncHitBeforeMoveToCenter;
    engine::Ref<engine::ParticleEmitter> OnTrackParticle, ParticleToCenter;
    engine::Ref<engine::Animator> HitDrillEffect;
    std::string EnterShutdownName = "HitDownLoop";
    std::string m_BuildCompleteName = "BuildComplete";
    std::string m_AbleSycnAtkName = "AbleSyncAtk";
    std::string m_StartSyncAtkName = "StartSyncAtk";

    engine::RoutineHandle m_CoroShutdown;
};

// The trigger at a fist's knuckles, which is on during a punch.
class InquisitorHand_PunchChecker : public engine::Component {
public:
    static void Describe(engine::Fields<InquisitorHand_PunchChecker>& fields);

    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Ref<InquisitorHand_PunchHand> RelHand;
};
