#pragma once

#include "ui/framework/window.h"

class AutoAddPureInforBoxUI;
class ImageTextBox;
namespace engine {
class Picture;
class ScrollView;
} // namespace engine

// Everything that can be ordered on the range, on a page for each kind of thing.
class RangeDesk : public Kelvane::Window {
public:
    // One picture, or all that an actor is put together from, back to front.
    struct Piece {
        const engine::Picture* picture;
        engine::Vec2 place; // of its pivot, in the units of the picture
        float angle = 0;
    };
    using Figure = std::vector<Piece>;

    struct Offer {
        std::string name;
        Figure figure;
        std::string order;
        bool isInUse = false;
        bool leavesTheDesk = false;
        std::vector<std::string> words; // what it does
    };

    static void Describe(engine::Fields<RangeDesk>& fields);
    void OnCreate() override;

protected:
    bool StopsTime() const override { return true; }
    void EnterImpl() override;
    void LeaveImpl() override;

private:
    void ShowPage(size_t page);
    void AddCell(const Offer& offer);
    void Explain(const Offer& offer);

    engine::Ref<engine::SceneObject> m_tabs, m_tabTemplate, m_cellTemplate;
    engine::Ref<engine::ScrollView> m_list;
    engine::Ref<ImageTextBox> m_touched; // what a finger was on last
    engine::Ref<AutoAddPureInforBoxUI> m_explanation;
    size_t m_page = 0;
};

// Opens the desk.
class RangeDeskButton : public engine::Component {
public:
    void OnCreate() override;
    void OnFrame() override;
};
