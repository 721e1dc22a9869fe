#pragma once

#include "game/flow/currency/currency_manager.h"
#include "ui/framework/views.h"
#include "ui/widgets/custom_button.h"

#include <optional>

class IPriceView : public Kelvane::IDataView<::Price> {
public:
    const ::Price& Price() const { return ViewData(); }
    virtual engine::Label& PriceText() const = 0;
    virtual engine::Image& CurrencyIcon() const = 0;
};

// Shows one mecha, or none.
class IMechaDataView : public Kelvane::IDataView<std::optional<uint32_t>> {
public:
    std::optional<uint32_t> MechaId() const { return ViewData(); }
    bool ValidateData(const std::optional<uint32_t>& id) const override;
};

// Tells what it costs or brings, in red when the player can't pay. It can be pressed all the same:
// that is for its owner to forbid.
class TradeButton : public Kelvane::DataView<Price, CustomButton, IPriceView>,
                    public Kelvane::IToggleValidState {
public:
    static void Describe(engine::Fields<TradeButton>& fields);

    engine::Label& PriceText() const override { return *m_price; }
    engine::Image& CurrencyIcon() const override { return *m_currencyIcon; }

    using DataView::UpdateViewData;
    void UpdateViewData(ZoDirovu::CurrencyType type, int cost) { UpdateViewData({type, cost}); }
    void RefreshView() override;
    void ToggleValidState(bool isValid) override;

    void OnCreate() override;

private:
    engine::Ref<engine::Image> m_currencyIcon;
    engine::Ref<engine::Label> m_price;
    engine::Color m_priceOriginColor;
};

// For whoever answers such a button: when the player can't pay, a toast says so.
bool CanPayOrIsTold(Price price);
