#pragma once

#include "engine/app/devices.h"

#include <functional>
#include <string>

struct SDL_Window;

namespace engine {

class Application;

// The window with its drawing context, or without a screen a picture in memory.
class Window {
public:
    enum class Kind { OnScreen, InMemory };

    // Without a size it takes what the screen has to offer.
    Window(Kind kind, const std::string& title, std::optional<Vec2> size);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    void ReadEvents(Devices& devices, Input& input, Application& application);
    void ShowPicture();
    bool IsMinimised() const;
    float ScreenFrameTime() const; // seconds between two pictures of the screen; 0 if unknown

private:
    void ToggleFullScreen(); // by F11 or Alt+Return, which the game never hears of
    void TakeSize();

    SDL_Window* m_window = nullptr;
};

} // namespace engine
