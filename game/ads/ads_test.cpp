/*
 * Tests the two advertisement services and the daily rewards against fake suppliers. The fakes
 * write each request into one shared story, as do the actions handed to a service, so a test can
 * compare the exact order of events as a line of words. Nothing happens by itself: the test raises
 * the events, delivers the videos and presses the button. Reading the story empties it, so each
 * expectation covers only what came after the last one.
 */
#include "engine/app/application.h"
#include "engine/fields.h"
#include "engine/storage/preferences.h"
#include "foundation/persistence/archive.h"
#include "game/ads/ad_rewards.h"
#include "game/ads/placement_ads_service.h"
#include "game/ads/slot_ads_service.h"
#include "game/flow/currency/currency_manager.h"
#include "game/range/testing/played_range.h"

#include <gtest/gtest.h>

namespace {

using engine::PlacementVideos;
using engine::SlotVideos;
using ZoDirovu::GameManager;

// A phone with both suppliers, which do only what the test tells them to. All that they are asked
// for and all that the game does about it goes into one story.
class Phone {
public:
    // Must run before a service is set up, so that the service finds these suppliers in the
    // application. The story is static and would otherwise begin with the words of an earlier
    // test.
    explicit Phone(engine::World& world) {
        auto& application = world.Get<engine::Application>();
        application.network.reset(network);
        application.dialog.reset(dialog);
        application.placementVideos.reset(placements);
        application.slotVideos.reset(slots);
        s_story.clear();
    }

    static void Tell(const char* word) {
        s_story += (s_story.empty() ? "" : " ") + std::string(word);
    }
    static std::string Story() { return std::exchange(s_story, ""); } // since it was asked last
    static AdActions Actions() {
        return {[] { Tell("reward"); }, [] { Tell("exit"); }, [] { Tell("click"); },
                [] { Tell("fallback"); }};
    }

    struct Network : engine::NetworkProbe {
        bool isUp = true;
        bool IsConnected() const override { return isUp; }
        // Stores the state before raising the signal, so a listener that calls IsConnected() gets
        // the same answer as its argument.
        void Set(bool up) { OnConnectionChanged.Raise(isUp = up); }
    };

    struct Dialog : engine::SystemDialog {
        std::function<void()> press;
        void Show(const std::string&, const std::string&, const std::string&,
                  std::function<void()> onButton) override {
            press = onButton;
        }
    };

    struct Placements : PlacementVideos {
        bool IsSupported() const override { return true; }
        void Initialize(const std::string&, bool) override {
            Tell("init");
            // Raised within Initialize(), so a service has to be listening before it calls that;
            // otherwise its first load would never come.
            OnInitialized.Raise(true);
        }
        void Load(const std::string&) override { Tell("load"); }
        void Show(const std::string&) override { Tell("show"); }
    };

    struct Slots : SlotVideos {
        struct Film : Video {
            explicit Film(Slots& supplier) : supplier(supplier) {}
            void Show(std::function<void(Event)> onEvent, std::function<void(float)>) override {
                Tell("show");
                // Kept in the supplier and not in the film, so the test can report events whatever
                // the service does with the film.
                supplier.report = onEvent;
            }
            Slots& supplier;
        };
        // Holds the callback of the latest Load(). Deliver() needs at least one load before it,
        // since calling an empty std::function throws.
        std::function<void(std::unique_ptr<Video>)> deliver;
        std::function<void(Event)> report;

        bool IsSupported() const override { return true; }
        void Initialize(const Configuration&,
                        std::function<void(bool, const std::string&)> onEnded) override {
            Tell("init");
            onEnded(true, "");
        }
        void RequestPermissionIfNecessary() override { Tell("permission"); }
        void Load(const Slot&, std::function<void(std::unique_ptr<Video>)> onCached) override {
            Tell("load");
            deliver = onCached;
        }
        void Deliver() { deliver(std::make_unique<Film>(*this)); }
    };

