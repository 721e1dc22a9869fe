/*
 * Passes a change of a group's rules on to what they govern: alpha and the catching of touches
 * make the canvas draw anew, usability makes the controls below show their state. Setting the
 * value it already has does neither.
 */
#include "engine/ui/group.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/selectable.h"

namespace engine {

void Group::Describe(Fields<Group>& fields) {
    fields.Add<&Group::m_alpha, &Group::m_interactable, &Group::m_catchesTouches>();
}

void Clip::Describe(Fields<Clip>& fields) { fields.Add<&Clip::m_margin>(); }

void Group::Changed() {
    if (Canvas* canvas = Canvas::Of(Object())) canvas->DrawAnew();
}

void Group::ShowStates() {
    for (Selectable* control : Object().FindAllBelow<Selectable>()) control->ShowState();
}

void Group::SetAlpha(float alpha) {
    // Limited before the comparison, so 1.5 on a group at 1 counts as no change.
    alpha = std::clamp(alpha, 0.0f, 1.0f);
    if (std::exchange(m_alpha, alpha) != alpha) Changed();
}

void Group::SetInteractable(bool interactable) {
    if (std::exchange(m_interactable, interactable) != interactable) ShowStates();
}

void Group::SetCatchesTouches(bool catches) {
    if (std::exchange(m_catchesTouches, catches) != catches) Changed();
}

} // namespace engine
