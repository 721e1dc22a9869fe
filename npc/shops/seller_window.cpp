/*
 * Ties a shop's buttons to its details: once the first frame has joined the signals, a click on an
 * item passes the current id to the listed panels, and a click on the trade button goes to the
 * derived shop.
 */
#include "npc/shops/seller_window.h"

#include "engine/fields.h"
#include "ui/screens/trade_button.h"

void SellerWindow::Describe(engine::Fields<SellerWindow>& fields) {
    fields.Base<Window>();
    fields.Add<&SellerWindow::m_tradeBtn, &SellerWindow::m_refreshWhenOnClickedItemPanels>();
}

void SellerWindow::OnFirstFrame() {
    Window::OnFirstFrame();
    // May fill the item buttons, so it must run before they are connected.
    StartImpl();
    m_tradeBtn->OnClicked.Connect(this, [this] { HandleOnClickedBuyBtn(); });
    for (engine::Button* button : ItemBtns())
        button->OnClicked.Connect(this, [this] { HandleOnClickedItem(); });
}

void SellerWindow::Choose(engine::Button& item) {
    engine::Pointer pointer;
    item.OnPointerClick(pointer);
    HandleOnClickedItem(); // a hidden one is chosen, but tells nobody
}

void SellerWindow::HandleOnClickedItem() {
    for (const auto& panel : m_refreshWhenOnClickedItemPanels)
        if (auto* view = panel ? panel->As<Kelvane::IDataView<std::optional<uint32_t>>>() : nullptr)
            view->UpdateViewData(CurrentItemId());
}
