#pragma once

#include "engine/localization/language.h"
#include "engine/routine.h"

#include <map>
#include <span>
#include <string>
#include <vector>

namespace ZoDirovu {

class GameplaySetting;

// Decides in which language the game starts: the one of the options, or English when there are no
// texts in it.
//     localization.SetStartupChoice(QzLocaleSelector{setting});
class QzLocaleSelector {
public:
    explicit QzLocaleSelector(const GameplaySetting& setting) : m_setting(&setting) {}
    std::string GetStartupLocale(std::span<const std::string> availableLocales) const;
    std::string operator()(std::span<const std::string> locales) const {
        return GetStartupLocale(locales);
    }

private:
    const GameplaySetting* m_setting;
};

// The code of the selected language, for the keys of assets that are named after one.
namespace ResourceKey {
const std::string& LanguageSymbol();
}

// Between the codes of locales ("zh-Hans") and the languages that devices and options know. Made
// once the localization has started.
class LanguageController {
public:
    LanguageController();

    engine::SystemLanguage Get() const; // the selected one
    const std::string& GetCode() const;

    // The next start goes by the options again. False, and no change, without such a locale.
    engine::Task<bool> SetAsync(std::string code);
    engine::Task<bool> SetAsync(engine::SystemLanguage lang);

private:
    std::vector<std::string> m_supportLocales;
    std::map<std::string, engine::SystemLanguage> m_codeToLanguage;
};

} // namespace ZoDirovu
