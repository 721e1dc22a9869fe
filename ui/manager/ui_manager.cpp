/*
 * Runs what the screens of the play field share: the canvas, two text tables, the question panels,
 * the touch controls and the effects over the screen. The tables load in the background from
 * OnCreate on; a question asked too early waits for m_onTablesLoaded, while a toast is dropped
 * with a warning. On the first frame the manager connects to the signals of the windows and the
 * level, and these then decide which controls are seen. What a window hides is kept in
 * m_hiddenControls and shown again when it closes.
 */
#include "ui/manager/ui_manager.h"

#include "actors/player/player.h"
#include "data/options/gameplay_setting.h"
#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/label.h"
#include "foundation/text/cells.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_settings.h"
#include "game/stage/camera_manager.h"
#include "ui/controls/action_buttons.h"
#include "ui/controls/player_sticks.h"
#include "ui/framework/empty_raycast_target.h"
#include "ui/framework/toast.h"
#include "ui/framework/window.h"
#include "ui/widgets/interface_sound.h"

using engine::SceneObject;
using engine::World;
using Kelvane::Panel;
using Kelvane::Window;

void UIManager::Describe(engine::Fields<UIManager>& fields) {
    using M = UIManager;
    fields.Add<&M::RoomCompleteTip, &M::ShieldDamageEffect, &M::StructDamageEffect,
               &M::ShutdownEffect, &M::ShutdownEffect_Up, &M::ShutdownEffect_Left,
               &M::ShutdownEffect_Right, &M::ShutdownEffect_Down, &M::CurtainImageUnderTipBox,
               &M::m_ConfirmCheckPanel, &M::m_ConfirmCheckPanelAbleClose, &M::m_version,
               &M::m_touchBlocker, &M::LowStructCautionEffect, &M::PlayerBuffStateNodePre,
               &M::PlayerPAbCDStateRoot>();
}

void UIManager::OnCreate() {
    SingletonMonoClass::OnCreate();
    engine::BindChildren(*this);
    // Not awaited, so the rest of this method runs while the tables are still on their way.
    LoadTables();
    const bool isShowEnemyHP =
        ZoDirovu::GameSettings::Get<ZoDirovu::GameplaySetting>().Value().isShowEnemyHP;
    EnemyHPBarDisplayType = isShowEnemyHP ? ENEMY_HP_BAR_DISPLAY_TYPE::ALWAYS_TURN_ON
                                          : ENEMY_HP_BAR_DISPLAY_TYPE::ALWAYS_TURN_OFF;
    ToggleTouchBlocker(false);
    m_version->SetEnabled(true);
    m_version->SetText(World::Current().Get<engine::Application>().Version());
}

static void Begin(const engine::Ref<engine::Animator>& effect) {
    // End sets the scale to zero and stops the animator, so both have to be undone here before the
    // effect can be seen.
    effect->Object().SetLocalScale({1, 1, 1});
    effect->SetEnabled(true);
    effect->Rebind();
}

static void End(const engine::Ref<engine::Animator>& effect) {
    effect->Object().SetLocalScale({0, 0, 0});
    effect->SetEnabled(false);
}

void UIManager::OnFirstFrame() {
    m_canvas = Object().Find<engine::Canvas>();
    m_canvas->SetCamera(UICamera());
    ShowControlsOfBornPlace();
    Window::onEnteredAnyParentWindow.Connect(this, &UIManager::HideControlsBehind);
    Window::OnLeaveAnyParentWindow.Connect(this, [this](Window&) { ShowHiddenControls(); });
    Window::onEnteredAnyParentWindow.Connect(
        this, [](Window&) { PlayInterfaceSound(&AudioDatabase::WindowOpens); });
    Window::OnLeaveAnyParentWindow.Connect(
        this, [](Window&) { PlayInterfaceSound(&AudioDatabase::WindowCloses); });
    MainLevelScene::OnEnteredBornPlace.Connect(this, &UIManager::ShowControlsOfBornPlace);
    // Nothing else in this class ends the tip, so it stays begun until the player is on the way
    // home.
    MainLevelScene::OnEnterBornPlace.Connect(this, [this] { End(RoomCompleteTip); });
    MainLevelScene::OnEnterDungeon.Connect(this, &UIManager::ShowControlsOfDungeon);
    // Traps go on behind a window, and a full one has switched the view of the world off.
    SceneCurtainCtrl::OnBeginPlayerDeathShow.Connect(this, [] {
        if (Window::Current()) Window::Current()->Leave();
    });
}

