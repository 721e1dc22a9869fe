/*
 * Opens and closes windows and keeps the open top-level one in s_current. Enter makes the current
 * one leave, activates the object, places its widget record, enters default panels and the default
 * page, and runs EnterImpl; a top-level window then unfolds by a tween whose end raises
 * onEnteredAnyParentWindow. Sub-windows go through the same Enter and Leave but have no record and
 * no tween, and replace each other through CloseSiblings. OnEnter and OnLeave are put off to the
 * next frame, after EnterImpl and LeaveImpl have run.
 */
#include "ui/framework/window.h"

#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/templates.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/button.h"
#include "engine/ui/event_system.h"
#include "engine/ui/label.h"
#include "engine/ui/look.h"
#include "foundation/flow/async_util.h"
#include "foundation/flow/tween_anim.h"
#include "ui/framework/main_level.h"

using engine::World;

namespace Kelvane::UI {

static void ToggleMainView(bool isShown) {
    if (auto* level = IMainLevel::Current()) level->ToggleMainView(isShown);
}

// For a window that nobody has drawn: its name and a way out. What it needs inside, BindChildren
// makes.
static void AddPlainFrame(engine::SceneObject& window) {
    auto& catalogue = engine::Catalogue::Get();
    if (!window.Children().empty() || !catalogue.Has("UiFramework/Plain/Frame")) return;
    engine::Rectangle::Of(window).Fill();
    Instantiate(catalogue.LoadTemplate("UiFramework/Pieces/Shade"), &window);
    auto& frame = Instantiate(catalogue.LoadTemplate("UiFramework/Plain/Frame"), &window);
    frame.SetName("Plain");
    frame.Child("Border/TitleText")
        ->Find<engine::Label>()
        ->SetText(engine::PlainName(window.Name()));
}

void Window::Describe(engine::Fields<Window>& fields) {
    fields.Add<&Window::m_quitBtns, &Window::m_quittableTime, &Window::m_defaultPanels,
               &Window::m_subWindows, &Window::m_defaultSubWindow, &Window::m_isFullScreen>();
}

void Window::OnCreate() {
    SelfCollectionMono::OnCreate();
    // Comes before BindChildren, which can then find the frame's parts as well.
    AddPlainFrame(Object());
    engine::BindChildren(*this);
    // Empty entries go first, since the loop below doesn't check for them.
    std::erase(m_quitBtns, nullptr);
    for (const auto& button : m_quitBtns) button->OnClicked.Connect(this, &Window::Leave);
    for (const auto& window : m_subWindows)
        if (window) window->m_parentWindow = this;
    StartClosed(Object());
}

void Window::OnFirstFrame() { IMainLevel::OnEnterBornPlace.Connect(this, &Window::ResetWindow); }

void Window::OnDestroy() {
    SelfCollectionMono::OnDestroy();
    // Still set when a top-level window is destroyed while it is open. Leave doesn't run then, so
    // the widgets and multi-touch are restored here.
    if (!m_isConfiguredWidget) return;
    RevertWidgets();
    World::Current().Get<engine::Input>().SetMultiTouch(true);
}

void Window::Enter() {
    if (Current() == this) return;
    // The old window has to leave before anything is set below, as its Leave turns multi-touch on
    // and clears s_current.
    if (Current() && !IsSubWindow()) Current()->Leave();
    if (Object().Active()) return;

    AsyncUtil::InvokeNextFrame([this] { OnEnter.Raise(); }, this);
    // Controls that are still held would hide behind the window and never hear of their release.
    if (!IsSubWindow()) World::Current().Get<engine::EventSystem>().CancelPresses();
    World::Current().Get<engine::Input>().SetMultiTouch(false);
    if (!IsSubWindow()) s_current = this;

    Object().SetActive(true);
    Object().SetLocalScale({1, 1, 1});
    if (m_quittableTime > 0) Start(LockQuitButtons());
    if (!IsSubWindow() && !m_isConfiguredWidget) {
        Widget::ConfigureUsage(*this, m_widgetConfig());
        m_isConfiguredWidget = true;
    }
    for (const auto& panel : m_defaultPanels)
        if (panel) panel->Enter();
    if (m_defaultSubWindow && !m_defaultSubWindow->ActiveAndEnabled()) m_defaultSubWindow->Enter();
    if (IsSubWindow()) CloseSiblings();
    EnterImpl();

    if (IsSubWindow()) return;
    m_coroEnterThisWnd.Stop();
    // Starts folded in x. The handle is kept so that a Leave within the 0.1 seconds stops the
    // tween, and the window then doesn't count as fully open.
    Object().SetLocalScale({0, 1, 1});
    m_coroEnterThisWnd = Start(TweenAnim::DoScaleX(
        Object(), 1, 0.1f, engine::Ease::Linear, [this] { HandleOnPlayedEnterAnim(); }, false));
}

void Window::HandleOnPlayedEnterAnim() {
    onEnteredAnyParentWindow.Raise(*this);
    if (IsFullScreen()) ToggleMainView(false);
}

void Window::Leave() {
    if (!Object().Active()) return;

    m_coroEnterThisWnd.Stop();
    if (!IsSubWindow()) OnLeaveAnyParentWindow.Raise(*this);
    AsyncUtil::InvokeNextFrame([this] { OnLeave.Raise(); }, this);
    World::Current().Get<engine::Input>().SetMultiTouch(true);
    if (IsFullScreen()) ToggleMainView(true);

    const auto open = std::ranges::find_if(
        m_subWindows, [](const auto& window) { return window && window->ActiveAndEnabled(); });
    // CloseSiblings keeps one page open at a time, so the first match is enough. It goes through
    // its own Leave, so its LeaveImpl and OnLeave run too.
    if (open != m_subWindows.end()) (*open)->Leave();
    s_current = nullptr;

    RevertWidgets();
    Object().SetActive(false);
    LeaveImpl();
}

void Window::RevertWidgets() {
    // Reads and clears the flag in one step, so the next Enter can place a record again.
    if (std::exchange(m_isConfiguredWidget, false)) Widget::RevertUsage(*this);
}

// Ends with this opening; the next one has a lock of its own.
engine::Routine Window::LockQuitButtons() {
    const auto toggle = [this](bool isUsable) {
        // Checked each time, since a button can be destroyed while the lock waits.
        for (const auto& button : m_quitBtns)
            if (button) button->SetInteractable(isUsable);
    };
    toggle(false);
    co_await engine::Seconds(double(m_quittableTime));
    toggle(true);
}

// They are pages of the same opening: the parent stays as it is, so their own Leave doesn't run.
void Window::CloseSiblings() {
    // Needs a parent, so Enter calls it for sub-windows only.
    for (const auto& sibling : m_parentWindow->m_subWindows) {
        if (!sibling || sibling == this || !sibling->Object().Active()) continue;
        // Queued after the new page's OnEnter, so listeners hear of the entering before the
        // leaving.
        AsyncUtil::InvokeNextFrame([sibling] { sibling->OnLeave.Raise(); }, sibling.Get());
        sibling->Object().SetActive(false);
        sibling->LeaveImpl();
    }
}

} // namespace Kelvane::UI
