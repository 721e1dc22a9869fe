#include "engine/app/application.h"

#include "engine/base/log.h"

#include <SDL_error.h>
#include <SDL_misc.h>
#include <algorithm>

namespace engine {

static constexpr double k_messageSeconds = 2;

void Application::OpenAddress(const std::string& address) {
    const bool isPage = address.starts_with("https://") || address.starts_with("http://");
    const bool isClean = std::ranges::all_of(address, [](char c) { return c > ' ' && c < 127; });
    if (!isPage || !isClean) return LogError("\"{}\" is no address of a page", address);
    m_openedAddress = address;
    if (m_hasWindow && SDL_OpenURL(address.c_str()) != 0)
        LogWarning("{} could not be opened: {}", address, SDL_GetError());
}

void Application::ShowMessage(std::string_view text) {
    m_message = text;
    m_messageEnds = RealNow() + k_messageSeconds;
}

std::string_view Application::Message() const {
    return RealNow() < m_messageEnds ? std::string_view(m_message) : std::string_view();
}

} // namespace engine