engine::Camera* UIManager::UICamera() const { return &CameraManager::Instance()->UI2dCamera(); }
engine::Pool& UIManager::UIPool() const { return MainLevelScene::Instance()->UIPool(); }

// ---- Texts

engine::Task<> UIManager::LoadTables() {
    const engine::Ref self = this;
    // Both loads are started before the first wait, so the second does not have to wait for the
    // first.
    auto common = m_commonUIVocabularyTableLoader.BuildAsync("CommonUIVocabularyTable");
    auto popup = m_popupUIVocabularyTableLoader.BuildAsync("PopupUIVocabularyTable");
    co_await common;
    co_await popup;
    // The manager may be destroyed during the waits. The reference is then empty, and its members
    // must not be touched.
    if (!self) co_return;
    // Set before the signal, so that a handler which asks something further is served at once and
    // does not wait for a signal already raised.
    m_areTablesLoaded = true;
    m_onTablesLoaded.Raise();
}

std::string UIManager::PopupText(const std::string& entryName) const {
    // An entry of nothing but spaces counts as blank too, and is never looked up in the table.
    const bool isBlank = Kelvane::StringExtensions::IsNullOrWhiteSpace(entryName);
    return isBlank ? "" : popupUITable()[entryName];
}

void UIManager::ShowToast(std::string_view popupStringEntryName) {
    if (!m_areTablesLoaded)
        return engine::LogWarning("no toast before the texts have loaded: {}",
                                  popupStringEntryName);
    // The lookup runs first and throws for an unknown entry, so then there is neither a toast nor
    // a sound.
    Kelvane::ToastFactory::Create(popupUITable()[popupStringEntryName]);
    PlayInterfaceSound(&AudioDatabase::Toast);
}

Panel& UIManager::OpenCommonConfirmPanel(std::string titleLabelEntryName, Action confirmCallback,
                                         std::string confirmLabelEntryName, Action rejectCallback,
                                         std::string rejectLabelEntryName, Action onLeave,
                                         bool canClose) {
    auto& panel = canClose ? *m_ConfirmCheckPanelAbleClose : *m_ConfirmCheckPanel;
    // Names and callbacks are copied, since this may run long after the call has returned.
    const auto ask = [=, this, &panel] {
        panel.UpdateViewData({PopupText(titleLabelEntryName), PopupText(confirmLabelEntryName),
                              PopupText(rejectLabelEntryName), confirmCallback, rejectCallback});
        // Connected after UpdateViewData, so that a question still open on the same panel has
        // ended by then. Otherwise its end would use up the handler meant for the new one.
        if (onLeave) panel.OnLeave.ConnectOnce(&panel, onLeave);
        panel.Enter();
    };
    if (m_areTablesLoaded)
        ask();
    else
        m_onTablesLoaded.ConnectOnce(this, ask);
    // The caller gets the panel at once, though it may not be open until the texts have loaded.
    return panel;
}

bool UIManager::IsAsking() const {
    return m_ConfirmCheckPanel->Object().Active() ||
           m_ConfirmCheckPanelAbleClose->Object().Active();
}

// ---- Touch controls

template <class Controls> static void ToggleAll(const Controls& controls, bool isVisible) {
    for (auto* control : controls) control->ToggleVisible(isVisible);
}

void UIManager::ShowControlsOfBornPlace() {
    // Forgets what an open window has hidden. A pause opened in a run hides the firing stick, and
    // if the list were kept, closing it at home would bring that stick back.
    m_hiddenControls.clear();
    ToggleAll(VirtualButton::All(), false);
    ToggleAll(Joystick::All(), false);
    Joystick::Get<MovementJoystick>().ToggleVisible(true);
}

