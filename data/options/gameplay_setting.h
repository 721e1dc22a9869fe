#pragma once

#include "data/definitions/enums.h"
#include "engine/localization/language.h"
#include "foundation/persistence/settings.h"

namespace ZoDirovu {

// What the player has chosen in the options.
struct GameplayOptions {
    float globalVol = 1;
    float seVol = 1;
    float bgmVol = 0.5f;
    JoystickType movementJoystickType = JoystickType::Dynamic;
    engine::SystemLanguage language; // at first that of the device; any stored number is kept
    bool isBatterySaveMode = false;
    bool isShowEnemyHP = true;
    bool isShownBattleInfo = true;
    bool isShowEnemyPos = true;
    bool isEnableWeaponRotAcc = true;
    bool isShakeScreen = true;

    GameplayOptions();
    static void Describe(engine::Fields<GameplayOptions>& fields);

    bool operator==(const GameplayOptions&) const = default;
    int CompareTo(const GameplayOptions& other) const { return *this == other ? 0 : -1; }
    GameplayOptions Clone() const { return *this; }
};

// Stored as JSON text. One that is broken or out of its bounds does no harm: defaults take its
// place.
class GameplaySetting final : public Kelvane::SettingBase<GameplayOptions> {
public:
    using Data = GameplayOptions;

    void SetDefault() override { SetValue({}); }
    void Load(const std::string& saveData) override;
    std::string Save() const override;
};

} // namespace ZoDirovu
