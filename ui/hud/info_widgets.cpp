/*
 * Ties three kinds of HUD widget to the game: the amount of a currency, the button for the pause
 * window, and a toast for the pass. Each calls Widget::OnCreate first. Signals from outside and
 * the first amount come in OnFirstFrame, after the children have been bound.
 */
#include "ui/hud/info_widgets.h"

#include "engine/fields.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/label.h"
#include "game/flow/currency/currency_manager.h"
#include "ui/manager/pause_window.h"
#include "ui/manager/ui_manager.h"
#include "ui/widgets/custom_button.h"

void CurrencyInfoWidget::Describe(engine::Fields<CurrencyInfoWidget>& fields) {
    fields.Add<&CurrencyInfoWidget::m_num, &CurrencyInfoWidget::m_currencyType>();
}

void CurrencyInfoWidget::OnCreate() {
    Widget::OnCreate();
    engine::BindChildren(*this);
}

void CurrencyInfoWidget::OnFirstFrame() {
    // Reads the amount afresh by m_currencyType, so widgets of different currencies can share one
    // signal. The direct call below is needed as well: the signal tells of changes, not of what
    // the player already holds.
    const auto showAmount = [this] {
        UpdateViewData(CurrencyManager::GetCurrencyNum(m_currencyType));
    };
    CurrencyManager::Instance()->OnCurrencyChanged.Connect(this, showAmount);
    showAmount();
}

void CurrencyInfoWidget::RefreshView() { m_num->SetText(std::to_string(ViewData())); }

void PasueFunctionWidget::OnCreate() {
    Widget::OnCreate();
    m_pauseBtn = &Object().FindOrAdd<engine::Button>();
    m_pauseBtn->OnClicked.Connect(this, [] { Kelvane::Window::Get<PauseWindow>().Enter(); });
}

void PassportWidget::Describe(engine::Fields<PassportWidget>& fields) {
    fields.Add<&PassportWidget::m_PassportButton>();
}

void PassportWidget::OnCreate() {
    Widget::OnCreate();
    engine::BindChildren(*this);
}

void PassportWidget::OnFirstFrame() {
    m_PassportButton->OnClicked.Connect(this,
                                        [] { UIManager::Instance()->ShowToast("通行证尚未开放"); });
}
