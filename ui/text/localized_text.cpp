#include "ui/text/localized_text.h"

#include "engine/fields.h"
#include "engine/localization/localization.h"
#include "engine/ui/label.h"

using engine::Localization;

void LocalizedText::Describe(engine::Fields<LocalizedText>& fields) {
    fields.Add<&LocalizedText::m_table, &LocalizedText::m_entry>();
}

static Localization& Languages() { return engine::World::Current().Get<Localization>(); }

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

void LocalizedText::Show() {
    const auto& table = engine::Catalogue::Get().Load<engine::LocalizedTable>("Texts/" + m_table);
    const auto locale = std::ranges::find(Localization::Locales(), Languages().Selected());
    const auto place = size_t(locale - Localization::Locales().begin());
    Object().Find<engine::Label>()->SetText(engine::StringTable(table, place)[m_entry]);
}
