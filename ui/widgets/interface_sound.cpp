#include "ui/widgets/interface_sound.h"

#include "game/audio/audio_manager.h"

void PlayInterfaceSound(engine::Ref<SoundEffectObj> AudioDatabase::* sound) {
    if (!AudioManager::Exists()) return;
    AudioManager& manager = *AudioManager::Instance();
    if (const auto* sounds = manager.AudioDatabase()) manager.PlaySEWithOverride(sounds->*sound);
}
