#pragma once

#include "engine/audio/mixer.h"
#include "engine/content/asset.h"

#include <functional>

namespace engine {

// A sound or a piece of music, made from a text. How long it is is known from the start; what it
// sounds like is worked out on other threads, and only where somebody can hear it.
class SoundClip : public Asset {
public:
    struct Recipe {
        float seconds = 0;
        int takes = 1;     // variants, so that a sound that comes often doesn't tire
        int channels = 1;  // music has two and comes from everywhere
        uint64_t hash = 0; // of all that it is made from
        std::function<Waveform(uint32_t take)> render;
    };
    explicit SoundClip(Recipe recipe) : m_recipe(std::move(recipe)) {}

    float Length() const { return m_recipe.seconds; }
    int Takes() const { return m_recipe.takes; }
    bool IsMusic() const { return m_recipe.channels == 2; }

    // Takes long the first time, until the disk cache has it. From any thread.
    Samples MakeSamples(int take) const;
    bool IsInCache() const;

private:
    std::string CacheName(int take) const;

    Recipe m_recipe;
};

// Components, and the loaders of "*.sounds" (a sound a line, each an asset "File/Name") and of
// "*.score" (a piece of music).
void RegisterSound();

} // namespace engine
