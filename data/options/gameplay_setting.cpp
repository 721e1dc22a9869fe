/*
 * Turns the player's options into JSON and back. Read starts from the defaults, takes over the
 * stored fields and corrects values out of range; when it throws, Load drops the whole set for the
 * defaults.
 */
#include "data/options/gameplay_setting.h"

#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/content/field_json.h"
#include "foundation/text/cells.h"

#include <nlohmann/json.hpp>

namespace ZoDirovu {

GameplayOptions::GameplayOptions()
    : language(engine::World::Current().Get<engine::Application>().Language()) {}

void GameplayOptions::Describe(engine::Fields<GameplayOptions>& fields) {
    using O = GameplayOptions;
    fields.Add<&O::globalVol, &O::seVol, &O::bgmVol, &O::movementJoystickType, &O::language,
               &O::isBatterySaveMode, &O::isShowEnemyHP, &O::isShownBattleInfo, &O::isShowEnemyPos,
               &O::isEnableWeaponRotAcc, &O::isShakeScreen>();
}

static GameplayOptions Read(const std::string& saveData) {
    const GameplayOptions defaults;
    GameplayOptions options;
    engine::ReadRecord(options, engine::Json::parse(saveData));
    // The negated test also rejects NaN. A stored bgmVol of 1.5 becomes 0.5, its default, and
    // isn't clamped to 1.
    for (float GameplayOptions::* volume :
         {&GameplayOptions::globalVol, &GameplayOptions::seVol, &GameplayOptions::bgmVol})
        if (!(options.*volume >= 0 && options.*volume <= 1)) options.*volume = defaults.*volume;
    // A number without an enumerator, such as 7, becomes Dynamic.
    if (!engine::NamesOf<JoystickType>().Find(int64_t(options.movementJoystickType)))
        options.movementJoystickType = defaults.movementJoystickType;
    const auto& application = engine::World::Current().Get<engine::Application>();
    // A language that the application asks for wins over the stored one.
    options.language = application.WantedLanguage().value_or(options.language);
    return options;
}

void GameplaySetting::Load(const std::string& saveData) {
    // Blank text takes the defaults without an error in the log, unlike text that can't be parsed.
    if (Kelvane::StringExtensions::IsNullOrWhiteSpace(saveData)) return SetDefault();
    try {
        SetValue(Read(saveData));
    } catch (const std::exception& error) {
        engine::LogError("The stored options can't be read, defaults are used: {}", error.what());
        SetDefault();
    }
}

std::string GameplaySetting::Save() const {
    return engine::WriteFields(engine::ClassOf<GameplayOptions>(), &Value()).dump();
}

} // namespace ZoDirovu
