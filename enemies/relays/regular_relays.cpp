/*
 * Passes the events of particular enemies' animations on to their abilities. Most of them go
 * through Cue, which names an action by its place in the ability's list, so the numbers here must
 * match the order of those lists. Some also tell the enemy itself, so that its state follows the
 * animation. The monitor's effects work the other way as well: a component on the spawned effect
 * calls back into the relay that spawned it.
 */
#include "enemies/relays/regular_relays.h"

#include "enemies/abilities/attacks.h"
#include "enemies/regular/loot_box_thief.h"
#include "enemies/regular/regular_enemies.h"
#include "enemies/relays/cues.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"

// ---- BDGeneratorBAnimEvent

void BDGeneratorBAnimEvent::Describe(engine::Fields<BDGeneratorBAnimEvent>& fields) {
    using E = BDGeneratorBAnimEvent;
    fields.Base<BossAnimEvent>();
    fields.Add<&E::SpawnEnemyAb, &E::SpawnDogEffect, &E::SpawnDogTrans, &E::DeathExploreEffect01,
               &E::DeathExploreEffect02>();
    fields.Event<&E::SpawnBombDog, &E::CloseCabin, &E::DeathEffect01, &E::DeathEffect02>();
}

void BDGeneratorBAnimEvent::SpawnBombDog() {
    // Only the effect needs a place. The dog is called for even when none is set.
    if (SpawnDogTrans) CoverOwnerWith(SpawnDogEffect.Get(), SpawnDogTrans->Position());
    // Goes through the ability and not straight to the action, as Cue::Run would, so it belongs to
    // the time before CloseCabin.
    Cue::RunWhileWorking(SpawnEnemyAb, 0);
}

void BDGeneratorBAnimEvent::CloseCabin() { Cue::End(SpawnEnemyAb); }

void BDGeneratorBAnimEvent::DeathEffect01() {
    CoverOwnerWith(DeathExploreEffect01.Get(), Owner->Object().Position());
}

void BDGeneratorBAnimEvent::DeathEffect02() {
    CoverOwnerWith(DeathExploreEffect02.Get(), Owner->Object().Position());
}

// ---- LittleOneAnimEvent

void LittleOneAnimEvent::Describe(engine::Fields<LittleOneAnimEvent>& fields) {
    using E = LittleOneAnimEvent;
    fields.Base<EnemyAnimEvent>();
    fields.Add<&E::DashMeleeAb, &E::SelfArmsAb>();
    fields.Event<&E::StartDash, &E::MeleeJudgeStart, &E::MeleeJudgeEnd, &E::MeleeAtkEnd,
                 &E::SelfArmsHeal>();
}

void LittleOneAnimEvent::StartDash() { Cue::Run(DashMeleeAb, 0); }
void LittleOneAnimEvent::MeleeJudgeStart() { Cue::Run(DashMeleeAb, 1); }
// Action 1 is started by MeleeJudgeStart and stopped here, while the dash, action 0, goes on until
// MeleeAtkEnd.
void LittleOneAnimEvent::MeleeJudgeEnd() { Cue::Fail(DashMeleeAb, 1); }

void LittleOneAnimEvent::MeleeAtkEnd() {
    // The dash is stopped before its ability is ended.
    Cue::Fail(DashMeleeAb, 0);
    Cue::End(DashMeleeAb);
}

void LittleOneAnimEvent::SelfArmsHeal() {
    // The heal is started before the rate is cut, so the cut counts for the next one. With the
    // default values the first starts at 0.8 and the second at 0.5.
    Cue::Run(SelfArmsAb, 0);
    if (auto* littleOne = Owner->As<TheLittleOne>()) littleOne->ReduceHealRateAfterArms();
}

// ---- MechanicEAnimEvent

void MechanicEAnimEvent::Describe(engine::Fields<MechanicEAnimEvent>& fields) {
    using E = MechanicEAnimEvent;
    fields.Base<EnemyAnimEvent>();
    fields.Add<&E::PlaceTurretAb, &E::DeathEMPAb>();
    fields.Event<&E::SpawnTurretEffect, &E::OnPlaceTurret, &E::OnEndPlaceTurret,
                 &E::TriggerDeathEMP>();
}

void MechanicEAnimEvent::SpawnTurretEffect() { Cue::RunWhileWorking(PlaceTurretAb, 0); }
void MechanicEAnimEvent::OnPlaceTurret() { Cue::RunWhileWorking(PlaceTurretAb, 1); }
void MechanicEAnimEvent::OnEndPlaceTurret() { Cue::End(PlaceTurretAb); }
// Uses Cue::Run, unlike the turret's events, so it does not depend on the ability being at work.
void MechanicEAnimEvent::TriggerDeathEMP() { Cue::Run(DeathEMPAb, 0); }

// ---- MedicalRob01AnimEvent

void MedicalRob01AnimEvent::Describe(engine::Fields<MedicalRob01AnimEvent>& fields) {
    using E = MedicalRob01AnimEvent;
    fields.Base<EnemyAnimEvent>();
    fields.Add<&E::HealWaveAb, &E::ChargeAb>();
    fields.Event<&E::OnReleaseHealWave, &E::OnHealWaveEnd, &E::OnChargeEnd>();
}

void MedicalRob01AnimEvent::OnReleaseHealWave() { Cue::Run(HealWaveAb, 0); }

