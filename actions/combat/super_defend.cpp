/*
 * Runs a guard that voids one shot. An action starts the helper, which enters itself with the
 * player; when a shot is handed to it, it raises its event and withdraws. One action limits the
 * guard by time, the other listens for the event and answers it.
 */
#include "actions/combat/super_defend.h"

#include "actors/player/player.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "projectiles/abstract_projectile.h"

void SuperDefendHelper::Describe(engine::Fields<SuperDefendHelper>& fields) {
    fields.Add<&SuperDefendHelper::JudgementType>();
}

void SuperDefendHelper::StartSuperDefendJudge(Player& player) {
    m_player = &player;
    player.AddNewSuperDefendHelper(*this);
}

// May run several times for one guard: after a shot, on undo and on despawn. It also drops the
// listeners, so each new guard has to be connected again.
void SuperDefendHelper::StopSuperDefendJudge() {
    if (m_player) m_player->RemoveSuperDefendHelper(*this);
    SuperDefendEvent.Clear();
}

void SuperDefendHelper::ExecuteRelativeFunc(const AbstractProjectile& projectile) {
    const engine::Vec3 place = projectile.Object().Position();
    const engine::Vec3 ahead = projectile.Object().Up();
    // Raised before the stop, which would clear the listeners. A shot at (2, 3, 0) heading along
    // (1, 0, 0) reports (1, 3, 0) and (2.05, 3, 0).
    SuperDefendEvent.Raise(place - ahead, place + 0.05f * ahead);
    StopSuperDefendJudge();
}

void SuperDefendAction::Describe(engine::Fields<SuperDefendAction>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&SuperDefendAction::SDH>();
}

// ---- For some seconds

void AbActSuperDefendForSecs::Describe(engine::Fields<AbActSuperDefendForSecs>& fields) {
    fields.Base<SuperDefendAction>();
    fields.Add<&AbActSuperDefendForSecs::LastTime>();
}

void AbActSuperDefendForSecs::InitAbActSDForSecs(float exeChance, float lastTime) {
    ExecuteChance = exeChance;
    LastTime = lastTime;
}

bool AbActSuperDefendForSecs::CheckSpecificExtraCond() {
    // The timer outlives a guard that is used up early: with a LastTime of 2 and a shot after 0.5
    // seconds, the action stays refused for another 1.5.
    return SuperDefendAction::CheckSpecificExtraCond() && !m_timer.IsRunning();
}

void AbActSuperDefendForSecs::ExecuteAction() {
    SuperDefendAction::ExecuteAction();
    m_timer = Start(FailInTime());
}

engine::Routine AbActSuperDefendForSecs::FailInTime() {
    co_await engine::Seconds(double(LastTime));
    FailureAction();
}

// ---- Until it succeeds

void AbActToggleSuperDefend::Describe(engine::Fields<AbActToggleSuperDefend>& fields) {
    using A = AbActToggleSuperDefend;
    fields.Base<SuperDefendAction>();
    fields.Add<&A::ActOnSDSuccess, &A::DefendEffect, &A::DefendSFXPre, &A::EffectPos,
               &A::TimeSlowScaleV, &A::TimeSlowTime, &A::TimeUpScaleV, &A::TimeUpTime>();
}

void AbActToggleSuperDefend::InitAbActionProperty() {
    if (ActOnSDSuccess) ActOnSDSuccess->BindLike(*this);
}

bool AbActToggleSuperDefend::CheckSpecificExtraCond() {
    return SuperDefendAction::CheckSpecificExtraCond() && ActOnSDSuccess;
}

void AbActToggleSuperDefend::ExecuteAction() {
    SuperDefendAction::ExecuteAction();
    // Connected on every run, since the end of the last guard has removed the listener.
    SDH->SuperDefendEvent.Connect(this, &AbActToggleSuperDefend::OnDefendSuccess);
}

void AbActToggleSuperDefend::OnDefendSuccess(engine::Vec3, engine::Vec3) {
    // The level's own routine: this action may be gone before time runs as usual again.
    MainLevelScene& level = *MainLevelScene::Instance();
    level.Start(
        level.ControlTimeScale(&Object(), TimeSlowScaleV, TimeSlowTime, TimeUpScaleV, TimeUpTime));

    if (EffectPos) {
        const engine::Vec3 place = EffectPos->Position();
        if (DefendEffect)
            SpawnEffectAtSpecPos(*DefendEffect, place, TypeOfEffectRenderSort::CoverOwner);
        PlaySound(DefendSFXPre, place);
    }
    // Runs with or without EffectPos, and does not wait for time to return to normal.
    ActOnSDSuccess->ReadyToExeAction();
}
