#pragma once

#include "ui/framework/window.h"

class SettingWindow;
namespace engine {
class Label;
}

// Stops the game, and leads home, to the settings and to the manual.
class PauseWindow : public Kelvane::Window {
public:
    static void Describe(engine::Fields<PauseWindow>& fields);
    void OnCreate() override;

protected:
    bool StopsTime() const override { return true; }
    void EnterImpl() override;
    void LeaveImpl() override;

private:
    void LeadTo(Window& page, engine::Button& button);
    void AskToGoHome();
    void GoHome();

    engine::Ref<engine::Label> m_titleText;
    engine::Ref<engine::Button> m_backToBornPlaceBtn;
    engine::Ref<engine::Button> m_enterSettingWndBtn;
    engine::Ref<SettingWindow> m_settingWnd;
    engine::Ref<engine::Button> m_enterManualBtn;
    engine::Ref<Window> m_manualWnd;
};

// Lists the missions in progress.
class DefaultPauseWindow : public Kelvane::Window {
public:
    static void Describe(engine::Fields<DefaultPauseWindow>& fields);

protected:
    void EnterImpl() override;
    void LeaveImpl() override;

private:
    engine::Ref<engine::SceneObject> m_missionInfoRoot;
    engine::Ref<engine::SceneObject> m_missionInfoPrefab;
    engine::Ref<engine::SceneObject> m_emptyHint; // stands in the place of missions
    engine::Ref<engine::SceneObject> m_breakRoom; // a picture in the place of the third
    std::vector<engine::Ref<engine::SceneObject>> m_SpawnedMissonInfoes;
};
