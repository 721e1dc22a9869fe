#pragma once

#include "engine/audio/filters.h"

#include <cstdint>
#include <memory>
#include <mutex>
#include <span>

namespace engine {

template <class C> class Fields;

// A sound as it is played: neighbouring values are the channels of one moment.
struct Samples {
    int channels = 1;
    std::vector<int16_t> values;

    size_t Count() const { return values.size() / size_t(channels); }
};

// Five levels in hundredths of a decibel, 0 for full and -10000 for none.
struct ReverbLevels {
    static void Describe(Fields<ReverbLevels>& fields);

    float dry = 0;
    float room = -10000; // what reaches the room, and its high and low part
    float roomHigh = 0;
    float roomLow = 0;
    float reverb = 0;

    bool operator==(const ReverbLevels&) const = default;
};

struct VoiceSettings {
    StereoSample gain{1, 1};
    float pitch = 1; // at 0 it stands still
    bool loops = false;
    float lowPass = 0; // hertz; 0 leaves the filter out
    float highPass = 0;
    ReverbLevels reverb;
};

// Adds up all that sounds at a time, and never clips. It is told what to play and is never asked
// for anything. One thread may give orders while another one mixes.
class Mixer {
public:
    using VoiceId = uint32_t; // never 0

    VoiceId Start(std::shared_ptr<const Samples> samples, double seconds, VoiceSettings settings);
    void Set(VoiceId voice, const VoiceSettings& settings);
    void Stop(VoiceId voice); // without a click

    void Mix(std::span<StereoSample> out);

private:
    struct Voice {
        VoiceId id;
        std::shared_ptr<const Samples> samples;
        double at; // in samples
        VoiceSettings settings;
        StereoSample gain; // on its way to the one that is set
        float lowPassNow = k_open;
        float highPassNow = k_closed;
        StereoFilter lowPass, highPass;
        Filter roomLow;
        bool isEnding = false;
    };
    static constexpr float k_open = 20000; // cut-offs that change nothing
    static constexpr float k_closed = 20;

    static StereoSample Read(const Voice& voice);
    static void MoveFilters(Voice& voice);
    void MixVoice(Voice& voice, std::span<StereoSample> out);
    Voice* Find(VoiceId id);

    std::mutex m_mutex;
    std::vector<Voice> m_voices;
    VoiceId m_lastId = 0;
    Reverb m_reverb;
    std::vector<StereoSample> m_toRoom;
    Limiter m_limiter;
};

} // namespace engine
