/*
 * Moves a content rectangle behind a fixed view and expresses its place as a position from 0 to 1
 * per axis, where 1 is the top. Fingers, wheel and bars end in MoveContent, which ignores limits,
 * so Settle has to follow: it pulls the content back, updates the bars and raises OnValueChanged.
 * m_velocity holds the glide and m_wheelWay what the wheel still owes; OnLateFrame spends both.
 */
#include "engine/ui/scroll_view.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/layout.h"
#include "engine/ui/look.h"
#include "engine/ui/slider.h"

namespace engine {

static constexpr float k_glide = 0.135f;  // part of the speed that is left after a second
static constexpr float k_notch = 120;     // units that one of the wheel moves the content
static constexpr float k_wheelHaste = 18; // parts of its way that the content goes in a second

void ScrollView::Describe(Fields<ScrollView>& fields) {
    fields.Add<&ScrollView::m_content, &ScrollView::m_horizontalBar, &ScrollView::m_verticalBar,
               &ScrollView::m_scrollsHorizontally, &ScrollView::m_scrollsVertically>();
}

Rectangle& ScrollView::Content() const {
    if (m_content) return *m_content;
    // Found by name on later calls, as m_content stays empty.
    SceneObject* content = Object().Child("Content");
    return Rectangle::Of(content ? *content : SceneObject::Create("Content", &Object()));
}

ScrollBar* ScrollView::HorizontalBar() const {
    return PartOf(Object(), m_horizontalBar, "HorizontalBar");
}
ScrollBar* ScrollView::VerticalBar() const {
    return PartOf(Object(), m_verticalBar, "VerticalBar");
}

void ScrollView::OnCreate() {
    if (!Object().FindBelow<Element>()) MakeLook();
    Object().FindOrAdd<Clip>();
}

void ScrollView::MakeLook() {
    ShowPart(Object(), LookPart::Plate).Place().SetSize({640, 320});
    Object().FindOrAdd<Clip>().SetMargin({6, 6});

    // Pinned at its top edge, so taller content grows downwards; 24 units at the right stay free
    // for the bar.
    Content().SetPivot({0.5f, 1});
    Content().SetAnchors({0, 1}, {1, 1});
    Content().SetOffsets({0, -100}, {-24, 0});
    SceneObject& bar = SceneObject::Create("VerticalBar", &Object());
    bar.Add<ScrollBar>();
    Rectangle::Of(bar).SetAnchors({1, 0}, {1, 1});
    Rectangle::Of(bar).SetOffsets({-22, 30}, {-12, -12});
}

void ScrollView::OnFirstFrame() {
    // While Settle sets the bars their signals are ignored, or each would move the content and
    // call Settle from within itself.
    const auto follow = [this](ScrollBar* bar, float Vec2::* axis) {
        if (!bar) return;
        bar->OnValueChanged.Connect(this, [this, axis](float value) {
            if (m_isSettling) return;
            Vec2 position = NormalizedPosition();
            position.*axis = value;
            SetNormalizedPosition(position);
        });
    };
    follow(HorizontalBar(), &Vec2::x);
    follow(VerticalBar(), &Vec2::y);
    Settle();
}

Rect ScrollView::ContentArea() const {
    World::Current().Get<Layouts>().ArrangeChanged();
    const SceneObject& content = Content().Object();
    const Vec2 place = content.LocalPosition().XY(), scale = content.LocalScale().XY();
    const Rect area = Content().Area();
    return {place + area.min * scale, place + area.max * scale};
}

Vec2 ScrollView::NormalizedPosition() const {
    const Rect view = Rectangle::Of(Object()).Area(), content = ContentArea();
    // With a view from 0 to 300 and content from -500 to 500, 700 are hidden and 500 lie below:
    // about 0.71.
    const Vec2 hidden = content.Size() - view.Size(), below = view.min - content.min;
    // What fits whole is at its beginning.
    return {hidden.x > 0 ? std::clamp(below.x / hidden.x, 0.0f, 1.0f) : 0,
            hidden.y > 0 ? std::clamp(below.y / hidden.y, 0.0f, 1.0f) : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    const Rect view = Rectangle::Of(Object()).Area(), content = ContentArea();
    const Vec2 hidden = content.Size() - view.Size();
    // The inverse of NormalizedPosition: the content's lower left corner belongs at view.min -
    // hidden * position.
    MoveContent(view.min - hidden * position - content.min);
    m_velocity = m_wheelWay = {};
    Settle();
}

void ScrollView::MoveContent(Vec2 way) {
    if (!m_scrollsHorizontally) way.x = 0;
    if (!m_scrollsVertically) way.y = 0;
    SceneObject& content = Content().Object();
    if (way != Vec2{}) content.SetLocalPosition(content.LocalPosition() + way);
}

// How far the content has to move back on one axis. What fits whole stays at its beginning.
static float WayBack(float viewMin, float viewMax, float min, float max, bool beginsAbove) {
    // Longer content is pulled back when a gap opens: against a view from 0 to 300, -750 to 250
    // gets 50, 20 to 1020 gets -20, and -650 to 350 gets 0.
    if (max - min <= viewMax - viewMin) return beginsAbove ? viewMax - max : viewMin - min;
    return min > viewMin ? viewMin - min : std::max(viewMax - max, 0.0f);
}

void ScrollView::Settle() {
    const Rect view = Rectangle::Of(Object()).Area(), content = ContentArea();
    const Vec2 way{WayBack(view.min.x, view.max.x, content.min.x, content.max.x, false),
                   WayBack(view.min.y, view.max.y, content.min.y, content.max.y, true)};
    // A pulled axis has reached its end, so the rest of its movement is dropped; the other keeps
    // its own.
    if (way.x != 0) m_velocity.x = m_wheelWay.x = 0;
    if (way.y != 0) m_velocity.y = m_wheelWay.y = 0;
    MoveContent(way);

    m_isSettling = true; // its bars only follow
    const Vec2 position = NormalizedPosition();
    const auto show = [](ScrollBar* bar, float value, float seen, float all) {
        if (!bar) return;
        bar->SetPart(all > 0 ? std::min(seen / all, 1.0f) : 1);
        bar->SetValue(value);
    };
    show(HorizontalBar(), position.x, view.Size().x, content.Size().x);
    show(VerticalBar(), position.y, view.Size().y, content.Size().y);
    m_isSettling = false;
    if (std::exchange(m_toldPosition, position) != position) OnValueChanged.Raise(position);
}

Vec2 ScrollView::InView(Vec2 screenPoint) const {
    const Canvas* canvas = Canvas::Of(Object());
    return canvas ? Object().ToLocal(canvas->ToWorld(screenPoint)) : Vec2{};
}

void ScrollView::OnBeginDrag(Pointer& pointer) {
    m_isDragged = true;
    m_finger = InView(pointer.pressPosition);
}

void ScrollView::OnDrag(Pointer& pointer) {
    const Vec2 finger = InView(pointer.position), way = finger - std::exchange(m_finger, finger);
    // Averaged with the former speed: from rest, a steady 600 gives 300, 450, 525. A frame without
    // length would divide by zero.
    if (RealFrameTime() > 0) m_velocity = Lerp(m_velocity, way / RealFrameTime(), 0.5f);
    MoveContent(way);
    Settle();
}

void ScrollView::OnScroll(float notches) {
    // A positive notch moves the content down and brings what is above into sight.
    m_wheelWay += m_scrollsVertically ? Vec2{0, -notches * k_notch} : Vec2{notches * k_notch, 0};
}

void ScrollView::OnLateFrame() {
    if (m_wheelWay != Vec2{}) {
        // At 60 frames a second this is 0.3 of the rest, so 120 units go 36, then 25.2; the limit
        // of 1 keeps a long frame from overshooting.
        const Vec2 way = m_wheelWay * std::min(k_wheelHaste * RealFrameTime(), 1.0f);
        MoveContent(way);
        m_wheelWay = Length(m_wheelWay) < 0.5f ? Vec2{} : m_wheelWay - way;
    }
    if (!m_isDragged && m_velocity != Vec2{}) {
        MoveContent(m_velocity * RealFrameTime());
        // The power makes the slowdown independent of the frame rate: 1000 becomes 135 after one
        // second.
        m_velocity *= std::pow(k_glide, RealFrameTime());
        if (Length(m_velocity) < 10) m_velocity = {};
    }
    // Also without movement, since sizes may have changed.
    Settle();
}

} // namespace engine
