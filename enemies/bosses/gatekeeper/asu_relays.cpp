/*
 * Passes clip events on to the host, the trap and the dog. Two of them start routines that last
 * for a while, one draining the host's gauge and one keeping a dog catchable. Each keeps a handle,
 * so that a new event stops the old routine and begins the time anew.
 */
#include "enemies/bosses/gatekeeper/asu_relays.h"

#include "enemies/bosses/gatekeeper/asu.h"
#include "engine/fields.h"
#include "game/audio/audio_manager.h"
#include "ui/hud/battle/boss_bars.h"

// ---- Of the host

void ASU_Host_AnimEvent::Describe(engine::Fields<ASU_Host_AnimEvent>& fields) {
    using E = ASU_Host_AnimEvent;
    fields.Base<BDGeneratorBAnimEvent>();
    fields.Add<&E::HitDownBarExistTime, &E::HostOpenSE>();
    fields.Event<&E::OnStageAnimEnd, &E::ShowHitDown, &E::DoorOpenSE>();
}

void ASU_Host_AnimEvent::OnStageAnimEnd() {
    if (MyBoss) MyBoss->OnStageAnimEnd();
}

void ASU_Host_AnimEvent::ShowHitDown() {
    // Two routines at once would write different rates to the same gauge.
    m_draining.Stop();
    m_draining = Start(DrainGauge());
}

engine::Routine ASU_Host_AnimEvent::DrainGauge() {
    const auto show = [this](float rate) {
        // Tested on each frame, as the boss or its bar may go while the gauge drains.
        if (MyBoss && MyBoss->MyBossHPBar) MyBoss->MyBossHPBar->UpdateHitDownBar(rate);
    };
    // With five seconds, the gauge shows 0.5 after 2.5 s. A time of zero skips the loop, and with
    // it the division.
    for (float passed = 0; passed < HitDownBarExistTime; passed += FrameTime()) {
        show(1 - passed / HitDownBarExistTime);
        co_await engine::NextFrame();
    }
    // The last frame of the loop still shows a little more than zero.
    show(0);
}

void ASU_Host_AnimEvent::DoorOpenSE() { AudioManager::Instance()->PlaySEWithOverride(HostOpenSE); }

// ---- Of a trap

void ASU_Trap_AnimEvent::Describe(engine::Fields<ASU_Trap_AnimEvent>& fields) {
    fields.Base<EnemyAnimEvent>();
    fields.Event<&ASU_Trap_AnimEvent::GetReady, &ASU_Trap_AnimEvent::ExecuteShockWave>();
}

void ASU_Trap_AnimEvent::GetReady() {
    if (auto* trap = Owner->As<ASU_Trap>()) trap->GetReady();
}

void ASU_Trap_AnimEvent::ExecuteShockWave() {
    if (auto* trap = Owner->As<ASU_Trap>()) trap->EmitShockWave();
}

// ---- Of a dog

void ASU_Dog_AnimEvent::Describe(engine::Fields<ASU_Dog_AnimEvent>& fields) {
    fields.Base<EnemyAnimEvent>();
    fields.Event<&ASU_Dog_AnimEvent::ChangeDogToCanCatch>();
}

void ASU_Dog_AnimEvent::ChangeDogToCanCatch() {
    // A lunge 1.5 s after another keeps the dog catchable until 3.5 s. If the first routine went
    // on, it would end that at 2 s.
    m_Count.Stop();
    m_Count = Start(StayCatchable());
}

engine::Routine ASU_Dog_AnimEvent::StayCatchable() {
    Owner->ChangeCurSpecStateByIndex(int(ASU_Dog::DOG_STATE::CAN_CATCH));
    co_await engine::Seconds(2);
    Owner->ChangeCurSpecStateByIndex(int(ASU_Dog::DOG_STATE::NORMAL));
}
