#include "ui/text/hyperlink_ui.h"

#include "engine/app/application.h"

#include <fmt/format.h>
#include <regex>

using namespace engine;

void HyperlinkUI::OnCreate() { m_comp = Object().Find<Label>(); }

void HyperlinkUI::SetLink(int _idx, std::string_view _url) {
    // An address in quotes may hold a closing bracket.
    static const std::regex m_linkRegex(R"re(<link=("[^"]*"|.*?)>)re");
    std::string text = m_comp->Text();
    std::sregex_iterator link(text.begin(), text.end(), m_linkRegex);
    const std::sregex_iterator none;
    for (; link != none && _idx > 0; _idx--) ++link;
    if (link == none || _idx < 0) return;
    text.replace(size_t(link->position()), size_t(link->length()),
                 fmt::format("<link=\"{}\">", _url));
    m_comp->SetText(text);
}

void HyperlinkUI::OnPointerClick(Pointer& pointer) {
    if (const std::string* address = m_comp->LinkAt(pointer.position))
        World::Current().Get<Application>().OpenAddress(*address);
}
