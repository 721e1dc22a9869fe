#pragma once

#include "game/audio/basic_audio_obj.h"

// A piece of music. It loops by itself until it is stopped, or flagged to end with its loop: then
// the next one takes over.
class MusicObj : public BasicAudioObj {
public:
    enum class TypeOfMusicStop { Immediately, FadeGradually };

    bool IsSubBGM = false; // one of the pieces beside the music of the born place

    static void Describe(engine::Fields<MusicObj>& fields);

    bool IsEnding() const { return m_isEnding; }

    void AddFlagToWaitLoopEnd() { WaitForLoopEndFlag = true; }
    void StopMusic(TypeOfMusicStop stopType);

    void OnSpawned(engine::Pool& pool) override;
    void OnFrame() override;

private:
    void OnEveryLoopEnd();
    void ActualDespawnMusic();
    void FadeOut(float time, std::function<void()> then);

    float MyFadeTime = 0;
    float CorrectedLoopTime = 0;
    float PassedTimeInOneLoop = 0;
    bool WaitForLoopEndFlag = false;
    bool m_isEnding = false;
    engine::Tween m_fade;
};
