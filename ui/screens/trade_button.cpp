/*
 * Shows a signed price with its currency icon on a button, colours it by what the player can
 * afford, and offers a check that tells a player who can't pay.
 */
#include "ui/screens/trade_button.h"

#include "data/tables/icon_manager.h"
#include "data/tables/mecha_data.h"
#include "engine/fields.h"
#include "ui/manager/ui_manager.h"

#include <fmt/format.h>

bool IMechaDataView::ValidateData(const std::optional<uint32_t>& id) const {
    // No id at all is refused just like an id without a row.
    return id && ZoDirovu::Data::MechaData::Instance().Fixed().ContainsKey(*id);
}

void TradeButton::Describe(engine::Fields<TradeButton>& fields) {
    fields.Base<CustomButton>();
    fields.Add<&TradeButton::m_currencyIcon, &TradeButton::m_price>();
}

void TradeButton::OnCreate() {
    CustomButton::OnCreate();
    // RefreshView goes back to this colour when the price can be paid.
    if (m_price) m_priceOriginColor = m_price->Color();
}

void TradeButton::RefreshView() {
    const auto [currency, value] = Price();
    const char sign = value > 0 ? '+' : value < 0 ? '-' : ' ';
    // A cost is negative: -50 is shown as "-50" and asks for 50 in the purse, while +20 asks for
    // -20.
    const bool canPay = CurrencyManager::CheckHasEnoughCurrency(currency, -value, false);
    m_price->SetText(fmt::format("{}{}", sign, std::abs(value)));
    m_price->SetColor(canPay ? m_priceOriginColor : engine::Color{1, 0, 0, 1});
    m_currencyIcon->SetPicture(ZoDirovu::Data::IconManager::Instance().GetCurrencyIcon(currency));
}

void TradeButton::ToggleValidState(bool isValid) {
    const engine::Color color = isValid ? engine::k_white : engine::Color{0.5f, 0.5f, 0.5f, 1};
    // RefreshView paints the price, too, so the later of the two calls decides its colour.
    m_price->SetColor(color);
    m_currencyIcon->SetColor(color);
}

bool CanPayOrIsTold(Price price) {
    const bool canPay = CurrencyManager::CheckHasEnoughCurrency(price, true);
    if (!canPay) UIManager::Instance()->ShowToast("货币不足");
    return canPay;
}
