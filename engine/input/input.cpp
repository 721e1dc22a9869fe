/*
 * Turns device events, which may come at any moment, into touches and buttons that change only
 * once a frame. The setters queue what happened; BeginFrame, run in the input phase, takes at most
 * one event from each finger and button; the questions at the end read the result. Mouse place,
 * axes and sticks skip the queue and count at once. Controls, once loaded, let one name stand for
 * several buttons or for a stick with two buttons.
 */
#include "engine/input/input.h"

#include "engine/content/catalogue.h"

#include <algorithm>
#include <fmt/core.h>

namespace engine {

static Vec2 s_screenSize{1920, 1080};

Vec2 ScreenSize() { return s_screenSize; }
void SetScreenSize(Vec2 pixels) { s_screenSize = pixels; }

void Controls::Describe(Fields<Controls>& fields) {
    fields.Base<Asset>();
    fields.Add<&Controls::buttons, &Controls::axes>();
}
void Controls::Axis::Describe(Fields<Axis>& fields) {
    fields.Add<&Axis::less, &Axis::more, &Axis::stick, &Axis::isUpright>();
}

Input::Input(World& world) {
    world.At(Phase::Input, [this] { BeginFrame(); });
}

void Input::BeginFrame() {
    // Asked again each frame until the catalogue has them; until then only the plain names of
    // buttons work.
    if (!m_controls && Catalogue::Get().Has("Controls"))
        m_controls = &Catalogue::Get().Load<Controls>("Controls");
    // A finished touch has been visible for one frame and goes now. The comparison needs the
    // finishing phases to be last in TouchPhase.
    std::erase_if(m_touches, [](const Touch& touch) { return touch.phase >= TouchPhase::Ended; });
    for (Touch& touch : m_touches) touch.phase = TouchPhase::Resting;
    for (Finger& finger : m_fingers) {
        if (finger.pending.empty()) continue;
        // One event a frame lets even a tap between two frames be seen as begun and then as ended.
        const Touch next = finger.pending.front();
        const auto known = std::ranges::find(m_touches, next.id, &Touch::id);
        if (next.phase == TouchPhase::Began && known != m_touches.end()) { // its lift was lost
            known->phase = TouchPhase::Cancelled;
            // The new press stays queued. The cancelled touch is erased in the next frame, and
            // then the press begins a touch of its own.
            continue;
        }
        finger.pending.erase(finger.pending.begin());
        // Without multi-touch a second finger's press is dropped here. Its later moves and lift
        // find no touch and vanish as well.
        if (next.phase == TouchPhase::Began && (m_multiTouch || m_touches.empty()))
            m_touches.push_back(next);
        else if (known != m_touches.end())
            *known = next;
    }
    if (m_mouseIsFinger && !m_touches.empty()) m_mouse = m_touches.front().position;

    for (auto& [name, button] : m_buttons) {
        if (button.pending.empty()) continue;
        button.isHeld = button.pending.front();
        button.pending.erase(button.pending.begin());
        // HeldIn compares this with the current frame to tell a fresh change from an old state.
        button.changedIn = FrameNumber();
    }
    const std::pair device(m_lastDevice, m_lastPad);
    // Told after touches and buttons are up to date. Switching away and back between two frames
    // raises nothing.
    if (std::exchange(m_toldDevice, device) != device) OnOtherDevice.Raise();
}

// Moves of one frame become one; a press, a release and a new press each get a frame.
void Input::Queue(int id, Vec2 position, TouchPhase phase) {
    auto finger = std::ranges::find(m_fingers, id, &Finger::id);
    if (finger == m_fingers.end()) finger = m_fingers.insert(finger, {id, {}});
    auto& pending = finger->pending;
    // A press, two moves and a lift become three entries, the move with the later position. Only
    // the last entry may be merged, or the sequence would change.
    if (phase == TouchPhase::Moved && !pending.empty() && pending.back().phase == phase)
        pending.back().position = position;
    else
        pending.push_back({id, position, phase});
}

void Input::PressFinger(int id, Vec2 position) {
    m_lastDevice = id == k_mouseFinger ? Device::Keyboard : Device::Fingers;
    Queue(id, position, TouchPhase::Began);
}
void Input::MoveFinger(int id, Vec2 position) { Queue(id, position, TouchPhase::Moved); }

// A lift brings no position, so it takes the last one queued or else that of the touch. A finger
// that has neither is ignored.
void Input::LiftFinger(int id) {
    const auto finger = std::ranges::find(m_fingers, id, &Finger::id);
    const auto touch = std::ranges::find(m_touches, id, &Touch::id);
    if (finger != m_fingers.end() && !finger->pending.empty())
        Queue(id, finger->pending.back().position, TouchPhase::Ended);
    else if (touch != m_touches.end())
        Queue(id, touch->position, TouchPhase::Ended);
}

void Input::SetMultiTouch(bool on) {
    m_multiTouch = on;
    // The first touch goes on; the others are seen as cancelled until the next BeginFrame erases
    // them.
    if (!on) DropTouches(1);
}

void Input::DropTouches(size_t first) {
    for (size_t i = first; i < m_touches.size(); i++)
        if (m_touches[i].phase < TouchPhase::Ended) m_touches[i].phase = TouchPhase::Cancelled;
}

void Input::SetFocus(bool hasFocus) {
    // Only losing the focus clears anything, and only once, since later releases may never be
    // reported.
    if (std::exchange(m_hasFocus, hasFocus) == hasFocus || hasFocus) return;
    m_mouseIsDown = false;
    for (Finger& finger : m_fingers) finger.pending.clear();
    // The queues were emptied first, so the cancelling is the next thing each finger tells.
    for (const Touch& touch : m_touches) Queue(touch.id, touch.position, TouchPhase::Cancelled);
    for (auto& [name, button] : m_buttons) {
        button.pending.clear();
        // A held button still gets a proper release, so IsReleased is true for one frame.
        if (button.isHeld) button.pending.push_back(false);
    }
    m_axes.clear();
    m_sticks.clear();
}

bool Input::IsTouched() const {
    return std::ranges::any_of(m_touches, [](auto& touch) { return touch.id != k_mouseFinger; });
}

static Device DeviceOf(std::string_view button) {
    if (button.starts_with("Pad ")) return Device::Controller;
    return button == "AC Back" ? Device::Fingers : Device::Keyboard; // the gesture of phones
}

void Input::SetButton(std::string_view name, bool isDown) {
    if (isDown) m_lastDevice = DeviceOf(name);
    Button& button = m_buttons[std::string(name)];
    // Compares with the state after everything queued, so repeated reports of a held key add
    // nothing. Entries therefore alternate, and HeldIn relies on that.
    const bool last = button.pending.empty() ? button.isHeld : button.pending.back();
    if (last != isDown) button.pending.push_back(isDown);
}

void Input::MoveMouse(Vec2 position) {
    // A report without movement does not make the mouse the last device.
    if (std::exchange(m_mouse, position) != position) m_lastDevice = Device::Keyboard;
    if (m_mouseIsFinger && m_mouseIsDown) MoveFinger(k_mouseFinger, position);
}

void Input::SetMouseButton(int button, bool isDown) {
    if (button > 0 || !m_mouseIsFinger) return SetButton(fmt::format("Mouse {}", button), isDown);
    m_mouseIsDown = isDown;
    isDown ? PressFinger(k_mouseFinger, m_mouse) : LiftFinger(k_mouseFinger);
}

void Input::SetMouseIsFinger(bool isFinger) {
    if (m_mouseIsFinger == isFinger) return;
    // Lifts the left button in the old role first; otherwise its release would go to the new role
    // and the old one would stay down.
    SetMouseButton(0, false);
    m_mouseIsFinger = isFinger;
}

void Input::SetAxis(std::string_view name, float value) { m_axes[std::string(name)] = value; }
void Input::SetStick(std::string_view name, Vec2 value) {
    if (value != Vec2{}) m_lastDevice = Device::Controller;
    m_sticks[std::string(name)] = value;
}

Input::Held Input::HeldIn(std::string_view name) const {
    const auto button = m_buttons.find(name);
    if (button == m_buttons.end()) return {};
    const bool isNew = button->second.changedIn == FrameNumber();
    // A state that changed in this frame was the opposite before: held and new gives not before,
    // released and new gives before.
    return {button->second.isHeld, button->second.isHeld != isNew};
}

// A named button is held as long as any of those that press it.
Input::Held Input::HeldByAny(std::string_view name) const {
    const auto counts = [](const auto& button) {
        return button.second.isHeld || button.second.changedIn == FrameNumber();
    };
    if (std::ranges::none_of(m_buttons, counts)) return {}; // fingers on a screen press none
    Held held = HeldIn(name);
    if (!m_controls) return held;
    const auto sources = m_controls->buttons.find(std::string(name));
    if (sources == m_controls->buttons.end()) return held;
    for (const std::string& source : sources->second) {
        const Held other = HeldIn(source);
        // If one source is held and another is pressed, the name was held before, so it is not
        // pressed anew. It is released only when the last source is let go.
        held = {held.now || other.now, held.before || other.before};
    }
    return held;
}

bool Input::IsHeld(std::string_view name) const { return HeldByAny(name).now; }

bool Input::IsPressed(std::string_view name) const {
    const Held held = HeldByAny(name);
    return held.now && !held.before;
}

bool Input::IsReleased(std::string_view name) const {
    const Held held = HeldByAny(name);
    return held.before && !held.now;
}

float Input::Axis(std::string_view name) const {
    // A value set directly wins, even if it is 0. Next comes the stick, and only at a tilt of
    // exactly 0 the two buttons, which cancel each other when both are held.
    if (const auto axis = m_axes.find(name); axis != m_axes.end()) return axis->second;
    if (!m_controls) return 0;
    const auto named = m_controls->axes.find(std::string(name));
    if (named == m_controls->axes.end()) return 0;
    const Controls::Axis& axis = named->second;
    const Vec2 stick = Stick(axis.stick);
    const float tilt = axis.isUpright ? stick.y : stick.x;
    return tilt != 0 ? tilt : float(IsHeld(axis.more)) - float(IsHeld(axis.less));
}

Vec2 Input::Stick(std::string_view name) const {
    const auto stick = m_sticks.find(name);
    return stick == m_sticks.end() ? Vec2{} : stick->second;
}

} // namespace engine
