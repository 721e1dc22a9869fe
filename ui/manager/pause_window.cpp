/*
 * Stops the game's clock while the pause is open and leads on to the settings, the manual or home.
 * Going home asks first through the shared question of UIManager, and GoHome runs only when the
 * player confirms. A second window shows one view for each mission in progress, spawned from the
 * interface's pool when it opens and given back when it closes.
 */
#include "ui/manager/pause_window.h"

#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/label.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/level/round_recorder.h"
#include "game/missions/mission_center_window.h"
#include "game/missions/missions.h"
#include "ui/manager/setting_window.h"
#include "ui/manager/ui_manager.h"
#include "ui/screens/reward_window.h"

void PauseWindow::Describe(engine::Fields<PauseWindow>& fields) {
    fields.Base<Window>();
    fields.Add<&PauseWindow::m_titleText, &PauseWindow::m_backToBornPlaceBtn,
               &PauseWindow::m_enterSettingWndBtn, &PauseWindow::m_settingWnd,
               &PauseWindow::m_enterManualBtn, &PauseWindow::m_manualWnd>();
}

void PauseWindow::OnCreate() {
    Window::OnCreate();
    m_backToBornPlaceBtn->OnClicked.Connect(this, &PauseWindow::AskToGoHome);
    LeadTo(*m_settingWnd, *m_enterSettingWndBtn);
    LeadTo(*m_manualWnd, *m_enterManualBtn);
}

// The button is marked while its page is open.
void PauseWindow::LeadTo(Window& page, engine::Button& button) {
    button.OnClicked.Connect(this, [&page] { page.Enter(); });
    engine::SceneObject* mark = button.Object().Child("Mark");
    // A button without such a child still opens its page, only without a mark.
    if (!mark) return;
    page.OnEnter.Connect(this, [mark] { mark->SetActive(true); });
    page.OnLeave.Connect(this, [mark] { mark->SetActive(false); });
}

void PauseWindow::EnterImpl() {
    MainLevelScene::ChangeTimeScale(0);
    m_titleText->SetText(UIManager::Instance()->CommonUITable()["暂停中"]);
    const bool isInDungeon = MainLevelScene::Instance()->GamePart() == PartOfGame::InDungeon;
    // Only a run can be left for home. At home the button takes no clicks and fades to half.
    m_backToBornPlaceBtn->SetInteractable(isInDungeon);
    m_backToBornPlaceBtn->Object().FindOrAdd<engine::Group>().SetAlpha(isInDungeon ? 1 : 0.5f);
}

void PauseWindow::LeaveImpl() { MainLevelScene::ChangeTimeScale(1); }

// After the last boss there is nothing to give up: only its cabin is left out.
static bool HasWon() {
    // No recorded round counts as not won.
    const auto* run = MainLevelScene::Instance()->CurrentRoundInformation();
    return run && run->IsClearedGame();
}

void PauseWindow::AskToGoHome() {
    // These strings are keys into the popup table, not the words on the screen. An entry renamed
    // there has to be renamed here too.
    UIManager::Instance()->OpenCommonConfirmPanel(
        HasWon() ? "胜利后返回大厅？" : "确认返回大厅？", [this] { GoHome(); }, "是", {}, "否",
        false);
}

void PauseWindow::GoHome() {
    using enum LeaveDungeonReason;
    Leave();
    // The outcome is read from the current round, so it has to be asked before BackToBornPlace
    // ends the run.
    const LeaveDungeonReason reason = HasWon() ? DefeatedFinalBoss : Manually;
    if (reason == DefeatedFinalBoss) Get<RewardWindow>().Enter();
    MainLevelScene::Instance()->BackToBornPlace(reason);
}

void DefaultPauseWindow::Describe(engine::Fields<DefaultPauseWindow>& fields) {
    fields.Base<Window>();
    fields.Add<&DefaultPauseWindow::m_missionInfoRoot, &DefaultPauseWindow::m_missionInfoPrefab,
               &DefaultPauseWindow::m_emptyHint, &DefaultPauseWindow::m_breakRoom>();
}

void DefaultPauseWindow::EnterImpl() {
    for (const auto& mission : Window::Get<MissionCenterWindow>().AcitveMissionList()) {
        engine::SceneObject& info =
            UIManager::Instance()->UIPool().Spawn(*m_missionInfoPrefab, m_missionInfoRoot.Get());
        info.SetLocalPosition({});
        auto& view = *info.Find<Kelvane::IDataView<engine::Ref<MissionBase>>>();
        view.ToggleVisible(true);
        view.UpdateViewData(mission);
        m_SpawnedMissonInfoes.push_back(&info);
    }
    // With no mission both the hint and the picture show, with one or two only the picture, with
    // three or more neither.
    m_emptyHint->SetActive(m_SpawnedMissonInfoes.empty());
    m_breakRoom->SetActive(m_SpawnedMissonInfoes.size() < 3);
}

void DefaultPauseWindow::LeaveImpl() {
    // The list is emptied before its views go, so the next opening counts from zero. A view that
    // is already gone is skipped.
    for (const auto& info : std::exchange(m_SpawnedMissonInfoes, {}))
        if (info) engine::Despawn(*info);
}
