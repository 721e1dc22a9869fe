/*
 * Translates between locale codes and the device's language. LanguageOf looks at the part before
 * the first separator and, for Chinese alone, at the script or region behind it; a language not
 * handled becomes Unknown, which LocaleCode turns into an empty code.
 */
#include "engine/localization/language.h"

namespace engine {

std::string LocaleCode(SystemLanguage language) {
    switch (language) {
    case SystemLanguage::Chinese:
    case SystemLanguage::ChineseSimplified:
        return "zh-Hans";
    case SystemLanguage::ChineseTraditional:
        return "zh-Hant";
    case SystemLanguage::Japanese:
        return "ja";
    case SystemLanguage::English:
        return "en";
    case SystemLanguage::Unknown:
        return "";
    }
    return "";
}

SystemLanguage LanguageOf(std::string_view code) {
    const auto has = [&](std::string_view part) { return code.find(part) != code.npos; };
    // Without a separator the whole code is compared, so "enm" isn't English.
    const std::string_view language = code.substr(0, code.find_first_of("-_"));
    if (language == "en") return SystemLanguage::English;
    if (language == "ja") return SystemLanguage::Japanese;
    if (language != "zh") return SystemLanguage::Unknown;
    return has("Hant") || has("TW") || has("HK") || has("MO") ? SystemLanguage::ChineseTraditional
                                                              : SystemLanguage::ChineseSimplified;
}

} // namespace engine
