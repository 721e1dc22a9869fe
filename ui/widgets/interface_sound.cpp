#include "ui/widgets/interface_sound.h"

#include "game/audio/audio_manager.h"

void PlayInterfaceSound(engine::Ref<SoundEffectObj> AudioDatabase::* sound) {
    auto* manager = engine::World::Current().FindFirst<AudioManager>();
    const AudioDatabase* sounds = manager ? manager->AudioDatabase() : nullptr;
    if (sounds) manager->PlaySEWithOverride(sounds->*sound);
}
