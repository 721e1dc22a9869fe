#pragma once

#include "engine/audio/sound_source.h"
#include "engine/pool.h"
#include "engine/tween/tween.h"

// A sound of the game. The audio manager spawns it from a pool and sets how loud it is: the
// player's settings times what its weight leaves of it.
class BasicAudioObj : public engine::Component {
public:
    enum class StateOfFrequencyPass { Null, LowPass, HighPass };

    static void Describe(engine::Fields<BasicAudioObj>& fields);

    int Weight() const { return m_Weight; }
    engine::SoundSource& Source() const { return *MyAS; }

    void ResetPlayStartPoint(float clipRate); // a part of the clip, held between 0.01 and 0.99
    void RandomResetPlayStartPoint();

    float OriginPitch() const { return OriginSEPitch; }
    void UpdateVolumeByOriginRate(float volRate);
    void UpdateVolumeByWeight(float rate, bool isAdditWeight);

    // Muffle the sound, or thin it out, and let it come back. Nothing happens without the filter.
    void SetLowFrequencyFilter(float limitF, float time);
    void SetHighFrequencyFilter(float limitF, float time);
    void CloseLowFrequencyFilter(float time);
    void CloseHighFrequencyFilter(float time);
    void EnterLFPassDefaultly() { SetLowFrequencyFilter(LFPassDefAmount, DefEnterFrePassTime); }
    void ExitLFPassDefaultly() { CloseLowFrequencyFilter(DefExitFrePassTime); }

    void SetReverbFilterAsDefault();
    void CloseReverbFilter();

    void InitAudioComponent(); // all filters off

    void OnCreate() override;
    void OnSpawned(engine::Pool& pool) override;

protected:
    float ClipLength() const { return MyAS->ClipLength(); }
    // Fades by this one are not undone when other sounds come and go.
    engine::Animated<float> OriginRate();

private:
    using Filter = engine::Ref<engine::FrequencyFilter>;
    bool MoveCutoff(Filter& filter, engine::Tween& way, engine::Tween& opposite, float hertz,
                    float time);
    void LeavePass(Filter& filter, engine::Tween& exit, engine::Tween& enter, float hertz,
                   float time);

    engine::Ref<engine::SoundSource> MyAS;
    float OriginSEVolume = 1;
    float OriginSEPitch = 1;
    float CurVolume = 1;          // by the settings
    float m_WeightEffectRate = 1; // by the weight groups
    int m_Weight = 0;             // the lightest sounds are heard best

    float DefEnterFrePassTime = 2.5f;
    float DefExitFrePassTime = 2.5f;
    float LFPassDefAmount = 1500; // hertz
    Filter LFFilter, HFFilter;
    engine::Tween EnterLFTw, ExitLFTw, EnterHFTw, ExitHFTw;
    StateOfFrequencyPass FrequencyPassState{};
    engine::Ref<engine::ReverbFilter> ReverbFilter;
};
