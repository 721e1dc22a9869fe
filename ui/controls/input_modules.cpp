/*
 * Lets the virtual cursor act as a pointer. Process moves the pointer to the cursor, picks one
 * action from the two fire buttons and sends it on. CheckRelease first ends a hold that the new
 * action interrupts, and SendAs lends the pointer the id of the button for the length of the call.
 * m_pressed carries the receiver of the last press over to the release.
 */
#include "ui/controls/input_modules.h"

#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "ui/controls/virtual_cursor_manager.h"

using engine::EventSystem;
using engine::Pointer;
using enum VirtualCursorInputModule::ActionInLastProcess;

void VirtualCursorInputModule::Process() {
    auto* cursor = VirtualCursorManager::VCursorMngIns();
    if (!cursor || !cursor->VirtualCursorObj()) return;

    // Windows end all pointers when they open, so it may be a new one in any frame.
    Pointer& pointer = Events().PointerOf(k_cursor);
    Events().Move(pointer, cursor->GetCurrentCursorScreenPos().XY());

    const auto& input = engine::World::Current().Get<engine::Input>();
    const auto act = [&](ActionInLastProcess what, auto send, int id) {
        CheckRelease(pointer, what);
        m_lastProcessAct = what;
        (this->*send)(pointer, id);
    };
    using Self = VirtualCursorInputModule;
    // The order decides: a fresh press of either button beats one that is held, and Fire1 comes
    // before Fire2.
    if (input.IsPressed("Fire1"))
        act(ConfirmClick, &Self::Click, k_confirm);
    else if (input.IsPressed("Fire2"))
        act(CancelClick, &Self::Click, k_cancel);
    else if (input.IsHeld("Fire1"))
        act(ConfirmDown, &Self::Down, k_confirm);
    else if (input.IsReleased("Fire1"))
        act(ConfirmUp, &Self::Up, k_confirm);
    else if (input.IsHeld("Fire2"))
        act(CancelDown, &Self::Down, k_cancel);
    else if (input.IsReleased("Fire2"))
        act(CancelUp, &Self::Up, k_cancel);
    else
        m_lastProcessAct = Null;
}

void VirtualCursorInputModule::OnDisable() {
    if (Pointer* pointer = Events().FindPointer(k_cursor)) {
        // Must come before the cancel and the base call, so that a held object still hears its
        // release.
        CheckRelease(*pointer, Null);
        Events().Cancel(*pointer);
    }
    InputModuleBase::OnDisable();
}

// Going from one button to the other lets go of the first.
void VirtualCursorInputModule::CheckRelease(Pointer& pointer, ActionInLastProcess next) {
    const bool isUp = next == ConfirmUp || next == CancelUp;
    // An up action sends the release itself, and an unchanged action is a hold that goes on.
    // Otherwise, going from ConfirmDown to CancelClick first sends an up with id -1.
    if (isUp || next == m_lastProcessAct) return;
    if (m_lastProcessAct == CancelDown) Up(pointer, k_cancel);
    if (m_lastProcessAct == ConfirmDown) Up(pointer, k_confirm);
}

template <class Act> void VirtualCursorInputModule::SendAs(Pointer& pointer, int id, Act act) {
    pointer.pressPosition = pointer.position;
    pointer.pressTime = engine::RealNow();
    pointer.pressHit = pointer.hit;
    pointer.clickCount = 1;
    Events().Select(pointer.hit.Get());
    // Handlers tell the buttons apart by this id. It is put back afterwards because the pointer is
    // looked up as k_cursor.
    pointer.id = id;
    act();
    pointer.id = k_cursor;
}

void VirtualCursorInputModule::Click(Pointer& pointer, int id) {
    SendAs(pointer, id, [&] {
        EventSystem::Send<engine::ClickHandler>(pointer.hit.Get(), [&](auto& it) {
            if (it.TakesClicks()) it.OnPointerClick(pointer);
        });
    });
}

// Runs in each held frame after the click, so a receiver may hear several downs before its one up.
void VirtualCursorInputModule::Down(Pointer& pointer, int id) {
    SendAs(pointer, id, [&] {
        m_pressed = EventSystem::Send<engine::PressHandler>(
            pointer.hit.Get(), [&](auto& it) { it.OnPointerDown(pointer); });
    });
}

void VirtualCursorInputModule::Up(Pointer& pointer, int id) {
    SendAs(pointer, id, [&] {
        // Emptying m_pressed while sending keeps a later release from reaching the same object
        // again.
        EventSystem::Send<engine::PressHandler>(std::exchange(m_pressed, nullptr).Get(),
                                                [&](auto& it) { it.OnPointerUp(pointer); });
    });
}
