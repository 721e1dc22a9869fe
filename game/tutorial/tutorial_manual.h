#pragma once

#include "foundation/collections/iterators.h"
#include "ui/framework/window.h"
#include "ui/widgets/custom_button.h"

class TutorialManualProcessPoint;

// One topic of the manual: pages to turn, round and round. It always opens at the first.
class InGameTutorialPhaseManual final : public engine::Component {
public:
    static void Describe(engine::Fields<InGameTutorialPhaseManual>& fields);

    void ActiveLastPage();
    void CloseLastPage();

    void OnFirstFrame() override;
    void OnDisable() override;

private:
    using Page = engine::Ref<engine::SceneObject>;
    using Point = engine::Ref<TutorialManualProcessPoint>;
    template <class T> using Loop = std::optional<Kelvane::Utility::LoopIterator<T>>;

    void TurnTo(Page page, Point point);

    engine::Ref<engine::Button> m_BtnNextPage, m_BtnPreviousPage; // a single page needs none
    std::vector<Page> m_ManualPage;
    std::vector<Point> m_ProcessBar; // one for each page

    Loop<Page> m_LoopPage;
    Loop<Point> m_LoopProcess;
    Page m_LastPage;
    Point m_LastPoint;
};

// The tab of a topic.
class TutorialMaualPageBtn final : public CustomButton {
public:
    static void Describe(engine::Fields<TutorialMaualPageBtn>& fields);

    int PageIndex = 0;
    void InitOnClickFunc(std::function<void(int)> callback); // in place of all its listeners

private:
    engine::Ref<engine::Label> m_PageLab;
};

// All that the tutorial tells, to be read again in the pause window.
class InMenuTutorialManual final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<InMenuTutorialManual>& fields);

    void SwitchPage(int index);

    void OnFirstFrame() override;

private:
    std::vector<engine::Ref<TutorialMaualPageBtn>> PageBtns;
    std::vector<engine::Ref<InGameTutorialPhaseManual>> ManualPages;
    engine::Ref<engine::Button> m_backBtn;
    engine::Ref<InGameTutorialPhaseManual> m_LastSelectedPage;
};
