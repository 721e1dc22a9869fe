/*
 * Plays the arms dealer and the mecha seller through their windows and reads the result from the
 * screen and from the game's state. Shopper starts a game in the hall and wraps the steps that the
 * tests share. Tests that span a restart keep one TemporaryDataFolder alive outside the game's
 * scope, so that the next Shopper reads what the last one saved.
 */
#include "data/tables/equipment_data.h"
#include "engine/storage/files.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "equipment/progression/equipment_delivery.h"
#include "npc/shops/arms_dealer_window.h"
#include "npc/shops/mecha_seller_window.h"
#include "npc/shops/mecha_views.h"
#include "ui/screens/testing/played_screens.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using Kelvane::Window;
using testing::Each;
using testing::ElementsAre;
using ZoDirovu::Data::EquipmentData;

// In the hall, as after a start of the game.
struct Shopper : PlayedScreens {
    Shopper() : PlayedScreens(InTheHall()) {}

    template <class Shop> void Enter() {
        Window::Get<Shop>().Enter();
        Run(0.3);
    }
    // The ids come in shelf order, so Stock()[1] is what "Piece 2" sells. value() throws on a
    // shelf without an item, so this is for filled shelves only.
    std::vector<uint32_t> Stock() {
        std::vector<uint32_t> ids;
        for (auto* piece : Named("Pieces").FindAllBelow<ArmsChoiceButton>())
            ids.push_back(piece->ItemId().value());
        return ids;
    }
    // One colour for each child of Pieces, so a position speaks of the same piece as in Stock().
    // The part is a path below the piece and must exist on all of them.
    std::vector<engine::Color> ColorsOf(std::string_view part) {
        std::vector<engine::Color> colors;
        for (engine::SceneObject* piece : Named("Pieces").Children())
            colors.push_back(piece->Child(part)->Find<engine::Element>()->Color());
        return colors;
    }
    void ChooseMecha(uint32_t id) {
        for (auto* line : Named("MechaSellerWindow").FindAllBelow<MechaChoiceButton>())
            if (line->ItemId() == id) events.Click(line->Object()); // it may be scrolled away
        Frames(1);
    }
};

constexpr engine::Color k_lit{1, 1, 1, 1}, k_greyed{0.5f, 0.5f, 0.5f, 1}, k_tooDear{1, 0, 0, 1};

} // namespace

TEST(ArmsDealer, SellsForTheNextRunAndKeepsHisStockUntilThePlayerComesHome) {
    // Outlives both games, for the second must find the first one's save.
    engine::TemporaryDataFolder device;
    uint32_t bought = 0;
    std::vector<uint32_t> stock;
    {
        Shopper game;
        // A piece for 10 leaves 15, and new stock for 10 leaves 5, which is too little for either.
        game.SetEmblems(25);
        game.Frames(2); // the empty shelves are hidden
        game.Enter<ArmsDealerWindow>();
        EXPECT_EQ(Window::Get<ArmsDealerWindow>().CurrentItemId(), game.Stock()[0]);
        game.Touch("Piece 2");
        bought = game.Stock()[1];
        game.Touch("BuyBtn");
        // The event is raised past the button itself, and a sold piece must not be charged twice:
        // 25 - 10 stays 15.
        game.Named("BuyBtn").Find<TradeButton>()->OnClicked.Raise(); // however that may come about
        EXPECT_EQ(game.Emblems(), 15);
        EXPECT_THAT(game.ColorsOf("Icon"), ElementsAre(k_lit, k_greyed, k_lit, k_lit));
        EXPECT_THAT(game.ColorsOf("Tag/Cost/Amount"), Each(k_lit));

        game.Touch("RefreshBtn");
        game.Touch("ConfirmBtn");
        stock = game.Stock();
        EXPECT_THAT(stock, Each(testing::Ne(bought)));
        EXPECT_THAT(game.ColorsOf("Tag/Cost/Amount"), Each(k_tooDear));
        // With 5 left, neither a piece nor new stock can be had, so money and shelves must stay as
        // they are.
        game.Touch("BuyBtn");
        game.Touch("RefreshBtn");
        game.Touch("ConfirmBtn");
        EXPECT_EQ(game.Emblems(), 5);
        EXPECT_EQ(game.Stock(), stock);
        game.Touch("CloseBtn");
    }
    Shopper game;
    game.Enter<ArmsDealerWindow>();
    EXPECT_EQ(game.Stock(), stock);
    EXPECT_EQ(game.Emblems(), 5);
    game.SetEmblems(10);
    game.Touch("Piece 4");
    game.Touch("BuyBtn");
    EXPECT_EQ(game.Emblems(), 0);
    game.Touch("CloseBtn");

    game.Launch();
    EXPECT_THAT(game.Mecha().InventoryEquipmentIds(), testing::IsSupersetOf({bought, stock[3]}));
    game.GoHome();
    game.Enter<ArmsDealerWindow>();
    // Coming home from a run brings new stock, which the restart alone did not.
    EXPECT_NE(game.Stock(), stock);
    EXPECT_THAT(game.ColorsOf("Icon"), ElementsAre(k_lit, k_lit, k_lit, k_lit));
}

