/*
 * Turns the player's options into sliders and toggles, and back again. OnCreate wires each control
 * to the part of the game it changes. EnterImpl loads the options and fills the controls, and
 * LeaveImpl reads the controls back and saves. While the page is open the controls hold the edited
 * state, and the options in GameSettings stay as they were until it closes. Filling the page goes
 * through the same handlers as a touch of the player.
 */
#include "ui/manager/setting_window.h"

#include "enemies/enemy.h"
#include "engine/app/application.h"
#include "engine/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_manager.h"
#include "game/flow/startup/game_settings.h"
#include "ui/controls/player_sticks.h"
#include "ui/hud/battle/hp_bars.h"
#include "ui/manager/pause_window.h"
#include "ui/manager/ui_manager.h"

using ZoDirovu::GameManager;
using ZoDirovu::GameplaySetting;
using ZoDirovu::GameSettings;
using ZoDirovu::JoystickType;

void SettingWindow::Describe(engine::Fields<SettingWindow>& fields) {
    using W = SettingWindow;
    fields.Base<Window>();
    fields.Add<&W::m_mainVolSlider, &W::m_seVolSlider, &W::m_bgmVolSlider, &W::m_fixedStickToggle,
               &W::m_floatingStickToggle, &W::m_dynamicStickToggle, &W::m_onEnemyHPToggle,
               &W::m_offEnemyHPToggle, &W::m_onScreenShakeToggle, &W::m_offScreenShakeToggle,
               &W::m_onBatterySaveModeToggle, &W::m_offBatterySaveModeToggle,
               &W::m_returnToDefaultSettingWndBtn, &W::m_userAgreementBtn,
               &W::m_privacyPolicyAgreementBtn>();
}

void SettingWindow::OnCreate() {
    Window::OnCreate();
    const auto onClick = [this](const auto& button, std::function<void()> action) {
        button->OnClicked.Connect(this, action);
    };
    // Opening the default page closes this one, and with that LeaveImpl stores the options.
    const auto turnBack = [] { Window::Get<DefaultPauseWindow>().Enter(); };
    onClick(m_returnToDefaultSettingWndBtn, turnBack);
    engine::World::Current().Get<engine::Application>().OnPutAway.Connect(this, [=, this] {
        // Without this check, putting the program away in the middle of play would open the
        // default page.
        if (Object().Active()) turnBack();
    });
    const auto opensPage = [](std::string_view address) {
        // The handler keeps only a view of the address until the click, so the text behind it must
        // live as long as the window does.
        return [address] {
            engine::World::Current().Get<engine::Application>().OpenAddress(std::string(address));
        };
    };
    onClick(m_userAgreementBtn, opensPage(GameManager::userAgreementUrl));
    onClick(m_privacyPolicyAgreementBtn, opensPage(GameManager::privacyAgreementUrl));

    const auto changes = [this](const Slider& slider, void (AudioManager::*setRate)(float)) {
        // The audio manager is looked up at each change, so it need not exist yet when the window
        // is created.
        slider->OnValueChanged.Connect(
            this, [setRate](float rate) { (AudioManager::Instance()->*setRate)(rate); });
    };
    changes(m_mainVolSlider, &AudioManager::SetGlobalVolRate);
    changes(m_seVolSlider, &AudioManager::SetSEVolRate);
    changes(m_bgmVolSlider, &AudioManager::SetBGMVolRate);

    using W = SettingWindow;
    Group({m_fixedStickToggle, m_floatingStickToggle, m_dynamicStickToggle}, &W::ApplyStickType);
    Group({m_onEnemyHPToggle, m_offEnemyHPToggle}, &W::ApplyEnemyHP);
    Group({m_onScreenShakeToggle, m_offScreenShakeToggle}, &W::ApplyScreenShake);
    Group({m_onBatterySaveModeToggle, m_offBatterySaveModeToggle}, &W::ApplyBatterySaveMode);
}

void SettingWindow::Group(std::initializer_list<Toggle> toggles, void (SettingWindow::*apply)()) {
    // The first toggle's object carries the group for all of them, so the list must not be empty.
    auto& group = (*toggles.begin())->Object().FindOrAdd<engine::ToggleGroup>();
    for (const Toggle& toggle : toggles) {
        toggle->Join(group);
        toggle->OnValueChanged.Connect(this, [this, apply](bool isOn) {
            // Going from fixed to floating changes two toggles. Only the one that goes on applies
            // the choice, so it is applied once and not twice.
            if (isOn) (this->*apply)();
        });
    }
}

