/*
 * Runs the manual: a tab calls SwitchPage with its index, which shows one topic, and within the
 * topic two buttons turn the pages. Each topic moves two iterators in step, one over pages and one
 * over progress points, and TurnTo swaps the shown pair.
 */
#include "game/tutorial/tutorial_manual.h"

#include "engine/fields.h"
#include "ui/framework/page_views.h"
#include "ui/manager/pause_window.h"

void InGameTutorialPhaseManual::Describe(engine::Fields<InGameTutorialPhaseManual>& fields) {
    using M = InGameTutorialPhaseManual;
    fields.Add<&M::m_BtnNextPage, &M::m_BtnPreviousPage, &M::m_ManualPage, &M::m_ProcessBar>();
}

void InGameTutorialPhaseManual::OnFirstFrame() {
    m_LoopPage.emplace(m_ManualPage);
    m_LoopProcess.emplace(m_ProcessBar);
    for (const Page& page : m_ManualPage) page->SetActive(false);
    for (const Point& point : m_ProcessBar) point->SelectPoint(false);

    // Both iterators move on each press, so the two lists need the same length or page and point
    // would drift apart at the wrap.
    const auto forward = [this] { TurnTo(m_LoopPage->MoveNext(), m_LoopProcess->MoveNext()); };
    const auto back = [this] { TurnTo(m_LoopPage->MoveLast(), m_LoopProcess->MoveLast()); };
    forward();
    if (m_BtnNextPage) m_BtnNextPage->OnClicked.Connect(this, forward);
    if (m_BtnPreviousPage) m_BtnPreviousPage->OnClicked.Connect(this, back);
}

void InGameTutorialPhaseManual::OnDisable() {
    // The topic can be disabled before its first frame, when there are no iterators yet.
    if (!m_LoopPage) return;
    m_LoopPage->Reset();
    m_LoopProcess->Reset();
    TurnTo(m_LoopPage->Current(), m_LoopProcess->Current());
}

void InGameTutorialPhaseManual::TurnTo(Page page, Point point) {
    // Must come before the new pair is stored, or the old page would stay visible.
    CloseLastPage();
    m_LastPage = page;
    m_LastPoint = point;
    ActiveLastPage();
}

void InGameTutorialPhaseManual::ActiveLastPage() {
    if (!m_LastPage) return;
    m_LastPage->SetActive(true);
    m_LastPoint->SelectPoint(true);
}

void InGameTutorialPhaseManual::CloseLastPage() {
    if (!m_LastPage) return;
    m_LastPage->SetActive(false);
    m_LastPoint->SelectPoint(false);
}

// ---- Tabs

void TutorialMaualPageBtn::Describe(engine::Fields<TutorialMaualPageBtn>& fields) {
    fields.Base<CustomButton>();
    fields.Add<&TutorialMaualPageBtn::m_PageLab>();
}

void TutorialMaualPageBtn::InitOnClickFunc(std::function<void(int)> callback) {
    OnClicked.Clear();
    // PageIndex is read at the click, not now, so a later change to it counts.
    OnClicked.Connect(this, [this, callback] { callback(PageIndex); });
}

// ---- The window

void InMenuTutorialManual::Describe(engine::Fields<InMenuTutorialManual>& fields) {
    using W = InMenuTutorialManual;
    fields.Base<Window>();
    fields.Add<&W::PageBtns, &W::ManualPages, &W::m_backBtn>();
}

void InMenuTutorialManual::OnFirstFrame() {
    Window::OnFirstFrame();
    // Tabs and topics are matched by position alone: the third tab gets index 2 and opens
    // ManualPages[2].
    for (int index = 0; const auto& button : PageBtns) {
        button->PageIndex = index++;
        button->InitOnClickFunc([this](int topic) { SwitchPage(topic); });
    }
    m_backBtn->OnClicked.Connect(this, [] { Window::Get<DefaultPauseWindow>().Enter(); });
    SwitchPage(0);
}

void InMenuTutorialManual::SwitchPage(int index) {
    // Hiding a topic disables it and so rewinds it, also when its own tab is pressed again.
    if (m_LastSelectedPage) m_LastSelectedPage->Object().SetActive(false);
    // An index without a topic throws here.
    m_LastSelectedPage = ManualPages.at(size_t(index));
    m_LastSelectedPage->Object().SetActive(true);
    for (const auto& button : PageBtns)
        button->ChangeButtonState(CustomButton::TARGET_STATE::ON_CHOOSEN,
                                  button->PageIndex == index);
}
