/*
 * Keeps a scroll view, a dragged handle and a pair of arrows in step, and fits a box to its number
 * of answers. The height of a finger on the screen becomes a fraction of the track, which moves
 * both handle and view. A view that moves by itself reports through its signal and moves the
 * handle instead, and a flag keeps the first path from setting off the second. The arrows listen
 * to one of the two kinds of bar and derive their state from its value.
 */
#include "ui/widgets/scroll_widgets.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"

// ---- CustomScrollBar

void CustomScrollBar::Describe(engine::Fields<CustomScrollBar>& fields) {
    fields.Add<&CustomScrollBar::HandlerImage, &CustomScrollBar::HandlerArea,
               &CustomScrollBar::TargetRect, &CustomScrollBar::HandlerHeight>();
}

void CustomScrollBar::OnFirstFrame() {
    OnResetUISize();
    // The handle starts at the top: half the height above the middle, so 200 on a track of 400.
    ChangeHandlerPosByOffset(HandlerArea->Height() / 2);
    TargetRect->OnValueChanged.Connect(this, [this](engine::Vec2) { OnChange(); });
}

// Measures the ends of the track in screen pixels, the unit of the pointer. Without a canvas the
// former ends stay, and FollowFinger ignores fingers while both are still 0.
void CustomScrollBar::OnResetUISize() {
    const engine::Canvas* canvas = engine::Canvas::Of(Object());
    if (!canvas) return;
    const engine::Rect area = HandlerArea->Area();
    m_yTop = canvas->ToScreen(HandlerArea->Object().ToWorld(area.max)).y;
    m_yBottom = canvas->ToScreen(HandlerArea->Object().ToWorld(area.min)).y;
}

void CustomScrollBar::ChangeHandlerPosByOffset(float offset) {
    const float width = HandlerImage->Width();
    // The two corners lie half a handle to either side of the offset: with a height of 40, an
    // offset of 100 spans 80 to 120.
    HandlerImage->SetOffsets({-width / 2, offset - HandlerHeight / 2},
                             {width / 2, offset + HandlerHeight / 2});
}

void CustomScrollBar::ReventHandlerPosByNorm(float nor) {
    // Takes -1 for the bottom, 0 for the middle and 1 for the top, so 0.5 on a track of 400 gives
    // an offset of 100.
    ChangeHandlerPosByOffset(HandlerArea->Height() * nor / 2);
    OnValueChange.Raise(nor);
}

void CustomScrollBar::OnPointerDown(engine::Pointer& pointer) {
    OnResetUISize(); // its window may have moved since
    FollowFinger(pointer.position.y);
}

void CustomScrollBar::FollowFinger(float y) {
    // A track that is unmeasured or has no height would make the division below meaningless.
    if (m_yTop <= m_yBottom) return;
    const float value = std::clamp((y - m_yBottom) / (m_yTop - m_yBottom), 0.0f, 1.0f);
    // The fraction counts from the bottom but the offset from the middle: 0.75 on a track of 400
    // gives 100.
    ChangeHandlerPosByOffset(HandlerArea->Height() * (value - 0.5f));
    // Moving the view raises its own signal, which ends in OnChange. The flag stops it there, or
    // listeners would hear one drag twice, the second time on the other scale.
    m_changeBySelf = true;
    TargetRect->SetNormalizedPosition({0, value});
    m_changeBySelf = false;
    OnValueChange.Raise(value);
}

void CustomScrollBar::OnChange() {
    // Stretches 0 to 1 into -1 to 1, so 0.75 becomes 0.5.
    if (!m_changeBySelf) ReventHandlerPosByNorm(TargetRect->NormalizedPosition().y * 2 - 1);
}

// ---- ScrollTriangle

