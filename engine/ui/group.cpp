#include "engine/ui/group.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"

namespace engine {

void Group::Describe(Fields<Group>& fields) {
    fields.Add<&Group::m_alpha, &Group::m_interactable, &Group::m_catchesTouches>();
}

void Group::Changed() {
    if (Canvas* canvas = Canvas::Of(Object())) canvas->DrawAnew();
}

void Group::SetAlpha(float alpha) {
    m_alpha = std::clamp(alpha, 0.0f, 1.0f);
    Changed();
}

void Group::SetInteractable(bool interactable) {
    m_interactable = interactable;
    Changed();
}

void Group::SetCatchesTouches(bool catches) {
    m_catchesTouches = catches;
    Changed();
}

} // namespace engine
