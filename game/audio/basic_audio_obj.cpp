/*
 * Mixes a single sound. Its loudness is the product of two rates, one from settings and fades and
 * one from the weight groups, stored apart so that either can change without losing the other.
 * Each filter has a pair of tweens, one for entering and one for leaving, of which at most one
 * runs. Spawning puts rates, pitch and filters back, as the object may have had an earlier life.
 */
#include "game/audio/basic_audio_obj.h"

#include "engine/base/random.h"
#include "engine/fields.h"
#include "game/audio/audio_manager.h"

using engine::Ease;
using engine::SoundSource;
using engine::Tween;

void BasicAudioObj::Describe(engine::Fields<BasicAudioObj>& fields) {
    fields.Add<&BasicAudioObj::OriginSEVolume, &BasicAudioObj::OriginSEPitch,
               &BasicAudioObj::m_Weight, &BasicAudioObj::DefEnterFrePassTime,
               &BasicAudioObj::DefExitFrePassTime, &BasicAudioObj::LFPassDefAmount>();
}

void BasicAudioObj::OnCreate() {
    MyAS = Object().Find<SoundSource>();
    LFFilter = Object().Find<engine::LowPassFilter>();
    HFFilter = Object().Find<engine::HighPassFilter>();
    ReverbFilter = Object().Find<engine::ReverbFilter>();
}

void BasicAudioObj::OnSpawned(engine::Pool&) {
    m_WeightEffectRate = 1;
    CurVolume = 1;
    MyAS->SetVolume(OriginSEVolume);
    MyAS->SetPitch(OriginSEPitch);
    InitAudioComponent();
    FrequencyPassState = StateOfFrequencyPass::Null;
}

void BasicAudioObj::InitAudioComponent() {
    if (LFFilter) LFFilter->SetEnabled(false);
    if (HFFilter) HFFilter->SetEnabled(false);
    CloseReverbFilter();
}

void BasicAudioObj::ResetPlayStartPoint(float clipRate) {
    // Keeps off both ends of the clip, so a random rate of exactly 0 or 1 does no harm.
    const float rate = clipRate >= 1 ? 0.99f : clipRate <= 0 ? 0.01f : clipRate;
    MyAS->SetTime(rate * ClipLength());
}

void BasicAudioObj::RandomResetPlayStartPoint() {
    ResetPlayStartPoint(engine::Draws().Float(0, 1));
}

// ---- Volume

void BasicAudioObj::UpdateVolumeByOriginRate(float volRate) {
    CurVolume = volRate;
    MyAS->SetVolume(m_WeightEffectRate * CurVolume);
}

void BasicAudioObj::UpdateVolumeByWeight(float rate, bool isAdditWeight) {
    // The sum is not limited: 0.7 with 0.1 added gives 0.8, and it lasts until the next rate is
    // set without adding.
    m_WeightEffectRate = isAdditWeight ? m_WeightEffectRate + rate : rate;
    MyAS->SetVolume(m_WeightEffectRate * CurVolume);
}

// Animates the stored rate, not the source's volume, which already contains the weight and would
// have it multiplied in twice.
engine::Animated<float> BasicAudioObj::OriginRate() {
    return {[this] { return CurVolume; }, [this](float rate) { UpdateVolumeByOriginRate(rate); }};
}

// ---- Filters

bool BasicAudioObj::MoveCutoff(Filter& filter, Tween& way, Tween& opposite, float hertz,
                               float time) {
    if (!filter) return false;
    // Both go, or a leaving tween still under way would pull against the new one and switch the
    // filter off at its end.
    way.Kill();
    opposite.Kill();
    const auto cutoff = engine::AnimatedBy(*filter, &engine::FrequencyFilter::Cutoff,
                                           &engine::FrequencyFilter::SetCutoff);
    way = Tween(this).To(cutoff, hertz, time, Ease::InSine);
    return true;
}

void BasicAudioObj::SetLowFrequencyFilter(float limitF, float time) {
    if (!MoveCutoff(LFFilter, EnterLFTw, ExitLFTw, limitF, std::clamp(time, 0.2f, 5.0f))) return;
    LFFilter->SetEnabled(true);
    FrequencyPassState = StateOfFrequencyPass::LowPass;
}

void BasicAudioObj::SetHighFrequencyFilter(float limitF, float time) {
    if (!MoveCutoff(HFFilter, EnterHFTw, ExitHFTw, limitF, std::clamp(time, 0.2f, 4.0f))) return;
    HFFilter->SetEnabled(true);
    FrequencyPassState = StateOfFrequencyPass::HighPass;
}

void BasicAudioObj::LeavePass(Filter& filter, Tween& exit, Tween& enter, float hertz, float time) {
    if (!MoveCutoff(filter, exit, enter, hertz, time)) return;
    // The filter goes off only when the cutoff has arrived, so the change is not heard as a jump.
    // Entering again kills this tween first.
    exit.Then([this, filter] {
        filter->SetEnabled(false);
        FrequencyPassState = StateOfFrequencyPass::Null;
    });
}

void BasicAudioObj::CloseLowFrequencyFilter(float time) {
    LeavePass(LFFilter, ExitLFTw, EnterLFTw, 8000, time);
}

// A high-pass filter opens downwards, so it leaves towards 0 where the low-pass one rises.
void BasicAudioObj::CloseHighFrequencyFilter(float time) {
    LeavePass(HFFilter, ExitHFTw, EnterHFTw, 0, time);
}

void BasicAudioObj::SetReverbFilterAsDefault() {
    // The manager is only looked up when there is a filter to set, and may be absent.
    const AudioManager* manager = ReverbFilter ? AudioManager::Instance() : nullptr;
    if (!manager) return;
    ReverbFilter->SetLevels(manager->DefaultReverData());
    ReverbFilter->SetEnabled(true);
}

void BasicAudioObj::CloseReverbFilter() {
    if (ReverbFilter) ReverbFilter->SetEnabled(false);
}
