#pragma once

#include "data/definitions/enums.h"
#include "ui/framework/widget.h"

namespace engine {
class Button;
class Label;
} // namespace engine

class TMPButton;

// How much the player has of one currency.
class CurrencyInfoWidget : public Kelvane::DataView<int, Kelvane::Widget> {
public:
    static void Describe(engine::Fields<CurrencyInfoWidget>& fields);

    void RefreshView() override;
    bool ValidateData(const int& amount) const override { return amount >= 0; }

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    engine::Ref<engine::Label> m_num;
    ZoDirovu::CurrencyType m_currencyType{};
};

// Called by their classes, which say what is to be seen.
class DiamondInfoWidget final : public CurrencyInfoWidget {};
class DizedevEmblemInfoWidget final : public CurrencyInfoWidget {};

// The way to a break.
class PasueFunctionWidget final : public Kelvane::Widget {
public:
    void OnCreate() override;

private:
    engine::Ref<engine::Button> m_pauseBtn; // its own
};

// There is no pass yet, and it says so.
class PassportWidget : public Kelvane::Widget {
public:
    static void Describe(engine::Fields<PassportWidget>& fields);

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    engine::Ref<TMPButton> m_PassportButton;
};