void MedicalRob01AnimEvent::OnHealWaveEnd() {
    // Without the ability the robot's state is left alone too, so it doesn't run out of power.
    if (!HealWaveAb) return;

    HealWaveAb->EndAbility();
    if (auto* robot = Owner->As<MedicalRob01>()) robot->OnFinishHealWave();
    // Runs after the ability has ended, which Cue::Run allows. The robot is OutOfPower by now and
    // stays so until OnChargeEnd makes it Ready.
    Cue::Run(HealWaveAb, 1);
}

void MedicalRob01AnimEvent::OnChargeEnd() {
    if (!ChargeAb) return;

    ChargeAb->EndAbility();
    if (auto* robot = Owner->As<MedicalRob01>()) robot->OnFinishCharge();
    // As with the wave, this action follows the end of its ability and the change of state.
    Cue::Run(ChargeAb, 0);
}

// ---- Monitor01AnimEvent

void Monitor01AnimEvent::Describe(engine::Fields<Monitor01AnimEvent>& fields) {
    using E = Monitor01AnimEvent;
    fields.Base<EnemyAnimEvent>();
    fields.Add<&E::AlterSkill, &E::AlterEffect01, &E::AlterEffect02, &E::AE01Pos, &E::AE02Pos>();
    fields.Event<&E::SpawnEffect, &E::OnAlter, &E::EndAlter, &E::RecycleAllEffect>();
}

EffectAnimObj* Monitor01AnimEvent::AttachEffect(const Prefab& effectPre,
                                                engine::Vec3 localPosition) const {
    // An effect that is not set is simply left out, and the caller gets null.
    if (!effectPre) return nullptr;

    // Its sound begins where it is spawned.
    auto* effect = EffectPool().Spawn(*effectPre, Owner->Position()).Find<EffectAnimObj>();
    effect->AttachToAvatar(*Owner);
    // Must come after the attaching, because the position is meant relative to the owner.
    effect->Object().SetLocalPosition(localPosition);
    return effect;
}

void Monitor01AnimEvent::SpawnEffect() {
    m_SpawnedEffect01 = AttachEffect(AlterEffect01, AE01Pos);
    m_SpawnedEffect02 = AttachEffect(AlterEffect02, AE02Pos);
    // Only the first effect is searched for a MonitorAlterEffect, so the callbacks that drive the
    // change have to sit on that one.
    if (m_SpawnedEffect01)
        if (auto* caller = m_SpawnedEffect01->Object().FindBelow<MonitorAlterEffect>())
            caller->RelativeAnimEvent = this;
}

void Monitor01AnimEvent::OnAlter() {
    if (AlterSkill) AlterSkill->ExecuteAlter();
}

void Monitor01AnimEvent::EndAlter() {
    Cue::Run(AlterSkill, 0);
    // RecycleAllEffect fails this action as well, but returns early when there is no first effect,
    // so it is done here in any case.
    Cue::Fail(AlterSkill, 1);
    RecycleAllEffect();
}

void Monitor01AnimEvent::RecycleAllEffect() {
    if (!m_SpawnedEffect01) return;

    for (const auto& effect : {m_SpawnedEffect01, m_SpawnedEffect02})
        if (effect) engine::Despawn(effect->Object());
    // Also reached when the effects are recycled without EndAlter. Action 0 is not run then.
    Cue::Fail(AlterSkill, 1);
}

void MonitorAlterEffect::Describe(engine::Fields<MonitorAlterEffect>& fields) {
    fields.Event<&MonitorAlterEffect::DoAlter, &MonitorAlterEffect::RecycleEffects>();
}

void MonitorAlterEffect::DoAlter() {
    // An effect that SpawnEffect did not link to a relay does nothing.
    if (RelativeAnimEvent) RelativeAnimEvent->OnAlter();
}

void MonitorAlterEffect::RecycleEffects() {
    // Leads to EndAlter and not just to the recycling, so the end of the effect also runs action 0
    // of the skill.
    if (RelativeAnimEvent) RelativeAnimEvent->EndAlter();
}

// ---- RobDogH1AnimEvent

void RobDogH1AnimEvent::Describe(engine::Fields<RobDogH1AnimEvent>& fields) {
    using E = RobDogH1AnimEvent;
    fields.Base<EnemyAnimEvent>();
    fields.Add<&E::DashBiteAb, &E::RoarAb>();
    fields.Event<&E::BiteJudgement, &E::OnDashBiteEnd, &E::OnRoarEnd>();
}

void RobDogH1AnimEvent::BiteJudgement() {
    // Calls the ability itself and not an action from its list, so it needs its own check that the
    // ability is set.
    if (DashBiteAb) DashBiteAb->SpawnAtkPro();
}

void RobDogH1AnimEvent::OnDashBiteEnd() { Cue::End(DashBiteAb); }
void RobDogH1AnimEvent::OnRoarEnd() { Cue::End(RoarAb); }

// ---- LootThiefAnimEvent

void LootThiefAnimEvent::Describe(engine::Fields<LootThiefAnimEvent>& fields) {
    fields.Base<EnemyAnimEvent>();
    fields.Event<&LootThiefAnimEvent::AfterFailAnimEnd>();
}

void LootThiefAnimEvent::AfterFailAnimEnd() {
    // The thief then calls its OnEndPerformanceAnim. An owner of another class is ignored.
    if (auto* thief = Owner->As<LootBoxThief>()) thief->AfterFailAnimEnd();
}
