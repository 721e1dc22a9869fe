/*
 * Puts an entry of a text table on the label of the same object, when enabled and again whenever a
 * language is selected. If localization hasn't started yet, a routine waits for it, because the
 * text depends on the selected language.
 */
#include "ui/text/localized_text.h"

#include "engine/fields.h"
#include "engine/localization/localization.h"
#include "engine/ui/label.h"

using engine::Localization;

void LocalizedText::Describe(engine::Fields<LocalizedText>& fields) {
    fields.Add<&LocalizedText::m_table, &LocalizedText::m_entry>();
}

static Localization& Languages() { return engine::World::Current().Get<Localization>(); }

void LocalizedText::SetEntry(std::string entry) {
    m_entry = std::move(entry);
    Refresh();
}

void LocalizedText::Refresh() {
    // While inactive, nothing is shown: OnEnable will pick up the new entry later.
    if (ActiveAndEnabled()) OnEnable();
}

void LocalizedText::OnCreate() {
    Languages().OnSelected.Connect(this, [this](const std::string&) { Show(); });
}

void LocalizedText::OnEnable() {
    if (Languages().Started().IsDone())
        Show(); // at once: what wakes up next may change the text
    else
        Start(ShowAtStart());
}

engine::Routine LocalizedText::ShowAtStart() {
    co_await Languages().Started();
    Show();
}

void LocalizedText::Show() { Object().Find<engine::Label>()->SetText(Text()); }

std::string LocalizedText::Of(const std::string& table, const std::string& entry) {
    const auto& texts = engine::Catalogue::Get().Load<engine::LocalizedTable>("Texts/" + table);
    // The table is opened by the position of the language, so Selected() must be among Locales();
    // otherwise the index would equal their number, one past the last.
    const auto locale = std::ranges::find(Localization::Locales(), Languages().Selected());
    return engine::StringTable(texts, size_t(locale - Localization::Locales().begin()))[entry];
}
