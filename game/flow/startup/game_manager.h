#pragma once

#include "data/options/language_controller.h"

#include <optional>

class IAdPlatform;

namespace ZoDirovu {

enum class GameScene { Title, Loading, MainLevel };

// Starts the game, before there is any scene object, and knows what holds for the whole program.
class GameManager {
public:
    static constexpr int k_batterySaveModeFPS = 30;
    static constexpr int k_nonBatterySaveModeFPS = 60;

    // The pages that the player agrees to.
    static constexpr std::string_view userAgreementUrl = "https://www.example.org/agreement";
    static constexpr std::string_view privacyAgreementUrl = "https://www.example.org/privacy";

    // What the supplier of rewarded videos knows this game by.
    static constexpr const char* rewardedVideoSlotId = "000000000";

    // The three stages of the start, see engine::Program.
    static void PreInitialize();
    static void Initialize();
    static void PostInitialize();

    // Whether cameras shake at all.
    static bool IsScreenShake() { return s_isScreenShake; }
    static void SetIsScreenShake(bool isOn) { s_isScreenShake = isOn; }
    static void ToggleBatterySaveMode(bool isOn);

    // Absent in scenes that are no part of the game, such as galleries.
    static std::optional<GameScene> CurrentScene() { return m_curScene; }
    // Absent until the first language was chosen.
    static LanguageController* Language() { return m_language ? &*m_language : nullptr; }

    // Nothing calls it: no screen offers a video. Does nothing where there is no supplier.
    static void ActivateAdProvider();
    static IAdPlatform* Ad() { return m_ad; } // absent until then

    static void Quit();

private:
    static engine::Task<> MakeLanguageController();

    static inline bool s_isScreenShake = true;
    static inline std::optional<GameScene> m_curScene = GameScene::Title;
    static inline std::optional<LanguageController> m_language;
    static inline IAdPlatform* m_ad = nullptr;
};

} // namespace ZoDirovu
