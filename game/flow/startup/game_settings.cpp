/*
 * Builds the list of settings and its storage, then moves values between the two under each
 * setting's id.
 */
#include "game/flow/startup/game_settings.h"

#include "data/options/gameplay_setting.h"

namespace ZoDirovu {

void GameSettings::Initialize() {
    m_settings = {std::make_unique<GameplaySetting>()};
    // Load asks m_storage for its keys, so the storage has to exist before that call.
    m_storage = std::make_unique<Kelvane::PreferenceSettingsStorage>();
    Load();
}

void GameSettings::Load() {
    for (const auto& setting : m_settings)
        if (const std::string id = setting->Id(); m_storage->HasKey(id))
            setting->Load(m_storage->Get(id));
        else
            setting->SetDefault();
}

void GameSettings::Save() {
    for (const auto& setting : m_settings) m_storage->Set(setting->Id(), setting->Save());
    m_storage->Save();
}

} // namespace ZoDirovu
