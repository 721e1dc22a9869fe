/*
 * Sells up to four randomly drawn pieces for emblems and draws new ones for a fee. A draw fills
 * m_items, and the buttons follow from it and from m_soldItems one frame later. A purchase enters
 * both sets of sold ids, takes the price and registers the delivery. The three lists go into the
 * archive, so a board that was drawn once comes back as it was.
 */
#include "npc/shops/arms_dealer_window.h"

#include "data/definitions/colours.h"
#include "data/tables/equipment_data.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "equipment/progression/equipment_delivery.h"
#include "foundation/collections/sequences.h"
#include "foundation/flow/async_util.h"
#include "foundation/persistence/archive.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/hud/info_widgets.h"
#include "ui/manager/ui_manager.h"
#include "ui/screens/equipment_views.h"
#include "ui/screens/trade_button.h"
#include "ui/widgets/interface_sound.h"

using ZoDirovu::Data::EquipmentData;

// ---- A piece

void ArmsChoiceButton::Describe(engine::Fields<ArmsChoiceButton>& fields) {
    using B = ArmsChoiceButton;
    fields.Base<CustomButton>();
    fields.Add<&B::m_thumbnail, &B::m_currencyIcon, &B::m_name, &B::m_cost, &B::m_qualityMark,
               &B::m_soldMark, &B::m_dearTag>();
}

void ArmsChoiceButton::UpdateViewData(const ::Price& price) {
    m_price = price;
    RefreshView();
}

bool ArmsChoiceButton::ValidateData(const SaleItem& item) const {
    return IGearDataView::IsKnown(item.itemId);
}

void ArmsChoiceButton::RefreshView() {
    // An empty hook has no id, and the table lookups below need one.
    if (!ItemId()) return;
    const uint32_t id = *ItemId();
    const bool canPay = CurrencyManager::CheckHasEnoughCurrency(m_price, true);
    // Prices are negative, as changes to the purse: -10 is shown as 10.
    m_cost->SetText(std::to_string(std::abs(m_price.Value)));
    m_cost->SetColor(canPay ? engine::k_white : engine::Color{1, 0, 0, 1});
    m_dearTag->SetActive(!canPay);
    ShowGearIcon(*m_thumbnail, id);
    m_qualityMark->UpdateViewData(id);
    m_name->SetText(EquipmentData::GetName(id));
    // Has to be set before ToggleValidState, which paints the name with it.
    m_nameOriginColor = ZoDirovu::ColorDef::GetColorByQuality(EquipmentData::GetQuality(id));
    ToggleValidState(!IsSold());
}

void ArmsChoiceButton::ToggleValidState(bool isValid) {
    m_thumbnail->SetColor(isValid ? engine::k_white : k_invalidColor);
    m_name->SetColor(isValid ? m_nameOriginColor : k_invalidColor);
    m_soldMark->SetActive(!isValid);
}

// ---- The window

void ArmsDealerWindow::Describe(engine::Fields<ArmsDealerWindow>& fields) {
    using W = ArmsDealerWindow;
    fields.Base<SellerWindow>();
    fields.Add<&W::m_itemButtonsRoot, &W::m_UGUIRefreshPart, &W::m_ScrollRect, &W::m_saleEffect,
               &W::m_redCoinRefreshBtn, &W::m_adRefreshBtn>();
}

Kelvane::Widget::Usage ArmsDealerWindow::m_widgetConfig() const {
    return Kelvane::WidgetUsageConfig::Of<DizedevEmblemInfoWidget>();
}

void ArmsDealerWindow::StartImpl() {
    // Must be complete before a refresh runs, since that reaches for all four buttons by index.
    for (size_t i = 0; i < k_itemNum; i++)
        m_itemBtns.push_back(m_itemButtonsRoot->Children()[i]->Find<ArmsChoiceButton>());
    // The purse decides which tags are red, so they are redrawn whenever it changes.
    CurrencyManager::Instance()->OnCurrencyChanged.Connect(this, [this] { RefreshAllItemBtn(); });
    SaveManager::Instance().PersistentSave().RegisterService(*this);
    m_redCoinRefreshBtn->OnClicked.Connect(this, &ArmsDealerWindow::HandleOnClickBtnRedCoinRefresh);
    MainLevelScene::OnEnterDungeon.Connect(this, [this] { m_adRefreshBtn->SetInteractable(true); });
    m_adRefreshBtn->Object().SetActive(false);
}

