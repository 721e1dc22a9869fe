#pragma once

#include "engine/routine.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

// The button of the game's screens. It tells every phase of a press, knows when it is held, shows
// decorations while a finger is on it or while it is the chosen one, and sounds.
class CustomButton : public engine::Button {
public:
    enum class TARGET_STATE { ON_ENTER, ON_CHOOSEN };
    static constexpr float m_REQUIREDHOLDTIME = 0.7f; // seconds of game time

    static void Describe(engine::Fields<CustomButton>& fields);

    engine::Signal<> OnPointerEnterEvent_Confirm, OnPointerExitEvent_Confirm;
    engine::Signal<> OnPointerDownEvent_Confirm, OnPointerUpEvent_Confirm;
    engine::Signal<> OnPointerClickEvent_Confirm, OnPointerHoldEvent_Confirm;
    // For a second way to press it, raised by whoever has one.
    engine::Signal<> OnPointerEnterEvent_Cancel, OnPointerExitEvent_Cancel;
    engine::Signal<> OnPointerDownEvent_Cancel, OnPointerUpEvent_Cancel;
    engine::Signal<> OnPointerClickEvent_Cancel, OnPointerHoldEvent_Cancel;
    // By the confirm key.
    engine::Signal<> OnSubmitDownEvent, OnSubmitHoldEvent, OnSubmitUpEvent;

    void ClearPointerEnterEvent() { OnPointerEnterEvent_Confirm.Clear(); }
    void ClearPointerExitEvent() { OnPointerExitEvent_Confirm.Clear(); }
    void ClearPointerDownEvent() { OnPointerHoldEvent_Confirm.Clear(); } // yes, those of the hold
    void ClearPointerUpEvent() { OnPointerUpEvent_Confirm.Clear(); }

    bool IfHasBeenChosen() const { return m_ifHasBeenChosen; }
    virtual bool IsTheChosen() const { return false; } // of a family
    virtual void ChangeButtonState(TARGET_STATE state, bool flag);

    // Derived classes call the base in whatever they override.
    void ShowState() override;
    void OnDisable() override;
    void OnPointerEnter(engine::Pointer& pointer) override;
    void OnPointerExit(engine::Pointer& pointer) override;
    void OnPointerDown(engine::Pointer& pointer) override;
    void OnPointerUp(engine::Pointer& pointer) override;
    void OnPointerClick(engine::Pointer& pointer) override;
    void OnSubmit() override;
    void OnDeselect() override;

protected:
    bool CanBePEnterState = true; // for derived classes that ask
    bool CanBeChosenState = false;

    virtual void OnBeginHolding() { OnPointerHoldEvent_Confirm.Raise(); }

private:
    engine::Routine CountHold();
    engine::Routine HoldSubmit();

    bool NeedInteractSEAsCB = true;
    engine::Ref<engine::Label> RelText, RelTextOnPEnter, RelTextOnChoose;
    engine::Ref<engine::Image> ImageOnPEnter, ImageOnChosen;
    engine::Ref<engine::SceneObject> ObjOnPEnter, ObjOnChosen;

    bool m_ifHasBeenChosen = false;
    engine::RoutineHandle m_CurTickCoroutine;
    engine::RoutineHandle m_ControllerPressCoro;
};

// Shows a text that changes.
class TMPButton : public CustomButton {
public:
    static void Describe(engine::Fields<TMPButton>& fields);
    void UpdateDisplayLab(std::string_view text) { m_Lab->SetText(text); }
    void OnCreate() override;

private:
    engine::Ref<engine::Label> m_Lab;
};