void SettingWindow::OnFirstFrame() {
    Window::OnFirstFrame();
    // Uses the options already in memory. Only EnterImpl loads them anew.
    FromSetting(GameSettings::Get<GameplaySetting>());
}

void SettingWindow::EnterImpl() {
    GameSettings::Load();
    FromSetting(GameSettings::Get<GameplaySetting>());
}

void SettingWindow::LeaveImpl() {
    // The controls must be read before the save, or the options would be written as they were
    // before the edits.
    ToSetting(GameSettings::Get<GameplaySetting>());
    GameSettings::Save();
}

// What changes by this is applied at once.
void SettingWindow::FromSetting(const GameplaySetting& setting) {
    const auto& options = setting.Value();
    m_mainVolSlider->SetValue(options.globalVol);
    m_seVolSlider->SetValue(options.seVol);
    m_bgmVolSlider->SetValue(options.bgmVol);
    (options.isShowEnemyHP ? m_onEnemyHPToggle : m_offEnemyHPToggle)->SetOn(true);
    (options.isShakeScreen ? m_onScreenShakeToggle : m_offScreenShakeToggle)->SetOn(true);
    (options.isBatterySaveMode ? m_onBatterySaveModeToggle : m_offBatterySaveModeToggle)
        ->SetOn(true);
    // Each kind with a toggle returns, so only another value reaches the throw. By then the
    // volumes and the paired toggles have already been set.
    switch (options.movementJoystickType) {
    case JoystickType::Fixed:
        return m_fixedStickToggle->SetOn(true);
    case JoystickType::Floating:
        return m_floatingStickToggle->SetOn(true);
    case JoystickType::Dynamic:
        return m_dynamicStickToggle->SetOn(true);
    }
    throw std::logic_error("no such kind of stick: " +
                           std::to_string(int(options.movementJoystickType)));
}

void SettingWindow::ToSetting(GameplaySetting& setting) const {
    // Edits a copy of the current options, so a field without a control on this page keeps its
    // value, and SetValue hands all changes over together.
    auto options = setting.Value();
    options.globalVol = m_mainVolSlider->Value();
    options.seVol = m_seVolSlider->Value();
    options.bgmVol = m_bgmVolSlider->Value();
    options.movementJoystickType = GetSelectedStickType();
    options.isBatterySaveMode = m_onBatterySaveModeToggle->IsOn();
    options.isShowEnemyHP = m_onEnemyHPToggle->IsOn();
    options.isShakeScreen = m_onScreenShakeToggle->IsOn();
    setting.SetValue(options);
}

JoystickType SettingWindow::GetSelectedStickType() const {
    if (m_fixedStickToggle->IsOn()) return JoystickType::Fixed;
    // Dynamic is what remains, so it is also the answer when none of the three toggles is on.
    return m_floatingStickToggle->IsOn() ? JoystickType::Floating : JoystickType::Dynamic;
}

void SettingWindow::ApplyStickType() {
    Joystick::Get<MovementJoystick>().SetMode(GetSelectedStickType());
}

void SettingWindow::ApplyEnemyHP() {
    const bool isShown = m_onEnemyHPToggle->IsOn();
    // Besides the type kept by the manager, the bars of enemies already in play are switched one
    // by one below.
    UIManager::Instance()->EnemyHPBarDisplayType = isShown
                                                       ? ENEMY_HP_BAR_DISPLAY_TYPE::ALWAYS_TURN_ON
                                                       : ENEMY_HP_BAR_DISPLAY_TYPE::ALWAYS_TURN_OFF;
    for (Enemy& enemy : MainLevelScene::Instance()->ActivedEnemies()) {
        // A bar is set up only when it is to be seen. When bars are turned off, an enemy without
        // one is passed over by the next check.
        if (isShown) enemy.InitMyHpBar();
        if (enemy.MyHPBar)
            isShown ? enemy.MyHPBar->SetHPBarVisible() : enemy.MyHPBar->SetHPBarInvisible();
    }
}

void SettingWindow::ApplyScreenShake() {
    GameManager::SetIsScreenShake(m_onScreenShakeToggle->IsOn());
}

void SettingWindow::ApplyBatterySaveMode() {
    GameManager::ToggleBatterySaveMode(m_onBatterySaveModeToggle->IsOn());
}
