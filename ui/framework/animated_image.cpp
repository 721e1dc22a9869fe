/*
 * Shows a list of pictures in turn from a routine that waits between them. m_next outlives that
 * routine: Pause ends the routine but keeps m_next, so Play goes on from there, while Stop sets it
 * back to 0. Pictures near the end can fade, so each pass begins by restoring the alpha stored in
 * OnCreate.
 */
#include "ui/framework/animated_image.h"

#include "engine/fields.h"

namespace Kelvane::UI {

void AnimatedImage::Describe(engine::Fields<AnimatedImage>& fields) {
    fields.Base<engine::Image>();
    fields.Add<&AnimatedImage::m_sprites, &AnimatedImage::m_frameRate,
               &AnimatedImage::m_speedPercent, &AnimatedImage::m_isLoop, &AnimatedImage::m_autoPlay,
               &AnimatedImage::m_fadeOutPercent, &AnimatedImage::m_visibleBehavioaur>();
}

void AnimatedImage::OnCreate() {
    m_originalAlphaVal = Color().a;
    if (!m_sprites.empty()) SetPicture(m_sprites[0].Get());
    if (m_autoPlay)
        Play();
    else if (m_visibleBehavioaur != VisibleBehavioaur::HideWhenPlayed)
        Object().SetActive(false);
}

void AnimatedImage::OnDisable() {
    if (IsPlaying()) Pause();
}

void AnimatedImage::Play() {
    m_isPlayed = true;
    if (IsPlaying()) return;
    Object().SetActive(true);
    m_isPausing = false;
    m_isPlaying = true;
    m_frames = Start(PlayFrames());
}

void AnimatedImage::Pause() {
    EndLoop();
    m_isPausing = true;
}

void AnimatedImage::Stop() {
    // Ends play before hiding, so that OnDisable finds nothing to pause.
    EndLoop();
    if (m_visibleBehavioaur != VisibleBehavioaur::HideWhenNotPlay) Object().SetActive(false);
    m_next = 0;
}

void AnimatedImage::EndLoop() {
    m_isPlaying = false;
    m_frames.Stop();
}

engine::Routine AnimatedImage::PlayFrames() {
    // The check for an empty list keeps a loop from spinning without ever reaching a wait.
    do {
        RestoreAlpha();
        while (m_next < m_sprites.size()) {
            // m_next moves on before the wait, so play resumes after a pause with the following
            // picture.
            SetPicture(m_sprites[m_next++].Get());
            FadeOut();
            co_await engine::Seconds(FrameSeconds());
        }
        if (m_isLoop) m_next = 0;
    } while (m_isLoop && !m_sprites.empty());
    Stop();
}

double AnimatedImage::FrameSeconds() const {
    if (m_frameRate <= 0) return engine::k_never;
    // Cut to whole milliseconds: a rate of 24 at speed 1 gives 41.67, hence 0.041 seconds.
    return int(1 / m_frameRate * m_speedPercent * 1000) / 1000.0;
}

void AnimatedImage::FadeOut() {
    const float progress = PlaybackProgress();
    // With 10 pictures and 0.2, the last one gets 0.1 / 0.2 = 0.5; the clamp limits earlier ones
    // to 1.
    if (m_fadeOutPercent > 0 && progress >= m_fadeOutPercent)
        SetColor(Color().WithAlpha(std::clamp((1 - progress) / m_fadeOutPercent, 0.0f, 1.0f)));
}

float AnimatedImage::PlaybackProgress() const {
    // A picture listed twice counts at its first place. The third of four gives 2 / 4 = 0.5.
    const auto shown = std::ranges::find(m_sprites, Picture());
    if (!IsPlayed() || shown == m_sprites.end()) return 0;
    return float(shown - m_sprites.begin()) / float(m_sprites.size());
}

} // namespace Kelvane::UI
