/*
 * Declares a page whose controls hold the player's edits between its opening and its closing.
 * FromSetting fills them and ToSetting reads them back, while Group ties each set of toggles to
 * one Apply method that passes the choice on to the game.
 */
#pragma once

#include "data/options/gameplay_setting.h"
#include "ui/framework/window.h"

namespace engine {
class Slider;
class Toggle;
} // namespace engine

// Edits the player's settings. Changes count at once, and are stored when it closes.
class SettingWindow : public Kelvane::Window {
public:
    static void Describe(engine::Fields<SettingWindow>& fields);

    void FromSetting(const ZoDirovu::GameplaySetting& setting);
    // Changes only the object it is given. Writing it to the store is left to the caller.
    void ToSetting(ZoDirovu::GameplaySetting& setting) const;
    ZoDirovu::JoystickType GetSelectedStickType() const;

    void OnCreate() override;
    void OnFirstFrame() override;

protected:
    void EnterImpl() override;
    void LeaveImpl() override;

private:
    using Toggle = engine::Ref<engine::Toggle>;
    using Slider = engine::Ref<engine::Slider>;

    // Of these exactly one is on.
    void Group(std::initializer_list<Toggle> toggles, void (SettingWindow::*apply)());
    void ApplyStickType();
    void ApplyEnemyHP();
    void ApplyScreenShake();
    void ApplyBatterySaveMode();

    Slider m_mainVolSlider, m_seVolSlider, m_bgmVolSlider;
    Toggle m_fixedStickToggle, m_floatingStickToggle, m_dynamicStickToggle;
    // In each pair only the first toggle is read back; the second merely gives the player
    // something to tap for no.
    Toggle m_onEnemyHPToggle, m_offEnemyHPToggle;
    Toggle m_onScreenShakeToggle, m_offScreenShakeToggle;
    Toggle m_onBatterySaveModeToggle, m_offBatterySaveModeToggle;
    engine::Ref<engine::Button> m_returnToDefaultSettingWndBtn;
    engine::Ref<engine::Button> m_userAgreementBtn, m_privacyPolicyAgreementBtn;
};
