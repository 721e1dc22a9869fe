#pragma once

#include "engine/input/input.h"

struct SDL_TouchFingerEvent;
union SDL_Event;
using SDL_GameController = struct _SDL_GameController;

namespace engine {

// Tells Input what touch screen, mouse, keyboard and game controllers do.
class Devices {
public:
    explicit Devices(Input& input);
    ~Devices();

    void BeginFrame(); // the wheel counts for one frame
    void Take(const SDL_Event& event);

private:
    int NumberOf(int64_t finger);
    void TakeTouch(const SDL_TouchFingerEvent& touch);
    void MovePadAxis(int axis, int value);
    void PressPadButton(int button, bool isDown);

    Input& m_input;
    std::vector<int64_t> m_fingers; // by the number that the game knows, -1 for a free one
    std::vector<SDL_GameController*> m_pads;
    Vec2 m_leftStick;
    Vec2 m_rightStick;
    float m_wheel = 0;
};

} // namespace engine
