/*
 * Plays the workshop with random two-finger taps, and with a death while a question is open, and
 * checks that neither upsets the money or the windows. Jab draws its targets from Controls, and
 * after each jab the first test compares Wealth with the sum taken at the start. The second test
 * follows one game from the open question through the death to the reward in the hall.
 */
#include "data/tables/ability_data.h"
#include "data/tables/equipment_data.h"
#include "game/stage/camera_manager.h"
#include "ui/screens/equipment_views.h"
#include "ui/screens/modifier_window.h"
#include "ui/screens/reward_window.h"
#include "ui/screens/testing/played_screens.h"

#include <gtest/gtest.h>

using Kelvane::Window;

namespace {

struct RoughHandling : ScreensTest {
    // In secret data: what the player has, has bought, and would get for scrap.
    static int Wealth() {
        using namespace ZoDirovu::Data;
        int wealth = SecretData();
        for (uint32_t id : Abilities().GetInstalledIds(ZoDirovu::AbilityObtainWay::Nature))
            wealth += AbilityData::Instance().Fixed().At(id)->price;
        // A piece of quality 2 counts 20, so dismantling it for 20 moves that sum into the purse
        // and leaves the total as it was.
        for (uint32_t id : Mecha().InventoryEquipmentIds())
            wealth += 10 * int(EquipmentData::GetQuality(id));
        return wealth;
    }

    // Of the question if there is one, or else of the open window.
    std::vector<engine::Selectable*> Controls() {
        auto& root = Shows("Confirm") ? Named("Confirm") : Window::Current()->Object();
        auto controls = root.FindAllBelow<engine::Selectable>();
        // Hidden controls and cells without gear are left out. Jab picks from the rest without a
        // check, so something must remain.
        std::erase_if(controls, [](engine::Selectable* control) {
            const auto* cell = control->As<EquipmentChoiceButton>();
            return !control->Object().Active() || (cell && !cell->GearId());
        });
        return controls;
    }

    // With two fingers at once, and now and then twice.
    void Jab() {
        const auto controls = Controls();
        const auto anywhere = [&] {
            return CenterOf(*controls[size_t(whim.IntBelow(0, int(controls.size())))]);
        };
        // The places are fixed before the first tap, so a second tap lands on the same spots even
        // if a question has opened there since. Both fingers may draw the same control.
        const engine::Vec2 first = anywhere(), second = anywhere();
        for (int taps = whim.IntThrough(1, 2); taps > 0; taps--) {
            input.PressFinger(0, first);
            input.PressFinger(1, second);
            Frames(1);
            input.LiftFinger(0);
            Lift(1);
        }
    }

    engine::Rng whim;
};

} // namespace

TEST_F(RoughHandling, NoOrderOfTapsInTheWorkshopMakesOrLosesMoney) {
    Order("stock 1000410 1000510 1000610 1001410 2000510 2000710 3000510 4000610; money 200");
    const int wealth = Wealth();
    std::set<int> purses;
    for (int jabs = 0; jabs < 600; jabs++) {
        if (Shows("PauseWindow")) Window::Current()->Leave(); // its button lies below the way out
        if (!Window::Current()) Touch("AvatarWidget");
        ASSERT_EQ(Window::Current(), &Window::Get<ModifierWindow>());
        Jab();
        ASSERT_EQ(Wealth(), wealth) << "after " << jabs;
        purses.insert(SecretData());
    }
    // Wealth would also hold if no tap ever bought or sold anything, so the purse must have shown
    // at least six different sums.
    EXPECT_GT(purses.size(), 5u) << "it has hardly traded";
}

TEST_F(RoughHandling, ADeathClosesTheWorkshopAndItsQuestionAndNoKeySkipsTheReward) {
    Order("stock 1000410");
    Touch("AvatarWidget");
    Touch(*Named("Cells").FindBelow<EquipmentChoiceButton>());
    Touch("InstallBtn");
    ASSERT_TRUE(Shows("Confirm"));

    Mecha().Death();
    EXPECT_FALSE(Window::Current() || Shows("Confirm"));
    EXPECT_NE(CameraManager::Instance()->MainCamera().LayerMask(), 0u) << "the end is seen";

    // The keys are pressed until the room is gone, for at most 200 rounds. The reward must still
    // be open afterwards, and only then does Escape close it.
    for (int tries = 0; tries < 200 && Range::Room(); tries++) {
        PressKey("Escape");
        PressKey("Return");
    }
    ArriveInTheHall();
    EXPECT_EQ(Window::Current(), &Window::Get<RewardWindow>());
    PressKey("Escape");
    EXPECT_TRUE(!Window::Current() && Mecha().IsFreeToAct() && input.MultiTouch());
}