TEST(ArmsDealer, WrapsUpEachPieceThatIsSold) {
    Shopper game;
    game.SetEmblems(50);
    game.Frames(2);
    game.Enter<ArmsDealerWindow>();
    // Twice, to show that the flash can start anew. Its image is on at the sale and off by 0.5,
    // and the object is hidden by 1.0.
    for (const char* piece : {"Piece 1", "Piece 2"}) {
        game.Touch(piece);
        game.Touch("BuyBtn");
        EXPECT_TRUE(game.Named("Flash").Find<engine::Image>()->Enabled());
        game.Run(0.5);
        EXPECT_FALSE(game.Named("Flash").Find<engine::Image>()->Enabled());
        game.Run(0.5);
        EXPECT_FALSE(game.Shows("Flash"));
    }

    game.Touch("Piece 3");
    game.Touch("BuyBtn");
    // The window closes with the effect still under way; on return nothing named Sale may be left
    // on show.
    game.Touch("CloseBtn"); // before it is wrapped up
    game.Run(0.5);
    game.Enter<ArmsDealerWindow>();
    EXPECT_FALSE(game.Shows("Sale"));
}

TEST(ArmsDealer, SellsOutAllThatCanBeFoundAndThenHasEmptyShelves) {
    Shopper game;
    game.SetEmblems(9999);
    game.Enter<ArmsDealerWindow>();
    auto& restock = *game.Named("RefreshBtn").Find<engine::Button>();
    for (int round = 0;; round++) {
        // Fails the test if the dealer doesn't run dry, for otherwise the loop stops only when the
        // restock button can't be pressed.
        ASSERT_LT(round, 100);
        for (engine::Button* piece : Window::Get<ArmsDealerWindow>().ItemBtns()) {
            game.events.Click(piece->Object());
            game.events.Click(game.Named("BuyBtn"));
        }
        game.Frames(2);
        if (!restock.Interactable()) break; // he would bring nothing for the fee
        game.Touch("RefreshBtn");
        game.Touch("ConfirmBtn");
    }
    // Equality checks both ways: each piece that is neither initial nor in need of an unlock was
    // delivered, and no other was.
    for (const auto& [id, piece] : EquipmentData::Instance().Fixed())
        EXPECT_EQ(EquipmentDelivery::Instance()->DeliveryIds().contains(id),
                  !piece->isInitial && !piece->needUnlock)
            << id;

    game.GoHome();
    game.Enter<ArmsDealerWindow>();
    EXPECT_FALSE(game.Shows("Piece 1") || game.Shows("Story") || restock.Interactable());
    const int left = game.Emblems();
    game.Touch("BuyBtn");
    EXPECT_EQ(game.Emblems(), left);
}

