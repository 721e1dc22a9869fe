#pragma once

#include "ui/framework/window.h"

class ModuleNodeStatusView;
class PeripheralModulePanel;
class TradeButton;

// Where the player buys levels of modules, at home. The archive is written when it closes.
class PeripheralModuleModifierWindow final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<PeripheralModuleModifierWindow>& fields);

    // One for each kind of modules. Only the first kind has any, so the window shows no tabs.
    void OpenRespawnModulePanel(bool isToggleOn);
    void OpenPropertyModuleWindow(bool) {}
    void OpenEventModuleWindow(bool) {}

    void OnCreate() override;

private:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void EnterImpl() override { OpenRespawnModulePanel(true); }
    void LeaveImpl() override;

    void ShowChoice();
    void HandleOnClickedTradeBtn();

    engine::Ref<TradeButton> m_tradeBtn;
    engine::Ref<PeripheralModulePanel> m_respawnPanel;
    engine::Ref<ModuleNodeStatusView> m_statusView;
};

// Of the two kinds that have no modules.
class EventModuleWindow final : public Kelvane::Window {};
class PropertyModuleWindow final : public Kelvane::Window {};
