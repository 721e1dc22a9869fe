#pragma once

#include "engine/ui/selectable.h"

namespace engine {

class ToggleGroup;

// A switch, alone or as one of several tabs.
class Toggle : public Selectable, public ClickHandler, public SubmitHandler {
public:
    static void Describe(Fields<Toggle>& fields);

    // Raised when it changes, and when the tab that is on is clicked again.
    Signal<bool> OnValueChanged;

    bool IsOn() const { return m_isOn; }
    void SetOn(bool on) { Set(on, true); }
    void SetOnSilently(bool on) { Set(on, false); }
    void TurnOn(); // tells the listeners even if it is on

    ToggleGroup* Group() const; // the nearest one above it unless somebody names another
    void Join(ToggleGroup& group);

    void OnEnable() override;
    void OnFieldsWritten() override;
    bool TakesClicks() const override { return IsInteractable(); }
    void OnPointerClick(Pointer&) override { Flip(); }
    void OnSubmit() override {
        if (IsInteractable()) Flip();
    }

protected:
    void MakeLook() override;

private:
    friend class ToggleGroup;

    void Flip() { Set(!m_isOn, true); }
    void Set(bool on, bool tells);
    void ShowMark();

    bool m_isOn = false;
    Ref<ToggleGroup> m_group;
    Ref<Element> m_mark; // seen while it is on; the child "Mark" unless authored
};

// Of its toggles exactly one is on: turning one on turns the others off first, and the one that is
// on stays on when it is clicked.
class ToggleGroup : public Component {
public:
    Toggle* Active() const; // the one that is on

    void OnFirstFrame() override; // turns the first one on when none is

private:
    friend class Toggle;

    void TurnOffOthers(const Toggle& on, bool tells);

    std::vector<Ref<Toggle>> m_toggles; // that ever joined
};

} // namespace engine
