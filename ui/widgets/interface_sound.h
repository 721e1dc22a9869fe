#pragma once

#include "game/audio/audio_database.h"

// One of the common sounds, such as &AudioDatabase::CommonUIEnter. Pressing again cuts the last
// one. Silent while the sounds are still loading, and where there is no audio manager.
void PlayInterfaceSound(engine::Ref<SoundEffectObj> AudioDatabase::* sound);
