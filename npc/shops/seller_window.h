#pragma once

#include "ui/framework/choice_buttons.h"
#include "ui/framework/window.h"

class TradeButton;

// A shop: things to choose from, panels that describe the chosen one, and a button to buy it.
class SellerWindow : public Kelvane::Window {
public:
    static void Describe(engine::Fields<SellerWindow>& fields);

    virtual std::vector<engine::Button*> ItemBtns() const = 0;
    virtual bool IsSoldOut() const = 0;
    virtual std::optional<uint32_t> CurrentItemId() const = 0;

    void OnFirstFrame() override;

protected:
    virtual void StartImpl() = 0;
    virtual void HandleOnClickedItem(); // tells the panels which one it is
    virtual void PickItemsForSale() = 0;
    virtual void HandleOnClickedBuyBtn() = 0;

    void Choose(engine::Button& item); // as a finger would, also before it is on its shelf

    engine::Ref<TradeButton> m_tradeBtn;

private:
    std::vector<engine::Ref<Kelvane::Panel>> m_refreshWhenOnClickedItemPanels;
};

// One whose things are a family of buttons.
template <class TItemBtn> class SellerWindowOf : public SellerWindow {
public:
    std::vector<engine::Button*> ItemBtns() const final {
        std::vector<engine::Button*> buttons;
        for (const auto& button : m_itemBtns) buttons.push_back(button.Get());
        return buttons;
    }
    std::optional<uint32_t> CurrentItemId() const final {
        const TItemBtn* chosen = TItemBtn::CurrentPressed();
        return chosen ? chosen->ItemId() : std::nullopt;
    }

protected:
    std::vector<engine::Ref<TItemBtn>> m_itemBtns;
};
