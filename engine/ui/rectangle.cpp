/*
 * Works out size and place from anchors, pivot, position and m_size whenever they are asked for.
 * No result is stored, so a change of the parent shows at once in everything that stretches with
 * it. Setters write the fields and then tell others: the object about its pose, Layouts and the
 * canvas about the size, and then the stretched children, level by level.
 */
#include "engine/ui/rectangle.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

namespace engine {

void Rectangle::Describe(Fields<Rectangle>& fields) {
    fields.Add<&Rectangle::m_anchorMin, &Rectangle::m_anchorMax, &Rectangle::m_pivot,
               &Rectangle::m_position, &Rectangle::m_size>();
}

Rectangle& Rectangle::Of(SceneObject& object) {
    // The cast is unchecked: objects of the interface must have no other kind of Placement.
    if (auto* rectangle = static_cast<Rectangle*>(object.Placement())) return *rectangle;
    return object.Add<Rectangle>();
}

Rectangle* Rectangle::Above(const SceneObject& object) {
    return object.Parent() ? static_cast<Rectangle*>(object.Parent()->Placement()) : nullptr;
}

// ---- Geometry

Rect Rectangle::Area() const {
    // With a size of 100 by 40 and a pivot of (0.5, 0), this reaches from (-50, 0) to (50, 40).
    const Vec2 size = Size(), min = -(size * m_pivot);
    return {min, min + size};
}

Rect Rectangle::ParentArea() const {
    const Rectangle* parent = Above(Object());
    return parent ? parent->Area() : Rect();
}

Vec2 Rectangle::Size() const {
    if (m_anchorMin == m_anchorMax) return m_size;
    return m_size + (m_anchorMax - m_anchorMin) * ParentArea().Size();
}

Vec2 Rectangle::AnchorPoint() const {
    const Rect parent = ParentArea();
    // Where the anchors lie apart, the pivot picks the point between them.
    return parent.min + parent.Size() * (m_anchorMin + (m_anchorMax - m_anchorMin) * m_pivot);
}

Vec2 Rectangle::LocalPlace() const { return AnchorPoint() + m_position; }
void Rectangle::SetLocalPlace(Vec2 place) { m_position = place - AnchorPoint(); }

// ---- Changes

void Rectangle::Changed() {
    Object().PoseChanged();
    SizeChanged();
    TellStretched();
}

// Whatever stretches with this one may have to arrange its own content anew, and to draw it when it
// is a canvas with a list of its own.
void Rectangle::TellStretched() const {
    for (SceneObject* child : Object().Children()) {
        auto* place = static_cast<Rectangle*>(child->Placement());
        // With both anchors on one point, the size doesn't depend on the parent, so nothing below
        // this child changes either.
        if (!place || place->m_anchorMin == place->m_anchorMax) continue;
        place->SizeChanged();
        place->TellStretched();
    }
}

void Rectangle::SetAnchors(Vec2 min, Vec2 max) {
    if (min == m_anchorMin && max == m_anchorMax) return;
    m_anchorMin = min;
    m_anchorMax = max;
    Changed();
}

void Rectangle::SetPivot(Vec2 pivot) {
    m_pivot = pivot;
    Changed();
}

void Rectangle::SetAnchoredPosition(Vec2 position) {
    m_position = position;
    // Moving leaves the size alone, so neither layouts nor children need to hear of it.
    Object().PoseChanged();
}

void Rectangle::SetSize(Vec2 size) {
    const Vec2 before = m_size;
    // Only the difference is added, which keeps the share of the anchors: stretched over a parent
    // 400 wide, a width of 300 makes m_size.x -100.
    m_size += size - Size();
    if (m_size.x != before.x || m_size.y != before.y) Changed();
}

void Rectangle::SetOffsets(Vec2 min, Vec2 max) {
    m_size = max - min;
    // For Fill(4), m_size is -8 and the position 4 - 8 * 0.5 = 0 with the pivot in the middle.
    m_position = min + m_size * m_pivot;
    Changed();
}

void Rectangle::Fill(float margin) {
    m_anchorMin = {0, 0};
    m_anchorMax = {1, 1};
    SetOffsets({margin, margin}, {-margin, -margin});
}

// ---- Telling the canvas

void Rectangle::OnMoved() {
    const Canvas* own = Object().Find<Canvas>();
    if (own && own->HasOwnList()) return; // where it stands changes nothing on it
    if (Canvas* canvas = Object().FindAbove<Canvas>()) canvas->DrawAnew();
}

void Rectangle::SizeChanged() {
    World::Current().Get<Layouts>().ContentChanged(Object());
    if (Canvas* canvas = Canvas::Of(Object())) canvas->DrawAnew();
}

void Rectangle::OnContentChanged() {
    World::Current().Get<Layouts>().ContentChanged(Object());
    if (Canvas* canvas = Canvas::Of(Object())) canvas->ContentChanged();
}

} // namespace engine
