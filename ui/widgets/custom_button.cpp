/*
 * Builds the game's button on the engine's: pointer and key events go to the base class first and
 * are then told through signals. Two routines follow a press: CountHold tells one hold after a
 * fixed time under the pointer, HoldSubmit tells a hold in each frame until the confirm key is
 * released.
 */
#include "ui/widgets/custom_button.h"

#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/ui/group.h"
#include "ui/widgets/decorations.h"
#include "ui/widgets/interface_sound.h"

void CustomButton::Describe(engine::Fields<CustomButton>& fields) {
    fields.Base<Selectable>();
    fields.Add<&CustomButton::NeedInteractSEAsCB, &CustomButton::CanBePEnterState,
               &CustomButton::CanBeChosenState, &CustomButton::RelText,
               &CustomButton::RelTextOnPEnter, &CustomButton::RelTextOnChoose,
               &CustomButton::ImageOnPEnter, &CustomButton::ImageOnChosen,
               &CustomButton::ObjOnPEnter, &CustomButton::ObjOnChosen>();
}

// What is brighter than the button, such as a tag with the price, has a group: it would still call
// while the button sleeps.
void CustomButton::ShowState() {
    static constexpr float k_asleep = 0.35f;

    Button::ShowState();
    for (const engine::SceneObject* part : Object().Children())
        if (auto* group = part->Find<engine::Group>())
            group->SetAlpha(IsInteractable() ? 1 : k_asleep);
}

void CustomButton::OnDisable() {
    Button::OnDisable();
    // A key press that is cut off here ends without OnSubmitUpEvent.
    m_ControllerPressCoro.Stop();
    ChangeButtonState(TARGET_STATE::ON_ENTER, false);
}

void CustomButton::ChangeButtonState(TARGET_STATE state, bool flag) {
    if (state == TARGET_STATE::ON_ENTER)
        ToggleDecorations(flag, ImageOnPEnter, RelTextOnPEnter, ObjOnPEnter);
    else
        ToggleDecorations(flag, ImageOnChosen, RelTextOnChoose, ObjOnChosen);
}

// ---- Fingers

void CustomButton::OnPointerEnter(engine::Pointer& pointer) {
    Button::OnPointerEnter(pointer);
    // The count starts when the pointer comes in, not when it presses, and each entry starts it
    // from zero.
    m_CurTickCoroutine.Stop();
    m_CurTickCoroutine = Start(CountHold());
    ChangeButtonState(TARGET_STATE::ON_ENTER, true);
    OnPointerEnterEvent_Confirm.Raise();
}

engine::Routine CustomButton::CountHold() {
    // This is game time, so the count stands still while the time scale is 0.
    co_await engine::Seconds(double(m_REQUIREDHOLDTIME));
    m_ifHasBeenChosen = true;
    OnBeginHolding();
}

void CustomButton::OnPointerExit(engine::Pointer& pointer) {
    Button::OnPointerExit(pointer);
    ChangeButtonState(TARGET_STATE::ON_ENTER, false);
    OnPointerExitEvent_Confirm.Raise();
    // Leaving early ends the count, so short touches don't add up: five of 0.3 seconds never reach
    // 0.7.
    m_CurTickCoroutine.Stop();
}

void CustomButton::OnPointerDown(engine::Pointer& pointer) {
    Button::OnPointerDown(pointer);
    OnPointerDownEvent_Confirm.Raise();
}

void CustomButton::OnPointerUp(engine::Pointer& pointer) {
    Button::OnPointerUp(pointer);
    OnPointerUpEvent_Confirm.Raise();
    if (NeedInteractSEAsCB) PlayInterfaceSound(&AudioDatabase::CommonUIEnter);
}

void CustomButton::OnPointerClick(engine::Pointer& pointer) {
    Button::OnPointerClick(pointer);
    OnPointerClickEvent_Confirm.Raise();
}

// ---- The confirm key

void CustomButton::OnSubmit() {
    if (!IsInteractable()) return;
    Button::OnSubmit();
    OnSubmitDownEvent.Raise();
    // Repeated submits while the key is down must not start a second routine, and a listener of
    // the press may just have disabled the button. Without a listener for the hold no routine
    // runs, and so OnSubmitUpEvent isn't raised either.
    if (!m_ControllerPressCoro.IsRunning() && ActiveAndEnabled() &&
        OnSubmitHoldEvent.HasListeners())
        m_ControllerPressCoro = Start(HoldSubmit());
}

engine::Routine CustomButton::HoldSubmit() {
    const auto& input = engine::World::Current().Get<engine::Input>();
    // The release is checked after the raise, so even the shortest press tells one hold, and the
    // frame of the release tells a last one before the up.
    do {
        co_await engine::NextFrame();
        OnSubmitHoldEvent.Raise();
    } while (!input.IsReleased("Submit"));
    OnSubmitUpEvent.Raise();
}

void CustomButton::OnDeselect() {
    Button::OnDeselect();
    ChangeButtonState(TARGET_STATE::ON_ENTER, false);
}

// ---- TMPButton

void TMPButton::Describe(engine::Fields<TMPButton>& fields) {
    fields.Base<CustomButton>();
    fields.Add<&TMPButton::m_Lab>();
}

void TMPButton::OnCreate() {
    CustomButton::OnCreate();
    // A label assigned beforehand is kept; the search only fills the gap.
    if (!m_Lab) m_Lab = Object().FindBelow<engine::Label>();
}
