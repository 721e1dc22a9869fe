/*
 * Mixes all playing voices into blocks of stereo samples. Start, Set and Stop only change the list
 * of voices, under the mutex that Mix holds for a whole block. Mix adds each voice to the output
 * and to a shared feed for the room, drops the voices that have reached their end, and then runs
 * one reverb and one limiter over the sum.
 */
#include "engine/audio/mixer.h"

namespace engine {

static constexpr size_t k_block = 64;       // samples between two looks at the filters
static constexpr float k_gainStep = 0.006f; // reaches a new gain within some 10 ms
static constexpr float k_silent = 0.0003f;
static constexpr float k_makeUp = 1.35f; // volumes, weights and distances only take away

// Takes no lock itself: callers hold m_mutex, and may use the pointer only that long, as adding or
// erasing voices moves them. A voice that has ended is not found, so late orders for it do
// nothing.
Mixer::Voice* Mixer::Find(VoiceId id) {
    const auto found = std::ranges::find(m_voices, id, &Voice::id);
    return found == m_voices.end() ? nullptr : &*found;
}

Mixer::VoiceId Mixer::Start(std::shared_ptr<const Samples> samples, double seconds,
                            VoiceSettings settings) {
    const std::lock_guard lock(m_mutex);
    Voice voice{++m_lastId, std::move(samples), seconds * k_sampleRate, settings, {}};
    // A beginning counts. Loops begin in mid-wave, and so does what is joined later: these fade in.
    if (seconds == 0 && !settings.loops) voice.gain = settings.gain;
    // A wanted filter is in place from the first sample instead of sweeping in from its neutral
    // cut-off.
    if (settings.lowPass > 0) voice.lowPassNow = settings.lowPass;
    if (settings.highPass > 0) voice.highPassNow = settings.highPass;
    m_voices.push_back(std::move(voice));
    return m_lastId;
}

void Mixer::Set(VoiceId id, const VoiceSettings& settings) {
    const std::lock_guard lock(m_mutex);
    if (Voice* voice = Find(id)) voice->settings = settings;
}

void Mixer::Stop(VoiceId id) {
    const std::lock_guard lock(m_mutex);
    // Only marks the voice. MixVoice fades it out, and Mix removes it afterwards.
    if (Voice* voice = Find(id)) voice->isEnding = true;
}

StereoSample Mixer::Read(const Voice& voice) {
    const Samples& samples = *voice.samples;
    const size_t first = size_t(voice.at);
    size_t second = first + 1;
    // The last sample blends into the first one in a loop, and otherwise into itself, so nothing
    // is read beyond the end.
    if (second >= samples.Count()) second = voice.settings.loops ? 0 : first;
    const auto level = [&](int channel) {
        const auto at = [&](size_t i) {
            return float(samples.values[i * size_t(samples.channels) + size_t(channel)]);
        };
        // At 10.25, sample 10 counts for three quarters and sample 11 for one quarter.
        const float part = float(voice.at - double(first));
        return (at(first) + (at(second) - at(first)) * part) / 32768;
    };
    const float left = level(0);
    return {left, samples.channels == 2 ? level(1) : left};
}

void Mixer::MoveFilters(Voice& voice) {
    const auto move = [](StereoFilter& filter, float& now, float wanted) {
        // Moves by ratio, as pitch is heard: from 20000 towards 2000 the first step leads to about
        // 14160. Both cut-offs must stay above zero for this.
        now *= std::pow(wanted / now, 0.15f);
        filter.SetCutoff(now);
    };
    move(voice.lowPass, voice.lowPassNow,
         voice.settings.lowPass > 0 ? std::min(voice.settings.lowPass, k_open) : k_open);
    move(voice.highPass, voice.highPassNow, std::max(voice.settings.highPass, k_closed));
}

void Mixer::MixVoice(Voice& voice, std::span<StereoSample> out) {
    const VoiceSettings& settings = voice.settings;
    const bool isStill = settings.pitch <= 0;
    // A paused voice fades to silence but stays in the list, and fades in again at the same place.
    const StereoSample wanted = isStill || voice.isEnding ? StereoSample{} : settings.gain;
    const double count = double(voice.samples->Count());
    const auto gainOf = [](float level) { return FromDecibels(level / 100); };
    const float dry = gainOf(settings.reverb.dry);
    // Adding levels multiplies gains: a room of -1000 and a roomHigh of -500 make -15 dB, a factor
    // of about 0.18.
    const float high =
        gainOf(settings.reverb.room + settings.reverb.roomHigh) * gainOf(settings.reverb.reverb);
    const float low =
        gainOf(settings.reverb.room + settings.reverb.roomLow) * gainOf(settings.reverb.reverb);
    const bool hasRoom = settings.reverb.room > -10000;
    voice.roomLow.SetCutoff(1000);

    for (size_t i = 0; i < out.size() && voice.at < count; i++) {
        if (i % k_block == 0) MoveFilters(voice);
        voice.gain += (wanted + voice.gain * -1) * k_gainStep;
        StereoSample sample = Read(voice) * voice.gain;
        // The margin of 5% is needed because the moving cut-off only creeps up to its neutral
        // value; past it the filter is skipped.
        if (voice.lowPassNow < 0.95f * k_open) sample = voice.lowPass.LowPass(sample);
        if (voice.highPassNow > 1.05f * k_closed) sample = voice.highPass.HighPass(sample);
        out[i] += sample * dry;
        if (hasRoom) {
            const float both = (sample.left + sample.right) / 2;
            const float lows = voice.roomLow.LowPass(both);
            const float sent = lows * low + (both - lows) * high;
            m_toRoom[i] += {sent, sent};
        }
        if (isStill) continue;
        voice.at += double(settings.pitch);
        // A short loop at high pitch can be overrun more than once in a step, which the remainder
        // covers.
        if (voice.at >= count && settings.loops) voice.at = std::fmod(voice.at, count);
    }
    const float loudest = std::max(voice.gain.left, voice.gain.right);
    // Moving to the end is what lets Mix erase the voice. From a gain of 1 the fade takes some
    // 1350 samples, and it is checked once per block.
    if (voice.isEnding && loudest < k_silent) voice.at = count;
}

void Mixer::Mix(std::span<StereoSample> out) {
    const std::lock_guard lock(m_mutex);
    std::ranges::fill(out, StereoSample{});
    m_toRoom.assign(out.size(), {});
    for (Voice& voice : m_voices) MixVoice(voice, out);
    std::erase_if(m_voices,
                  [](const Voice& voice) { return voice.at >= double(voice.samples->Count()); });
    // The reverb runs even without voices, so that its tail rings out. The limiter comes last,
    // after the make-up gain, or its ceiling would not hold.
    for (size_t i = 0; i < out.size(); i++)
        out[i] = m_limiter.Next((out[i] + m_reverb.Next(m_toRoom[i])) * k_makeUp);
}

} // namespace engine