    Network* network = new Network; // the application owns all four
    Dialog* dialog = new Dialog;
    Placements* placements = new Placements;
    Slots* slots = new Slots;

private:
    static inline std::string s_story;
};

struct PlacementAdsTest : testing::Test {
    using enum PlacementVideos::Event;

    // Init() has already run as a member initialiser. Reading the story here also empties it for
    // the test itself.
    PlacementAdsTest() { EXPECT_EQ(phone.Story(), "init load"); }

    void Show() { service.ShowRewarded(phone.Actions()); }
    // Raises the events for the placement that the service was set up with, and returns all that
    // has been told since the last reading, including what happened before this call.
    std::string After(std::initializer_list<PlacementVideos::Event> events) {
        for (const auto event : events) phone.placements->OnEvent.Raise("Daily", event);
        return phone.Story();
    }

    // The order of these three matters: the phone puts its suppliers into the scene's world, and
    // the service is then initialised with them.
    engine::HeadlessScene scene;
    Phone phone{scene.world};
    PlacementAdsService& service = PlacementAdsService::Init("game", true, "Daily");
};

TEST_F(PlacementAdsTest, VideoIsShownOnceItIsLoadedAndRewardsOnce) {
    service.OnExitRewardedAd.Connect([] { Phone::Tell("left"); });
    Show();
    // Asking twice before the video is loaded still shows it once, and another placement's Loaded
    // does not set it off.
    Show();
    phone.placements->OnEvent.Raise("Another", Loaded);
    EXPECT_EQ(phone.Story(), "");
    EXPECT_EQ(After({Loaded, Started}), "show");
    // Asking while the video runs adds nothing: one reward follows, and the Loaded after it finds
    // no request waiting.
    Show();
    EXPECT_EQ(After({Clicked, Clicked, Completed}), "click reward exit left load");
    EXPECT_EQ(After({Loaded}), "");
}

TEST_F(PlacementAdsTest, FailedLoadIsAnsweredAndALaterOneShowsNothing) {
    Show();
    EXPECT_EQ(After({NotLoaded}), "fallback exit");
    // The network's return sets off the new load. The request was already answered by the failure,
    // so the video that arrives now is not shown.
    phone.network->Set(true);
    EXPECT_EQ(After({Loaded}), "load");
}

TEST_F(PlacementAdsTest, SkippedVideoGivesNothingAndIsUsedUp) {
    After({Loaded});
    Show();
    EXPECT_EQ(After({Skipped}), "show fallback exit");
    // The skipped video is used up, so this request has to load another instead of showing it
    // again.
    Show();
    EXPECT_EQ(phone.Story(), "load");
}

TEST_F(PlacementAdsTest, WithoutANetworkNothingIsTried) {
    After({Loaded});
    phone.network->Set(false);
    Show();
    // The loaded video stays unshown without a network. Here exit comes before fallback, the
    // reverse of a failed load.
    EXPECT_EQ(phone.Story(), "exit fallback");
}

TEST(SlotAdsTest, ShowsOnlyTheVideoThatItHasAndThatOnce) {
    using enum SlotVideos::Event;
    engine::HeadlessScene scene;
    Phone phone(scene.world);
    GameManager::ActivateAdProvider();
    GameManager::Ad()->ShowRewarded(phone.Actions());
    // The first load comes from the activation, the second from the request that found no video.
    // That request is answered at once and does not wait for the delivery.
    EXPECT_EQ(phone.Story(), "init load load fallback exit");

    phone.slots->Deliver();
    GameManager::Ad()->ShowRewarded(phone.Actions());
    // Completed and Rewarded both arrive, yet the reward is given once; the next video is loaded
    // only after Closed.
    for (const auto event : {Started, Completed, Rewarded, Closed}) phone.slots->report(event);
    EXPECT_EQ(phone.Story(), "show reward exit load");

    phone.slots->Deliver();
    GameManager::Ad()->ShowRewarded(phone.Actions());
    // A failure to show runs the fallback alone, with neither an exit nor a new load; the load
    // comes with the next request.
    phone.slots->report(Failed);
    EXPECT_EQ(phone.Story(), "show fallback");
    GameManager::Ad()->ShowRewarded(phone.Actions());
    EXPECT_EQ(phone.Story(), "load fallback exit");
}

TEST(SlotAdsTest, PermissionIsExplainedUntilItWasAskedFor) {
    engine::HeadlessScene scene;
    Phone phone(scene.world);
    GameManager::ActivateAdProvider();
    EXPECT_EQ(scene.world.Get<engine::Preferences>().Get("SlotVideosHasAnsweredPermissionRequest"),
              "False");
    // Taking the action out leaves press empty, so the check at the end can tell that the second
    // activation has shown no dialog.
    std::exchange(phone.dialog->press, {})();
    EXPECT_EQ(phone.Story(), "init load permission");

    GameManager::ActivateAdProvider();
    EXPECT_FALSE(phone.dialog->press);
}

// No phone is set up here, so the application keeps its own suppliers: one service answers with
// nullptr, the other throws.
TEST(AdsTest, DesktopsHaveNoSupplier) {
    engine::HeadlessScene scene;
    EXPECT_EQ(SlotAdsService::Init("", "slot", {}), nullptr);
    EXPECT_THROW(PlacementAdsService::Init("game", true, "Daily"), std::runtime_error);
}

TEST(AdsTest, PlayedGameAsksNoSupplierForAnything) {
    std::optional<Phone> phone;
    const auto runOnThePhone = [&] {
        // The world exists only once the game starts this source, so the phone is made here, ahead
        // of the scene whose objects might ask for it.
        phone.emplace(engine::World::Current());
        DungeonScene().create();
    };
    PlayedGame game(engine::SceneSource{"Phone", runOnThePhone});
    ASSERT_TRUE(game.RunUntil(
        [] { return Player::Current() && Player::Current()->RelativeDungRoom(); }, 5));
    // A returning network and the way out of the dungeon are both tried here; neither may reach a
    // supplier.
    phone->network->Set(true);
    MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
    game.Run(3);
    EXPECT_EQ(phone->Story(), "");
}

TEST(AdRewardTest, IsGivenOnceADayAlsoOverARestart) {
    using ZoDirovu::AdReward::AdRewardManager;
    static constexpr int64_t k_noon = 1767268800, k_hour = 3600;

    // Outlives the single starts below, so what one of them saves can be read by the next.
    const engine::TemporaryDataFolder files;
    // One start of the game, in which the reward is asked for twice.
    const auto emblemsGivenAt = [](int64_t time) {
        // Each start has a world of its own and thus a new reward manager; the date of the last
        // gift can reach it only through the saved files.
        engine::HeadlessScene scene;
        scene.world.SetLocalTime(time);
        const auto& purse = scene.Add<CurrencyManager>();
        auto& storage = SaveManager::Instance().PersistentSave();
        // The archive has to be read before the first Instance() below, because the manager looks
        // for its stored dates only while it is constructed.
        storage.ReadAsync();
        scene.Frames(3);

        const int before = purse.DizedevEmblemNum();
        AdRewardManager::Instance().Reward(0).Provide();
        AdRewardManager::Instance().Reward(0).Provide();
        // Each reward has its own date, so giving the first one does not hold back the second.
        EXPECT_FALSE(AdRewardManager::Instance().Reward(1).IsCooldown());
        storage.WriteAllAsync();
        // Gives the write some frames to finish before the scene is gone; the next start depends
        // on its result.
        scene.Frames(3);
        return purse.DizedevEmblemNum() - before;
    };
    EXPECT_EQ(emblemsGivenAt(k_noon), 10);
    EXPECT_EQ(emblemsGivenAt(k_noon + 23 * k_hour), 0);
    // Exactly one day later the cooldown is over, since now less 24 hours equals the last date and
    // is no longer before it.
    EXPECT_EQ(emblemsGivenAt(k_noon + 24 * k_hour), 10);
}

} // namespace
