#include "engine/app/window.h"

#include "engine/app/application.h"

#include <SDL.h>
#include <fmt/format.h>

// Graphics drivers are unloaded before a sanitizer looks for leaks, and what they still held seems
// to be lost then. How much that is depends on the processor.
extern "C" const char* __lsan_default_suppressions() { return "leak:<unknown module>"; }

namespace engine {

static constexpr Vec2 k_usualSize{1920, 1080};

[[noreturn]] static void Fail(const char* what) {
    throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError()));
}

// The usual size, or as much of it as fits on the screen.
static Vec2 SizeThatFits() {
    SDL_Rect usable;
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return k_usualSize;
    const Vec2 fits = Vec2(float(usable.w), float(usable.h)) * 0.95f;
    return k_usualSize * std::min({fits.x / k_usualSize.x, fits.y / k_usualSize.y, 1.0f});
}

Window::Window(Kind kind, const std::string& title, std::optional<Vec2> size) {
    const bool onScreen = kind == Kind::OnScreen;
    if (!onScreen) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // nobody would read that it shall end
    }
    // A finger stays a finger, and the mouse a mouse.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // Phones are held across. Their gesture for back, which begins beside the left stick, is a key.
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    if (SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) != 0) Fail("no screen could be opened");
    // Where there is no screen, SDL draws into memory unasked: nobody would see the game.
    if (onScreen && !SDL_getenv("SDL_VIDEODRIVER") &&
        SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
        throw std::runtime_error("there is no screen here; --headless plays without one");

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    const Vec2 wanted = size ? *size : onScreen ? SizeThatFits() : k_usualSize;
    const bool isPhone = SDL_GetPlatform() == std::string_view("Android");
    const uint32_t kindOfWindow = !onScreen ? SDL_WINDOW_HIDDEN
                                  : isPhone ? SDL_WINDOW_FULLSCREEN
                                            : SDL_WINDOW_RESIZABLE;
    m_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                int(wanted.x), int(wanted.y),
                                SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | kindOfWindow);
    if (!m_window) Fail("no window could be opened");
    if (!SDL_GL_CreateContext(m_window)) Fail("OpenGL ES 3 is missing");
    SDL_GL_SetSwapInterval(onScreen ? 1 : 0);
    TakeSize();
}

Window::~Window() {
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext()); // not always the first one, nor any
    if (m_window) SDL_DestroyWindow(m_window);
    SDL_Quit();
    SetScreenSize(k_usualSize);
}

void Window::TakeSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(m_window, &width, &height);
    SetScreenSize({float(width), float(height)});
}

static bool AsksForFullScreen(const SDL_Event& event) {
    if (event.type != SDL_KEYDOWN || event.key.repeat) return false;
    const SDL_Keysym& key = event.key.keysym;
    return key.sym == SDLK_F11 || (key.sym == SDLK_RETURN && (key.mod & KMOD_ALT));
}

void Window::ToggleFullScreen() {
    const bool isFull = SDL_GetWindowFlags(m_window) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(m_window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::ReadEvents(Devices& devices, Input& input, Application& application) {
    devices.BeginFrame();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT)
            application.Quit();
        else if (event.type == SDL_APP_WILLENTERBACKGROUND)
            application.OnPutAway.Raise();
        else if (event.type == SDL_APP_LOWMEMORY)
            application.OnLowMemory.Raise();
        else if (AsksForFullScreen(event))
            ToggleFullScreen();
        else if (event.type != SDL_WINDOWEVENT)
            devices.Take(event);
        else if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
            TakeSize();
        else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
            input.SetFocus(false);
        else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
            input.SetFocus(true);
    }
}

bool Window::IsMinimised() const { return SDL_GetWindowFlags(m_window) & SDL_WINDOW_MINIMIZED; }

float Window::ScreenFrameTime() const {
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(m_window), &mode);
    return mode.refresh_rate > 0 ? 1 / float(mode.refresh_rate) : 0;
}

void Window::ShowPicture() { SDL_GL_SwapWindow(m_window); }

} // namespace engine