void UIManager::ShowControlsOfDungeon() {
    m_hiddenControls.clear();
    ToggleAll(VirtualButton::All(), true);
    ToggleAll(Joystick::All(), true);
    // These two are exceptions to the lines above, so they have to come after them.
    VirtualButton::Get<InteractiveButton>().ToggleVisible(false);
    VirtualButton::Get<CancelSkillButton>().ToggleVisible(false);
}

void UIManager::HideControlsBehind(Window& window) {
    // Done for every window, full screen or not, so that a push held while it opens does not carry
    // on behind it.
    if (Player* player = Player::Current()) player->Move({});
    for (Joystick* stick : Joystick::All()) stick->Reset();
    // Behind a full screen window the controls are left as they are, and nothing is added to the
    // list.
    if (window.IsFullScreen()) return;

    const auto hide = [this](const auto& controls) {
        // Only controls that are on are listed, so one that was off before stays off afterwards. A
        // second window finds the hidden ones off and does not list them twice.
        for (auto* control : controls)
            if (control->ActiveAndEnabled()) m_hiddenControls.push_back(control);
    };
    hide(VirtualButton::All());
    hide(Joystick::All());
    for (const auto& control : m_hiddenControls) control->ToggleVisible(false);
}

void UIManager::ShowHiddenControls() {
    // The list is emptied as it is taken, so a further close shows nothing more. A control
    // destroyed in the meantime is skipped.
    for (const auto& control : std::exchange(m_hiddenControls, {}))
        if (control) control->ToggleVisible(true);
}

// ---- Effects

void UIManager::OnDamageEffect(bool isShieldHurt) {
    UIManager& ui = *Instance();
    // A hit on the structure 0.1 seconds after one on the shield shows nothing, as the shield's
    // effect runs for 0.35 seconds.
    if (ui.m_onlineDmgTimer.IsRunning()) return;
    ui.m_onlineDmgTimer =
        ui.Start(ui.PlayDamageEffect(isShieldHurt ? ui.ShieldDamageEffect : ui.StructDamageEffect));
}

// Takes the effect by value, so the routine has its own reference after the wait.
engine::Routine UIManager::PlayDamageEffect(Effect effect) {
    static constexpr double k_length = 0.35;
    Begin(effect);
    co_await engine::Seconds(k_length);
    End(effect);
}

void UIManager::ToggleShutdownEffect(bool flag) {
    const UIManager& ui = *Instance();
    // Turned off, this object goes to zero scale, while the four sides only have their animators
    // stopped and keep their scale.
    ui.ShutdownEffect->SetLocalScale(flag ? engine::Vec3{1, 1, 1} : engine::Vec3{0, 0, 0});
    for (const Effect& side : {ui.ShutdownEffect_Up, ui.ShutdownEffect_Left,
                               ui.ShutdownEffect_Right, ui.ShutdownEffect_Down})
        if (flag)
            Begin(side);
        else
            side->SetEnabled(false);
}

void UIManager::ToggleLowStructCaution(bool isLow) {
    Instance()->LowStructCautionEffect->SetActive(isLow);
}

void UIManager::ShowRoomCompTip() { Begin(Instance()->RoomCompleteTip); }

// ---- Helpers

void UIManager::ToggleCurtain(bool isShown) { CurtainImageUnderTipBox->SetActive(isShown); }
void UIManager::ToggleTouchBlocker(bool blocks) { m_touchBlocker->SetEnabled(blocks); }

engine::Vec2 UIManager::ConvertWPosToUIScreenLPos(const SceneObject& targetParentTrans,
                                                  engine::Vec3 pos) const {
    // The point goes from the world to the screen through the main camera, from there to the
    // canvas, and last into the units of the given object. Its depth is dropped.
    const engine::Vec2 onScreen = CameraManager::Instance()->MainCamera().ToScreen(pos.XY());
    return targetParentTrans.ToLocal(UICanvas().ToWorld(onScreen));
}
