/*
 * Makes ClickPermit known to the engine as a field.
 */
#include "ui/controls/ui_event_listener.h"

#include "engine/fields.h"

void UIEventListener::Describe(engine::Fields<UIEventListener>& fields) {
    fields.Add<&UIEventListener::ClickPermit>();
}
