/*
 * Makes sound clips from text files and renders them on demand. The loaders parse each text at
 * once, which settles lengths and reports mistakes, and wrap the result in a render function that
 * shares ownership of it. MakeSamples calls that function through the disk cache, under a name for
 * each take and a hash of the text. A line of a "sounds" file becomes one clip with one or more
 * takes; a score becomes one clip in stereo, its hash covering the files that it uses.
 */
#include "engine/audio/sound_clip.h"

#include "engine/audio/mastering.h"
#include "engine/audio/score.h"
#include "engine/audio/sound_source.h"
#include "engine/content/catalogue.h"
#include "engine/content/disk_cache.h"
#include "engine/content/packing.h"
#include "engine/storage/files.h"

#include <cmath>

namespace engine {

static constexpr uint64_t k_version = 3; // grows when the same text sounds different

std::string SoundClip::CacheName(int take) const { return fmt::format("{}.{}", Key(), take); }

// Asks for the first take only, which is all there is of a score.
bool SoundClip::IsInCache() const { return IsCached(CacheName(0), m_recipe.hash); }

Samples SoundClip::MakeSamples(int take) const {
    const int channels = m_recipe.channels;
    const auto make = [&] {
        return PackSound(ToSamples(m_recipe.render(uint32_t(take)), channels).values, channels);
    };
    // A fresh sound goes through packing and unpacking just like a cached one, so the first
    // hearing doesn't differ from later ones.
    return {channels, UnpackSound(Cached<int8_t>(CacheName(take), m_recipe.hash, make), channels)};
}

namespace {

// "LightShot -15 takes:4 room:.1 = saw 1500>240 .13 + noise 12000 .04"
struct SoundRecipe {
    std::string name;
    float level = -14; // of its loudest 50 ms in dBFS
    float takes = 1;
    float loops = 0; // its end runs into its beginning
    float room = 0;
    Two echo; // seconds / feedback
    std::vector<SoundLayer> layers;

    explicit SoundRecipe(std::string_view text);
    float Seconds() const;
    Waveform Render(uint32_t take) const;

private:
    // The last fifth of a loop is laid over its beginning, so a loop of 1 s plays for 0.8 s.
    float LoopFade() const { return 0.2f * LengthOf(layers); }
};

SoundRecipe::SoundRecipe(std::string_view text) {
    static constexpr RecipeKey<SoundRecipe> k_keys[] = {
        {"takes", &SoundRecipe::takes},
        {"loop", &SoundRecipe::loops},
        {"room", &SoundRecipe::room},
        {"echo", &SoundRecipe::echo},
    };
    const size_t equals = text.find('=');
    const auto head = Words(text.substr(0, equals));
    if (equals == text.npos || head.size() < 2)
        throw std::runtime_error("expected \"name level = layers\"");
    name = head[0];
    level = ReadNumber(head[1]);
    for (size_t i = 2; i < head.size(); i++) ReadKey(head[i], k_keys, *this);
    layers = ReadLayers(text.substr(equals + 1));
    // The negated comparison refuses NaN, too. An echo with a feedback of 1 would never die down:
    // its length comes out as minus infinity and ends here.
    if (!(Seconds() > 0) || takes < 1) throw std::runtime_error("nobody would ever hear it");
}

float SoundRecipe::Seconds() const {
    float seconds = LengthOf(layers);
    if (loops > 0) return seconds - LoopFade();
    if (room > 0) seconds += 0.7f;
    // Until the echo has sunk to 3%: with .3 s and a feedback of .5 that takes about 5.06 rounds,
    // or 1.5 s.
    if (echo.first > 0) seconds += echo.first * std::log(0.03f) / std::log(echo.second);
    return seconds;
}

Waveform SoundRecipe::Render(uint32_t take) const {
    // Other takes are a little higher or lower, too.
    const float pitch = std::exp2(0.06f * (float(take % 2) - 0.5f) * float((take + 1) / 2));
    Waveform sound = engine::Render(layers, {.pitch = pitch, .take = take});
    const size_t count = size_t(Seconds() * k_sampleRate);
    if (loops > 0) {
        const size_t fade = sound.size() - count;
        // The first sample becomes the one that followed the new last one, so the seam can't be
        // heard. Square roots, because the squares of both weights then add up to 1 and the power
        // stays even.
        for (size_t i = 0; i < fade; i++) {
            const float t = float(i) / float(fade);
            sound[i] = sound[i] * std::sqrt(t) + sound[count + i] * std::sqrt(1 - t);
        }
        sound.resize(count);
    } else {
        // Room for the tail that Seconds has counted in. The echo goes first, so the reverb hears
        // the repeats, too.
        sound.resize(count);
        if (echo.first > 0) AddEffect(sound, sound, 1, false, Echo(echo.first, echo.second));
        if (room > 0) AddEffect(sound, sound, room, false, Reverb(0.9f));
    }
    // Last, since the crossfade and the effects change how loud the sound is.
    SetLoudness(sound, level);
    return sound;
}

void LoadSounds(Catalogue& catalogue, const Catalogue::File& file) {
    for (const Statement& statement : Statements(ReadFile(file.path))) {
        try {
            // Shared, because the render function below needs the recipe long after this loop has
            // moved on.
            const auto recipe = std::make_shared<const SoundRecipe>(statement.text);
            const Catalogue::File part = file.Part(recipe->name);
            catalogue.Add(std::make_unique<SoundClip>(SoundClip::Recipe{
                              .seconds = recipe->Seconds(),
                              .takes = int(recipe->takes),
                              .hash = HashOf(statement.text, k_version),
                              .render = [recipe](uint32_t take) { return recipe->Render(take); },
                          }),
                          part.key, part.labels);
        } catch (const std::exception& problem) {
            throw ContentError(file.path.string(), statement.line, problem.what());
        }
    }
}

void LoadScore(Catalogue& catalogue, const Catalogue::File& file) {
    uint64_t hash = k_version;
    const auto read = [&](const std::filesystem::path& path) {
        TextFile text{path.string(), ReadFile(path)};
        // Each text is hashed on top of the one before, so a change in a used file gives the piece
        // a new hash as well.
        hash = HashOf(text.text, hash);
        return text;
    };
    // The score reads everything while it is constructed and keeps neither function. By the time
    // that the hash goes into the recipe it is complete, and the references to locals are no
    // longer needed.
    const auto score = std::make_shared<const Score>(read(file.path), [&](std::string_view name) {
        return read(file.path.parent_path() / fmt::format("{}.score", name));
    });
    if (score->Seconds() == 0) return; // something for others to use
    catalogue.Add(std::make_unique<SoundClip>(SoundClip::Recipe{
                      .seconds = score->Seconds(),
                      .channels = 2,
                      .hash = hash,
                      .render = [score](uint32_t) { return score->Play(); },
                  }),
                  file.key, file.labels);
}

} // namespace

void RegisterSound() {
    auto& catalogue = Catalogue::Get();
    RegisterClasses<SoundSource, SoundListener, LowPassFilter, HighPassFilter, ReverbFilter>();
    catalogue.AddLoader("sounds", LoadSounds);
    catalogue.AddLoader("score", LoadScore);
}

} // namespace engine
