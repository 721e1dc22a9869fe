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

// ---- Advertisements that the player watches for a reward. Two kinds of suppliers have them; both
// answer on the main thread, and may do so before the question has returned.

// One that knows its videos by their placement, and keeps them itself.
class PlacementVideos {
public:
    enum class Event { Loaded, NotLoaded, Started, Clicked, Completed, Skipped, NotShown };

    Signal<bool> OnInitialized; // or it failed
    Signal<const std::string&, Event> OnEvent;

    virtual ~PlacementVideos() = default;
    virtual bool IsSupported() const { return false; }
    virtual void Initialize(const std::string& /*gameId*/, bool /*isTestMode*/) {}
    virtual void Load(const std::string& /*placement*/) {}
    virtual void Show(const std::string& /*placement*/) {}
};

// One that fills a slot with a video for one player, and hands it over.
class SlotVideos {
public:
    enum class Event { Started, Clicked, Completed, Skipped, Failed, Rewarded, Closed };

    struct Configuration {
        bool mayUseLocation = false;
        bool mayReadPhoneState = false;
        bool mayWriteExternalStorage = false;
    };
    struct Slot {
        std::string codeId, userId;
        bool supportsDeepLinks = false;
        bool isHorizontal = false;
    };

    // Dropping it disposes of it; one that is being shown plays to its end all the same.
    class Video {
    public:
        virtual ~Video() = default;
        // The second listener hears how far the download of the advertised program has come.
        virtual void Show(std::function<void(Event)> onEvent,
                          std::function<void(float)> onDownload) = 0;
    };

    virtual ~SlotVideos() = default;
    virtual bool IsSupported() const { return false; }
    virtual void Initialize(const Configuration&,
                            std::function<void(bool, const std::string&)> /*onEnded*/) {}
    virtual void RequestPermissionIfNecessary() {}
    virtual void Load(const Slot&, std::function<void(std::unique_ptr<Video>)> /*onCached*/) {}
};

} // namespace engine
