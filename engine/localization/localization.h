#pragma once

#include "engine/content/catalogue.h"
#include "engine/localization/localized_table.h"
#include "engine/world.h"

namespace engine {

// The language of the game. It is chosen in the first frame of the program; whoever loads a table
// waits for that by itself. Tables answer in the language in which they were loaded: reload them
// when another locale is selected.
class Localization : public System {
public:
    explicit Localization(World& world);

    static std::span<const std::string> Locales(); // "zh-Hans", "ja", "en"

    // Decides the first locale; without one, or when it names none of them, it is the device's
    // language or else English.
    using StartupChoice = std::function<std::string(std::span<const std::string> locales)>;
    void SetStartupChoice(StartupChoice choice) { m_choice = std::move(choice); }

    Task<> Started() const { return m_started; }
    Task<> PreloadStringTables() const { return m_started; } // all tables are resident
    Task<> PreloadAssetTables() const { return m_started; }

    const std::string& Selected() const;  // empty until it has started
    void Select(std::string_view locale); // tells of it even when it was selected already
    Signal<const std::string&> OnSelected;

    Task<StringTable> LoadStringTable(std::string name) const;

    // The asset that an entry names for the selected locale.
    template <class T> Task<T*> LoadAsset(std::string table, std::string entry) const {
        const std::string key = co_await FindAssetKey(std::move(table), std::move(entry));
        co_return &Catalogue::Get().Load<T>(key);
    }

private:
    Task<> Start();
    Task<> Loading() const;
    Task<std::string> FindAssetKey(std::string table, std::string entry) const;

    StartupChoice m_choice;
    size_t m_selected = 0;
    Task<> m_started;
};

// Teaches the catalogue tables of texts.
void RegisterLocalization();

} // namespace engine
