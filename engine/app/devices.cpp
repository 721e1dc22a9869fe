/*
 * Translates SDL events into calls on Input, with places in pixels from the lower left corner.
 * Take sorts the events by type and hands touches, pad buttons and pad axes to helpers. What must
 * outlast a single event is kept in members: which system finger holds which number, where both
 * sticks stand, how far the wheel has turned and which pads are open. BeginFrame has to come
 * before the events of each frame, or the wheel would go on adding up.
 */
#include "engine/app/devices.h"

#include <SDL.h>

namespace engine {

static constexpr float k_stickDeadZone = 0.2f;

// In the order of SDL_GameControllerButton.
static constexpr const char* k_padButtons[] = {
    "Pad A",     "Pad B",     "Pad X",          "Pad Y",           "Pad Select",
    "Pad Guide", "Pad Start", "Pad Left Stick", "Pad Right Stick", "Pad L1",
    "Pad R1",    "Pad Up",    "Pad Down",       "Pad Left",        "Pad Right"};

Devices::Devices(Input& input) : m_input(input) {
    if (SDL_HasScreenKeyboardSupport()) m_input.SetLastDevice(Device::Fingers); // a phone
}

Devices::~Devices() {
    for (SDL_GameController* pad : m_pads) SDL_GameControllerClose(pad);
}

void Devices::BeginFrame() {
    m_wheel = 0;
    m_input.SetAxis("Mouse ScrollWheel", 0);
}

// The game counts fingers from 0; the system gives them long numbers.
int Devices::NumberOf(int64_t finger) {
    // A known finger keeps its number, a new one takes the lowest free number, and only then does
    // the list grow. If fingers 70 and 71 hold 0 and 1 and 70 lifts, the next new finger becomes 0
    // while 71 stays 1.
    auto place = std::ranges::find(m_fingers, finger);
    if (place == m_fingers.end()) place = std::ranges::find(m_fingers, -1);
    // The insertion may move the vector's memory, so place must be taken anew from its result.
    if (place == m_fingers.end()) place = m_fingers.insert(place, finger);
    *place = finger;
    return int(place - m_fingers.begin());
}

void Devices::TakeTouch(const SDL_TouchFingerEvent& touch) {
    const int finger = NumberOf(touch.fingerId);
    // SDL gives touches as fractions from the upper left corner, so y is turned over: 0.25 on a
    // screen 1080 pixels high becomes 810.
    const Vec2 place = Vec2{touch.x, 1 - touch.y} * ScreenSize();
    if (touch.type == SDL_FINGERDOWN) return m_input.PressFinger(finger, place);

    // Also before lifting, so that the finger leaves from its last place.
    m_input.MoveFinger(finger, place);
    if (touch.type == SDL_FINGERMOTION) return;
    m_input.LiftFinger(finger);
    // The entry is marked free and not erased, since erasing would shift the numbers of the
    // fingers after it.
    m_fingers[size_t(finger)] = -1;
}

// A window may have more pixels than its size says.
static Vec2 PlaceOnScreen(const SDL_MouseMotionEvent& mouse) {
    // The ones keep the division defined if SDL no longer knows the window.
    int width = 1, height = 1;
    SDL_GetWindowSize(SDL_GetWindowFromID(mouse.windowID), &width, &height);
    // Dividing by the window's size gives a fraction, which then scales to pixels: x 480 in a
    // window 960 wide with 1920 pixels becomes 960.
    return Vec2{float(mouse.x) / float(width), 1 - float(mouse.y) / float(height)} * ScreenSize();
}

static PadFamily FamilyOf(SDL_JoystickID pad) {
    switch (SDL_GameControllerGetType(SDL_GameControllerFromInstanceID(pad))) {
    case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_PRO:
    case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_LEFT:
    case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_RIGHT:
    case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_PAIR:
        return PadFamily::NS;
    default:
        return PadFamily::Xbox;
    }
}

void Devices::Take(const SDL_Event& event) {
    switch (event.type) {
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        return TakeTouch(event.tfinger);

    case SDL_MOUSEMOTION:
        return m_input.MoveMouse(PlaceOnScreen(event.motion));
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
        // Every button other than left and right counts as 2, side buttons included.
        const int button = event.button.button == SDL_BUTTON_LEFT    ? 0
                           : event.button.button == SDL_BUTTON_RIGHT ? 1
                                                                     : 2;
        return m_input.SetMouseButton(button, event.type == SDL_MOUSEBUTTONDOWN);
    }
    case SDL_MOUSEWHEEL:
        // Several wheel events may come in one frame, so the sum is passed on: two steps of 0.5
        // report 0.5 and then 1.
        m_wheel += event.wheel.preciseY;
        return m_input.SetAxis("Mouse ScrollWheel", m_wheel);

    // By their place on the keyboard, so that W, A, S, D lie together everywhere.
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        // A held key sends further key-down events marked as repeats; only the real press and
        // release go on.
        if (!event.key.repeat)
            m_input.SetButton(SDL_GetScancodeName(event.key.keysym.scancode),
                              event.type == SDL_KEYDOWN);
        return;

    case SDL_CONTROLLERDEVICEADDED:
        // In this event "which" is a device index, in the button events below it is an instance
        // id; the two must not be mixed.
        if (SDL_GameController* pad = SDL_GameControllerOpen(event.cdevice.which))
            m_pads.push_back(pad);
        return;
    case SDL_CONTROLLERBUTTONDOWN:
        // Only a press changes the pad family; releases and stick movements leave it alone.
        m_input.SetLastPad(FamilyOf(event.cbutton.which));
        [[fallthrough]];
    case SDL_CONTROLLERBUTTONUP:
        return PressPadButton(event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN);
    case SDL_CONTROLLERAXISMOTION:
        return MovePadAxis(event.caxis.axis, event.caxis.value);
    default:
        return;
    }
}

void Devices::PressPadButton(int button, bool isDown) {
    // Buttons beyond the table, such as paddles on some pads, are dropped.
    if (button < int(std::size(k_padButtons))) m_input.SetButton(k_padButtons[button], isDown);
}

void Devices::MovePadAxis(int axis, int value) {
    const float amount = float(value) / 32767;
    const auto move = [&](const char* name, Vec2& stick, float Vec2::* part, float to) {
        stick.*part = to;
        // Each event brings one axis, so the other is remembered, and the dead zone is judged by
        // both together. 0.15 on one axis alone reports zero, but 0.15 on both has length 0.21 and
        // passes. The stick itself keeps the raw values.
        m_input.SetStick(name, Length(stick) < k_stickDeadZone ? Vec2{} : stick);
    };
    switch (axis) {
    case SDL_CONTROLLER_AXIS_LEFTX:
        return move("Left", m_leftStick, &Vec2::x, amount);
    case SDL_CONTROLLER_AXIS_LEFTY:
        // SDL's y axis points down, the game's points up.
        return move("Left", m_leftStick, &Vec2::y, -amount);
    case SDL_CONTROLLER_AXIS_RIGHTX:
        return move("Right", m_rightStick, &Vec2::x, amount);
    case SDL_CONTROLLER_AXIS_RIGHTY:
        return move("Right", m_rightStick, &Vec2::y, -amount);
    case SDL_CONTROLLER_AXIS_TRIGGERLEFT:
        // Triggers are axes that rest at 0; they count as pressed from a value of 16384, just over
        // half.
        return m_input.SetButton("Pad L2", amount > 0.5f);
    case SDL_CONTROLLER_AXIS_TRIGGERRIGHT:
        return m_input.SetButton("Pad R2", amount > 0.5f);
    default:
        return;
    }
}

} // namespace engine
