/*
 * Lists the mechas of the table and lets the player buy one, climb into it or try it for free. The
 * rows are made once and get their unlocked state from MechaData at each opening, before the first
 * one is chosen. Choosing a row decides which of the buttons are shown. Buying, installing and
 * trying all end in MechaData's Install and then close the window.
 */
#include "npc/shops/mecha_seller_window.h"

#include "actors/player/player.h"
#include "data/tables/mecha_data.h"
#include "engine/fields.h"
#include "engine/templates.h"
#include "engine/ui/scroll_view.h"
#include "npc/shops/mecha_views.h"
#include "ui/hud/info_widgets.h"
#include "ui/manager/ui_manager.h"
#include "ui/screens/trade_button.h"
#include "ui/widgets/interface_sound.h"

using ZoDirovu::Data::MechaData;

static Price PriceOfMecha(uint32_t id) {
    // Turned negative, as a change to the purse: a cost of 300 becomes -300.
    return {ZoDirovu::CurrencyType::DizedevEmblem,
            -MechaData::Instance().Fixed().At(id)->moneyCost};
}

static int FreeTriesLeft(uint32_t id) {
    const MechaData& mechas = MechaData::Instance();
    // An owned mecha needs no trial and an announced one can't be had yet, so both count as zero
    // whatever their level record says.
    if (mechas.IsUnlocked(id) || MechaChoiceButton::IsOnlyAnnounced(id)) return 0;
    return mechas.LevelInfo().At(id).RemainingFreeTrialCount();
}

void MechaSellerWindow::Describe(engine::Fields<MechaSellerWindow>& fields) {
    using W = MechaSellerWindow;
    fields.Base<SellerWindow>();
    fields.Add<&W::m_mechaSelectionPrefab, &W::m_itemsRoot, &W::m_tachie, &W::m_scrollRect,
               &W::m_freeTrialCountText, &W::m_freeTrialBtn, &W::m_installBtn, &W::m_footnote>();
}

Kelvane::Widget::Usage MechaSellerWindow::m_widgetConfig() const {
    return Kelvane::WidgetUsageConfig::Of<DizedevEmblemInfoWidget>();
}

void MechaSellerWindow::StartImpl() {
    PickItemsForSale();
    m_installBtn->OnClicked.Connect(this, &MechaSellerWindow::HandleOnClickInstallBtn);
    m_freeTrialBtn->OnClicked.Connect(this, &MechaSellerWindow::HandleOnClickFreeTrialBtn);
}

void MechaSellerWindow::EnterImpl() {
    PickItemsForSale();
    // Must come before the choice, so that the first row is chosen with its present state.
    RefreshAllItemBtn();
    Choose(*m_itemBtns.at(0));
    m_scrollRect->ScrollToTop();
}

void MechaSellerWindow::LeaveImpl() { MechaChoiceButton::Clear(); }

bool MechaSellerWindow::IsSoldOut() const {
    const MechaData& mechas = MechaData::Instance();
    return std::ranges::all_of(mechas.Fixed().Keys(),
                               [&](uint32_t id) { return mechas.IsUnlocked(id); });
}

// ---- The list

void MechaSellerWindow::PickItemsForSale() {
    // Called at the start and at each opening, but only the first call makes rows. Without this
    // check the list would grow by a full set each time.
    if (!m_itemBtns.empty()) return;
    for (uint32_t id : MechaData::Instance().Fixed().Keys()) {
        engine::SceneObject& line = Instantiate(*m_mechaSelectionPrefab, m_itemsRoot.Get());
        m_itemBtns.push_back(line.Find<MechaChoiceButton>());
        // Marks just the origin mecha as owned for now. RefreshAllItemBtn puts in the real state
        // when the window opens.
        m_itemBtns.back()->UpdateViewData({id, id == MechaData::kOriginMechaId});
    }
}

void MechaSellerWindow::RefreshAllItemBtn() {
    for (const auto& button : m_itemBtns)
        button->UpdateViewData(
            {button->ItemId(), MechaData::Instance().IsUnlocked(*button->ItemId())});
}

void MechaSellerWindow::HandleOnClickedItem() {
    SellerWindow::HandleOnClickedItem();
    const uint32_t id = CurrentItemId().value();
    const bool isUnlocked = MechaData::Instance().IsUnlocked(id);
    // Installing and buying exclude each other: an unlocked mecha offers the first, a locked one
    // the second.
    m_installBtn->Object().SetActive(isUnlocked);
    m_tradeBtn->ToggleVisible(!isUnlocked);
    m_tradeBtn->UpdateViewData(PriceOfMecha(id));
    // Two tries left show the button with ×2 and hide the footnote. With none it is the other way
    // round, which holds for every unlocked mecha too.
    const int tries = FreeTriesLeft(id);
    m_freeTrialBtn->Object().SetActive(tries > 0);
    m_freeTrialCountText->SetText(fmt::format("×{}", tries));
    m_footnote->SetActive(tries == 0);
    m_tachie->SetPicture(MechaData::Instance().Fixed().At(id)->tachie.Get());
}

// ---- Buying and climbing in

void MechaSellerWindow::HandleOnClickedBuyBtn() {
    const uint32_t id = CurrentItemId().value();
    // Comes before any payment. The player gets a notice that this content isn't open yet, and the
    // window stays as it is.
    if (MechaChoiceButton::IsOnlyAnnounced(id)) {
        UIManager::Instance()->OpenCommonConfirmPanel("该内容暂未开放", {}, "继续游戏", {}, "",
                                                      false);
        return;
    }
    MechaData& mechas = MechaData::Instance();
    // Only this kind is paid for here. Unlocking has to come before InstallAndLeave, because
    // Install refuses a locked mecha.
    if (mechas.Fixed().At(id)->howToUnlock == ZoDirovu::MechaUnlockCriterial::InGameMoney) {
        if (!CanPayOrIsTold(PriceOfMecha(id))) return;
        mechas.Unlock(id);
        PlayInterfaceSound(&AudioDatabase::Pay);
        RefreshAllItemBtn();
    }
    InstallAndLeave(id);
}

void MechaSellerWindow::HandleOnClickInstallBtn() {
    const uint32_t id = CurrentItemId().value();
    // The button is hidden for a locked mecha, and the state is asked again here before anything
    // is installed.
    if (MechaData::Instance().IsUnlocked(id)) InstallAndLeave(id);
}

// For the next run, which counts it.
void MechaSellerWindow::HandleOnClickFreeTrialBtn() {
    const uint32_t id = CurrentItemId().value();
    if (FreeTriesLeft(id) == 0) return;
    // The last argument makes it a trial, so the mecha can be used without being unlocked.
    MechaData::Instance().Install(*Player::Current(), id, true);
    Leave();
    UIManager::Instance()->ShowToast("试驾说明");
}

void MechaSellerWindow::InstallAndLeave(uint32_t id) {
    MechaData::Instance().Install(*Player::Current(), id, false); // refuses a locked one
    Leave();
}
