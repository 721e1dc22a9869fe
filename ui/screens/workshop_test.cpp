/*
 * Works the equipment and ability pages of the workshop by touch, and once by mouse. The tests
 * begin with orders that set up stock or money, open the window, and pick a cell, a slot or an
 * ability for the buttons and detail cards to act on. Results are read from the screen as well as
 * from the player and the purse, so a picture or price that lags behind the data is noticed, too.
 */
#include "engine/testing/authored.h"
#include "equipment/weapon/basic_weapon.h"
#include "ui/framework/toast.h"
#include "ui/screens/ability_views.h"
#include "ui/screens/equipment_views.h"
#include "ui/screens/testing/played_screens.h"
#include "ui/screens/trade_button.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::EndsWith;

namespace {

struct Workshop : ScreensTest {
    // Hides the Open of PlayedScreens. The text is a list of orders, and they are given before the
    // touch on AvatarWidget opens the workshop.
    void Open(std::string_view orders) {
        Order(orders);
        Touch("AvatarWidget");
    }
    std::vector<EquipmentChoiceButton*> Cells() {
        return Named("Cells").FindAllBelow<EquipmentChoiceButton>();
    }
    // Cells also returns the empty ones, so an index into this list fits Cells only while the
    // filled cells come first.
    std::vector<uint32_t> Listed() {
        std::vector<uint32_t> ids;
        for (const auto* cell : Cells())
            if (cell->GearId()) ids.push_back(*cell->GearId());
        return ids;
    }
    std::optional<uint32_t> InSlot(const char* slot) {
        return On<EquipmentChoiceButton>(slot).GearId();
    }
    bool CanPress(const char* button) { return On<engine::Button>(button).IsInteractable(); }
    std::string PriceOn(const char* button) { return On<TradeButton>(button).PriceText().Text(); }
    std::string PictureOn(engine::SceneObject& object) {
        return object.FindBelow<engine::Image>()->Picture()->Key();
    }
};

} // namespace

TEST_F(Workshop, AStoredWeaponGoesIntoTheChosenSlotAndFires) {
    Open("stock 1000410 1000510 1000610 2000510; take 1000210");
    // 2000510 is in stock as well, but the page that opens first lists weapons only.
    EXPECT_THAT(Listed(), ElementsAre(1000210, 1000410, 1000510, 1000610));
    EXPECT_EQ(Cells().size(), 24u);
    EXPECT_FALSE(CanPress("InstallBtn"));

    Touch(*Cells()[1]);
    EXPECT_EQ(Named("Dmg").Find<GearDataPropertyView>()->Value->Text(), "7");
    EXPECT_EQ(Named("Mass").Find<GearDataPropertyView>()->Value->Text(), "0.6t");
    Touch("InstallBtn");
    EXPECT_FALSE(Named("ConfirmPicture").Find<engine::Image>()->Enabled());
    EXPECT_TRUE(Named("RejectPicture").Find<engine::Image>()->Enabled()); // what it holds
    Touch("RejectBtn"); // the second slot, although the first is empty
    EXPECT_EQ(InSlot("Weapon1Slot"), std::nullopt);
    EXPECT_EQ(InSlot("Weapon2Slot"), 1000410u);
    // 1000310 was in the second slot and returns to the list in place of 1000410.
    EXPECT_THAT(Listed(), ElementsAre(1000210, 1000310, 1000510, 1000610));
    EXPECT_FALSE(CanPress("InstallBtn"));

    PressKey("Escape");
    EXPECT_EQ(Kelvane::Window::Current(), nullptr);
    Touch("SwitchWeaponButton"); // its hand is the empty one
    Run(1);
    Hold(0, engine::Rectangle::Of(Named("FiringJoystick")));
    Run(1.5);
    EXPECT_EQ(Mecha().CurrentWeapon()->EquipmentID(), 1000410u);
    // Heat above 0 is the sign that the weapon has fired.
    EXPECT_GT(Mecha().CurrentWeapon()->CurHeatRate(), 0);
}

