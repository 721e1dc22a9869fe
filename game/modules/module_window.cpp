/*
 * Ties the window's parts to one shared choice, the pressed node button that
 * PeripheralModuleNodeButton keeps for the whole class. Clicks on a node and finished purchases
 * both end in ShowChoice, which redraws the status and the panel from that choice. Leaving calls
 * Clear on the buttons and then starts writing the archive.
 */
#include "game/modules/module_window.h"

#include "game/flow/level/main_level_scene.h"
#include "game/modules/module_views.h"
#include "game/modules/peripheral_module_data.h"
#include "ui/hud/info_widgets.h"
#include "ui/screens/trade_button.h"

void PeripheralModuleModifierWindow::Describe(
    engine::Fields<PeripheralModuleModifierWindow>& fields) {
    using W = PeripheralModuleModifierWindow;
    fields.Base<Window>();
    fields.Add<&W::m_tradeBtn, &W::m_respawnPanel, &W::m_statusView>();
}

void PeripheralModuleModifierWindow::OnCreate() {
    Window::OnCreate();
    m_tradeBtn->OnClicked.Connect(this, &PeripheralModuleModifierWindow::HandleOnClickedTradeBtn);
    PeripheralModuleNodeButton::OnPointerClicked.Connect(this, [this](auto&) { ShowChoice(); });
}

Kelvane::Widget::Usage PeripheralModuleModifierWindow::m_widgetConfig() const {
    return Kelvane::WidgetUsageConfig::Of<DizedevEmblemInfoWidget>();
}

void PeripheralModuleModifierWindow::OpenRespawnModulePanel(bool isToggleOn) {
    if (!isToggleOn) return;
    m_respawnPanel->Enter();
    ShowChoice();
}

void PeripheralModuleModifierWindow::LeaveImpl() {
    PeripheralModuleNodeButton::Clear();
    MainLevelScene::Instance()->WriteAllAsync();
}

void PeripheralModuleModifierWindow::ShowChoice() {
    const auto* chosen = PeripheralModuleNodeButton::CurrentPressed();
    // Without a pressed node the view gets an empty id.
    m_statusView->UpdateViewData(chosen ? chosen->Id() : std::nullopt);
    m_respawnPanel->RefreshView();
}

void PeripheralModuleModifierWindow::HandleOnClickedTradeBtn() {
    auto* chosen = PeripheralModuleNodeButton::CurrentPressed();
    // Refused before the price is looked at, so a node that can't rise costs nothing.
    if (!chosen || !m_respawnPanel->ViewData()->CanRise(chosen->Node())) return;

    const Price price = chosen->Node().Config().UpgradeCost;
    if (!CanPayOrIsTold(price)) return;
    // The cost is a negative amount, so adding it takes the currency away.
    CurrencyManager::AddCurrency(price);
    chosen->Node().Activate();
    chosen->ShowPurchase();
    ShowChoice();
}
