#pragma once

#include "engine/component.h"
#include "engine/routine.h"
#include "engine/signal.h"

class UIEffectAnimEvent;

// A short animation on the screen.
class UIEffectObj : public engine::Component {
public:
    engine::Signal<> OnAnimEndEvent;

    void FuncOnAnimEnd() { OnAnimEndEvent.Raise(); }

    // Shown from its beginning to its end, and hidden again.
    engine::Routine PlayOnce();

    void OnFirstFrame() override;
};

// Stands beside the animator of such an effect, whose clip ends with the event "OnEffectAnimEnd".
class UIEffectAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<UIEffectAnimEvent>& fields);

    void AssginRelativeObj(UIEffectObj& effect) { MyUIEffectObj = &effect; }
    void OnEffectAnimEnd() {
        if (MyUIEffectObj) MyUIEffectObj->FuncOnAnimEnd();
    }

private:
    engine::Ref<UIEffectObj> MyUIEffectObj;
};
