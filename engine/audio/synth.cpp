/*
 * Turns a text recipe into stereo samples. ReadLayers parses the text into layers; Render sizes
 * the buffer with LengthOf, seeds one generator from the take and has AddLayer mix the layers in,
 * one after another. The generator is shared, so the order of the layers decides which random
 * numbers a layer gets. Within a layer, pitch, cutoffs and envelope are worked out once a block,
 * while oscillators, filters and overdrive run sample by sample.
 */
#include "engine/audio/synth.h"

#include "engine/audio/filters.h"
#include "engine/base/random.h"

#include <numbers>

namespace engine {

static constexpr float k_turn = 2 * std::numbers::pi_v<float>;
static constexpr size_t k_glideBlock = 16;  // samples between two looks at what moves slowly
static constexpr float k_brightness = 0.7f; // how far loudness moves the low-pass
static constexpr float k_slideSeconds = 0.07f;
static constexpr float k_lastFade = 0.002f; // also of what holds its level to the end: no clicks

std::vector<SoundLayer> ReadLayers(std::string_view text) {
    // In the order of WaveForm: the index of the match is cast to it below, so a new wave needs
    // the same place in both.
    static constexpr std::string_view k_waves[] = {"sin", "tri", "saw", "sq", "noise"};
    static constexpr RecipeKey<SoundLayer> k_keys[] = {
        {"v", &SoundLayer::volume},     {"a", &SoundLayer::attack},
        {"c", &SoundLayer::curve},      {"hold", &SoundLayer::hold},
        {"s", &SoundLayer::sustain},    {"d", &SoundLayer::decay},
        {"w", &SoundLayer::start},      {"duty", &SoundLayer::duty},
        {"lp", &SoundLayer::lowPass},   {"hp", &SoundLayer::highPass},
        {"q", &SoundLayer::damping},    {"key", &SoundLayer::tracking},
        {"dr", &SoundLayer::drive},     {"vib", &SoundLayer::vibrato},
        {"trem", &SoundLayer::tremolo}, {"fm", &SoundLayer::modulation},
        {"uni", &SoundLayer::unison},   {"pan", &SoundLayer::pan},
    };
    std::vector<SoundLayer> layers;
    for (std::string_view part : Words(text, " + ")) {
        const auto words = Words(part);
        const auto wave = std::ranges::find(k_waves, words.empty() ? "" : words[0]);
        if (wave == std::end(k_waves) || words.size() < 3)
            throw std::runtime_error(
                fmt::format("\"{}\" should begin with wave, hertz and seconds", part));
        SoundLayer& layer = layers.emplace_back();
        layer.wave = WaveForm(wave - k_waves);
        layer.pitch = ReadTwo(words[1]);
        layer.seconds = ReadNumber(words[2]);
        for (size_t i = 3; i < words.size(); i++) ReadKey(words[i], k_keys, layer);
        // Later code relies on this: EnvelopeAt divides by the seconds, and AddLayer turns the
        // start into an index.
        if (layer.seconds <= 0 || layer.start < 0)
            throw std::runtime_error(fmt::format("\"{}\" ends before it begins", part));
    }
    return layers;
}

// Without a sustain level the length of the note doesn't matter. With seconds of 0.2 and a note
// held for 1, a sustained layer sounds for 1.2 and another for 0.2.
static float SoundingTime(const SoundLayer& layer, float heldSeconds) {
    return layer.sustain > 0 ? heldSeconds + layer.seconds : layer.seconds;
}

float LengthOf(std::span<const SoundLayer> layers, float heldSeconds) {
    float length = 0;
    for (const SoundLayer& layer : layers)
        length = std::max(length, layer.start + SoundingTime(layer, heldSeconds));
    return length;
}

namespace {

// Equal times change the value by equal ratios, as the ear judges pitch: 1500>240 is at 600
// halfway, not at 870. The comparison also keeps a pair of zeros from being divided.
float Glide(Two way, float t) {
    return way.first == way.second ? way.first : way.first * std::pow(way.second / way.first, t);
}

// Rounds off the jump of a saw or square wave, which would otherwise ring at wrong pitches.
float JumpCorrection(float phase, float step) {
    // The correction reaches one step to either side of the jump. At phase 0 it is -1, which puts
    // a saw at 2 * 0 - 1 + 1 = 0, the middle of its jump; a full step away it has faded to 0.
    if (phase < step) {
        const float t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        const float t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

// Keeps its phase in turns, from 0 to 1, between samples. It refers to the generator of Render,
// which has to outlive it.
class Oscillator {
public:
    Oscillator(WaveForm wave, float phase, Rng& rng) : m_wave(wave), m_phase(phase), m_rng(rng) {}

    float Next(float step, float duty, Two modulation) {
        m_phase += step;
        const bool isRoundAgain = m_phase >= 1;
        // Taking off the floor instead of 1 also holds for steps longer than a whole turn.
        m_phase -= std::floor(m_phase);
        switch (m_wave) {
        case WaveForm::Sin:
            if (modulation.second == 0) return std::sin(k_turn * m_phase);
            m_modulator += step * modulation.first;
            m_modulator -= std::floor(m_modulator);
            return std::sin(k_turn * m_phase + modulation.second * std::sin(k_turn * m_modulator));
        case WaveForm::Tri:
            return 4 * std::abs(m_phase - 0.5f) - 1;
        case WaveForm::Saw:
            return 2 * m_phase - 1 - JumpCorrection(m_phase, step);
        case WaveForm::Sq: {
            // The phase as counted from the drop at duty: with a duty of 0.25, phase 0.3 becomes
            // 0.05 once its whole part is gone. The drop goes down, so its correction is
            // subtracted.
            const float sinceDrop = m_phase + 1 - duty;
            // For a duty of 0.25 this is -0.5, so the levels are 1.5 for a quarter of the turn and
            // -0.5 for the rest, which balance to 0.
            const float mean = 2 * duty - 1; // left in, it would be heard as a knock
            return (m_phase < duty ? 1.0f : -1.0f) - mean + JumpCorrection(m_phase, step) -
                   JumpCorrection(sinceDrop - std::floor(sinceDrop), step);
        }
        case WaveForm::Noise:
            // A level lasts for one turn, so at 4410 hertz a new one comes about every ten
            // samples. Until the first turn is complete the noise is silent.
            if (isRoundAgain) m_level = m_rng.Float(-1, 1);
            return m_level;
        }
        return 0;
    }

private:
    WaveForm m_wave;
    float m_phase;
    float m_modulator = 0;
    float m_level = 0;
    Rng& m_rng;
};

struct Voice {
    Oscillator oscillator;
    float pitch;
    StereoSample gain;
};

// Spreads the voices evenly in pitch and across the stereo field. Three voices with 20 cents have
// sides -1, 0 and 1, so they are off by -10, 0 and 10 cents: an octave has 1200, and side covers
// half the distance.
std::vector<Voice> VoicesOf(const SoundLayer& layer, Rng& rng) {
    const int count = std::max(1, int(layer.unison.first));
    std::vector<Voice> voices;
    for (int i = 0; i < count; i++) {
        const float side = count > 1 ? 2 * float(i) / float(count - 1) - 1 : 0; // -1 to 1
        const float pan = std::clamp(layer.pan + 0.9f * side, -1.0f, 1.0f);
        // Voices out of phase add up by power rather than by level, so four of them get half the
        // volume apiece.
        const float gain = layer.volume / std::sqrt(float(count));
        // The first voice starts at phase 0 and draws nothing here; the others start anywhere, or
        // they would begin as one loud voice. Panning only lowers the far side: a pan of 0.5
        // leaves the right at full gain and halves the left.
        voices.push_back({Oscillator(layer.wave, i ? rng.Float(0, 1) : 0, rng),
                          std::exp2(side * layer.unison.second / 2400),
                          {gain * std::min(1.0f, 1 - pan), gain * std::min(1.0f, 1 + pan)}});
    }
    return voices;
}

float EnvelopeAt(const SoundLayer& layer, float time, float held) {
    const float rise = layer.attack > 0 ? std::min(1.0f, time / layer.attack) : 1;
    const auto fall = [&](float t) {
        const float faded = std::clamp((t - layer.hold) / (1 - layer.hold), 0.0f, 1.0f);
        return std::pow(1 - faded, layer.curve);
    };
    const float end = std::clamp((SoundingTime(layer, held) - time) / k_lastFade, 0.0f, 1.0f);
    if (layer.sustain == 0) return rise * fall(time / layer.seconds) * end;
    // After the decay time e^-3, about 5%, of the way down is left: a sustain of 0.5 has then
    // reached about 0.525.
    const float body = layer.sustain + (1 - layer.sustain) * std::exp(-3 * time / layer.decay);
    // While the note is held this time is negative and the clamp in fall keeps the factor at 1, so
    // fading starts with the release.
    return rise * body * fall((time - held) / layer.seconds) * end;
}

void AddLayer(Waveform& sound, const SoundLayer& layer, const Note& note, Rng& rng) {
    const float length = SoundingTime(layer, note.seconds);
    const size_t begin = size_t(layer.start * k_sampleRate);
    // Render made the buffer long enough for the start of each layer, so the subtraction can't
    // wrap around. The minimum catches lengths that round differently here.
    const size_t count = std::min(size_t(length * k_sampleRate), sound.size() - begin);
    std::vector<Voice> voices = VoicesOf(layer, rng);
    StereoFilter lowPass, highPass;
    const float brightness =
        std::pow(note.pitch, layer.tracking) * std::pow(note.loudness, k_brightness);
    float envelope = EnvelopeAt(layer, 0, note.seconds);

    for (size_t at = 0; at < count; at += k_glideBlock) {
        const float time = float(at) / k_sampleRate;
        const float t = time / length;
        float pitch = Glide(layer.pitch, t) * note.pitch;
        // At time 0 this cancels the note's pitch and leaves slidesFrom; the exponent then shrinks
        // to 0, where the slide meets the note without a jump.
        if (note.slidesFrom > 0 && time < k_slideSeconds)
            pitch *= std::pow(note.slidesFrom / note.pitch, 1 - time / k_slideSeconds);
        if (layer.vibrato.first > 0)
            pitch *= 1 + layer.vibrato.second * std::sin(k_turn * layer.vibrato.first * time);
        const float duty = Glide(layer.duty, t);
        if (layer.lowPass.first > 0)
            lowPass.SetCutoff(Glide(layer.lowPass, t) * brightness, layer.damping);
        if (layer.highPass.first > 0) highPass.SetCutoff(Glide(layer.highPass, t), 1.2f);

        // The envelope is taken at both ends of the block and drawn as a straight line between
        // them, since steps from block to block would be audible.
        const float envelopeBefore = envelope;
        envelope = EnvelopeAt(layer, time + float(k_glideBlock) / k_sampleRate, note.seconds);
        if (layer.tremolo.first > 0)
            envelope *= 1 - layer.tremolo.second *
                                (0.5f + 0.5f * std::sin(k_turn * layer.tremolo.first * time));
        const Two modulation{layer.modulation.first, layer.modulation.second * envelope};

        for (size_t i = 0; i < std::min(k_glideBlock, count - at); i++) {
            StereoSample sample;
            for (Voice& voice : voices)
                sample += voice.gain * voice.oscillator.Next(pitch * voice.pitch / k_sampleRate,
                                                             duty, modulation);
            if (layer.lowPass.first > 0) sample = lowPass.LowPass(sample);
            if (layer.highPass.first > 0) sample = highPass.HighPass(sample);
            if (layer.drive > 0) {
                // Scaled so that a sample as high as the volume stays there while lower ones are
                // lifted. This comes before the envelope, so the distortion keeps its character as
                // the sound fades.
                const float full = layer.volume / std::tanh(layer.drive);
                const float drive = layer.drive / layer.volume;
                sample = {full * std::tanh(drive * sample.left),
                          full * std::tanh(drive * sample.right)};
            }
            const float part = float(i) / k_glideBlock;
            const float level = envelopeBefore + (envelope - envelopeBefore) * part;
            sound[begin + at + i] += sample * (level * note.loudness);
        }
    }
}

} // namespace

Waveform Render(std::span<const SoundLayer> layers, const Note& note) {
    // The extra sample makes up for the fraction cut off, and gives an empty recipe one silent
    // sample.
    Waveform sound(size_t(LengthOf(layers, note.seconds) * k_sampleRate) + 1);
    Rng rng(note.take);
    for (const SoundLayer& layer : layers) AddLayer(sound, layer, note, rng);
    return sound;
}

} // namespace engine
