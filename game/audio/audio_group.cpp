/*
 * Names the fields of a group and of its weighted nodes for the engine's field system.
 */
#include "game/audio/audio_group.h"

#include "engine/fields.h"

void AudioGroup::AudioNode::Describe(engine::Fields<AudioNode>& fields) {
    fields.Add<&AudioNode::Weight, &AudioNode::AudioObj>();
}

void AudioGroup::Describe(engine::Fields<AudioGroup>& fields) {
    fields.Base<Asset>();
    fields.Add<&AudioGroup::Group>();
}
