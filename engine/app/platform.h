#pragma once

#include "engine/signal.h"

#include <string>

namespace engine {

// What phones offer and desktops don't. Each base class is the empty version for desktops.

// Finds out whether the network can be reached, by asking a page for an expected answer.
class NetworkProbe {
public:
    virtual ~NetworkProbe() = default;
    virtual void Check(const std::string& /*address*/, int /*expectedStatus*/) {}
    virtual bool IsConnected() const { return false; }
    Signal<bool> OnConnectionChanged;
};

// A question in the system's own look.
class SystemDialog {
public:
    virtual ~SystemDialog() = default;
    virtual void Show(const std::string& /*title*/, const std::string& /*text*/,
                      const std::string& /*button*/, std::function<void()> /*onButton*/) {}
};

class Permissions {
public:
    virtual ~Permissions() = default;
    virtual bool IsGranted(const std::string& /*permission*/) const { return false; }
    virtual void Request(const std::string& /*permission*/) {}
};

enum class VideoEvent { Loaded, NotLoaded, Started, Clicked, Completed, Skipped, NotShown };

// Advertisements that the player watches for a reward, named by their placement.
class RewardedVideos {
public:
    virtual ~RewardedVideos() = default;
    virtual bool IsSupported() const { return false; }
    virtual void Load(const std::string& /*placement*/) {}
    virtual void Show(const std::string& /*placement*/) {}
    Signal<const std::string&, VideoEvent> OnEvent;
};

} // namespace engine
