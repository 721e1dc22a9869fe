/*
 * Plays clips from an object: one main sound that can pause, loop and be moved in time, and others
 * that run once on top. Where a sound stands is computed from the clock and never asked of the
 * mixer, so it moves on even while nothing is audible. Voices merely follow: each late frame gives
 * a running sound a voice if it lacks one and otherwise updates its settings. Methods that move or
 * stop a sound end its voice, and the next late frame starts another if one is needed.
 */
#include "engine/audio/sound_source.h"

#include "engine/audio/sound_output.h"
#include "engine/fields.h"

namespace engine {

void SoundSource::Describe(Fields<SoundSource>& fields) {
    fields.Add<&SoundSource::m_clip, &SoundSource::m_volume, &SoundSource::m_pitch,
               &SoundSource::m_loops, &SoundSource::m_playsWhenEnabled, &SoundSource::m_reach>();
}

void SoundSource::OnEnable() {
    if (m_playsWhenEnabled) Play();
}

void SoundSource::OnDisable() { Stop(); }

// ---- Time

double SoundSource::PositionOf(const Playing& sound) const {
    // Told apart by address, so callers have to pass the member itself and not a copy.
    const bool isMain = &sound == &m_main;
    if (!sound.clip || (isMain && !m_isRunning)) return sound.position;
    // From position 2, 3 s ago, at pitch 1.5 the sum is 6.5. In a clip of 5 s that is 1.5 for a
    // loop, and 5, the end, for anything else.
    const double position = sound.position + (RealNow() - sound.since) * double(m_pitch);
    const auto length = double(sound.clip->Length());
    return isMain && m_loops ? std::fmod(position, length) : std::min(position, length);
}

bool SoundSource::HasEnded(const Playing& sound) const {
    // A looping main sound stays below its length and so doesn't end.
    return !sound.clip || PositionOf(sound) >= double(sound.clip->Length());
}

// Before anything changes that positions are computed from.
void SoundSource::KeepPositions() {
    const auto keep = [&](Playing& sound) {
        // The position first, as computing it needs the old time.
        sound.position = PositionOf(sound);
        sound.since = RealNow();
    };
    keep(m_main);
    for (Playing& sound : m_once) keep(sound);
}

float SoundSource::Time() const { return float(PositionOf(m_main)); }

void SoundSource::SetTime(float seconds) {
    // The voice still plays from the old place. Without one, the next late frame starts a new
    // voice at the new position.
    EndVoice(m_main);
    m_main.position = double(std::clamp(seconds, 0.0f, ClipLength()));
    m_main.since = RealNow();
}

void SoundSource::SetPitch(float pitch) {
    KeepPositions();
    // At 0 the position stands still; below that it would run backwards.
    m_pitch = std::max(pitch, 0.0f);
}

void SoundSource::SetLoops(bool loops) {
    KeepPositions();
    m_loops = loops;
}

// ---- Playing

void SoundSource::Play() {
    if (!m_clip) return;
    // Starts over if it is running or has come to its end. After a pause it goes on from the
    // position that was kept.
    if (m_isRunning || HasEnded(m_main)) m_main.position = 0;
    EndVoice(m_main);
    m_main.clip = m_clip;
    m_main.since = RealNow();
    m_isRunning = true;
}

void SoundSource::Pause() {
    // While it still counts as running: afterwards PositionOf would return the stored position,
    // and the time played since would be lost. Sounds from PlayOnce play on.
    KeepPositions();
    EndVoice(m_main);
    m_isRunning = false;
}

void SoundSource::Stop() {
    EndVoice(m_main);
    m_main = {};
    m_isRunning = false;
    for (Playing& sound : m_once) EndVoice(sound);
    m_once.clear();
}

void SoundSource::PlayOnce(SoundClip& clip, float volumeFactor) {
    // Apart from Stop, this is where finished sounds leave the list.
    std::erase_if(m_once, [&](const Playing& sound) { return HasEnded(sound); });
    m_once.push_back({&clip, volumeFactor, 0, RealNow()});
}

bool SoundSource::IsPlaying() const {
    return (m_isRunning && !HasEnded(m_main)) ||
           std::ranges::any_of(m_once, [&](const Playing& sound) { return !HasEnded(sound); });
}

void SoundSource::SetClip(SoundClip* clip) {
    if (m_clip == clip) return;
    EndVoice(m_main);
    m_main = {};
    m_isRunning = false;
    m_clip = clip;
}

float SoundSource::ClipLength() const { return m_clip ? m_clip->Length() : 0; }

// ---- What is heard

VoiceSettings SoundSource::SettingsFor(const Playing& sound) const {
    VoiceSettings settings;
    settings.pitch = m_pitch;
    settings.loops = &sound == &m_main && m_loops;
    const float volume = std::max(m_volume * sound.factor, 0.0f);
    settings.gain = {volume, volume};
    if (m_reach > 0) {
        const Vec2 way = Object().Position().XY() - World::Current().Get<SoundOutput>().Listener();
        // With a reach of 10, a sound 5 to the right has a nearness of 0.5, which the curve below
        // makes 0.75. Its side of 0.75 is held to 0.6, so left gets 0.63 and right 1.26 of that.
        // The squares of the two add up to 2 wherever it is, which keeps the power even. Without a
        // reach, a sound is equally loud everywhere.
        const float nearness = std::max(1 - Length(way) / m_reach, 0.0f);
        const float side = std::clamp(way.x / m_reach * 1.5f, -0.6f, 0.6f);
        settings.gain = StereoSample{std::sqrt(1 - side), std::sqrt(1 + side)} *
                        (volume * nearness * (2 - nearness));
    }
    if (const auto* filter = Object().FindRunning<LowPassFilter>())
        settings.lowPass = filter->Cutoff();
    if (const auto* filter = Object().FindRunning<HighPassFilter>())
        settings.highPass = filter->Cutoff();
    if (const auto* filter = Object().FindRunning<ReverbFilter>())
        settings.reverb = filter->Levels();
    return settings;
}

void SoundSource::EndVoice(Playing& sound) {
    if (sound.voice) World::Current().Get<SoundOutput>().Mixer().Stop(sound.voice);
    // 0 stands for no voice, so ending twice does no harm.
    sound.voice = 0;
}

void SoundSource::OnLateFrame() {
    SoundOutput& output = World::Current().Get<SoundOutput>();
    if (output.IsSilent()) return;
    const auto follow = [&](Playing& sound) {
        if (HasEnded(sound)) return;
        if (sound.voice) return output.Mixer().Set(sound.voice, SettingsFor(sound));
        // If the take isn't ready, the next frame asks again. The voice then begins where the
        // sound would be by now, not at its start.
        if (auto take = output.TakeOf(*sound.clip))
            sound.voice =
                output.Mixer().Start(std::move(take), PositionOf(sound), SettingsFor(sound));
    };
    // A paused main sound must not get a voice, since Pause has just taken it away.
    if (m_isRunning) follow(m_main);
    for (Playing& sound : m_once) follow(sound);
}

void SoundListener::OnLateFrame() {
    // With several listeners in a world, the one that runs last counts.
    World::Current().Get<SoundOutput>().SetListener(Object().Position().XY());
}

void FrequencyFilter::Describe(Fields<FrequencyFilter>& fields) {
    fields.Add<&FrequencyFilter::m_cutoff>();
}

void ReverbLevels::Describe(Fields<ReverbLevels>& fields) {
    fields.Add<&ReverbLevels::dry, &ReverbLevels::room, &ReverbLevels::roomHigh,
               &ReverbLevels::roomLow, &ReverbLevels::reverb>();
}

void ReverbFilter::Describe(Fields<ReverbFilter>& fields) { fields.Add<&ReverbFilter::m_levels>(); }

} // namespace engine
