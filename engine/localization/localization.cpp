/*
 * Settles the language of the game and hands out tables of texts in it. The constructor starts a
 * task that picks the first locale a frame later; loading waits for that task and then binds the
 * selected place to a StringTable. The catalogue owns the tables, and a StringTable only points
 * into one.
 */
#include "engine/localization/localization.h"

#include "engine/app/application.h"
#include "engine/content/field_json.h"
#include "engine/localization/language.h"

#include <fmt/core.h>

namespace engine {

// A place in this list is also the column in each row of a texts file, so reordering it would swap
// the languages of all content.
static const std::array<std::string, 3> k_locales = {"zh-Hans", "ja", "en"};

static const LocalizedTable& TableNamed(const std::string& name) {
    return Catalogue::Get().Load<LocalizedTable>("Texts/" + name);
}

// An unknown or empty locale gives k_locales.size(), which callers must rule out before they index
// with it.
static size_t PlaceOf(std::string_view locale) {
    return size_t(std::ranges::find(k_locales, locale) - k_locales.begin());
}

const std::string* LocalizedTable::Find(std::string_view key, size_t locale) const {
    const auto row = m_rows.find(key);
    if (row == m_rows.end()) return nullptr;
    // The fallback needs a row with at least one text, which RegisterLocalization enforces.
    return locale < row->second.size() ? &row->second[locale] : &row->second.front();
}

const std::string& StringTable::operator[](std::string_view key) const {
    if (const std::string* text = Find(key)) return *text;
    throw std::out_of_range(
        fmt::format("{} has no text \"{}\"", m_table ? m_table->Key() : "a table unread", key));
}

// m_started is declared last, so the members that Start uses exist before it is called.
Localization::Localization(World&) : m_started(Start()) {}

std::span<const std::string> Localization::Locales() { return k_locales; }

Task<> Localization::Start() {
    // This frame gives the game time to call SetStartupChoice after the world is built.
    co_await NextFrame();
    std::string locale = m_choice ? m_choice(k_locales) : "";
    if (PlaceOf(locale) == k_locales.size())
        locale = LocaleCode(World::Current().Get<Application>().Language());
    // Also met by a device set to Traditional Chinese: "zh-Hant" isn't in k_locales.
    if (PlaceOf(locale) == k_locales.size()) locale = "en";
    m_selected = PlaceOf(locale);
}

const std::string& Localization::Selected() const {
    static const std::string none;
    return m_started.IsDone() ? k_locales[m_selected] : none;
}

void Localization::Select(std::string_view locale) {
    const size_t place = PlaceOf(locale);
    if (place == k_locales.size())
        throw std::out_of_range(fmt::format("there is no locale \"{}\"", locale));
    m_selected = place;
    OnSelected.Raise(k_locales[place]);
}

// Everything is resident. An answer still takes a frame, like everything that is loaded.
Task<> Localization::Loading() const {
    co_await Started();
    co_await NextFrame();
}

Task<StringTable> Localization::LoadStringTable(std::string name) const {
    co_await Loading();
    // m_selected is read after the wait, so a locale selected in the meantime counts.
    co_return StringTable(TableNamed(name), m_selected);
}

Task<std::string> Localization::FindAssetKey(std::string table, std::string entry) const {
    co_await Loading();
    co_return StringTable(TableNamed(table), m_selected)[entry];
}

void RegisterLocalization() {
    Catalogue::Get().AddKind("texts", [](const Catalogue::File&, const Json& json) {
        LocalizedTable::Rows rows;
        FieldReader(FieldReader::Unknown::Refused)
            .Read(TypeOf<LocalizedTable::Rows>(), &rows, json);
        // Short rows are allowed, since Find falls back to the first text; a longer one would hold
        // texts that no locale reaches.
        for (const auto& [key, texts] : rows)
            if (texts.empty() || texts.size() > k_locales.size())
                throw FieldError({key}, "a text for each language is missing here");
        return std::make_unique<LocalizedTable>(std::move(rows));
    });
}

} // namespace engine
