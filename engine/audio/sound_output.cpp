/*
 * Connects the mixer to the audio device and keeps clips rendered for those who play them. Opening
 * a device, or mixing by hand, ends the silence and starts preparing: short sounds are rendered on
 * a worker and kept in memory, then a thread of its own writes music into the disk cache. TakeOf
 * gives out what is ready and otherwise orders it, so callers ask again later.
 */
#include "engine/audio/sound_output.h"

#include "engine/base/log.h"
#include "engine/content/catalogue.h"

#include <SDL.h>

namespace engine {

SoundOutput::SoundOutput(World&) {}

SoundOutput::~SoundOutput() {
    // The callback mixes from a member on SDL's own thread, so the device has to go before the
    // members do.
    if (m_device) SDL_CloseAudioDevice(m_device);
}

void SoundOutput::OpenDevice() {
    if (m_device || SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
    SDL_AudioSpec wanted{};
    wanted.freq = k_sampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.userdata = &m_mixer;
    wanted.callback = [](void* mixer, Uint8* bytes, int size) {
        static_cast<engine::Mixer*>(mixer)->Mix(
            {reinterpret_cast<StereoSample*>(bytes), size_t(size) / sizeof(StereoSample)});
    };
    // The last 0 allows no deviation from the wanted format. SDL converts if need be, and the
    // callback can count on stereo floats.
    m_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!m_device) return LogInfo("No sound: {}", SDL_GetError());
    // SDL opens devices paused.
    SDL_PauseAudioDevice(m_device, 0);
    MixByHand();
}

void SoundOutput::MixByHand() {
    m_isSilent = false;
    PrepareAll();
}

void SoundOutput::SetPaused(bool isPaused) {
    if (m_device) SDL_PauseAudioDevice(m_device, isPaused);
}

void SoundOutput::Expect(const SoundClip& clip) {
    if (!m_isSilent && !m_takes[&clip].isBeingMade) Prepare({&clip});
}

std::shared_ptr<const Samples> SoundOutput::TakeOf(const SoundClip& clip) {
    Takes& takes = m_takes[&clip];
    if (auto playing = takes.playing.lock()) return playing;
    if (takes.kept.empty()) {
        Expect(clip);
        return nullptr;
    }
    // Takes go round: with three of them 0, 1, 2, 0.
    if (!clip.IsMusic()) return takes.kept[takes.next++ % takes.kept.size()];
    const auto music = takes.kept[0];
    // Only a weak pointer stays, so the memory is freed with the last player. Whoever asks during
    // that time shares the piece; afterwards it is made again.
    takes.kept.clear();
    takes.playing = music;
    return music;
}

Task<> SoundOutput::Prepare(std::vector<const SoundClip*> clips) {
    // Before the wait, so that Expect doesn't order the same clip twice.
    for (const SoundClip* clip : clips) m_takes[clip].isBeingMade = true;
    using Made = std::vector<std::vector<std::shared_ptr<const Samples>>>;
    const auto made = std::make_shared<Made>(clips.size()); // may outlive this world
    co_await OnWorker([made, clips] {
        for (size_t i = 0; i < clips.size(); i++)
            for (int take = 0; take < clips[i]->Takes(); take++)
                (*made)[i].push_back(std::make_shared<Samples>(clips[i]->MakeSamples(take)));
    });
    for (size_t i = 0; i < clips.size(); i++) {
        m_takes[clips[i]].kept = std::move((*made)[i]);
        m_takes[clips[i]].isBeingMade = false;
    }
}

Task<> SoundOutput::PrepareAll() {
    std::vector<const SoundClip*> effects, music;
    for (const SoundClip* clip : Catalogue::Get().WithLabels<SoundClip>({}))
        (clip->IsMusic() ? music : effects).push_back(clip);
    co_await Prepare(effects);

    // Somebody has asked for these during the wait, and they are on their way already.
    std::erase_if(music, [&](const SoundClip* clip) { return m_takes[clip].isBeingMade; });
    // The samples are dropped; the point is to fill the cache. Stopping is noticed between pieces
    // only, so destroying the thread waits for the one in progress.
    m_composer = std::jthread([music](std::stop_token stop) {
        for (const SoundClip* clip : music)
            if (!stop.stop_requested() && !clip->IsInCache()) clip->MakeSamples(0);
    });
}

} // namespace engine
