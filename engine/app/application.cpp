/*
 * Carries out what game code asks of the program: labels of keys, the system's arrow, web pages
 * and a short message on the screen. ShowMessage only stores the text and its end, and
 * DrawMessage, hooked into the world's Draw phase, builds it anew for each drawing until then.
 * Calls that reach the desktop depend on m_hasWindow.
 */
#include "engine/app/application.h"

#include "engine/base/log.h"
#include "engine/drawing/draw_passes.h"
#include "engine/drawing/picture_pieces.h"
#include "engine/input/input.h"
#include "engine/text/text_layout.h"
#include "engine/ui/look.h"

#include <SDL_error.h>
#include <SDL_keyboard.h>
#include <SDL_misc.h>
#include <SDL_mouse.h>
#include <algorithm>

namespace engine {

Application::Application(World& world) {
    world.At(Phase::Draw, [this] { DrawMessage(); });
}

std::string Application::LabelOfKey(const std::string& key) {
    // Goes from the name to the key's place, then to what the current layout has there. A name
    // that SDL doesn't know ends as an empty label, and the key itself is returned.
    const std::string label =
        SDL_GetKeyName(SDL_GetKeyFromScancode(SDL_GetScancodeFromName(key.c_str())));
    return label.empty() ? key : label;
}

void Application::ShowMouse(bool isShown) {
    if (std::exchange(m_isMouseShown, isShown) != isShown && m_hasWindow) SDL_ShowCursor(isShown);
}

void Application::OpenAddress(const std::string& address) {
    const bool isPage = address.starts_with("https://") || address.starts_with("http://");
    // Bytes beyond ASCII fail whether char is signed or not: they are either negative or above
    // 127.
    const bool isClean = std::ranges::all_of(address, [](char c) { return c > ' ' && c < 127; });
    if (!isPage || !isClean) return LogError("\"{}\" is no address of a page", address);
    m_openedAddress = address;
    if (m_hasWindow && SDL_OpenURL(address.c_str()) != 0)
        LogWarning("{} could not be opened: {}", address, SDL_GetError());
}

void Application::ShowMessage(std::string_view text, double seconds, float height) {
    m_message = text;
    m_messageHeight = height;
    m_messageEnds = RealNow() + seconds;
}

std::string_view Application::Message() const {
    // The view points into m_message and holds until the next ShowMessage.
    return RealNow() < m_messageEnds ? std::string_view(m_message) : std::string_view();
}

void Application::DrawMessage() {
    m_messageList.Clear();
    if (Message().empty()) return;
    const Vec2 screen = ScreenSize(), place = screen * Vec2{0.5f, m_messageHeight};
    // The smaller ratio counts, so 2400x1080 keeps a text size of 32.
    const float scale = std::min(screen.x / 1920, screen.y / 1080), size = 32 * scale;
    TextLayout text;
    text.SetText(m_message, Font::Default(), size, {.align = TextAlign::Center});
    const Vec2 half = text.Size() * 0.5f, plate = half + Vec2{size * 1.5f, size};
    for (const PicturePiece& piece :
         PiecesOf(PictureOf(LookPart::Plate), nullptr, PictureShape::Framed,
                  {place - plate, place + plate}, scale))
        m_messageList.AddRect(piece.image, piece.place, {});
    text.Draw(m_messageList, {.origin = place + Vec2{0, half.y}}, k_white);
    // The pass points to m_messageList, which is a member so that it outlasts this call.
    World::Current().Get<DrawPasses>().Add({&m_messageList, {{}, screen}, INT_MAX});
}

} // namespace engine
