#pragma once

#include "engine/app/platform.h"
#include "engine/drawing/draw_list.h"
#include "engine/localization/language.h"
#include "engine/world.h"

namespace engine {

// The program as game code sees it.
class Application : public System {
public:
    explicit Application(World& world);

    // The player leaves the game, for now or for good: there may be no further frame. What is to be
    // kept has to be stored when this returns.
    Signal<> OnPutAway;
    Signal<> OnLowMemory; // what can be made again is given back

    const std::string& Version() const { return m_version; }
    SystemLanguage Language() const { return m_wantedLanguage.value_or(m_language); }
    // The command line's, which counts more than the device's and any that is stored.
    std::optional<SystemLanguage> WantedLanguage() const { return m_wantedLanguage; }
    void SetWantedLanguage(SystemLanguage language) { m_wantedLanguage = language; }

    const std::string& Orders() const { return m_orders; } // from the command line

    void Quit() { m_isQuitting = true; } // after this frame
    bool IsQuitting() const { return m_isQuitting; }

    // Frames a second at most, to spare the battery.
    int FrameRateCap() const { return m_frameRateCap; }
    void SetFrameRateCap(int framesPerSecond) { m_frameRateCap = framesPerSecond; }

    // What is printed on a key that Input knows by its place: "Z" for "W" on some keyboards.
    static std::string LabelOfKey(const std::string& key);

    // The system's arrow, for whoever draws something better in its place.
    void ShowMouse(bool isShown);

    // Shows a page in the player's browser. Only http and https: anything else is refused and
    // logged. Without a window it is remembered, no more.
    void OpenAddress(const std::string& address);
    const std::string& OpenedAddress() const { return m_openedAddress; }

    // A few words above everything else, and how high on the screen: 1 is its upper edge.
    void ShowMessage(std::string_view text, double seconds = 2, float height = 0.18f);
    std::string_view Message() const; // empty when none is shown

    // Replaced where the device has more to offer.
    std::unique_ptr<NetworkProbe> network = std::make_unique<NetworkProbe>();
    std::unique_ptr<SystemDialog> dialog = std::make_unique<SystemDialog>();
    std::unique_ptr<Permissions> permissions = std::make_unique<Permissions>();
    std::unique_ptr<PlacementVideos> placementVideos = std::make_unique<PlacementVideos>();
    std::unique_ptr<SlotVideos> slotVideos = std::make_unique<SlotVideos>();

private:
    friend class App;

    void DrawMessage();

    std::string m_version = "0.0.0.0";
    std::string m_orders;
    SystemLanguage m_language = SystemLanguage::ChineseSimplified; // of the device
    std::optional<SystemLanguage> m_wantedLanguage;
    int m_frameRateCap = 60;
    bool m_isQuitting = false;
    bool m_hasWindow = false;
    bool m_isMouseShown = true;
    std::string m_openedAddress;
    std::string m_message;
    DrawList m_messageList;
    double m_messageEnds = 0;
    float m_messageHeight = 0;
};

} // namespace engine
