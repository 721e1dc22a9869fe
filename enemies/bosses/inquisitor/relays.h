/*
 * Passes events from animation clips on to the objects that act on them. Each relay holds a
 * reference to one target, the boss, a hand, a fist or a drill, and most events are a single call
 * on it. The relays keep no state of their own, so whatever an event switches on stays with the
 * target.
 */
#pragma once

#include "enemies/bosses/boss_anim_event.h"
#include "enemies/bosses/inquisitor/punch.h"

class SoundEffectObj;

// What the clips of the Inquisitor and of its parts can call.

class InquisitorAnimEvent : public BossAnimEvent {
public:
    static void Describe(engine::Fields<InquisitorAnimEvent>& fields);

    void OnStageMainBuildComplete() { RelBoss->OnStageMainBuildComplete(); }
    void TriggerFakeDeathEffect() { RelBoss->TriggerFakeDeathEffect(); }
    void TriggerScreenMask() { RelBoss->TriggerCautionEffect(); }
    void TriggerSmallExplosion(int posIndex);
    // Sets the same toggle that OffCameraShake clears, so a clip that uses this one needs the
    // other later.
    void TriggerCameraShake() { Inquisitor::ToggleCameraShake(true); }
    void TriggerSmallCameraShake() { Inquisitor::ToggleSmallCameraShake(true); }
    void OffCameraShake() { Inquisitor::ToggleCameraShake(false); }
    void PlayEnterSE();

private:
    engine::Ref<Inquisitor> RelBoss;
    Prefab SmallExplosion;
    // Indexed by the number a clip passes to TriggerSmallExplosion.
    std::vector<engine::Ref<engine::SceneObject>> PosGroup;
    engine::Ref<SoundEffectObj> EnterSE;
};

class InquisitorHandAnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<InquisitorHandAnimEvent>& fields);

    void PlayInstallSE();
    // The call is virtual: on the shoulder of a fist it also shows the fist and starts its
    // wake-up.
    void OnBuildComplete() { RelHand->OnBuildComplete(); }
    void AbleToGainDmg() { RelHand->AbleToGainDmg(); }

private:
    engine::Ref<InquisitorHand> RelHand;
    engine::Ref<SoundEffectObj> HandInstallSE;
};

// Its trail and checker events come in pairs, on and off. If a clip is cut short before the second
// one, the fist's SuspendAllBehaviour switches all three off.
class InquisitorPunchHandAnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<InquisitorPunchHandAnimEvent>& fields);

    void StartTrack() { Punch->ToggleTrackTrail(true); }
    void EndTrack() { Punch->ToggleTrackTrail(false); }
    void ShowToCenterParticle() { Punch->ToggleCenterTrail(true); }
    void CloseToCenterParticle() { Punch->ToggleCenterTrail(false); }
    // Between this event and the next the fist's trigger can strike drills.
    void AbleDestoryDrill() { Punch->ToggleDestoryDrill(true); }
    void UnableDestoryDrill() { Punch->ToggleDestoryDrill(false); }
    void LaunchCenterAtk();
    void PlayHitDownSE();

private:
    engine::Ref<InquisitorHand_PunchHand> Punch;
    engine::Ref<SoundEffectObj> HitDownSE;
};

class InquisitorDrillAnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<InquisitorDrillAnimEvent>& fields);

    void SpawnInviBuff() { RelDrill->SpawnInviBuff(); }
    void RemoveInviBuff() { RelDrill->RemoveInviBuff(); }

private:
    engine::Ref<Inquisitor_Drill> RelDrill;
};
