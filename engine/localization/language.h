#pragma once

#include <string>
#include <string_view>

namespace engine {

// The language that a device is set to. Settings are stored with these numbers.
enum class SystemLanguage {
    Chinese = 6,
    English = 10,
    Japanese = 22,
    ChineseSimplified = 40,
    ChineseTraditional = 41,
    Unknown = 42
};

// "zh-Hans", "zh-Hant", "ja", "en"; empty for an unknown language.
std::string LocaleCode(SystemLanguage language);

// From a code like "ja", "zh_TW" or "en-GB".
SystemLanguage LanguageOf(std::string_view code);

} // namespace engine
