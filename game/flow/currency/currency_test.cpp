/*
 * Checks the currency manager in a scene without a display: bounds, affordability, the loss at
 * home and the way through the archive. The fixture counts how often OnCurrencyChanged is raised,
 * so the tests also notice a signal too many or too few.
 */
#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"

#include <gtest/gtest.h>

using enum ZoDirovu::CurrencyType;

struct Currency : testing::Test {
    engine::HeadlessScene scene;
    CurrencyManager& manager = scene.Add<CurrencyManager>();
    int changes = 0;

    Currency() {
        // One frame lets OnFirstFrame connect the manager to OnEnterBornPlace before a test raises
        // it.
        scene.Frames(1);
        manager.OnCurrencyChanged.Connect([this] { changes++; });
    }
};

TEST_F(Currency, StaysWithinItsBoundsAndTellsOfChanges) {
    CurrencyManager::SetCurrency(DizedevEmblem, 99995);
    // The counts begin after SetCurrency, which was change 1. Adding 10 to 99995 is cut to 99999
    // and makes 2; adding to a full amount changes nothing. Taking 99989 leaves 10, and taking 20
    // more stops at 0.
    const struct {
        int added, owned, changes;
    } steps[] = {{10, 99999, 2},  {10, 99999, 2}, {0, 99999, 2},  {INT_MAX, 99999, 2},
                 {-99989, 10, 3}, {-20, 0, 4},    {INT_MIN, 0, 4}};
    for (const auto& step : steps) {
        CurrencyManager::AddCurrency(DizedevEmblem, step.added);
        EXPECT_EQ(manager.DizedevEmblemNum(), step.owned) << step.added;
        EXPECT_EQ(changes, step.changes) << step.added;
    }
}

TEST_F(Currency, IsEnoughOrNot) {
    CurrencyManager::SetCurrency(DizedevEmblem, 9);
    const auto isEnough = [](int value, bool isCost) {
        return CurrencyManager::CheckHasEnoughCurrency(DizedevEmblem, value, isCost);
    };
    EXPECT_FALSE(isEnough(-10, true));
    EXPECT_TRUE(isEnough(-10, false)); // a gain
    EXPECT_TRUE(isEnough(-9, true));
    // The cost is 2147483648 here, which needs more than an int.
    EXPECT_FALSE(isEnough(INT_MIN, true));
    EXPECT_TRUE(CurrencyManager::CheckHasEnoughCurrency(SecrectData, 0, true));
}

TEST_F(Currency, OfTheDungeonIsLostAtHome) {
    MainLevelScene::OnEnterBornPlace.Raise();
    // The amount was 0 already, so setting it to 0 tells nobody.
    EXPECT_EQ(changes, 0);
    CurrencyManager::AddCurrency(SecrectData, 120);
    CurrencyManager::AddCurrency(DIAMOND, 3);
    MainLevelScene::OnEnterBornPlace.Raise();
    EXPECT_EQ(manager.SecDataNum(), 0);
    EXPECT_EQ(manager.DiamondNum(), 3);
    // Two gains and one loss.
    EXPECT_EQ(changes, 3);
}

TEST_F(Currency, ComesBackFromTheArchiveWithinItsBounds) {
    manager.Restore(Kelvane::PersistentData(CurrencyManager::SaveData{120000, -5}));
    EXPECT_EQ(manager.DizedevEmblemNum(), 99999);
    EXPECT_EQ(manager.DiamondNum(), 0);
    EXPECT_EQ(changes, 1);
    manager.Restore(manager.Persist());
    // The same amounts come back, yet Restore raises the signal again.
    EXPECT_EQ(changes, 2);
}
