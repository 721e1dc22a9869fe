/*
 * Translates between languages and locale codes, and reads or changes the selected locale. The
 * startup choice and the controller both go through LocaleOf, so traditional Chinese leads to the
 * simplified texts on either path. The controller fills its list and its map once, in the
 * constructor, while the selection itself stays with the localization and is asked for at each
 * call.
 */
#include "data/options/language_controller.h"

#include "data/options/gameplay_setting.h"
#include "engine/localization/localization.h"

namespace ZoDirovu {

static engine::Localization& Localization() {
    return engine::World::Current().Get<engine::Localization>();
}

// There is one set of Chinese texts for all who read Chinese.
static std::string LocaleOf(engine::SystemLanguage language) {
    using enum engine::SystemLanguage;
    return engine::LocaleCode(language == ChineseTraditional ? ChineseSimplified : language);
}

std::string
QzLocaleSelector::GetStartupLocale(std::span<const std::string> availableLocales) const {
    const std::string wanted = LocaleOf(m_setting->Value().language);
    const bool isThere = std::ranges::find(availableLocales, wanted) != availableLocales.end();
    // English is returned without a look at the list, so an empty list gives it too.
    return isThere ? wanted : LocaleOf(engine::SystemLanguage::English);
}

LanguageController::LanguageController() {
    const auto locales = engine::Localization::Locales();
    m_supportLocales.assign(locales.begin(), locales.end());
    // Languages 6, 40 and 41 all come to zh-Hans, so the order of the entries decides which of
    // them Get returns.
    for (const auto& entry : engine::NamesOf<engine::SystemLanguage>().entries) {
        const auto language = engine::SystemLanguage(entry.value);
        if (language != engine::SystemLanguage::Unknown)
            m_codeToLanguage.try_emplace(LocaleOf(language), language); // the first of a code wins
    }
}

// Throws std::out_of_range when the selected code belongs to no known language.
engine::SystemLanguage LanguageController::Get() const { return m_codeToLanguage.at(GetCode()); }

const std::string& LanguageController::GetCode() const { return Localization().Selected(); }
const std::string& ResourceKey::LanguageSymbol() { return Localization().Selected(); }

// Takes the code by value: a reference could dangle once the coroutine is suspended.
engine::Task<bool> LanguageController::SetAsync(std::string code) {
    if (!std::ranges::count(m_supportLocales, code)) co_return false;
    Localization().Select(code);
    co_await Localization().Started();
    co_return true;
}

engine::Task<bool> LanguageController::SetAsync(engine::SystemLanguage lang) {
    return SetAsync(LocaleOf(lang)); // several languages may share a locale
}

} // namespace ZoDirovu
