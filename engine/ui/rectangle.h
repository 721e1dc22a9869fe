#pragma once

#include "engine/drawing/draw_list.h"
#include "engine/scene_object.h"

namespace engine {

// The place of an interface object: a rectangle that hangs on two points of its parent's, its
// anchors. Every element and control has one; it is made when it is first asked for. Whatever is
// set here, size and world position are right on the next line.
//
// Anchors are parts of the parent's size, from (0, 0) at its lower left to (1, 1) at its upper
// right corner. Where they lie apart, the rectangle stretches with its parent.
class Rectangle final : public Component, public engine::Placement {
public:
    static void Describe(Fields<Rectangle>& fields);
    static Rectangle& Of(SceneObject& object);
    static Rectangle* Above(const SceneObject& object); // its parent's, if that has one

    Vec2 AnchorMin() const { return m_anchorMin; }
    Vec2 AnchorMax() const { return m_anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    void SetAnchors(Vec2 point) { SetAnchors(point, point); }

    // The point that the position tells of, and around which the object turns and grows.
    Vec2 Pivot() const { return m_pivot; }
    void SetPivot(Vec2 pivot);

    // Of the pivot, seen from the anchors.
    Vec2 AnchoredPosition() const { return m_position; }
    void SetAnchoredPosition(Vec2 position);

    Vec2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    void SetSize(Vec2 size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }

    // Of the lower left and the upper right corner, each seen from its own anchor.
    void SetOffsets(Vec2 min, Vec2 max);

    // Covers the parent, less a margin on every side.
    void Fill(float margin = 0);

    Rect Area() const; // in its own units, with the pivot at (0, 0)

    void SizeChanged(); // or the size that its content wants

    Vec2 LocalPlace() const override;
    void SetLocalPlace(Vec2 place) override;
    void OnMoved() override;
    void OnContentChanged() override;
    void OnFieldsWritten() override { Changed(); }

private:
    Rect ParentArea() const;
    Vec2 AnchorPoint() const; // where the position counts from, in the parent's units
    void Changed();
    void TellStretched() const;

    Vec2 m_anchorMin{0.5f, 0.5f};
    Vec2 m_anchorMax{0.5f, 0.5f};
    Vec2 m_pivot{0.5f, 0.5f};
    Vec2 m_position;
    Vec2 m_size{100, 100}; // added to the distance of the anchors
};

} // namespace engine
