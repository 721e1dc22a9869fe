#pragma once

#include "engine/base/vec.h"
#include "engine/content/asset.h"
#include "engine/signal.h"
#include "engine/world.h"

#include <map>
#include <set>
#include <string>

namespace engine {

// Pixels; (0, 0) is the lower left corner and y grows upwards, like everywhere else.
Vec2 ScreenSize();
void SetScreenSize(Vec2 pixels); // 1920 x 1080 until a window says otherwise

enum class TouchPhase { Began, Moved, Resting, Ended, Cancelled };

struct Touch {
    int id = 0; // 0 or more
    Vec2 position;
    TouchPhase phase = TouchPhase::Began;
};

// The content file "Controls.controls.json": named buttons and the keys, mouse and controller
// buttons that press them; named axes, which two buttons or one direction of a stick move.
struct Controls : Asset {
    struct Axis {
        std::string less, more;
        std::string stick;
        bool isUpright = false; // along the stick's y

        static void Describe(Fields<Axis>& fields);
    };

    static void Describe(Fields<Controls>& fields);
    std::map<std::string, std::vector<std::string>> buttons;
    std::map<std::string, Axis> axes;
};

// What is in the player's hands. The mouse goes with the keys, also while it is a finger.
enum class Device { Fingers, Keyboard, Controller };

enum class PadFamily { Xbox, NS }; // the buttons are called the same, but look different

// What the player's hands do. The window feeds it, and so do tests: the game can't tell one from
// the other. Everything that happens between two frames counts in the next one and holds for the
// whole of it, however many physics steps it has; a press and its release never share a frame.
class Input : public System {
public:
    explicit Input(World& world);

    // ---- Read by the game
    std::span<const Touch> Touches() const { return m_touches; }
    bool IsTouched() const; // by true fingers: the mouse is none
    // Only the first finger counts while it is off; the others vanish with a Cancelled.
    bool MultiTouch() const { return m_multiTouch; }
    void SetMultiTouch(bool on);
    // The fingers that are down, or those after the first ones, count as lifted until they come
    // down again.
    void DropTouches(size_t first = 0);

    // Buttons that Controls names ("Fire1"), keys ("W", "Up", "Left Shift"), "Mouse 0" to "Mouse 2"
    // and those of a game controller ("Pad A", "Pad Up", "Pad L1").
    bool IsPressed(std::string_view name) const; // in this frame
    bool IsHeld(std::string_view name) const;
    bool IsReleased(std::string_view name) const; // in this frame
    // "Mouse ScrollWheel" and those that Controls names, from -1 to 1: exactly 0 at rest.
    float Axis(std::string_view name) const;
    Vec2 Stick(std::string_view name) const; // "Left", "Right" of a game controller
    Vec2 MousePosition() const { return m_mouse; }
    bool HasFocus() const { return m_hasFocus; }

    Device LastDevice() const { return m_lastDevice; } // that did anything
    PadFamily LastPad() const { return m_lastPad; }
    Signal<> OnOtherDevice; // one of these is another one than in the frame before

    // The left mouse button is a finger or "Mouse 0", never both.
    static constexpr int k_mouseFinger = 10;
    void SetMouseIsFinger(bool isFinger);

    // ---- Fed by the window, by scripts of fingers and by tests
    void PressFinger(int id, Vec2 position);
    void MoveFinger(int id, Vec2 position);
    void LiftFinger(int id);
    void SetButton(std::string_view name, bool isDown);
    void SetAxis(std::string_view name, float value);
    void SetStick(std::string_view name, Vec2 value);
    void MoveMouse(Vec2 position);
    void SetMouseButton(int button, bool isDown);
    void SetFocus(bool hasFocus); // losing it lifts every finger and button
    void SetLastDevice(Device device) { m_lastDevice = device; }
    void SetLastPad(PadFamily family) { m_lastPad = family; }

private:
    struct Finger {
        int id;
        std::vector<Touch> pending; // one phase a frame
    };
    struct Button {
        bool isHeld = false;
        int64_t changedIn = -1; // frame number
        std::vector<bool> pending;
    };
    struct Held {
        bool now = false;
        bool before = false; // in the frame before
    };
    Held HeldIn(std::string_view name) const;
    Held HeldByAny(std::string_view name) const;
    void BeginFrame();
    void Queue(int id, Vec2 position, TouchPhase phase);

    std::vector<Touch> m_touches;
    std::vector<Finger> m_fingers;
    std::map<std::string, Button, std::less<>> m_buttons;
    std::map<std::string, float, std::less<>> m_axes;
    std::map<std::string, Vec2, std::less<>> m_sticks;
    const Controls* m_controls = nullptr;
    Vec2 m_mouse;
    bool m_mouseIsFinger = true;
    bool m_mouseIsDown = false; // as a finger
    bool m_multiTouch = true;
    bool m_hasFocus = true;
    Device m_lastDevice = Device::Keyboard;
    PadFamily m_lastPad = PadFamily::Xbox;
    std::pair<Device, PadFamily> m_toldDevice{m_lastDevice, m_lastPad};
};

} // namespace engine
