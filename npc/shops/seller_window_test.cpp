/*
 * Builds a small shop without a display and clicks through it, to check the two signals that
 * SellerWindow joins: an item's click must bring its id to the details panel, and the trade
 * button's click must reach the derived shop.
 */
#include "engine/fields.h"
#include "engine/ui/headless_interface.h"
#include "npc/shops/seller_window.h"
#include "ui/screens/trade_button.h"

#include <gtest/gtest.h>

using engine::SceneObject;

namespace {

struct ShelfButton : SaleItemChoiceButton<ShelfButton> {};

struct Details : Kelvane::DataView<std::optional<uint32_t>, Kelvane::Panel> {
    void RefreshView() override {}
};

struct Kiosk : SellerWindowOf<ShelfButton> {
    static void Describe(engine::Fields<Kiosk>& fields) { fields.Base<SellerWindow>(); }
    bool IsSoldOut() const override { return false; }
    void StartImpl() override { m_itemBtns = {Object().FindBelow<ShelfButton>()}; }
    void PickItemsForSale() override {}
    void HandleOnClickedBuyBtn() override { bought++; }
    int bought = 0;
};

} // namespace

TEST(SellerWindow, TellsItsPanelsWhatIsChosen) {
    engine::HeadlessInterface scene;
    SceneObject& object = SceneObject::Create("Shop", &scene.canvas.Object());
    // Stays inactive while its children are added, so that StartImpl() finds the shelf button on
    // the first frame.
    object.SetActive(false);
    auto& shop = object.Add<Kiosk>();
    // Nobody sets the shop's refs by hand; these objects carry the names of its fields.
    SceneObject& panels = SceneObject::Create("RefreshWhenOnClickedItemPanels", &object);
    auto& details = SceneObject::Create("Details", &panels).Add<Details>();
    auto& rifle = SceneObject::Create("Rifle", &object).Add<ShelfButton>();
    auto& buy = SceneObject::Create("TradeBtn", &object).Add<TradeButton>();
    object.SetActive(true);
    scene.Frames(2);
    shop.Enter();
    rifle.UpdateViewData({.itemId = 1002});
    scene.events.Click(rifle.Object());
    EXPECT_EQ(details.ViewData(), 1002u);
    scene.events.Click(buy.Object());
    EXPECT_EQ(shop.bought, 1);
}