void ScrollTriangle::Describe(engine::Fields<ScrollTriangle>& fields) {
    using Self = ScrollTriangle;
    fields.Add<&Self::RelScrollbar, &Self::CusScrollBar, &Self::UpTriangle, &Self::DownTriangle,
               &Self::UpTriangle_Disable, &Self::DownTriangle_Disable,
               &Self::AutoSetScrollValueWhenClose, &Self::SingleButton>();
}

void ScrollTriangle::OnFirstFrame() {
    // RelScrollbar wins when both are set.
    if (RelScrollbar)
        RelScrollbar->OnValueChanged.Connect(this, &ScrollTriangle::OnScrollBarValueChange);
    else if (CusScrollBar)
        CusScrollBar->OnValueChange.Connect(this, &ScrollTriangle::OnScrollBarValueChange);
}

void ScrollTriangle::OnEnable() {
    // Brings the arrows up to date at once instead of at the next movement. A CustomScrollBar has
    // no value to ask for, so its arrows wait for its signal.
    if (RelScrollbar) OnScrollBarValueChange(RelScrollbar->Value());
}

void ScrollTriangle::OnDisable() {
    if (AutoSetScrollValueWhenClose && RelScrollbar) RelScrollbar->SetValue(1);
    if (SingleButton) {
        SingleButton->SetActive(false);
        return;
    }
    ChangeUpStats(false);
    ChangeDownStats(false);
}

void ScrollTriangle::OnScrollBarValueChange(float value) {
    if (!Object().Active()) return;
    if (SingleButton) {
        SingleButton->SetActive(true);
        return;
    }
    // The margins absorb values that stop just short of an end: 0.995 counts as the top and hides
    // the up arrow, 0.005 as the bottom and hides the down arrow.
    const bool isAtTop = value > 0.99f;
    ChangeUpStats(!isAtTop);
    ChangeDownStats(isAtTop || value > 0.01f);
}

static void ShowOneOf(bool isOn, const engine::Ref<engine::SceneObject>& on,
                      const engine::Ref<engine::SceneObject>& off) {
    // Scaling to nothing leaves the objects active, and the two scales are opposites, so one of
    // the pair shows at a time. Either may be missing.
    const float scale = isOn ? 1 : 0;
    if (on) on->SetLocalScale({scale, scale, scale});
    if (off) off->SetLocalScale({1 - scale, 1 - scale, 1 - scale});
}
void ScrollTriangle::ChangeUpStats(bool isOn) { ShowOneOf(isOn, UpTriangle, UpTriangle_Disable); }
void ScrollTriangle::ChangeDownStats(bool isOn) {
    ShowOneOf(isOn, DownTriangle, DownTriangle_Disable);
}

// ---- PlayerChoiceBoxSelfAdjust

void PlayerChoiceBoxSelfAdjust::Describe(engine::Fields<PlayerChoiceBoxSelfAdjust>& fields) {
    using Self = PlayerChoiceBoxSelfAdjust;
    fields.Add<&Self::PlayerContainer, &Self::ContentPanel, &Self::CellHeight, &Self::Space,
               &Self::MinsParam, &Self::TopParam, &Self::BottmomParam, &Self::ContainerFixedHeight,
               &Self::ContentFixedHegiht>();
}

engine::Routine PlayerChoiceBoxSelfAdjust::Adjust() {
    // Answers added or hidden during the frame of enabling are settled by the time they are
    // counted.
    co_await engine::NextFrame();
    const int count =
        int(std::ranges::count_if(ContentPanel->Object().Children(), &engine::SceneObject::Active));
    // Five active answers give 40 + (48 + 20) * 5 + 40 = 420 for the content and 440 for the
    // container with the default fields. Up to three get the fixed heights.
    const int wanted = TopParam + (CellHeight + Space) * count + BottmomParam;
    const bool isLong = count > 3;
    PlayerContainer->SetHeight(float(isLong ? MinsParam + wanted : ContainerFixedHeight));
    ContentPanel->SetHeight(float(isLong ? wanted : ContentFixedHegiht));
}
