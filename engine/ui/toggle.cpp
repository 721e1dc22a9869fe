/*
 * Switches between on and off and keeps a group of such switches to one that is on. Toggles join
 * their group when enabled, and the group turns one on at its first frame if none is. Set has the
 * group turn the others off before its own toggle goes on, then shows the mark and tells the
 * listeners.
 */
#include "engine/ui/toggle.h"

#include "engine/fields.h"
#include "engine/ui/label.h"
#include "engine/ui/look.h"

namespace engine {

void Toggle::Describe(Fields<Toggle>& fields) {
    fields.Base<Selectable>();
    fields.Add<&Toggle::m_isOn, &Toggle::m_group, &Toggle::m_mark>();
}

ToggleGroup* Toggle::Group() const {
    return m_group ? m_group.Get() : Object().FindAbove<ToggleGroup>();
}

void Toggle::MakeLook() {
    for (auto [name, part] : {std::pair("Face", LookPart::Field), {"Mark", LookPart::Mark}}) {
        auto& place = AddPart(Object(), name, part).Place();
        place.SetAnchors({0, 0.5f});
        place.SetOffsets({0, -24}, {48, 24});
    }
    auto& label = AddText(Object(), "Label", PlainName(Object().Name()));
    label.SetAlign(TextAlign::Left);
    label.Place().SetOffsets({60, 0}, {0, 0});
    Rectangle::Of(Object()).SetSize({240, 56});
}

void Toggle::OnEnable() {
    Selectable::OnEnable();
    if (ToggleGroup* group = Group()) Join(*group);
    ShowMark();
}

void Toggle::Join(ToggleGroup& group) {
    m_group = &group;
    if (std::ranges::find(group.m_toggles, this) == group.m_toggles.end())
        group.m_toggles.push_back(this);
    // Of several that are on, the last to join stays on; listeners are not told.
    if (m_isOn) group.TurnOffOthers(*this, false);
}

void Toggle::OnFieldsWritten() {
    Selectable::OnFieldsWritten();
    ShowMark();
}

void Toggle::ShowMark() {
    if (Element* mark = PartOf(Object(), m_mark, "Mark")) mark->SetEnabled(m_isOn);
}

void Toggle::Set(bool on, bool tells) {
    if (m_isOn == on) return;
    ToggleGroup* group = Group();
    // Turning off the active one leaves it on and still raises true, which is how a second click
    // on a tab is heard.
    const bool staysOn = !on && group && group->Active() == this;
    // Done before m_isOn changes, so their listeners do not find two on.
    if (on && group) group->TurnOffOthers(*this, tells);
    m_isOn = on || staysOn;
    ShowMark();
    if (tells) OnValueChanged.Raise(m_isOn);
}

void Toggle::TurnOn() {
    if (m_isOn)
        OnValueChanged.Raise(true);
    else
        SetOn(true);
}

Toggle* ToggleGroup::Active() const {
    const auto on = std::ranges::find_if(
        m_toggles, [](const auto& toggle) { return toggle && toggle->IsOn(); });
    return on == m_toggles.end() ? nullptr : on->Get();
}

void ToggleGroup::OnFirstFrame() {
    std::erase(m_toggles, nullptr); // those that have ended since they joined
    // First in the order of joining; SetOn tells its listeners.
    if (!Active() && !m_toggles.empty()) m_toggles[0]->SetOn(true);
}

void ToggleGroup::TurnOffOthers(const Toggle& on, bool tells) {
    const auto toggles = m_toggles; // listeners may bring new ones
    for (const Ref<Toggle>& toggle : toggles) {
        if (!toggle || toggle == &on || !toggle->m_isOn) continue;
        // Written directly, as Set(false) could find this toggle active in the group and keep it
        // on.
        toggle->m_isOn = false;
        toggle->ShowMark();
        if (tells) toggle->OnValueChanged.Raise(false);
    }
}

} // namespace engine