void ArmsDealerWindow::EnterImpl() {
    // Four zeros mean that nothing has been drawn or restored. Otherwise the board stays as it is,
    // and closing and opening the window brings no new pieces for free.
    if (std::ranges::count(m_items, 0u) == k_itemNum) PickItemsForSale();
    Choose(*m_itemBtns[0]);
}

// Saves a stock that was paid for in the meantime.
void ArmsDealerWindow::LeaveImpl() { SaveManager::Instance().PersistentSave().WriteAllAsync(); }

void ArmsDealerWindow::ResetWindow() {
    // Both sets are emptied before the draw, which would otherwise move the latest purchases into
    // m_soldItems and keep them marked as sold.
    m_soldItems.clear();
    m_markAsSoldItems.clear();
    PickItemsForSale();
}

// ---- The stock

// All that nobody has ordered yet.
static std::vector<uint32_t> PiecesToOrder() {
    const auto& ordered = EquipmentDelivery::Instance()->DeliveryIds();
    std::vector<uint32_t> ids;
    // Pieces flagged needUnlock or isInitial don't come up for sale, whether ordered or not.
    for (const auto& [id, piece] : EquipmentData::Instance().Fixed())
        if (!piece->needUnlock && !piece->isInitial && !ordered.contains(id)) ids.push_back(id);
    return ids;
}

bool ArmsDealerWindow::HasMoreInStore() const {
    // With five pieces left to order and four of them on show, one remains and the answer is yes.
    // If all that are left hang on the board, a paid redraw could bring nothing new, and its
    // button is disabled.
    return std::ranges::any_of(PiecesToOrder(),
                               [this](uint32_t id) { return !std::ranges::count(m_items, id); });
}

void ArmsDealerWindow::PickItemsForSale() {
    // Cleared first, so that the slots beyond a short draw hold 0: two pieces a and b give {a, b,
    // 0, 0}.
    m_items = {};
    std::ranges::copy(Kelvane::EnumerableExtensions::PickRandom(PiecesToOrder(), k_itemNum),
                      m_items.begin());
    // IsSoldOut compares the size of m_markAsSoldItems with the four slots, so the count has to
    // start again at zero with each draw.
    m_soldItems.merge(std::exchange(m_markAsSoldItems, {}));
    // The chosen button gets its new piece only in the next frame. The details are redrawn after
    // that, or they would still describe the old one.
    RefreshAllItemBtn([this] { HandleOnClickedItem(); });
}

void ArmsDealerWindow::RefreshAllItemBtn(std::function<void()> onFinishedCallback) {
    // Copies the callback, because it runs after this call has returned.
    const auto refresh = [this, onFinishedCallback] {
        for (size_t i = 0; i < m_items.size(); i++) {
            ArmsChoiceButton& button = *m_itemBtns[i];
            const SaleItem item{m_items[i], m_soldItems.contains(m_items[i])};
            const bool isKnown = button.ValidateData(item);
            button.ToggleVisible(isKnown);
            button.UpdateViewData(isKnown ? item : SaleItem());
            // Comes after the item, since it redraws the button and RefreshView does nothing
            // without an id.
            button.UpdateViewData(itemPrice);
        }
        m_redCoinRefreshBtn->SetInteractable(HasMoreInStore());
        if (onFinishedCallback) onFinishedCallback();
    };
    Kelvane::AsyncUtil::InvokeNextFrame(refresh, this); // a closed window runs no routines
}

