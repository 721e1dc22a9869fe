#pragma once

#include "engine/base/vec.h"

#include <functional>
#include <optional>
#include <string_view>

namespace engine {
class Remote;
class SceneObject;
} // namespace engine

class Joystick;

namespace pilot {

using engine::Vec2;

// All that the pilot can do to the game: put fingers on its screen, and let time pass.
class Hands {
public:
    struct ProgramEnded {}; // thrown

    explicit Hands(engine::Remote& game) : m_game(game) {}

    std::function<void()> afterEachFrame;
    float frameLength = 1 / 60.0f;

    // In its own frames, also while the game's time stands.
    double Played() const { return m_played; }
    double FrameWork() const { return m_frameWork; } // of the game in the last one, in ms
    void Frame(float seconds);
    void Wait(double seconds);

    static engine::SceneObject* Find(std::string_view name); // an active one
    static bool Reaches(engine::SceneObject& control);       // nothing else lies above its middle

    // Without a way the thumb is lifted.
    void Walk(std::optional<Vec2> way);
    void Fire(std::optional<Vec2> way);
    void LetGo();
    void LoseTouch(); // the device gives up every finger, as it does when a call comes in

    // These take no time: the finger comes and goes in the next frames. False when there is no
    // such control, or something else lies above it.
    bool Tap(std::string_view name, Vec2 drag = {});
    bool Tap(engine::SceneObject* control, Vec2 drag = {});
    void TapAt(Vec2 screenPoint, Vec2 drag = {});

private:
    enum Finger { Walking, Firing, Tapping };

    void Push(Finger finger, const Joystick& stick, std::optional<Vec2> way);

    engine::Remote& m_game;
    double m_played = 0;
    double m_frameWork = 0;
};

} // namespace pilot
