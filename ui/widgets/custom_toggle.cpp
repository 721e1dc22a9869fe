/*
 * Lets the engine's toggle handle a click first and then plays the common interface sound, unless
 * the flag is off.
 */
#include "ui/widgets/custom_toggle.h"

#include "engine/fields.h"
#include "ui/widgets/interface_sound.h"

void CustomToggle::Describe(engine::Fields<CustomToggle>& fields) {
    fields.Base<Toggle>();
    fields.Add<&CustomToggle::m_NeedInteractSEAsCB>();
}

void CustomToggle::OnPointerClick(engine::Pointer& pointer) {
    Toggle::OnPointerClick(pointer);
    if (m_NeedInteractSEAsCB) PlayInterfaceSound(&AudioDatabase::CommonUIEnter);
}
