/*
 * Gives a controller a cursor that acts as one more pointer of the event system, so ordinary
 * controls need no code for it. Each frame OnFrame() decides from the device, the front window and
 * the stick if the cursor is shown, and then Lead() moves it and turns the button into presses.
 * The button is shared with KeyFingers, and the spared button settles which of the two answers to
 * it.
 */
#include "ui/controls/stick_cursor.h"

#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/event_system.h"
#include "engine/ui/image.h"
#include "engine/ui/key_fingers.h"
#include "game/tutorial/in_game_tutorial.h"
#include "ui/framework/window.h"
#include "ui/manager/ui_manager.h"
#include "ui/widgets/custom_button.h"

using engine::World;

static constexpr int k_finger = 90; // no touch has such a number
static constexpr std::string_view k_button = "Submit";

void StickCursor::Describe(engine::Fields<StickCursor>& fields) {
    fields.Add<&StickCursor::m_speed>();
}

void StickCursor::OnFirstFrame() { m_place = engine::ScreenSize() / 2; }

// What waits for a choice, or none. The tutorial's pages have a single button.
static const engine::Component* Front() {
    if (const auto* tutorial = InGameTutorial::Find(); tutorial && tutorial->IsPageOpen())
        return nullptr;
    // A question comes before the window beneath it. The manager stands for it, so its opening
    // counts as a new front.
    if (UIManager::Instance()->IsAsking()) return UIManager::Instance();
    return Kelvane::Window::Current();
}

static bool IsOnTheChosen(const engine::SceneObject* hit) {
    // The finger may hit a label or picture inside a button, so the search climbs to the nearest
    // CustomButton, which alone decides.
    for (; hit; hit = hit->Parent())
        if (const auto* choice = hit->Find<CustomButton>()) return choice->IsTheChosen();
    return false;
}

void StickCursor::OnFrame() {
    static constexpr float k_restingStick = 0.25f;

    const auto& input = World::Current().Get<engine::Input>();
    const bool hasOtherHands = input.LastDevice() != engine::Device::Controller;
    const engine::Component* front = Front();
    const bool isNew = std::exchange(m_front, front) != front;
    const bool isPushed = Length(input.Stick("Left")) > k_restingStick;
    // A stick already held when the front changes stays ignored until it rests once; the next push
    // then shows the cursor.
    m_stillWalks = isPushed && (isNew || m_stillWalks);
    // With the stick at rest neither branch applies, and the cursor stays as it was.
    if (isNew || !front || hasOtherHands)
        Show(false);
    else if (isPushed && !m_stillWalks)
        Show(true);
    if (m_isShown) Lead(input);
}

void StickCursor::Show(bool isShown) {
    if (std::exchange(m_isShown, isShown) == isShown) return;
    m_isOnTheChosen = false;
    Object().Find<engine::Image>()->SetEnabled(isShown);
    World::Current().Get<engine::KeyFingers>().SetSparedButton(isShown ? k_button : "");
    auto& events = World::Current().Get<engine::EventSystem>();
    // A press still under way is cancelled, so hiding the cursor doesn't choose anything.
    if (engine::Pointer* finger = events.FindPointer(k_finger); finger && !isShown)
        events.Cancel(*finger);
}

void StickCursor::Lead(const engine::Input& input) {
    const engine::Vec2 stick = ClampLength(input.Stick("Left"), 1), screen = engine::ScreenSize();
    // Speed grows with the square of the push: half a push gives a quarter of the speed, for fine
    // aiming. Real time keeps the cursor moving while the game's clock stands.
    m_place += stick * Length(stick) * (m_speed * screen.y * engine::RealFrameTime());
    m_place = {std::clamp(m_place.x, 0.0f, screen.x), std::clamp(m_place.y, 0.0f, screen.y)};
    Object().SetPlace(engine::Canvas::Of(Object())->ToWorld(m_place));

    auto& events = World::Current().Get<engine::EventSystem>();
    engine::Pointer& finger = events.PointerOf(k_finger);
    events.Move(finger, m_place);
    // This is the last frame's answer, matching the button spared then, so one press doesn't go to
    // both the finger and KeyFingers.
    if (input.IsPressed(k_button) && !m_isOnTheChosen) events.Press(finger);
    if (input.IsReleased(k_button)) events.Release(finger);

    m_isOnTheChosen = IsOnTheChosen(finger.hit.Get());
    World::Current().Get<engine::KeyFingers>().SetSparedButton(m_isOnTheChosen ? "" : k_button);
}
