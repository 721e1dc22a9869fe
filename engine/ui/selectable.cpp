/*
 * Works out which of four states a control is in and paints it on a target element. The state
 * itself is not stored: State derives it from the enabled flags, the groups above, the held
 * pointers and the event system's selection, so whatever changes one of these has to call
 * ShowState, as the hooks here do.
 */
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
    fields.Add<&Selectable::m_interactable, &Selectable::m_target, &Selectable::m_normal,
               &Selectable::m_pressed, &Selectable::m_selected, &Selectable::m_disabled>();
}

void Selectable::OnCreate() {
    if (Object().FindBelow<Element>()) return;
    // ShowState relies on the Group added below whenever this is set.
    m_isPlain = true;
    MakeLook();
    Object().FindOrAdd<Group>();
}

void Selectable::MakeLook() {
    ShowPart(Object(), LookPart::Button).Place().SetSize({220, 72});
    AddText(Object(), "Label", PlainName(Object().Name()));
}

void Selectable::SetInteractable(bool interactable) {
    m_interactable = interactable;
    ShowState();
}

bool Selectable::IsInteractable() const {
    if (!m_interactable || !ActiveAndEnabled()) return false;
    for (const SceneObject* object = &Object(); object; object = object->Parent()) {
        const Group* group = object->FindRunning<Group>();
        if (group && !group->Interactable()) return false;
    }
    return true;
}

ControlState Selectable::State() const {
    // The order ranks the states: a disabled control never counts as pressed, nor a pressed one as
    // selected.
    if (!IsInteractable()) return ControlState::Disabled;
    if (!m_fingers.empty()) return ControlState::Pressed;
    const bool isSelected = World::Current().Get<EventSystem>().Selected() == &Object();
    return isSelected ? ControlState::Selected : ControlState::Normal;
}

StateLook& Selectable::Look(ControlState state) {
    // In the order of ControlState, whose values are the indices.
    StateLook Selectable::* const looks[] = {&Selectable::m_normal, &Selectable::m_pressed,
                                             &Selectable::m_selected, &Selectable::m_disabled};
    return this->*looks[int(state)];
}

Element* Selectable::Target() const {
    Element* own = m_target ? m_target.Get() : Object().Find<Element>();
    return own ? own : PartOf(Object(), m_target, "Face");
}

// The plain button has a picture for each state.
static const Picture* PlainPicture(const Picture* picture, ControlState state) {
    if (picture != &PictureOf(LookPart::Button)) return nullptr;
    if (state == ControlState::Pressed) return &PictureOf(LookPart::ButtonPressed);
    return state == ControlState::Selected ? &PictureOf(LookPart::ButtonSelected) : nullptr;
}

void Selectable::ShowState() {
    Element* target = Target();
    // When the whole object falls asleep OnDisable arrives with it inactive already; OnEnable
    // shows the state later.
    if (!target || !Object().Active()) return;
    const ControlState state = State();
    const StateLook& look = Look(state);
    const bool isDisabled = state == ControlState::Disabled;
    if (m_isPlain)
        Object().Find<Group>()->SetAlpha(isDisabled ? 0.4f : 1); // with all that is on it

    auto* image = target->As<Image>();
    const Picture* plain = image ? PlainPicture(image->Picture(), state) : nullptr;
    if (image) image->SetStatePicture(look.picture ? look.picture.Get() : plain);
    // White where a picture or the alpha shows the state already: the default disabled tint would
    // leave 0.4 * 0.55 = 0.22.
    target->SetTint(plain || (m_isPlain && isDisabled) ? k_white : look.tint);
}

void Selectable::Select() {
    if (IsInteractable()) World::Current().Get<EventSystem>().Select(&Object());
}

void Selectable::OnDisable() {
    // A release while this is off may not arrive, and its id would keep the control pressed.
    m_fingers.clear();
    ShowState();
}

void Selectable::OnPointerDown(Pointer& pointer) {
    std::erase(m_fingers, pointer.id); // a virtual cursor presses again and again
    // Each id is held once, so one release removes it; with two fingers the control stays pressed
    // until both are gone.
    m_fingers.push_back(pointer.id);
    ShowState();
}

void Selectable::OnPointerUp(Pointer& pointer) {
    std::erase(m_fingers, pointer.id);
    ShowState();
}

} // namespace engine