TEST(MechaSeller, SellsEachMechaForWhatItsButtonSaysAndTheyAreThereAfterARestart) {
    static constexpr struct {
        uint32_t id;
        int price;
        uint32_t armor, legs;
    } k_mechas[] = {{1001, 300, 2000310, 3000310},
                    {1003, 500, 2000410, 3000410},
                    {1008, 600, 2000210, 3000410},
                    {1009, 750, 2000410, 3000210},
                    {1010, 900, 2000310, 3000210}};
    const auto wears = [](const auto& mecha) {
        return Shopper::Mecha().ArmorMode()->EquipmentID() == mecha.armor &&
               Shopper::Mecha().EngineMode()->EquipmentID() == mecha.legs;
    };
    engine::TemporaryDataFolder device;
    {
        Shopper game;
        for (const auto& mecha : k_mechas) {
            SCOPED_TRACE(mecha.id);
            // One emblem short is refused and the exact price is enough: 1001 stays locked at 299
            // and leaves 0 at 300. The window is entered anew each round because a purchase closes
            // it.
            game.SetEmblems(mecha.price - 1);
            game.Enter<MechaSellerWindow>();
            game.ChooseMecha(mecha.id);
            EXPECT_EQ(game.Named("BuyBtn").Find<TradeButton>()->Price(),
                      (Price{ZoDirovu::CurrencyType::DizedevEmblem, -mecha.price}));
            game.Touch("BuyBtn");
            EXPECT_FALSE(game.Mechas().IsUnlocked(mecha.id));
            game.SetEmblems(mecha.price);
            game.Touch("BuyBtn");
            EXPECT_EQ(game.Emblems(), 0);
            EXPECT_TRUE(wears(mecha));
            EXPECT_FALSE(Window::Current());
        }
        // Goes to the mecha bought last, 1010, which is why that one alone shows 3 below.
        game.Mechas().AddExp(250);
        MainLevelScene::Instance()->WriteAllAsync();
        // Gives the asynchronous write time to finish before the game is torn down.
        game.Run(0.2);
    }
    Shopper game;
    EXPECT_TRUE(wears(k_mechas[4]));
    for (const auto& mecha : k_mechas) {
        game.Enter<MechaSellerWindow>();
        game.ChooseMecha(mecha.id);
        EXPECT_EQ(game.TextOf("Number"), mecha.id == 1010 ? "3" : "1");
        game.Touch("PilotBtn");
        EXPECT_TRUE(wears(mecha)) << mecha.id;
    }
    game.Enter<MechaSellerWindow>();
    // Without a choice the first line is taken, 1000, though the player pilots 1010 at this point.
    game.Touch("PilotBtn");
    EXPECT_EQ(game.Mechas().CurrentMechaId, 1000u);
}

TEST(MechaSeller, LendsALockedMechaForThreeRuns) {
    const auto armor = [] { return Shopper::Mecha().ArmorMode()->EquipmentID(); };
    engine::TemporaryDataFolder device;
    for (const char* left : {"×3", "×2", "×1"}) { // each after a restart
        Shopper game;
        game.Enter<MechaSellerWindow>();
        EXPECT_FALSE(game.Shows("FreeTrialBtn")); // the first is his already
        game.ChooseMecha(1003);
        EXPECT_EQ(game.TextOf("Count"), left);
        game.Touch("FreeTrialBtn");
        EXPECT_FALSE(Window::Current());
        game.Launch();
        EXPECT_EQ(armor(), 2000410u);
        // Ending here shows that the trial is spent and saved by the time the run has started, for
        // the next game must show ×2.
        if (left == std::string_view("×3")) continue; // the game ends in the middle of this one
        game.GoHome();
        EXPECT_EQ(armor(), 2000210u);
        EXPECT_FALSE(game.Mechas().IsUnlocked(1003));
    }
    Shopper game;
    game.Enter<MechaSellerWindow>();
    for (uint32_t id : {1003u, 1005u}) { // none left, and never any
        game.ChooseMecha(id);
        EXPECT_FALSE(game.Shows("FreeTrialBtn")) << id;
    }
}

TEST(MechaSeller, TellsOfEachMechaAndKeepsThoseThatAreOnlyAnnounced) {
    Shopper game;
    const auto linesAtTheTop = [&] {
        // Counts just the active lines. Below, the count must fall from 3 to 1, so lines left over
        // from the longer list have to be off.
        return std::ranges::count_if(game.Named("Abilities").Child("Content/Top")->Children(),
                                     &engine::SceneObject::Active);
    };
    game.SetEmblems(900);
    game.Enter<MechaSellerWindow>();
    EXPECT_FALSE(game.Shows("Number") || game.Shows("BuyBtn")); // the first has neither
    game.ChooseMecha(1003);
    EXPECT_EQ(linesAtTheTop(), 3);
    game.ChooseMecha(1009);
    EXPECT_EQ(linesAtTheTop(), 1);

    // This one is shown but can't be had: even after confirming, no emblem is spent, the current
    // mecha stays and the window remains open.
    game.ChooseMecha(1005);
    const auto& hint = *game.Named("Abilities").Child("Hint")->Find<engine::Label>();
    EXPECT_THAT(hint.Text(), testing::HasSubstr("徽章"));
    game.Touch("BuyBtn");
    game.Touch("ConfirmBtn");
    EXPECT_EQ(game.Emblems(), 900);
    EXPECT_EQ(game.Mechas().CurrentMechaId, 1000u);
    EXPECT_TRUE(Window::Current());
}
