/*
 * Checks how objects are found by their class: a singleton through its first living instance, a
 * collection through lists by exact class. Objects are destroyed along the way, and a frame is run
 * before their absence is checked.
 */
#include "foundation/objects/singletons.h"

#include "engine/headless_scene.h"

#include <gmock/gmock.h>

using engine::Log;
using testing::ElementsAre;

namespace {

class Manager : public Kelvane::SingletonMonoClass<Manager> {};

class Panel : public Kelvane::SelfCollectionMono<Panel> {};
class Shop : public Panel {};
class Map : public Panel {};

// Empties the log as it reads it, so each check sees just the messages since the one before.
std::vector<std::string> Logged() {
    std::vector<std::string> texts;
    for (const auto& entry : Log::Recent()) texts.push_back(entry.text);
    Log::Clear();
    return texts;
}

} // namespace

TEST(Singleton, FirstInstanceCountsUntilItIsDestroyed) {
    engine::HeadlessScene scene;
    EXPECT_EQ(Manager::Instance(), nullptr);
    EXPECT_THAT(Logged(), ElementsAre("Manager 单例没有实例化"));

    auto& first = scene.Add<Manager>();
    engine::Ref second = &scene.Add<Manager>();
    EXPECT_THAT(Logged(), ElementsAre("重复单例"));
    scene.Frames(1);
    // The duplicate was destroyed with its object, and the Ref to it now reads as null.
    EXPECT_EQ(second, nullptr);
    EXPECT_EQ(Manager::Instance(), &first);

    first.Object().Destroy();
    scene.Frames(1);
    auto& successor = scene.Add<Manager>();
    EXPECT_EQ(Manager::Instance(), &successor);
    EXPECT_TRUE(Logged().empty());
}

TEST(SelfCollection, ListsLiveInstancesByTheirExactClass) {
    engine::HeadlessScene scene;
    auto& shop = scene.Add<Shop>();
    auto& map = scene.Add<Map>();
    auto& secondShop = scene.Add<Shop>();
    EXPECT_THAT(Panel::All(), ElementsAre(&shop, &map, &secondShop));
    EXPECT_THAT(Panel::InstancesOf<Shop>(), ElementsAre(&shop, &secondShop));
    EXPECT_EQ(&Panel::Get<Shop>(), &shop);
    // Shop and Map derive from Panel but are listed under their own classes, so Panel itself has
    // no instance.
    EXPECT_THROW(Panel::Get<Panel>(), std::out_of_range);

    shop.Object().SetActive(false); // sleeping ones stay
    secondShop.Object().Destroy();
    scene.Frames(1);
    EXPECT_THAT(Panel::All(), ElementsAre(&shop, &map));
    EXPECT_THAT(Panel::InstancesOf<Shop>(), ElementsAre(&shop));
}
