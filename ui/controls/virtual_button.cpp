/*
 * Times a touch and locks the rest of the button's group for as long as it lasts. Press and
 * release each settle the time and the group before the base button acts, so handlers the base
 * calls already see the new state.
 */
#include "ui/controls/virtual_button.h"

#include "engine/fields.h"
#include "engine/ui/group.h"
#include "engine/ui/label.h"
#include "engine/ui/look.h"
#include "ui/controls/touch_feel.h"

void VirtualButton::Describe(engine::Fields<VirtualButton>& fields) {
    fields.Base<Selectable>();
    fields.Add<&VirtualButton::m_groupId>();
}

void VirtualButton::AwakeImpl() {
    // Built only now because it needs m_groupId; it must exist before the first press uses it.
    m_groupElement.emplace(m_groupId, std::vector<engine::Ref<Component>>{this});
}

void VirtualButton::MakeLook() {
    auto& face = engine::AddPart(Object(), "Face", engine::LookPart::Ring);
    engine::AddText(face.Object(), "Label", engine::PlainName(Object().Name()));
    engine::Rectangle::Of(Object()).SetSize({120, 120});
    Object().Add<TouchFeel>();
}

// A neighbour that is held switches it off for a moment, which is no reason to flicker.
void VirtualButton::ShowState() {
    // Fading a group on the face takes the label along.
    if (engine::SceneObject* face = Object().Child("Face"))
        face->FindOrAdd<engine::Group>().SetAlpha(Interactable() ? 1 : 0.4f);
}

float VirtualButton::TouchDruation() const {
    return IsTouching() ? float(engine::RealNow() - *m_touchStartupTime) : 0;
}

void VirtualButton::OnPointerDown(engine::Pointer& pointer) {
    OnPointDown.Raise();
    m_touchStartupTime = engine::RealNow();
    m_groupElement->ToggleElementInSameGroup(false);
    Button::OnPointerDown(pointer);
}

void VirtualButton::OnPointerUp(engine::Pointer& pointer) {
    // Cleared first, so during the base's release TouchDruation() is already 0.
    m_touchStartupTime.reset();
    m_groupElement->ToggleElementInSameGroup(true);
    Button::OnPointerUp(pointer);
}
