#pragma once

#include "engine/routine.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"

// A bar whose handle a finger drags, and with it a scroll view.
class CustomScrollBar : public engine::Component,
                        public engine::PressHandler,
                        public engine::DragHandler {
public:
    static void Describe(engine::Fields<CustomScrollBar>& fields);

    // From 0 to 1 while the handle is dragged, from -1 to 1 when the view moves by itself.
    engine::Signal<float> OnValueChange;

    void OnResetUISize();                        // the track stands somewhere else on the screen
    void ChangeHandlerPosByOffset(float offset); // from the middle of the track
    void ReventHandlerPosByNorm(float nor);

    void OnFirstFrame() override;
    void OnPointerDown(engine::Pointer& pointer) override;
    void OnPointerUp(engine::Pointer&) override {}
    void OnDrag(engine::Pointer& pointer) override { FollowFinger(pointer.position.y); }

private:
    void FollowFinger(float y);
    void OnChange();

    engine::Ref<engine::Rectangle> HandlerImage;
    engine::Ref<engine::Rectangle> HandlerArea; // the track
    engine::Ref<engine::ScrollView> TargetRect;
    float HandlerHeight = 40;

    float m_yTop = 0; // pixels of the screen
    float m_yBottom = 0;
    bool m_changeBySelf = false;
};

// The arrows above and below a list: they tell whether there is more.
class ScrollTriangle : public engine::Component {
public:
    static void Describe(engine::Fields<ScrollTriangle>& fields);

    void OnScrollBarValueChange(float value);
    void ChangeUpStats(bool isOn);
    void ChangeDownStats(bool isOn);

    void OnFirstFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    using Part = engine::Ref<engine::SceneObject>;

    engine::Ref<engine::ScrollBar> RelScrollbar;
    engine::Ref<CustomScrollBar> CusScrollBar; // when there is no other
    Part UpTriangle, DownTriangle;
    Part UpTriangle_Disable, DownTriangle_Disable;
    bool AutoSetScrollValueWhenClose = true;
    Part SingleButton; // in place of the arrows
};

// Makes the box of the player's answers as high as they need it.
class PlayerChoiceBoxSelfAdjust : public engine::Component {
public:
    static void Describe(engine::Fields<PlayerChoiceBoxSelfAdjust>& fields);

    void OnEnable() override { m_CheckCoro = Start(Adjust()); }
    void OnDisable() override { m_CheckCoro.Stop(); }

private:
    engine::Routine Adjust();

    engine::Ref<engine::Rectangle> PlayerContainer, ContentPanel;
    int CellHeight = 48, Space = 20;
    int MinsParam = 20, TopParam = 40, BottmomParam = 40;
    int ContainerFixedHeight = 300, ContentFixedHegiht = 280; // for up to three answers
    engine::RoutineHandle m_CheckCoro;
};
