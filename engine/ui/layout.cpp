/*
 * Arranges rows, columns, grids and boxes that fit their content. Changes are reported to
 * ContentChanged, which notes the outermost box concerned, and ArrangeChanged later works through
 * these. Arrange hands sizes down to the children, then fits and places on the way back up, when
 * the sizes below are known. Arranged only calculates and moves nothing; ContentSize and
 * PlaceChildren both use it, so that a box and its content agree.
 */
#include "engine/ui/layout.h"

#include "engine/fields.h"
#include "engine/ui/element.h"
#include "engine/world.h"

namespace engine {

// ---- Common to all

void Layout::Describe(Fields<Layout>& fields) {
    fields.Add<&Layout::m_spacing, &Layout::m_margin, &Layout::m_alignment>();
}

// Arranges at once, without waiting for ArrangeChanged.
void Layout::Rebuild(SceneObject& object) { World::Current().Get<Layouts>().Arrange(object); }

void Layout::Changed() { World::Current().Get<Layouts>().ContentChanged(Object()); }

void Layout::SetSpacing(Vec2 spacing) {
    m_spacing = spacing;
    Changed();
}

void Layout::SetMargin(Vec2 margin) {
    m_margin = margin;
    Changed();
}

void Layout::SetAlignment(Vec2 alignment) {
    m_alignment = alignment;
    Changed();
}

std::vector<Rectangle*> Layout::Children() const {
    std::vector<Rectangle*> children;
    for (SceneObject* child : Object().Children()) {
        if (!child->ActiveSelf()) continue;
        Rectangle& place = Rectangle::Of(*child);
        // A child anchored to all four edges takes its size from this box. It would make the box
        // depend on itself, so it gets no place in the line.
        const bool isBackground =
            place.AnchorMin() == Vec2{0, 0} && place.AnchorMax() == Vec2{1, 1};
        if (!isBackground) children.push_back(&place);
    }
    return children;
}

Vec2 Layout::ContentSize() const { return Arranged(Children()).size + m_margin * 2; }

void Layout::PlaceChildren() const {
    const Rect area = Rectangle::Of(Object()).Area();
    const Block block = Arranged(Children());
    // An area 300 wide with a margin of 10 and a block of 200 leaves 80. An alignment of 0.5 then
    // puts the block at 10 + 40 = 50.
    const Vec2 room = area.Size() - m_margin * 2 - block.size;
    const Vec2 corner = area.min + m_margin + room * m_alignment;
    for (const auto& [child, place] : block.entries) {
        child->SetSize(place.Size());
        // The position is that of the pivot, so its share of the size is added to the corner. The
        // depth stays.
        child->Object().SetLocalPosition({corner + place.min + place.Size() * child->Pivot(),
                                          child->Object().LocalPosition().z});
    }
}

// ---- Rows and columns

void LineLayout::Describe(Fields<LineLayout>& fields) {
    fields.Base<Layout>();
    fields.Add<&LineLayout::m_stretches>();
}

void LineLayout::SetStretches(bool stretches) {
    m_stretches = stretches;
    Changed();
}

// Only the size across the line is stretched; along it, children keep their own.
void LineLayout::SizeChildren(const std::vector<Rectangle*>& children, Vec2 room) const {
    if (!m_stretches) return;
    for (Rectangle* child : children)
        child->SetSize(IsRow() ? Vec2{child->Width(), room.y} : Vec2{room.x, child->Height()});
}

Layout::Block LineLayout::Arranged(const std::vector<Rectangle*>& children) const {
    Block block;
    Vec2 end; // of the line
    for (Rectangle* child : children) {
        const Vec2 size = child->Size();
        // Spacing goes between children and not after the last: three of 50 with a spacing of 10
        // end at 50, 110 and 170.
        if (!block.entries.empty()) end += Spacing();
        block.entries.push_back({child, {end, end + size}});
        end += size;
        block.size = {std::max(block.size.x, size.x), std::max(block.size.y, size.y)};
    }
    (IsRow() ? block.size.x : block.size.y) = IsRow() ? end.x : end.y;
    // Columns are turned over, as y points up and the first child belongs on top. Heights of 30
    // and 50 with a spacing of 10 make 90: the first goes from 0-30 to 60-90, the second from
    // 40-90 to 0-50. Across the line, the alignment shares out what is free.
    for (auto& [child, area] : block.entries) {
        const Vec2 size = area.Size(), free = (block.size - size) * Alignment();
        area.min = IsRow() ? Vec2{area.min.x, free.y} : Vec2{free.x, block.size.y - area.max.y};
        area.max = area.min + size;
    }
    return block;
}

// ---- Grids

void GridLayout::Describe(Fields<GridLayout>& fields) {
    fields.Base<Layout>();
    fields.Add<&GridLayout::m_columns, &GridLayout::m_cellSize>();
}

void GridLayout::SetColumns(int columns) {
    m_columns = columns;
    Changed();
}

void GridLayout::SetCellSize(Vec2 size) {
    m_cellSize = size;
    Changed();
}

Layout::Block GridLayout::Arranged(const std::vector<Rectangle*>& children) const {
    const int count = int(children.size()), columns = std::max(m_columns, 1);
    // Rounded up: 7 children in 3 columns need (7 + 2) / 3 = 3 rows.
    const int rows = (count + columns - 1) / columns;
    const Vec2 step = m_cellSize + Spacing();
    Block block;
    // Each step includes a spacing, so the one after the last cell is taken off. Without children
    // that would leave a negative size.
    if (count > 0)
        block.size = step * Vec2{float(std::min(count, columns)), float(rows)} - Spacing();
    for (int i = 0; i < count; i++) {
        // Rows count from below here, so the first child gets the highest one.
        const Vec2 corner = step * Vec2{float(i % columns), float(rows - 1 - i / columns)};
        block.entries.push_back({children[size_t(i)], {corner, corner + m_cellSize}});
    }
    return block;
}

// ---- Boxes that fit

void FitContent::Describe(Fields<FitContent>& fields) {
    fields
        .Add<&FitContent::m_fitsWidth, &FitContent::m_fitsHeight, &FitContent::m_preferredWidth>();
}

// The setters below call this too, as their way to report a change.
void FitContent::OnEnable() { World::Current().Get<Layouts>().ContentChanged(Object()); }

void FitContent::SetFits(bool width, bool height) {
    m_fitsWidth = width;
    m_fitsHeight = height;
    OnEnable();
}

void FitContent::SetPreferredWidth(float width) {
    m_preferredWidth = width;
    OnEnable();
}

void FitContent::Fit() const {
    auto& place = Rectangle::Of(Object());
    // Set before anything is measured, because the height of a wrapped text depends on it. It also
    // rules out fitting the width.
    if (m_preferredWidth > 0) place.SetWidth(m_preferredWidth);
    const bool fitsWidth = m_fitsWidth && m_preferredWidth <= 0;
    Vec2 size = place.Size();
    // A layout goes before an element on the same object, such as an image behind a row. With
    // neither, the size stays.
    if (const Layout* layout = Object().FindRunning<Layout>())
        size = layout->ContentSize();
    else if (const Element* element = Object().FindRunning<Element>())
        size = element->PreferredSize(fitsWidth ? Element::k_anyWidth : place.Width());
    place.SetSize({fitsWidth ? size.x : place.Width(), m_fitsHeight ? size.y : place.Height()});
}

// ---- What has changed

static bool IsArranged(const SceneObject& object) {
    return object.FindRunning<Layout>() || object.FindRunning<FitContent>();
}

void Layouts::ContentChanged(SceneObject& object) {
    // Reports that come while Arrange is at work are dropped, as it is already on its way through
    // the boxes.
    if (m_isArranging) return;
    // The outermost of the boxes whose sizes may depend on this one.
    SceneObject* root = IsArranged(object) ? &object : nullptr;
    // The climb ends at the first parent that arranges nothing, since sizes don't depend on each
    // other beyond it.
    for (SceneObject* box = object.Parent(); box && IsArranged(*box); box = box->Parent())
        root = box;
    // Comparing with the last entry is enough to catch many changes in a row within one box.
    if (root && (m_changed.empty() || m_changed.back() != root)) m_changed.emplace_back(root);
}

void Layouts::ArrangeChanged() {
    // The list is emptied before the work begins. Roots that are gone or inactive by now are
    // passed over.
    for (const Ref<SceneObject>& root : std::exchange(m_changed, {}))
        if (root && root->Active()) Arrange(*root);
}

void Layouts::Arrange(SceneObject& object) {
    // The former value is put back at the end instead of false, because inner calls would
    // otherwise clear the flag for the outer ones.
    const bool before = std::exchange(m_isArranging, true);
    const Layout* layout = object.FindRunning<Layout>();
    // Children get their stretched size before their own content is arranged, so that texts in
    // them wrap at the right width.
    if (layout)
        layout->SizeChildren(layout->Children(),
                             Rectangle::Of(object).Size() - layout->m_margin * 2);
    for (SceneObject* child : object.Children())
        if (child->ActiveSelf()) Arrange(*child);
    if (const FitContent* fit = object.FindRunning<FitContent>()) fit->Fit();
    // Comes after the fit, which may have changed the area in which the children are aligned.
    if (layout) layout->PlaceChildren();
    m_isArranging = before;
}

} // namespace engine
