/*
 * Takes a pooled sound through one life, from spawn to despawn. On spawn the play type decides
 * whether a timer will end the sound or whether it loops until told to stop. A stop fades first,
 * or cuts at once if the component is not active and enabled. These endings meet in DespawnSE, and
 * OnDespawned then clears what the next life must not inherit. The free functions go through the
 * audio manager and may return null.
 */
#include "game/audio/sound_effect_obj.h"

#include "engine/fields.h"
#include "engine/routine.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"

void SoundEffectObj::Describe(engine::Fields<SoundEffectObj>& fields) {
    fields.Base<BasicAudioObj>();
    fields.Add<&SoundEffectObj::PlayType, &SoundEffectObj::IfRandomStartPoint,
               &SoundEffectObj::FadeTimeBeforeDespawn>();
}

void SoundEffectObj::OnSpawned(engine::Pool& pool) {
    BasicAudioObj::OnSpawned(pool);
    AssignPlayType(PlayType);
    if (IfRandomStartPoint) RandomResetPlayStartPoint();
}

// May be called again while the sound plays. Changing to Loop cancels the pending end; asking for
// Once again leaves a running timer alone, so the end is not put off.
void SoundEffectObj::AssignPlayType(TypeOfPlay type) {
    PlayType = type;
    Source().SetLoops(type == TypeOfPlay::Loop);
    if (type == TypeOfPlay::Loop)
        AutoDespawnCoro.Stop();
    else if (!AutoDespawnCoro.IsRunning())
        AutoDespawnCoro = Start(AutoDespawn());
}

// Real time: a pause of the game holds the sound, but not its end.
engine::Routine SoundEffectObj::AutoDespawn() {
    // A clip length of 2 gives a wait of 2.4 seconds.
    co_await engine::RealSeconds(double(ClipLength()) * 1.2);
    DespawnSE();
}

void SoundEffectObj::UpdateSEPitch(float newPitch) {
    // Only the upper end is bounded: 4 becomes 3.
    if (engine::TimeScale() > 0) Source().SetPitch(std::min(newPitch, 3.0f));
}

void SoundEffectObj::AdjustPitchByTimeScale() {
    // Works on the present pitch, so calls multiply: at a time scale of 0.5, pitch 1 becomes 0.5,
    // then 0.25.
    Source().SetPitch(Source().Pitch() * engine::TimeScale());
}

void SoundEffectObj::OnFrame() {
    if (FollowTargetObj) Object().SetPosition(FollowTargetObj->Position());
}

void SoundEffectObj::StopAndDespawnSE() {
    if (!engine::IsSpawned(Object())) return;
    if (!ActiveAndEnabled()) return StopAndDespawnDirectly();
    AutoDespawnCoro.Stop();
    // A second stop replaces the running fade, so two never work on the same volume.
    FadeThenDespawnCoro.Stop();
    FadeThenDespawnCoro = Start(FadeThenDespawn());
}

engine::Routine SoundEffectObj::FadeThenDespawn() {
    co_await engine::Tween(this).To(OriginRate(), 0, FadeTimeBeforeDespawn).InRealTime();
    DespawnSE();
}

void SoundEffectObj::StopAndDespawnDirectly() {
    if (engine::IsSpawned(Object())) DespawnSE();
}

void SoundEffectObj::DespawnSE() {
    Source().Stop();
    engine::Despawn(Object());
}

void SoundEffectObj::OnDespawned() {
    // Emptied before the call, so a listener added by another listener is kept and not wiped.
    const engine::Signal<> listeners = std::exchange(OnDespawn, {});
    listeners.Raise();
    FollowTargetObj = nullptr;
    AudioManager::OnSEDespawned(*this);
}

// Behind the curtain much breaks that is only cleared away.
static bool IsClearingAway() {
    const MainLevelScene* level = MainLevelScene::Instance();
    return level && level->GameState() == MainLevelScene::GameTotalState::Generating;
}

// Absent when it can't be heard.
static AudioManager* ManagerFor(const engine::Ref<SoundEffectObj>& sound) {
    return sound && !IsClearingAway() ? AudioManager::Find() : nullptr;
}

SoundEffectObj* PlaySound(const engine::Ref<SoundEffectObj>& sound) {
    AudioManager* manager = ManagerFor(sound);
    return manager ? manager->PlaySEWithOverride(sound) : nullptr;
}

SoundEffectObj* PlaySound(const engine::Ref<SoundEffectObj>& sound, engine::Vec3 place) {
    AudioManager* manager = ManagerFor(sound);
    return manager ? manager->PlaySEWithOverride(sound, place) : nullptr;
}

SoundEffectObj* PlaySoundOn(const engine::Ref<SoundEffectObj>& sound, engine::SceneObject& source) {
    SoundEffectObj* playing = PlaySound(sound, source.Position());
    if (playing) playing->StartToFollowTargetObj(source);
    return playing;
}

void StopSound(engine::SpawnRef<SoundEffectObj>& sound) {
    // The caller's reference is already empty when the stop begins, so listeners to the despawn
    // don't find the old sound in it.
    if (const auto playing = std::exchange(sound, {})) playing->StopAndDespawnSE();
}
