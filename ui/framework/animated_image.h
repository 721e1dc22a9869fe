#pragma once

#include "engine/routine.h"
#include "engine/ui/image.h"

namespace Kelvane {

namespace UI {

enum class VisibleBehavioaur {
    HideWhenPlayed,  // seen until it was played
    OnlyWhenPlaying, // seen while it plays
    HideWhenNotPlay  // seen once it has played
};

// Plays pictures one after the other, in game time.
class AnimatedImage : public engine::Image {
public:
    static void Describe(engine::Fields<AnimatedImage>& fields);

    void Play();  // goes on after a pause
    void Pause(); // also when the object is hidden
    void Stop();  // from the beginning next time

    bool IsPlaying() const { return m_isPlaying; }
    bool IsPausing() const { return m_isPausing; }
    bool IsPlayed() const { return m_isPlayed; } // ever
    float PlaybackProgress() const;              // from 0, below 1

    void OnCreate() override;
    void OnDisable() override;

private:
    engine::Routine PlayFrames();
    double FrameSeconds() const;
    void FadeOut();
    void RestoreAlpha() { SetColor(Color().WithAlpha(m_originalAlphaVal)); }
    void EndLoop();

    std::vector<engine::Ref<const engine::Picture>> m_sprites;
    float m_frameRate = 24;   // 0 or less holds the first picture
    float m_speedPercent = 1; // higher values make it slower
    bool m_isLoop = false;
    bool m_autoPlay = false;
    float m_fadeOutPercent = 0; // of the pictures, at the end
    VisibleBehavioaur m_visibleBehavioaur = VisibleBehavioaur::OnlyWhenPlaying;

    bool m_isPlaying = false;
    bool m_isPausing = false;
    bool m_isPlayed = false;
    size_t m_next = 0; // picture to show
    float m_originalAlphaVal = 1;
    engine::RoutineHandle m_frames;
};

} // namespace UI

using namespace UI;

} // namespace Kelvane