TEST_F(Workshop, PaysOnceForWhatMayBeDismantled) {
    Open("give 4000610; stock 1000610 1001510");
    Touch("CoreSlot");
    EXPECT_EQ(PriceOn("DisassemblyBtn"), "+20");
    for (int taps = 0; taps < 2; taps++) Touch("DisassemblyBtn");
    EXPECT_EQ(InSlot("CoreSlot"), std::nullopt);
    // The second tap finds the slot empty and pays nothing.
    EXPECT_EQ(SecretData(), 20);

    // The next piece moves up into the chosen cell, and must not go with it.
    Touch("WeaponFilter");
    Touch(*Cells()[0]);
    for (int taps = 0; taps < 2; taps++) Touch("DisassemblyBtn");
    EXPECT_THAT(Listed(), ElementsAre(1001510));
    // 20 from the core and 30 from 1000610.
    EXPECT_EQ(SecretData(), 50);

    // The body and the weapon in the first slot can't be dismantled: they stay in place, and a
    // toast appears instead of money.
    for (const char* slot : {"ArmorSlot", "Weapon1Slot"}) {
        Touch(slot);
        Touch("DisassemblyBtn");
        EXPECT_TRUE(InSlot(slot)) << slot;
    }
    EXPECT_TRUE(world.FindFirst<Kelvane::Toast>());
    EXPECT_EQ(SecretData(), 50);
}

TEST_F(Workshop, ComparesAndShowsANewBodyAndTakesOffOnlyCores) {
    Open("give 4000610 3000410; stock 2000510 3000510");
    Touch("ArmorFilter");
    Touch(*Cells()[0]);
    // The left card holds what is worn, the right one the piece that would replace it.
    EXPECT_EQ(On<EquipmentDetailPanel>("LeftCard").GearId(), 2000210u);
    EXPECT_EQ(On<EquipmentDetailPanel>("RightCard").GearId(), 2000510u);
    Touch("InstallBtn");
    EXPECT_EQ(InSlot("ArmorSlot"), 2000510u);
    EXPECT_THAT(PictureOn(Named("Hip")), EndsWith("2000510"));
    EXPECT_THAT(PictureOn(Named("Feet")), testing::HasSubstr("flue_hover"));

    Touch("EngineFilter");
    Touch(*Cells()[1]);
    Touch("InstallBtn");
    EXPECT_THAT(PictureOn(Named("Feet")), EndsWith("3000510"));

    // For the body a touch on UninstallBtn changes nothing, and for the weapon the button can't be
    // pressed. Only the core comes off and goes back to the list.
    Touch("ArmorSlot");
    Touch("UninstallBtn");
    EXPECT_EQ(InSlot("ArmorSlot"), 2000510u);
    Touch("Weapon1Slot");
    EXPECT_FALSE(CanPress("UninstallBtn"));
    Touch("CoreSlot");
    Touch("UninstallBtn");
    EXPECT_EQ(Mecha().CoreMode(), nullptr);
    EXPECT_THAT(Listed(), ElementsAre(4000610));
}

TEST_F(Workshop, MarksOnTheLoadWhatAPieceWouldChange) {
    Open("stock 1000410 2000710 3000710");
    const auto change = [&] { // in thousandths of the bar; below 0 for a lighter load
        if (!Shows("Change")) return 0;
        const auto& mark = *Named("Change").Find<engine::Image>();
        const float share =
            mark.Place().Width() / engine::Rectangle::Of(Named("Carried")).Width() * 1000;
        // A width has no sign, so the colour decides: white marks a lighter load.
        return engine::RoundToInt(mark.Color() == engine::k_white ? -share : share);
    };
    // Nothing is installed on the way, so each piece is compared with the same outfit. The rifle
    // gives 0.28 / 3.6 = 0.078. The engine is lighter but lowers the limit: a load of 2.2 t fills
    // 2.2 / 3.6 = 0.611 of the bar, and 2.0 / 3 = 0.667 with the new one, which is 56 thousandths
    // more.
    const std::pair<const char*, int> pieces[] = {
        {"WeaponFilter", 78},  // 0.6 t for the rifle's 0.32, of 3.6
        {"ArmorFilter", -125}, // 0.45 for 0.9
        {"EngineFilter", 56}}; // 0.5 for 0.7, but they carry only 3
    for (const auto& [filter, expected] : pieces) {
        Touch(filter);
        EXPECT_EQ(change(), 0) << filter;
        Touch(*Cells()[0]);
        EXPECT_EQ(change(), expected) << filter;
    }
    Touch("NatureAbilityTab"); // the load is seen there, too
    EXPECT_EQ(change(), 0);
    Touch("EquipmentTab");

    Touch("Weapon2Slot"); // it is compared with the blade
    Touch(*Cells()[0]);
    // 0.32 / 3.6 = 0.089, so the blade weighs 0.28 t against the 0.6 t of the new weapon.
    EXPECT_EQ(change(), 89);
    Touch("Weapon2Slot");
    EXPECT_EQ(change(), 0);
}

