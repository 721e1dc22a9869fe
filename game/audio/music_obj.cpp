#include "game/audio/music_obj.h"

#include "engine/fields.h"
#include "game/audio/audio_manager.h"

// Hands over just before the clip begins anew.
static constexpr float k_beforeLoopEnd = 0.05f;
static constexpr float k_lastFade = 0.15f;

void MusicObj::Describe(engine::Fields<MusicObj>& fields) {
    fields.Base<BasicAudioObj>();
    fields.Add<&MusicObj::IsSubBGM>();
}

void MusicObj::OnSpawned(engine::Pool& pool) {
    BasicAudioObj::OnSpawned(pool);
    CorrectedLoopTime = ClipLength() - k_beforeLoopEnd;
    PassedTimeInOneLoop = 0;
    WaitForLoopEndFlag = false;
    m_isEnding = false;
    if (const AudioManager* manager = AudioManager::Instance()) MyFadeTime = manager->BGMFadeTime();
}

// Counts what is heard, not game time: music plays on while the game stands still.
void MusicObj::OnFrame() {
    PassedTimeInOneLoop += engine::RealFrameTime() * Source().Pitch();
    if (PassedTimeInOneLoop < CorrectedLoopTime) return;
    PassedTimeInOneLoop = 0;
    if (WaitForLoopEndFlag) OnEveryLoopEnd();
}

void MusicObj::OnEveryLoopEnd() {
    StopMusic(TypeOfMusicStop::Immediately);
    if (AudioManager* manager = AudioManager::Instance()) manager->PlayNextBGM(IsSubBGM);
}

void MusicObj::StopMusic(TypeOfMusicStop stopType) {
    m_isEnding = true;
    WaitForLoopEndFlag = false; // what comes next is no more this one's business
    if (stopType == TypeOfMusicStop::Immediately) return ActualDespawnMusic();
    FadeOut(MyFadeTime, [this] { ActualDespawnMusic(); });
}

void MusicObj::ActualDespawnMusic() {
    if (AudioManager* manager = AudioManager::Instance()) manager->OnCurBGMEnd(*this);
    FadeOut(k_lastFade, [this] {
        Source().Pause();
        engine::Despawn(Object());
    });
}

// In real time, like the music itself.
void MusicObj::FadeOut(float time, std::function<void()> then) {
    m_fade.Kill();
    m_fade = engine::Tween(this).To(OriginRate(), 0, time).InRealTime().Then(std::move(then));
}
