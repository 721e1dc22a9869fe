#pragma once

#include "ui/framework/window.h"

class ModuleNodeStatusView;
class PeripheralModulePanel;
class TradeButton;

// Where the player buys levels of modules, at home. The archive is written when it closes.
class PeripheralModuleModifierWindow final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<PeripheralModuleModifierWindow>& fields);

    void OnCreate() override;

private:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void EnterImpl() override { ShowChoice(); }
    void LeaveImpl() override;

    void ShowChoice();
    void HandleOnClickedTradeBtn();

    engine::Ref<TradeButton> m_tradeBtn;
    engine::Ref<PeripheralModulePanel> m_respawnPanel;
    engine::Ref<ModuleNodeStatusView> m_statusView;
};

// For further kinds of modules, of which there are none so far.
class EventModuleWindow final : public Kelvane::Window {};
class PropertyModuleWindow final : public Kelvane::Window {};
