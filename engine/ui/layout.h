#pragma once

#include "engine/ui/rectangle.h"

namespace engine {

// Arranges the active children of its object, but for those that cover it whole, which are its
// background. This happens once before the canvas is drawn, whenever something in it has come, gone
// or got another size; Rebuild() does it at once.
class Layout : public Component {
public:
    static void Describe(Fields<Layout>& fields);

    // Of an object and all below it: right on the next line.
    static void Rebuild(SceneObject& object);

    Vec2 Spacing() const { return m_spacing; }
    void SetSpacing(Vec2 spacing);
    // Where children gather when there is room left: (0, 1) is the upper left, (0.5, 0.5) the
    // middle.
    Vec2 Alignment() const { return m_alignment; }
    void SetAlignment(Vec2 alignment);

    void SetMargin(Vec2 margin); // left and right, above and below

    Vec2 ContentSize() const; // that it needs

    void OnEnable() override { Changed(); }
    void OnFieldsWritten() override { Changed(); }

protected:
    // The children with their places inside of a block whose lower left corner is (0, 0).
    struct Block {
        struct Entry {
            Rectangle* child;
            Rect area;
        };
        std::vector<Entry> entries;
        Vec2 size;
    };
    virtual Block Arranged(const std::vector<Rectangle*>& children) const = 0;
    // Before the children arrange themselves: texts need their width to know their height.
    virtual void SizeChildren(const std::vector<Rectangle*>&, Vec2) const {}
    void Changed();

private:
    friend class Layouts;

    std::vector<Rectangle*> Children() const;
    void PlaceChildren() const;

    Vec2 m_spacing;
    Vec2 m_margin;
    Vec2 m_alignment{0, 1};
};

// Side by side, from the left to the right or from above downwards.
class LineLayout : public Layout {
public:
    static void Describe(Fields<LineLayout>& fields);

    void SetStretches(bool stretches); // children reach from side to side

protected:
    Block Arranged(const std::vector<Rectangle*>& children) const override;
    void SizeChildren(const std::vector<Rectangle*>& children, Vec2 room) const override;
    virtual bool IsRow() const = 0;

private:
    bool m_stretches = false;
};

class RowLayout : public LineLayout {
protected:
    bool IsRow() const override { return true; }
};

class ColumnLayout : public LineLayout {
protected:
    bool IsRow() const override { return false; }
};

// Cells of one size, row after row.
class GridLayout : public Layout {
public:
    static void Describe(Fields<GridLayout>& fields);

    int Columns() const { return m_columns; }
    void SetColumns(int columns);
    void SetCellSize(Vec2 size);

protected:
    Block Arranged(const std::vector<Rectangle*>& children) const override;

private:
    int m_columns = 3;
    Vec2 m_cellSize{100, 100};
};

// Makes its rectangle as large as its layout or element wants it.
class FitContent : public Component {
public:
    static void Describe(Fields<FitContent>& fields);

    void SetFits(bool width, bool height);
    // In place of the natural width: texts break there and grow in height. 0: natural.
    void SetPreferredWidth(float width);

    void OnEnable() override;
    void OnFieldsWritten() override { OnEnable(); }

private:
    friend class Layouts;

    void Fit() const;

    bool m_fitsWidth = true;
    bool m_fitsHeight = true;
    float m_preferredWidth = 0;
};

// What has to be arranged before the next drawing.
class Layouts : public System {
public:
    explicit Layouts(World&) {}

    void ContentChanged(SceneObject& object); // or its size
    void ArrangeChanged();
    void Arrange(SceneObject& object);

private:
    std::vector<Ref<SceneObject>> m_changed;
    bool m_isArranging = false;
};

} // namespace engine
