#pragma once

#include "engine/ui/selectable.h"

namespace engine {

// Does something when it is clicked.
class Button : public Selectable, public ClickHandler, public SubmitHandler {
public:
    Signal<> OnClicked; // also by the confirm key

    bool TakesClicks() const override { return IsInteractable(); }
    void OnPointerClick(Pointer&) override { OnClicked.Raise(); }
    void OnSubmit() override {
        if (IsInteractable()) OnClicked.Raise();
    }
};

} // namespace engine
