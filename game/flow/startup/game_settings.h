#pragma once

#include "foundation/persistence/settings.h"

#include <array>
#include <memory>

namespace ZoDirovu {

// The player's settings: read before anything else, written back when the player has changed them.
//     const GameplayOptions& options = GameSettings::Get<GameplaySetting>().Value();
class GameSettings {
public:
    static void Initialize();

    // The registered setting of that class. There has to be one.
    template <class T> static T& Get() {
        for (const auto& setting : m_settings)
            if (auto* found = dynamic_cast<T*>(setting.get())) return *found;
        throw std::logic_error("no such setting is registered");
    }

    static void Load(); // those that were never stored get their defaults
    static void Save();

private:
    static inline std::array<std::unique_ptr<Kelvane::ISetting>, 1> m_settings;
    static inline std::unique_ptr<Kelvane::ISettingsStorage> m_storage;
};

} // namespace ZoDirovu
