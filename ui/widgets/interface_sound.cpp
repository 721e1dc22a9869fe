/*
 * Looks up one sound of the audio database through a member pointer and plays it, doing nothing
 * when the manager or its database is absent.
 */
#include "ui/widgets/interface_sound.h"

#include "game/audio/audio_manager.h"

void PlayInterfaceSound(engine::Ref<SoundEffectObj> AudioDatabase::* sound) {
    AudioManager* manager = AudioManager::Find();
    const auto* sounds = manager ? manager->AudioDatabase() : nullptr;
    if (sounds) manager->PlaySEWithOverride(sounds->*sound);
}