TEST_F(Workshop, SellsOnlyTheAbilityOnItsCardAndBuysItBack) {
    Open("money 100");
    Touch("NatureAbilityTab");
    EXPECT_FALSE(Shows("InstalledBtn"));
    Touch("HeatBtn");
    Touch("Place1");
    EXPECT_EQ(PriceOn("BuyBtn"), "-50");
    // The point is taken once, so the second tap hits the same spot whichever button is there
    // after the purchase. Touch would look for BuyBtn again and wait longer between the taps.
    const engine::Vec2 buy = CenterOf(On<TradeButton>("BuyBtn"));
    for (int taps = 0; taps < 2; taps++) { // the second one must not sell it again
        input.PressFinger(0, buy);
        Frames(1);
        Lift(0);
    }
    EXPECT_TRUE(Abilities().IsInstalled(220100));
    EXPECT_EQ(SecretData(), 50);
    EXPECT_THAT(TextOf("InstalledBtn"), EndsWith("1/7"));
    EXPECT_THAT(PictureOn(Named("Tip1")), EndsWith("heat"));

    Touch("Place2");
    // Place2 costs more than the 50 that are left. The button is red but can still be touched, and
    // the purse must not change.
    EXPECT_EQ(On<TradeButton>("BuyBtn").PriceText().Color(), (engine::Color{1, 0, 0, 1}));
    Touch("BuyBtn");
    EXPECT_EQ(SecretData(), 50);
    Touch("CoolBtn");
    EXPECT_FALSE(Shows("BuyBtn") || Shows("SellBtn"));

    Touch("InstalledBtn");
    Touch(*Named("InstalledPanel").FindBelow<AbilityChoiceButton>());
    Touch("SellBtn");
    // Selling gives back the full 50, and the card stays on the ability, so that BuyBtn can buy it
    // again.
    EXPECT_EQ(SecretData(), 100);
    EXPECT_THAT(TextOf("InstalledBtn"), EndsWith("0/7"));

    Touch("BuyBtn");
    Touch("CloseBtn");
    GoHome();
    Launch(0.5);
    Open("give 251102");
    EXPECT_TRUE(Shows("Cells")) << "it opens on its first page";
    Touch("NatureAbilityTab");
    EXPECT_FALSE(Shows("InstalledBtn") || world.FindFirst<AbilityChoiceButton>());
    Touch("AcquiredAbilityTab");
    Touch("Place1");
    EXPECT_EQ(On<AbilityDetailPanel>("Detail").Id(), 251102u);
}

TEST_F(Workshop, ACardThatAnyTouchClosesOutlastsTheOneThatOpensIt) {
    Open("stock 1000410");
    auto& card = *Named("EquipmentModifierWindow").Child("RightCard")->Find<EquipmentDetailPanel>();
    // Set before the first touch, because the touch that opens the card must not count as the one
    // that closes it.
    engine::Authored<bool>(card, "m_isAnyKeyClose") = true;
    Touch(*Cells()[0]);
    EXPECT_TRUE(Shows("RightCard"));
    Touch("Cradle");
    EXPECT_FALSE(Shows("RightCard"));
}

TEST_F(Workshop, TakesTheMouseOnAWideScreenWithFourColumns) {
    engine::SetScreenSize({2400, 1080});
    Order("stock 1000410");
    Frames(2);
    const auto click = [&](const engine::Component& control) {
        input.MoveMouse(CenterOf(control));
        // Press and release each get 0.2 seconds, so the window has reacted before the next click.
        for (const bool isDown : {true, false}) {
            input.SetMouseButton(0, isDown);
            Run(0.2);
        }
    };
    click(engine::Rectangle::Of(Named("AvatarWidget")));
    // Cells 0 and 3 share a row and cell 4 lies below them, as y grows upwards. That makes four
    // columns.
    EXPECT_EQ(CenterOf(*Cells()[3]).y, CenterOf(*Cells()[0]).y);
    EXPECT_LT(CenterOf(*Cells()[4]).y, CenterOf(*Cells()[0]).y);
    click(*Cells()[0]);
    click(On<engine::Button>("DisassemblyBtn"));
    EXPECT_EQ(SecretData(), 20);
}
