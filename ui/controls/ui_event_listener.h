#pragma once

#include "engine/signal.h"
#include "engine/ui/pointer.h"

// Hands on what fingers do to its object. The presses of a virtual cursor are not its business.
class UIEventListener : public engine::Component,
                        public engine::HoverHandler,
                        public engine::PressHandler,
                        public engine::ClickHandler {
public:
    static void Describe(engine::Fields<UIEventListener>& fields);

    engine::Signal<> OnPConfirmButtonClick, OnPCancelButtonClick;
    engine::Signal<> OnPEnter, OnPExit;
    engine::Signal<> OnPConfirmButtonDown, OnPConfirmButtonUp;
    engine::Signal<> OnPCancelButtonDown, OnPCancelButtonUp; // raised by others, if at all

    bool ClickPermit = true; // for clicks alone

    void OnPointerEnter(engine::Pointer& pointer) override { Forward(pointer, OnPEnter); }
    void OnPointerExit(engine::Pointer& pointer) override { Forward(pointer, OnPExit); }
    void OnPointerDown(engine::Pointer& p) override { Forward(p, OnPConfirmButtonDown); }
    void OnPointerUp(engine::Pointer& p) override { Forward(p, OnPConfirmButtonUp); }
    void OnPointerClick(engine::Pointer& p) override {
        if (ClickPermit) Forward(p, OnPConfirmButtonClick);
    }

private:
    static void Forward(const engine::Pointer& pointer, const engine::Signal<>& event) {
        if (pointer.id >= 0) event.Raise();
    }
};
