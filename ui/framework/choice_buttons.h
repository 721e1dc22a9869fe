#pragma once

#include "ui/framework/views.h"
#include "ui/widgets/custom_button.h"

#include <optional>

// A family of buttons of which at most one is the chosen one. Each class is a family of its own:
//     class SkinButton : public MultipleChoiceButton<SkinButton> { ... };
template <class TSelf> class MultipleChoiceButton : public CustomButton {
public:
    static inline engine::Signal<TSelf&> OnPointerClicked; // also for the one that is chosen

    static TSelf* CurrentPressed() { return s_currentPressed.Get(); }
    static void Clear() {
        if (TSelf* pressed = CurrentPressed())
            pressed->ChangeButtonState(TARGET_STATE::ON_CHOOSEN, false);
        s_currentPressed = nullptr;
    }

    bool IsTheChosen() const override { return CurrentPressed() == this; }
    void OnPointerClick(engine::Pointer& pointer) override {
        auto& self = static_cast<TSelf&>(*this);
        ChangeButtonState(TARGET_STATE::ON_CHOOSEN, true);
        if (CurrentPressed() != &self) Clear();
        s_currentPressed = &self;
        CustomButton::OnPointerClick(pointer);
        OnPointerClicked.Raise(self);
    }
    // Whichever of them it is: the screens begin without a choice.
    void OnDespawned() override { s_currentPressed = nullptr; }

private:
    static inline engine::Ref<TSelf> s_currentPressed;
};

struct SaleItem {
    std::optional<uint32_t> itemId;
    bool isSold = false;
};

// The same for the things on the shelf of a shop.
template <class TSelf>
class SaleItemChoiceButton : public Kelvane::DataView<SaleItem, MultipleChoiceButton<TSelf>>,
                             public Kelvane::IToggleValidState {
public:
    static constexpr engine::Color k_invalidColor{0.5f, 0.5f, 0.5f, 1};

    std::optional<uint32_t> ItemId() const { return this->ViewData().itemId; }
    bool IsSold() const { return this->ViewData().isSold; }

    void RefreshView() override {}
    void ToggleValidState(bool isValid) override { this->ToggleVisible(isValid); }
};
