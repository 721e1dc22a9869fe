#pragma once

#include "engine/signal.h"
#include "game/audio/basic_audio_obj.h"

// A sound that plays once and goes back to its pool, or loops until it is stopped. Whoever keeps
// one holds a SpawnRef.
class SoundEffectObj : public BasicAudioObj {
public:
    enum class TypeOfPlay { Once, Loop };

    engine::Signal<> OnDespawn; // loses its listeners with every life

    static void Describe(engine::Fields<SoundEffectObj>& fields);

    void AssignPlayType(TypeOfPlay type);
    void UpdateSEPitch(float newPitch); // not while the game, and the sound with it, stands still
    void AdjustPitchByTimeScale();
    void StartToFollowTargetObj(engine::SceneObject& target) { FollowTargetObj = &target; }

    void StopAndDespawnSE();       // fades out first
    void StopAndDespawnDirectly(); // at once

    void OnSpawned(engine::Pool& pool) override;
    void OnFrame() override;
    void OnDespawned() override;

protected:
    engine::Routine AutoDespawn();

private:
    engine::Routine FadeThenDespawn();
    void DespawnSE();

    TypeOfPlay PlayType{};
    bool IfRandomStartPoint = false;
    float FadeTimeBeforeDespawn = 0.3f;
    engine::RoutineHandle AutoDespawnCoro;
    engine::RoutineHandle FadeThenDespawnCoro;
    engine::SpawnRef<engine::SceneObject> FollowTargetObj;
};

// Asks the audio manager. Absent without a template, and where nothing can be heard.
// Without a place it is heard everywhere.
SoundEffectObj* PlaySound(const engine::Ref<SoundEffectObj>& sound);
SoundEffectObj* PlaySound(const engine::Ref<SoundEffectObj>& sound, engine::Vec3 place);
SoundEffectObj* PlaySoundOn(const engine::Ref<SoundEffectObj>& sound, engine::SceneObject& source);
// Lets it fade out, if it still plays, and forgets it.
void StopSound(engine::SpawnRef<SoundEffectObj>& sound);
