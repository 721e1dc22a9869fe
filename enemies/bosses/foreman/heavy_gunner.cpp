/*
 * Steps a boss through its phases at the word of its behaviour tree, which asks for and sets them
 * by index. Each new phase starts a routine that fires rings of shots and, in the second, holds an
 * invincibility buff for a while. The weapons follow the body: they hang on a knock-down or death
 * and work again when it gets up. The relay at the end keeps one engine sound going and swaps it
 * when the clips change.
 */
#include "enemies/bosses/foreman/heavy_gunner.h"

#include "abilities/ability_action.h"
#include "dungeon/dungeon_room.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/fields.h"
#include "game/audio/audio_manager.h"

void HeavyGunner::Describe(engine::Fields<HeavyGunner>& fields) {
    using G = HeavyGunner;
    fields.Base<BasicBoss>();
    fields.AddAs<&G::m_partAnimators>("WPartAnimList");
    fields
        .Add<&G::PartHitDownAnimName, &G::JetPartRoot, &G::ActEnterPhaseBullet, &G::ActInviBuff>();
}

void HeavyGunner::AssignEnemyRelatedRoom(DungeonRoom& room) {
    BasicBoss::AssignEnemyRelatedRoom(room);
    // The pointer is null if the tree has no variable of that name.
    if (auto* center = MyBT->Variable<Objects::value_type>("RoomCenter")) *center = &room.Object();
}

void HeavyGunner::OnDespawned() {
    BasicBoss::OnDespawned();
    // Without this a boss from the pool would start its next life in its old phase, and the calls
    // that open the phases would be ignored.
    m_BossState = BOSS_STATE::BEFORE_PHASE1;
}

// ---- Phases

bool HeavyGunner::CheckSpecificStateByIndex(int index) const {
    // The tree counts from 1 and the enum from 0, so PHASE1 answers to index 2.
    return index == int(m_BossState) + 1;
}

void HeavyGunner::ChangeCurSpecStateByIndex(int index) {
    using enum BOSS_STATE;
    if (index == 1) m_BossState = BEFORE_PHASE1;
    // A phase opens only from the one before it. Repeated calls do nothing, and neither does index
    // 3 before index 2.
    if (index == 2 && m_BossState == BEFORE_PHASE1) {
        m_BossState = PHASE1;
        if (!m_Phase1EnterCoro.IsRunning()) m_Phase1EnterCoro = Start(EnterPhase1());
    }
    if (index == 3 && m_BossState == PHASE1) {
        m_BossState = PHASE2;
        if (!m_Phase2EnterCoro.IsRunning()) m_Phase2EnterCoro = Start(EnterPhase2());
    }
}

engine::Routine HeavyGunner::EnterPhase1() {
    // The rings leave 0.3, 0.6 and 0.9 s after the phase begins.
    for (int ring = 0; ring < 3; ring++) {
        co_await engine::Seconds(0.3);
        ActEnterPhaseBullet->ReadyToExeAction();
    }
}

engine::Routine HeavyGunner::EnterPhase2() {
    // The buff lasts until the failure below, 0.3 + 1 + 9.3 = 10.6 s later, with rings at 0.3 and
    // 1.3 s. Changing one wait shifts everything after it.
    ActInviBuff->ReadyToExeAction();
    co_await engine::Seconds(0.3);
    ActEnterPhaseBullet->ReadyToExeAction();
    co_await engine::Seconds(1);
    ActEnterPhaseBullet->ReadyToExeAction();
    co_await engine::Seconds(9.3);
    ActInviBuff->FailureAction();
}

// ---- Its weapons hang while it is down, and for good when it dies

void HeavyGunner::SetPartsWorking(bool work) {
    PlayOnAllParts(work ? "Idle" : PartHitDownAnimName);
    if (JetPartRoot) JetPartRoot->SetActive(work);
}

void HeavyGunner::FuncOnEnterHitDownState() {
    BasicBoss::FuncOnEnterHitDownState();
    SetPartsWorking(false);
}

void HeavyGunner::GetUpFromHitDown() {
    BasicBoss::GetUpFromHitDown();
    SetPartsWorking(true);
}

void HeavyGunner::OnEnterDeath() {
    BasicBoss::OnEnterDeath();
    SetPartsWorking(false);
}

// ---- Its relay

void HeavyGunnerAnimEvent::Describe(engine::Fields<HeavyGunnerAnimEvent>& fields) {
    using E = HeavyGunnerAnimEvent;
    fields.Base<BossAnimEvent>();
    fields.Add<&E::MoveSE, &E::IdleSE>();
    fields.Event<&E::StartWalk, &E::StartIdle>();
}

void HeavyGunnerAnimEvent::Hum(engine::Ref<SoundEffectObj> sound) {
    // A clip that repeats its event leaves the running sound alone. If that sound has ended by
    // itself, it is started again.
    if (m_hum && m_hummed == sound) return;

    if (m_hum) m_hum->StopAndDespawnDirectly();
    m_hummed = sound;
    // An empty reference, as passed on despawn, stops the old sound and starts none.
    if (sound) m_hum = AudioManager::Instance()->PlaySEWithOverride(sound, Object());
}
