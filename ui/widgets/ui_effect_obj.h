#pragma once

#include "engine/component.h"
#include "engine/routine.h"
#include "engine/signal.h"

// A short animation on the screen. Its clip ends with the event "OnEffectAnimEnd".
class UIEffectObj : public engine::Component {
public:
    static void Describe(engine::Fields<UIEffectObj>& fields);

    engine::Signal<> OnAnimEndEvent;

    void OnEffectAnimEnd() { OnAnimEndEvent.Raise(); }

    // Shown from its beginning to its end, and hidden again.
    engine::Routine PlayOnce();
};
