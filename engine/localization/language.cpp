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
    if (code.starts_with("en")) return SystemLanguage::English;
    if (code.starts_with("ja")) return SystemLanguage::Japanese;
    if (!code.starts_with("zh")) return SystemLanguage::Unknown;
    return has("Hant") || has("TW") || has("HK") || has("MO") ? SystemLanguage::ChineseTraditional
                                                              : SystemLanguage::ChineseSimplified;
}

} // namespace engine
