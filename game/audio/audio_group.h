#pragma once

#include "engine/content/asset.h"
#include "game/audio/sound_effect_obj.h"

// Sounds that weigh the same, side by side for whoever balances them. The game doesn't read it:
// each sound knows its own weight.
struct AudioGroup : engine::Asset {
    struct AudioNode {
        int Weight = 0;
        std::vector<engine::Ref<SoundEffectObj>> AudioObj;

        static void Describe(engine::Fields<AudioNode>& fields);
    };

    static void Describe(engine::Fields<AudioGroup>& fields);

    std::vector<AudioNode> Group;
};
