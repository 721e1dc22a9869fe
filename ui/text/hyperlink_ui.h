#pragma once

#include "engine/ui/label.h"
#include "engine/ui/pointer.h"

#include <map>

// Opens the page behind a link of the label on the same object when that is touched.
class HyperlinkUI : public engine::Component, public engine::ClickHandler {
public:
    static void Describe(engine::Fields<HyperlinkUI>&) {}

    // Gives the link tag with this number, counted from 0, an address, in any language.
    void SetLink(int _idx, std::string_view _url);

    engine::Signal<> OnTouchedBesideLinks;

    void OnCreate() override;
    void OnEnable() override { FillLinks(); }
    void OnFirstFrame() override;
    void OnPointerClick(engine::Pointer& pointer) override;

private:
    void FillLinks();

    std::map<int, std::string> m_links;
    engine::Ref<engine::Label> m_comp;
};
