/*
 * Checks how assets are fetched, with loads that end at once and with loads that take frames, and
 * how they are found by label or address. The fixture puts tables into the catalogue, and each
 * table counts its Init calls, which shows the path that a request took.
 */
#include "foundation/flow/asset_catalog_helper.h"

#include "engine/base/log.h"
#include "engine/headless_scene.h"

#include <gmock/gmock.h>

using namespace Kelvane;
using engine::Catalogue;

namespace {

class Table : public engine::Asset, public IInitialize<> {
public:
    int inits = 0;
    bool IsInitialized() const override { return inits > 0; }
    void Init() override { inits++; }
};

} // namespace

struct AssetAccess : testing::Test {
    engine::HeadlessScene scene;
    engine::Ref<Table> table = &Made("TableGroup/First");
    Table& Made(const char* key) {
        // Adds a key only once, as the tests share keys; the count starts again at 0 for whoever
        // asks.
        if (!Catalogue::Get().Has(key))
            Catalogue::Get().Add(std::make_unique<Table>(), key, {"TableGroup"});
        auto& made = Catalogue::Get().Load<Table>(key);
        made.inits = 0;
        return made;
    }
};

TEST_F(AssetAccess, ResidentAssetsAreReadyAtOnce) {
    EXPECT_EQ(AAExtensions::GetAsset(table), table.Get());
    EXPECT_EQ(AAExtensions::GetAssetAsync(table).await_resume(), table.Get());
    // One Init from each of the two calls: a loaded asset is initialised at every access.
    EXPECT_EQ(table->inits, 2);
    EXPECT_EQ(AAExtensions::GetAsset(engine::Ref<Table>()), nullptr);
}

TEST_F(AssetAccess, WhoCannotWaitForASlowLoadIsTold) {
    const SlowLoading slow(3);
    const auto loading = AAExtensions::GetAssetAsync(table);
    EXPECT_FALSE(loading.IsDone());
    // The load begun above is still under way, and GetAsset can't wait for it.
    EXPECT_THROW(AAExtensions::GetAsset(table), std::runtime_error);
    scene.Frames(4);
    EXPECT_EQ(loading.await_resume(), table.Get());
    // GetAssetAsync doesn't call Init after a wait, so the count rises only with the next access.
    EXPECT_EQ(table->inits, 0);
    AAExtensions::GetAsset(table);
    EXPECT_EQ(table->inits, 1);

    const engine::Ref second = &Made("TableGroup/Second");
    // Nobody has requested this one, so GetAsset loads it on the spot: it returns the asset
    // without Init and logs a warning.
    EXPECT_EQ(AAExtensions::GetAsset(second), second.Get());
    EXPECT_EQ(second->inits, 0);
    EXPECT_EQ(engine::Log::Recent().back().text,
              "使用了同步载入素材 TableGroup/Second：或许应该考虑预载");
}

TEST_F(AssetAccess, FindsAssetsByLabelOrAddress) {
    Made("TableGroup/Second");
    int heard = 0;
    const std::function<void(Table&)> count = [&](Table&) { heard++; };
    EXPECT_EQ(AssetCatalogHelper::LoadAssetsAsync("TableGroup", count).await_resume().size(), 2u);
    EXPECT_EQ(heard, 2);
    const auto byAddress =
        AssetCatalogHelper::BuildAddressToResourceDictionary<Table>("TableGroup").await_resume();
    EXPECT_EQ(byAddress.at("TableGroup/First"), table.Get());
    // The addresses come out of a map and are therefore sorted, whatever the order of adding.
    EXPECT_THAT(
        AssetCatalogHelper::TryLoadLocationsAsync<Table>("TableGroup").await_resume().value(),
        testing::ElementsAre("TableGroup/First", "TableGroup/Second"));
    EXPECT_FALSE(AssetCatalogHelper::TryLoadLocationsAsync<Table>("Nothing").await_resume());
    EXPECT_TRUE(AssetCatalogHelper::IfResourceExists<Table>("TableGroup/First"));
    // With an unknown key the Try form returns nothing, while LoadAssetsAsync throws.
    EXPECT_FALSE(AssetCatalogHelper::TryLoadAssetsAsync("Nothing", count).await_resume());
    EXPECT_THROW(AssetCatalogHelper::LoadAssetsAsync("Nothing", count).await_resume(),
                 std::runtime_error);
}
