#pragma once

#include "engine/audio/mixer.h"
#include "engine/component.h"

namespace engine {

class SoundClip;

// Plays sounds where its object is. Positions and ends follow the clocks of the world, whether
// anything can be heard or not.
class SoundSource : public Component {
public:
    static constexpr int k_order = 900; // after everything that moves it
    static void Describe(Fields<SoundSource>& fields);

    void Play();  // goes on after a pause, else from the beginning
    void Pause(); // keeps its place
    void Stop();
    // Beside whatever is playing; the source's volume and pitch count as well.
    void PlayOnce(SoundClip& clip, float volumeFactor = 1);
    bool IsPlaying() const;

    SoundClip* Clip() const { return m_clip.Get(); }
    void SetClip(SoundClip* clip);
    float ClipLength() const; // 0 without a clip
    float Time() const;       // of the clip, in seconds
    void SetTime(float seconds);

    float Volume() const { return m_volume; } // 0 or less is silence, and the sound runs on
    void SetVolume(float volume) { m_volume = volume; }
    float Reach() const { return m_reach; } // beyond it is silent; 0 is heard everywhere
    void SetReach(float units) { m_reach = units; }
    float Pitch() const { return m_pitch; } // at 0 it stands still
    void SetPitch(float pitch);
    bool Loops() const { return m_loops; }
    void SetLoops(bool loops);

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    // One sound under way: where it stood at some moment, and its voice once it can be heard.
    struct Playing {
        Ref<SoundClip> clip;
        float factor = 1;
        double position = 0;
        double since = 0;
        Mixer::VoiceId voice = 0;
    };
    double PositionOf(const Playing& sound) const;
    bool HasEnded(const Playing& sound) const;
    void KeepPositions();
    void EndVoice(Playing& sound);
    VoiceSettings SettingsFor(const Playing& sound) const;

    Ref<SoundClip> m_clip;
    float m_volume = 1;
    float m_pitch = 1;
    bool m_loops = false;
    bool m_playsWhenEnabled = true;
    float m_reach = 0;

    Playing m_main;
    bool m_isRunning = false; // the main sound
    std::vector<Playing> m_once;
};

// The ears of the world.
class SoundListener : public Component {
public:
    static constexpr int k_order = SoundSource::k_order - 1;
    void OnLateFrame() override;
};

// All sources of an object sound through the filters on it that are enabled.
class FrequencyFilter : public Component {
public:
    static void Describe(Fields<FrequencyFilter>& fields);
    float Cutoff() const { return m_cutoff; } // hertz
    void SetCutoff(float hertz) { m_cutoff = hertz; }

private:
    float m_cutoff = 5000;
};
class LowPassFilter : public FrequencyFilter {};
class HighPassFilter : public FrequencyFilter {};

class ReverbFilter : public Component {
public:
    static void Describe(Fields<ReverbFilter>& fields);
    const ReverbLevels& Levels() const { return m_levels; }
    void SetLevels(const ReverbLevels& levels) { m_levels = levels; }

private:
    ReverbLevels m_levels;
};

} // namespace engine
