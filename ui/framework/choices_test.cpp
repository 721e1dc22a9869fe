#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/ui/headless_interface.h"
#include "ui/framework/choice_buttons.h"
#include "ui/screens/seller_window.h"
#include "ui/screens/trade_button.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using testing::ElementsAre;

namespace {

struct ArmsButton : SaleItemChoiceButton<ArmsButton> {
    void ChangeButtonState(TARGET_STATE state, bool flag) override {
        SaleItemChoiceButton::ChangeButtonState(state, flag);
        if (state == TARGET_STATE::ON_CHOOSEN) looksChosen = flag;
    }
    bool looksChosen = false;
};
struct MechaButton : SaleItemChoiceButton<MechaButton> {};

struct Details : Kelvane::DataView<std::optional<uint32_t>, Kelvane::Panel> {
    void RefreshView() override {}
};

struct ArmsShop : SellerWindow {
    static void Describe(engine::Fields<ArmsShop>& fields) { fields.Base<SellerWindow>(); }
    std::vector<engine::Button*> ItemBtns() const override {
        return {Object().FindBelow<ArmsButton>()};
    }
    bool IsSoldOut() const override { return false; }
    std::optional<uint32_t> CurrentItemId() const override {
        return ArmsButton::CurrentPressed()->ItemId();
    }
    void StartImpl() override {}
    void PickItemsForSale() override {}
    void HandleOnClickedBuyBtn() override { bought++; }
    int bought = 0;
};

struct Choices : testing::Test {
    engine::HeadlessInterface scene;
};

} // namespace

TEST_F(Choices, OneButtonOfAFamilyIsChosen) {
    auto& rifle = scene.AddBox<ArmsButton>({-200, 0}, {100, 100});
    auto& blade = scene.AddBox<ArmsButton>({0, 0}, {100, 100});
    auto& mecha = scene.AddBox<MechaButton>({200, 0}, {100, 100});
    std::vector<ArmsButton*> clicked;
    ArmsButton::OnPointerClicked.Connect(&scene.canvas, [&](ArmsButton& button) {
        EXPECT_EQ(ArmsButton::CurrentPressed(), &button);
        clicked.push_back(&button);
    });
    scene.Tap(rifle);
    scene.Tap(mecha);
    scene.Tap(blade);
    scene.Tap(blade);
    EXPECT_THAT(clicked, ElementsAre(&rifle, &blade, &blade));
    EXPECT_FALSE(rifle.looksChosen);
    EXPECT_TRUE(blade.looksChosen);
    EXPECT_EQ(MechaButton::CurrentPressed(), &mecha);

    ArmsButton::Clear();
    EXPECT_FALSE(blade.looksChosen);
    EXPECT_EQ(ArmsButton::CurrentPressed(), nullptr);
}

TEST_F(Choices, AnyButtonThatReturnsToItsPoolClearsTheChoice) {
    SceneObject& source = SceneObject::CreateTemplate("Arms");
    source.Add<ArmsButton>();
    engine::Pool& pool = engine::Pool::Create("Arms", &scene.canvas.Object());
    auto& rifle = pool.Spawn(*source.Find<ArmsButton>(), {});
    auto& blade = pool.Spawn(*source.Find<ArmsButton>(), {});
    scene.events.Click(rifle.Object());
    EXPECT_EQ(ArmsButton::CurrentPressed(), &rifle);
    engine::Despawn(blade.Object());
    EXPECT_EQ(ArmsButton::CurrentPressed(), nullptr);
    EXPECT_TRUE(rifle.looksChosen);
}

TEST_F(Choices, AShopTellsItsPanelsWhatIsChosen) {
    SceneObject& object = SceneObject::Create("Shop", &scene.canvas.Object());
    object.SetActive(false);
    auto& shop = object.Add<ArmsShop>();
    SceneObject& panels = SceneObject::Create("RefreshWhenOnClickedItemPanels", &object);
    auto& details = SceneObject::Create("Details", &panels).Add<Details>();
    auto& rifle = SceneObject::Create("Rifle", &object).Add<ArmsButton>();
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
