/*
 * Looks up and changes the words that stand for a variable in each language. The values form a
 * table: ReplaceVariable holds the rows, and a language's index in Language is the column in each
 * row. GetValue and SetValue share one search for the cell, while SetValueToAllLanguage rewrites a
 * whole row.
 */
#include "npc/dialogue/dialogue_profile.h"

#include "engine/audio/sound_clip.h"
#include "engine/fields.h"

#include <algorithm>

void TalkingPersonClass::Describe(engine::Fields<TalkingPersonClass>& fields) {
    using Self = TalkingPersonClass;
    fields.Add<&Self::Name, &Self::Voice, &Self::Expression>();
}

void ReplaceClass::Describe(engine::Fields<ReplaceClass>& fields) {
    fields.Add<&ReplaceClass::Variable, &ReplaceClass::Value>();
}

void DialogueProfile::Describe(engine::Fields<DialogueProfile>& fields) {
    using Self = DialogueProfile;
    fields.Base<Asset>();
    fields.Add<&Self::TalkingPerson, &Self::DefaultVoice>();
    fields.Add<&Self::Language, &Self::ReplaceVariable>();
}

// Any "zh" locale gives "zh-hans", but Japanese must be exactly "ja": "ja-JP" falls through to
// "en".
const char* DialogueProfile::LanguageOf(std::string_view locale) {
    return locale.starts_with("zh") ? "zh-hans" : locale == "ja" ? "ja" : "en";
}

static auto* PlaceOfValue(auto& profile, std::string_view variable, std::string_view language) {
    const auto row = std::ranges::find(profile.ReplaceVariable, variable, &ReplaceClass::Variable);
    const size_t column = std::ranges::find(profile.Language, language) - profile.Language.begin();
    // An unknown language gives column == Language.size(), which fails here, as does a row with
    // fewer values than there are languages. The row is tested first because end() must not be
    // dereferenced.
    const bool exists = row != profile.ReplaceVariable.end() &&
                        column < std::min(profile.Language.size(), row->Value.size());
    return exists ? &row->Value[column] : nullptr;
}

std::string DialogueProfile::GetValue(std::string_view variable, std::string_view language) const {
    const std::string* value = PlaceOfValue(*this, variable, language);
    return value ? *value : "";
}

bool DialogueProfile::SetValue(std::string_view variable, std::string value,
                               std::string_view language) {
    std::string* place = PlaceOfValue(*this, variable, language);
    if (place) *place = std::move(value);
    return place;
}

bool DialogueProfile::SetValueToAllLanguage(std::string_view variable, const std::string& value) {
    const auto row = std::ranges::find(ReplaceVariable, variable, &ReplaceClass::Variable);
    if (row == ReplaceVariable.end()) return false;
    // Also brings the row to one value per language, so SetValue can then reach every column.
    row->Value.assign(Language.size(), value);
    return true;
}
