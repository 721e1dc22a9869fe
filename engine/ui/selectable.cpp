#include "engine/ui/selectable.h"

#include "engine/fields.h"
#include "engine/ui/event_system.h"
#include "engine/ui/group.h"
#include "engine/ui/look.h"

namespace engine {

void StateLook::Describe(Fields<StateLook>& fields) {
    fields.Add<&StateLook::tint, &StateLook::picture>();
}

void Selectable::Describe(Fields<Selectable>& fields) {
    fields.Add<&Selectable::m_interactable, &Selectable::m_target, &Selectable::m_pales,
               &Selectable::m_normal, &Selectable::m_pressed, &Selectable::m_selected,
               &Selectable::m_disabled>();
}

void Selectable::OnCreate() {
    if (Object().FindBelow<Element>()) return;
    MakeLook();
    m_pales = &Object().FindOrAdd<Group>();
    m_disabled.tint = k_white;
}

void Selectable::MakeLook() {
    auto& image = Object().Add<Image>();
    image.SetPicture(&PictureOf(LookPart::Button));
    image.SetShape(ImageShape::Sliced);
    m_normal.tint = m_pressed.tint = k_white;
    m_pressed.picture = &PictureOf(LookPart::ButtonPressed);
    m_selected.picture = &PictureOf(LookPart::ButtonSelected);
    AddText(Object(), "Label", PlainName(Object().Name()));
    image.Place().SetSize({220, 72});
}

void Selectable::SetInteractable(bool interactable) {
    m_interactable = interactable;
    ShowState();
}

bool Selectable::IsInteractable() const {
    if (!m_interactable || !ActiveAndEnabled()) return false;
    for (const SceneObject* object = &Object(); object; object = object->Parent()) {
        const Group* group = object->Find<Group>();
        if (group && group->ActiveAndEnabled() && !group->Interactable()) return false;
    }
    return true;
}

ControlState Selectable::State() const {
    if (!IsInteractable()) return ControlState::Disabled;
    if (m_fingers > 0) return ControlState::Pressed;
    const bool isSelected = World::Current().Get<EventSystem>().Selected() == &Object();
    return isSelected ? ControlState::Selected : ControlState::Normal;
}

StateLook& Selectable::Look(ControlState state) {
    StateLook Selectable::* const looks[] = {&Selectable::m_normal, &Selectable::m_pressed,
                                             &Selectable::m_selected, &Selectable::m_disabled};
    return this->*looks[int(state)];
}

Element* Selectable::Target() const { return m_target ? m_target.Get() : Object().Find<Element>(); }

void Selectable::ShowState() {
    if (!Object().Active()) return;
    if (m_pales) m_pales->SetAlpha(State() == ControlState::Disabled ? 0.4f : 1);
    Element* target = Target();
    if (!target) return;
    const StateLook& look = Look(State());
    target->SetTint(look.tint);
    if (auto* image = target->As<Image>()) image->SetStatePicture(look.picture.Get());
}

void Selectable::Select() {
    if (IsInteractable()) World::Current().Get<EventSystem>().Select(&Object());
}

void Selectable::OnDisable() {
    m_fingers = 0;
    ShowState();
}

void Selectable::OnPointerDown(Pointer&) {
    m_fingers++;
    ShowState();
}

void Selectable::OnPointerUp(Pointer&) {
    m_fingers = std::max(m_fingers - 1, 0);
    ShowState();
}

} // namespace engine
