#include "engine/audio/mixer.h"

#include <benchmark/benchmark.h>

using namespace engine;

// One frame of sound, 1/60 s: muffled music and a battle of 32 sounds that echo in a room.
static void MixBattle(benchmark::State& state) {
    const auto noise = [](int channels) {
        Samples samples{channels, std::vector<int16_t>(k_sampleRate * 2)};
        for (size_t i = 0; i < samples.values.size(); i++)
            samples.values[i] = int16_t(i * 7919 % 20000 - 10000);
        return std::make_shared<const Samples>(std::move(samples));
    };
    Mixer mixer;
    mixer.Start(noise(2), 0, {.loops = true, .lowPass = 800});
    for (int i = 0; i < 32; i++)
        mixer.Start(noise(1), 0,
                    {.gain = {0.1f, 0.2f}, .pitch = 0.9f, .loops = true, .reverb = {.room = -900}});
    Waveform frame(k_sampleRate / 60);
    for (auto _ : state) mixer.Mix(frame);
}
BENCHMARK(MixBattle)->Unit(benchmark::kMicrosecond);
