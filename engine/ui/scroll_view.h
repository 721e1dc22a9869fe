#pragma once

#include "engine/signal.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rectangle.h"

namespace engine {

class ScrollBar;

// A window onto content that is larger than itself. Fingers move it and let it glide, and so does
// the mouse's wheel; rows that are out of sight are not drawn.
class ScrollView : public Component, public DragHandler, public ScrollHandler {
public:
    static void Describe(Fields<ScrollView>& fields);

    Signal<Vec2> OnValueChanged; // whoever moved it

    // From (0, 0), where the lower left corner of the content is in sight, to (1, 1).
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    void ScrollToTop() { SetNormalizedPosition({0, 1}); }

    Rectangle& Content() const;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnLateFrame() override;
    void OnGrasp(Pointer&) override { m_velocity = m_wheelWay = {}; }
    void OnBeginDrag(Pointer& pointer) override;
    void OnDrag(Pointer& pointer) override;
    void OnEndDrag(Pointer&) override { m_isDragged = false; }
    void OnScroll(float notches) override;

private:
    void MakeLook(); // when there is nothing to see on it or below it
    ScrollBar* HorizontalBar() const;
    ScrollBar* VerticalBar() const;
    Rect ContentArea() const; // in the units of this object
    Vec2 InView(Vec2 screenPoint) const;
    void MoveContent(Vec2 way);
    void Settle(); // the content within its limits, the bars where it is

    Ref<Rectangle> m_content;       // the child "Content" unless authored
    Ref<ScrollBar> m_horizontalBar; // "HorizontalBar"
    Ref<ScrollBar> m_verticalBar;   // "VerticalBar"
    bool m_scrollsHorizontally = false;
    bool m_scrollsVertically = true;

    Vec2 m_finger;
    Vec2 m_velocity;
    Vec2 m_wheelWay; // that the content still has to go
    bool m_isDragged = false;
    bool m_isSettling = false;
    Vec2 m_toldPosition{0, 1};
};

} // namespace engine
