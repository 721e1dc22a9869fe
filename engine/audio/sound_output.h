#pragma once

#include "engine/audio/sound_clip.h"
#include "engine/world.h"

#include <thread>

namespace engine {

// What can be heard of a world. As long as it is silent, nothing is rendered or mixed, and the game
// notices no difference: sources keep their time by the world's clocks.
class SoundOutput : public System {
public:
    explicit SoundOutput(World& world);
    ~SoundOutput() override;

    void OpenDevice();             // stays silent on a machine without one
    void MixByHand();              // for recordings: somebody calls Mix
    void SetPaused(bool isPaused); // all that sounds, until it goes on from there
    bool IsSilent() const { return m_isSilent; }
    void Expect(const SoundClip& clip); // has it ready by the time that it is asked for

    engine::Mixer& Mixer() { return m_mixer; }

    // The next take of a clip. Absent until it is ready, which asking for it brings about.
    std::shared_ptr<const Samples> TakeOf(const SoundClip& clip);

    // Where the ears are.
    Vec2 Listener() const { return m_listener; }
    void SetListener(Vec2 place) { m_listener = place; }

private:
    struct Takes {
        std::vector<std::shared_ptr<const Samples>> kept;
        std::weak_ptr<const Samples> playing; // music is large: whoever plays it keeps it
        size_t next = 0;
        bool isBeingMade = false;
    };

    Task<> PrepareAll();
    Task<> Prepare(std::vector<const SoundClip*> clips);

    engine::Mixer m_mixer;
    std::unordered_map<const SoundClip*, Takes> m_takes;
    std::jthread m_composer; // writes the music that nobody has asked for yet
    Vec2 m_listener;
    uint32_t m_device = 0;
    bool m_isSilent = true;
};

} // namespace engine