void ArmsDealerWindow::HandleOnClickBtnRedCoinRefresh() {
    // The question spells out the 10, so it has to change together with k_redCoinRefreshCost.
    UIManager::Instance()->OpenCommonConfirmPanel(
        "是否消耗10红币刷新商店", [this] { PayForNewStock(); }, "是", {}, "否", false);
}

void ArmsDealerWindow::PayForNewStock() {
    static constexpr Price k_fee{ZoDirovu::CurrencyType::DizedevEmblem, -k_redCoinRefreshCost};
    // Asked once the player has confirmed. Without ten emblems the old stock stays and nothing is
    // taken.
    if (!CanPayOrIsTold(k_fee)) return;
    CurrencyManager::AddCurrency(k_fee);
    PlayInterfaceSound(&AudioDatabase::Pay);
    PickItemsForSale();
}

// ---- Buying

bool ArmsDealerWindow::CanBuy(std::optional<uint32_t> id) const {
    // An empty hook, a sold piece and a short purse all refuse. The button's state and the
    // purchase itself both depend on this answer.
    return id && !m_soldItems.contains(*id) &&
           CurrencyManager::CheckHasEnoughCurrency(itemPrice, true);
}

void ArmsDealerWindow::HandleOnClickedItem() {
    SellerWindow::HandleOnClickedItem();
    m_tradeBtn->SetInteractable(CanBuy(CurrentItemId()));
    m_tradeBtn->UpdateViewData(itemPrice);
    m_UGUIRefreshPart->SetActive(CurrentItemId().has_value());
    // The new description may differ in height, so the layout is settled before the scroll view
    // goes to its top.
    engine::Layout::Rebuild(*m_UGUIRefreshPart);
    m_ScrollRect->ScrollToTop();
}

void ArmsDealerWindow::HandleOnClickedBuyBtn() {
    if (!CanBuy(CurrentItemId())) return;
    const uint32_t id = *CurrentItemId();
    // m_soldItems greys the piece out, m_markAsSoldItems counts towards IsSoldOut. Both, and the
    // purse, are changed before the delivery is registered, so that the archive written there
    // holds the whole purchase.
    m_soldItems.insert(id);
    m_markAsSoldItems.insert(id);
    CurrencyManager::AddCurrency(itemPrice);
    PlayInterfaceSound(&AudioDatabase::Pay);
    engine::LogInfo("HandleOnClickedBuyBtn");
    ArmsChoiceButton& bought = *ArmsChoiceButton::CurrentPressed();
    // Shows the piece as sold at once, without waiting for the refresh of the next frame.
    bought.UpdateViewData(SaleItem{id, true});
    UIManager::Instance()->UIPool().Spawn(*m_saleEffect, &bought.Object());
    m_tradeBtn->SetInteractable(false);
    EquipmentDelivery::Instance()->RegisterDelivery(id); // last: it writes the archive
}

// ---- The archive

void ArmsDealerWindow::SaveData::Describe(engine::Fields<SaveData>& fields) {
    fields.Add<&SaveData::items, &SaveData::markAsSoldItems, &SaveData::soldItems>();
}

Kelvane::PersistentData ArmsDealerWindow::Persist() const {
    const auto listed = [](const auto& ids) { return std::vector(ids.begin(), ids.end()); };
    return Kelvane::PersistentData(
        SaveData{listed(m_items), listed(m_markAsSoldItems), listed(m_soldItems)});
}

void ArmsDealerWindow::Restore(const Kelvane::PersistentData& data) {
    auto saved = data.Unbox<SaveData>();
    // Fits a list of any length to the array: {7, 9} becomes {7, 9, 0, 0}, and what goes beyond
    // four is cut off. Without it a longer list would be copied past the end.
    saved.items.resize(k_itemNum);
    std::ranges::copy(saved.items, m_items.begin());
    m_markAsSoldItems = {saved.markAsSoldItems.begin(), saved.markAsSoldItems.end()};
    m_soldItems = {saved.soldItems.begin(), saved.soldItems.end()};
    RefreshAllItemBtn();
}
