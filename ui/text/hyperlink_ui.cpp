/*
 * Writes addresses into the numbered link tags of a label, and on a click opens the address under
 * the pointer or reports a touch beside the links.
 */
#include "ui/text/hyperlink_ui.h"

#include "engine/app/application.h"
#include "engine/localization/localization.h"

#include <fmt/format.h>
#include <regex>

using namespace engine;

void HyperlinkUI::OnCreate() { m_comp = Object().Find<Label>(); }

// The text of the label comes anew with each language and each time that it is shown.
void HyperlinkUI::OnFirstFrame() {
    World::Current().Get<Localization>().OnSelected.Connect(
        this, [this](const std::string&) { FillLinks(); });
}

// Uses the label found in OnCreate, which must have run first.
void HyperlinkUI::SetLink(int _idx, std::string_view _url) {
    m_links[_idx] = _url;
    FillLinks();
}

// Numbers count from 0: with 1, the first tag is passed over and the second gets the address. A
// number without a tag, or one below 0, leaves the text unchanged.
static std::string WithLink(std::string text, int number, const std::string& url) {
    // An address in quotes may hold a closing bracket.
    static const std::regex m_linkRegex(R"re(<link=("[^"]*"|.*?)>)re");
    std::sregex_iterator link(text.begin(), text.end(), m_linkRegex);
    const std::sregex_iterator none;
    for (; link != none && number > 0; number--) ++link;
    if (link != none && number == 0)
        text.replace(size_t(link->position()), size_t(link->length()),
                     fmt::format("<link=\"{}\">", url));
    return text;
}

void HyperlinkUI::FillLinks() {
    // A filled tag matches the pattern again, so a later address can replace an earlier one.
    for (const auto& [number, url] : m_links)
        m_comp->SetText(WithLink(m_comp->Text(), number, url));
}

void HyperlinkUI::OnPointerClick(Pointer& pointer) {
    if (const std::string* address = m_comp->LinkAt(pointer.position))
        World::Current().Get<Application>().OpenAddress(*address);
    else
        OnTouchedBesideLinks.Raise();
}
