/*
 * Answers a touch with a shrinking face, a light and a click, and eases back when the finger
 * leaves. Both directions share one tween, which is killed before the next starts so that two
 * never pull at the same scale.
 */
#include "ui/controls/touch_feel.h"

#include "engine/fields.h"
#include "engine/ui/selectable.h"
#include "ui/widgets/interface_sound.h"

static constexpr float k_pressedScale = 0.9f;

void TouchFeel::Describe(engine::Fields<TouchFeel>& fields) {
    fields.Add<&TouchFeel::m_face, &TouchFeel::m_light, &TouchFeel::m_clicks>();
}

// It hears of fingers even when the control beside it is switched off.
bool TouchFeel::IsControlUsable() const {
    for (Component* component : Object().Components())
        if (component->As<PressHandler>() && !component->ActiveAndEnabled()) return false;
    // A control without a Selectable counts as usable.
    const auto* selectable = Object().Find<engine::Selectable>();
    return !selectable || selectable->IsInteractable();
}

engine::SceneObject& TouchFeel::Face() const {
    const auto* face = engine::PartOf(Object(), m_face, "Face");
    return face ? face->Object() : Object();
}

void TouchFeel::OnPointerDown(engine::Pointer&) {
    if (!IsControlUsable()) return;
    m_way.Kill();
    m_way = engine::Tween(this).InRealTime();
    m_way.To(ScaleOf(Face()), k_pressedScale, 0.05f);
    if (m_light) m_light->SetColor(m_light->Color().WithAlpha(1));
    if (m_clicks) PlayInterfaceSound(&AudioDatabase::CommonUIEnter);
}

// Usability isn't asked here: a control switched off under the finger must still get its size
// back.
void TouchFeel::OnPointerUp(engine::Pointer&) {
    m_way.Kill();
    m_way = engine::Tween(this).InRealTime();
    m_way.To(ScaleOf(Face()), 1, 0.15f);
    if (m_light) m_way.With(AlphaOf(*m_light), 0, 0.2f);
}

void TouchFeel::OnDisable() {
    // Nothing may be left half pressed for the next time it is enabled, so the resting look is set
    // at once.
    m_way.Kill();
    Face().SetLocalScale({1, 1, 1});
    if (m_light) m_light->SetColor(m_light->Color().WithAlpha(0));
}
