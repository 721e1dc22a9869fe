#pragma once

#include "engine/content/asset.h"

namespace engine {
class SoundClip;
}

struct TalkingPersonClass {
    std::string Name;
    engine::Ref<engine::SoundClip> Voice;
    std::vector<std::string> Expression;
    static void Describe(engine::Fields<TalkingPersonClass>& fields);
};

struct ReplaceClass {
    std::string Variable;
    std::vector<std::string> Value; // in the order of the profile's languages
    static void Describe(engine::Fields<ReplaceClass>& fields);
};

// Who speaks with which voice, and what "<$name>" stands for in each language. The game has one,
// to which every script adds its words.
class DialogueProfile : public engine::Asset {
public:
    static constexpr const char* k_key = "People/Profile";

    static void Describe(engine::Fields<DialogueProfile>& fields);
    static const char* LanguageOf(std::string_view locale); // its own code for one of the game's

    std::string GetValue(std::string_view variable, std::string_view language) const; // or ""
    bool SetValue(std::string_view variable, std::string value, std::string_view language);
    bool SetValueToAllLanguage(std::string_view variable, const std::string& value);

    std::vector<TalkingPersonClass> TalkingPerson;
    engine::Ref<engine::SoundClip> DefaultVoice;
    std::vector<std::string> Language;
    std::vector<ReplaceClass> ReplaceVariable;
};
