#pragma once

#include "engine/routine.h"
#include "ui/framework/panel.h"
#include "ui/framework/widget.h"

namespace engine {
class Button;
}

namespace Kelvane {

namespace UI {

// A screen over the play field. One of each class stands in the scene and is closed until somebody
// asks for it:
//     Window::Get<PauseWindow>().Enter();
// There is at most one open top-level window: entering another one makes it leave first. What it
// lists as its sub-windows are pages of it, of which one at a time is open.
class Window : public SelfCollectionMono<Window>, public IUIModuleSwitcher {
public:
    static void Describe(engine::Fields<Window>& fields);

    // The open top-level window: while there is one, the player's mecha takes no orders.
    static Window* Current() { return s_current.Get(); }

    // Of top-level windows.
    static inline engine::Signal<Window&> onEnteredAnyParentWindow; // once it is fully open
    static inline engine::Signal<Window&> OnLeaveAnyParentWindow;   // when it begins to leave

    bool IsFullScreen() const { return m_isFullScreen; }
    bool IsSubWindow() const { return m_parentWindow != nullptr; }
    const std::vector<engine::Ref<Panel>>& DefaultPanels() const { return m_defaultPanels; }

    void Enter() override;
    void Leave() override; // a sub-window, too, leaves nothing Current
    std::string GetName() const override { return Object().Name(); }

    // A lock on the quit buttons waits for game time, which must not stand still then.
    bool CanBeQuit() const { return m_quittableTime <= 0 || !StopsTime(); }

    void OnCreate() override; // derived classes call these first
    void OnFirstFrame() override;
    void OnDestroy() override;

protected:
    virtual bool StopsTime() const { return false; }

    // The widgets that stay beside it; none hides them all.
    virtual Widget::Usage m_widgetConfig() const { return std::nullopt; }

    virtual void EnterImpl() {}
    virtual void LeaveImpl() {}
    virtual void ResetWindow() {} // open or not, whenever the player arrives at the born place
    virtual void HandleOnPlayedEnterAnim();

private:
    void RevertWidgets();
    engine::Routine LockQuitButtons();
    void CloseSiblings();

    static inline engine::Ref<Window> s_current;

    std::vector<engine::Ref<engine::Button>> m_quitBtns;
    float m_quittableTime = 0; // seconds of game time for which they are locked after each opening
    std::vector<engine::Ref<Panel>> m_defaultPanels; // entered on every opening
    std::vector<engine::Ref<Window>> m_subWindows;
    engine::Ref<Window> m_defaultSubWindow;
    bool m_isFullScreen = true;

    engine::Ref<Window> m_parentWindow;
    bool m_isConfiguredWidget = false;
    engine::RoutineHandle m_coroEnterThisWnd;
};

} // namespace UI

using namespace UI;

} // namespace Kelvane
