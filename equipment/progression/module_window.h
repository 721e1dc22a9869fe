#pragma once

#include "ui/framework/window.h"

class PeripheralModuleNodeButton;
class PeripheralModulePanel;
class TradeButton;

// Where the player buys levels of modules, at home. The archive is written when it closes.
class PeripheralModuleModifierWindow final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<PeripheralModuleModifierWindow>& fields);

    void OnCreate() override;

private:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void LeaveImpl() override;

    engine::Ref<TradeButton> m_tradeBtn;
    engine::Ref<PeripheralModulePanel> m_respawnPanel;
};
