/*
 * Draws the elements below each canvas into a list and notes, in the same walk, where touches can
 * meet them. Refreshed is the way in for both the Draw phase and the hit tests: it sorts the
 * canvases if needed, lets the layouts arrange, then calls Refresh on each, which walks the
 * objects through Visit, VisitContent and VisitElement. Two flags save work: m_isDrawn says that a
 * list still fits its content, m_isSorted that the order of the canvases still holds. Scaling and
 * camera are those of the outermost canvas, however deep another one is nested.
 */
#include "engine/ui/canvas.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/draw_passes.h"
#include "engine/drawing/stage.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/text/font.h"
#include "engine/ui/event_system.h"
#include "engine/ui/group.h"
#include "engine/ui/layout.h"

#include <ranges>

namespace engine {

// The orders of cameras have to stay below this number for overlays to come last in the sort.
static constexpr int k_aboveAllCameras = 1'000'000;

void Canvas::Describe(Fields<Canvas>& fields) {
    fields.Add<&Canvas::m_kind, &Canvas::m_camera, &Canvas::m_planeDistance, &Canvas::m_scaling,
               &Canvas::m_reference, &Canvas::m_constantPixels, &Canvas::m_hasOrder,
               &Canvas::m_order>();
}

// Null when neither the object nor anything above it has a canvas.
Canvas* Canvas::Of(const SceneObject& object) {
    Canvas* canvas = object.Find<Canvas>();
    return canvas ? canvas : object.FindAbove<Canvas>();
}

void Canvas::OnCreate() { FitScreen(); }

void Canvas::OnEnable() {
    auto& all = World::Current().Get<Canvases>();
    all.m_canvases.push_back(this);
    all.m_isSorted = false;
    // While it was off, the Input phase passed it by, so its size may still be that of an earlier
    // screen.
    FitScreen();
    ContentChanged();
}

void Canvas::OnDisable() {
    // m_backToFront may still hold this pointer. ContentChanged marks the order as stale, so
    // Refreshed builds that list anew before anyone reads it.
    std::erase(World::Current().Get<Canvases>().m_canvases, this);
    ContentChanged();
}

void Canvas::SetKind(CanvasKind kind) {
    m_kind = kind;
    FitScreen();
}

void Canvas::SetCamera(engine::Camera* camera, float planeDistance) {
    m_camera = camera;
    m_planeDistance = planeDistance;
    // An overlay ignores its camera, so being given one changes its kind. A canvas in the world
    // stays there and is only seen through it.
    if (m_kind == CanvasKind::Overlay) m_kind = CanvasKind::Camera;
    World::Current().Get<Canvases>().m_isSorted = false;
    FitScreen();
}

void Canvas::SetOrder(int order) {
    m_order = order;
    m_hasOrder = true;
    World::Current().Get<Canvases>().m_isSorted = false;
    // Until now the canvas above may have drawn this content into its own list; it has to do so
    // again without it, or everything would show twice.
    if (Canvas* above = Object().FindAbove<Canvas>()) above->DrawAnew();
}

// ---- Size and place

void Canvas::SetConstantPixels(float pixelsPerUnit) {
    m_scaling = CanvasScaling::ConstantPixels;
    m_constantPixels = pixelsPerUnit;
    FitScreen();
}

Vec2 Canvas::Size() const { return Rectangle::Of(Object()).Size(); }

float Canvas::PixelsPerUnit() const {
    const Canvas& canvas = Outermost();
    if (canvas.m_scaling == CanvasScaling::ConstantPixels) return canvas.m_constantPixels;
    const Vec2 screen = ScreenSize();
    // The smaller ratio lets the whole reference fit: a screen of 2400 x 1080 against 1920 x 1080
    // gives 1.25 and 1, so a unit is one pixel and the canvas gets 2400 units wide.
    return std::min(screen.x / canvas.m_reference.x, screen.y / canvas.m_reference.y);
}

void Canvas::FitScreen() {
    // A canvas in the world keeps the place and size it was given, and an inner one follows its
    // rectangle.
    if (m_kind == CanvasKind::World || Object().FindAbove<Canvas>()) return;
    const float pixelsPerUnit = PixelsPerUnit();
    Vec3 center = ScreenSize() * 0.5f;
    float scale = pixelsPerUnit;
    if (m_kind == CanvasKind::Camera) {
        if (!m_camera) return;
        const Rect view = m_camera->View();
        center = {view.Center(), m_camera->Object().Position().z + m_planeDistance};
        // From pixels to world units: a view 11.25 high on 1080 pixels makes a pixel about 0.0104,
        // so a canvas of 1080 units fills the view exactly.
        scale *= view.Size().y / ScreenSize().y;
    }
    Rectangle::Of(Object()).SetSize(ScreenSize() / pixelsPerUnit);
    // This runs in each Input phase and each Refresh, so place and scale are written only when
    // they differ.
    if (Object().Position() != center) Object().SetPosition(center);
    if (Object().LocalScale().x != scale) Object().SetLocalScale({scale, scale, scale});
}

// The one that decides for all canvases below it how they are seen.
const Canvas& Canvas::Outermost() const {
    const Canvas* above = Object().FindAbove<Canvas>();
    return above ? above->Outermost() : *this;
}

Vec2 Canvas::ToWorld(Vec2 screenPoint) const {
    const Canvas& canvas = Outermost();
    // An overlay stands in a world where a unit is a pixel, so its points need no change.
    if (canvas.m_kind == CanvasKind::Overlay || !canvas.m_camera) return screenPoint;
    return canvas.m_camera->ToWorld(screenPoint).XY();
}

Vec2 Canvas::ToScreen(Vec2 worldPoint) const {
    const Canvas& canvas = Outermost();
    if (canvas.m_kind == CanvasKind::Overlay || !canvas.m_camera) return worldPoint;
    return canvas.m_camera->ToScreen(worldPoint);
}

std::optional<Vec2> ToLocal(const SceneObject& object, Vec2 screenPoint, const Camera* camera) {
    const Vec3 scale = object.Scale();
    // A scale of zero can't be undone.
    if (scale.x == 0 || scale.y == 0) return {};
    return object.ToLocal(camera ? camera->ToWorld(screenPoint).XY() : screenPoint);
}

Rect Canvas::View() const {
    // Both corners of the screen, in the units of this canvas. An overlay of 1920 x 1080 units on
    // a screen of that size gets (-960, -540) to (960, 540), as its object stands in the middle.
    return {Object().ToLocal(ToWorld({})), Object().ToLocal(ToWorld(ScreenSize()))};
}

int Canvas::PassOrder() const {
    const Canvas& canvas = Outermost();
    if (canvas.m_kind == CanvasKind::Overlay) return k_aboveAllCameras;
    return canvas.m_camera ? canvas.m_camera->Order() : 0;
}

// ---- Drawing

void Canvas::DrawAnew() {
    m_isDrawn = false;
    // Without a list of its own the content lies in that of a canvas above, so the mark climbs
    // until it meets the one that owns the list.
    if (HasOwnList()) return;
    if (Canvas* above = Object().FindAbove<Canvas>()) above->DrawAnew();
}

void Canvas::ContentChanged() {
    // The change may have brought or moved a canvas, and the order depends on places in the scene.
    World::Current().Get<Canvases>().m_isSorted = false;
    DrawAnew();
}

bool Canvas::Rules::Enter(const SceneObject& object) {
    const Vec3 scale = object.LocalScale();
    if (scale.x == 0 || scale.y == 0) return false;
    // Rules add up on the way down: a group at 0.5 inside another at 0.5 leaves 0.25. An alpha of
    // 0 still returns true, so what can't be seen can still catch touches.
    if (const Group* group = object.FindRunning<Group>()) {
        alpha *= group->Alpha();
        catchesTouches &= group->CatchesTouches();
    }
    return true;
}

void Canvas::Refresh() {
    FitScreen();
    Rules above;
    const Canvas& outermost = Outermost();
    m_isShown = outermost.m_kind == CanvasKind::Overlay ||
                (outermost.m_camera && outermost.m_camera->ActiveAndEnabled());
    // Only the objects above count here; the canvas's own object enters its rules just before the
    // walk.
    for (const SceneObject* object = Object().Parent(); object; object = object->Parent())
        m_isShown &= above.Enter(*object);
    const Rect view = View();
    // Also keeps the division below from meeting a height of zero.
    if (view.Size().x == 0 || view.Size().y == 0) m_isShown = false;
    // List and targets keep their old content here, which is harmless because the Draw phase and
    // VisitHits ask m_isShown first.
    if (!m_isShown) return;

    // Taken from the view, so it includes the scale of an inner canvas: at double size the view is
    // 540 units high instead of 1080, which makes 2 pixels per unit.
    const float pixelsPerUnit = ScreenSize().y / view.Size().y;
    const int atlas = World::Current().Get<Atlas>().Number();
    const Typeface* japanese = Font::Default().JapaneseTypeface();
    // These things change the picture without a call of DrawAnew. The position of the canvas isn't
    // among them, since list and targets are in its own units.
    if (m_isDrawn && above == m_drawnRules && pixelsPerUnit == m_drawnPixelsPerUnit &&
        atlas == m_drawnFromAtlas && japanese == m_drawnJapanese)
        return;
    m_drawnFromAtlas = atlas;
    m_drawnJapanese = japanese;
    m_drawnRules = above;
    m_drawnPixelsPerUnit = pixelsPerUnit;

    m_list.Clear();
    m_targets.clear();
    Surroundings around{.rules = above};
    const Painter::Target target{m_list, pixelsPerUnit, view.min};
    // The axes start out unchanged: the list is in the units of this canvas, so its own place and
    // scale must not go in.
    if (around.rules.Enter(Object())) VisitContent(Object(), around, target);
    m_isDrawn = true;
}

// The surroundings come as a copy, so what one object adds to them doesn't reach its siblings.
void Canvas::Visit(SceneObject& object, Surroundings around, const Painter::Target& target) {
    if (!object.ActiveSelf() || !around.rules.Enter(object)) return;
    const Canvas* canvas = object.Find<Canvas>();
    if (canvas && (!canvas->Enabled() || canvas->m_hasOrder)) return; // draws itself, or nothing
    const Vec3 place = object.LocalPosition(), scale = object.LocalScale();
    around.axes = around.axes.Inner(place.XY(), object.LocalAngle(), scale.XY());
    VisitContent(object, around, target);
}

void Canvas::VisitContent(SceneObject& object, Surroundings& around,
                          const Painter::Target& target) {
    // Read by index and asked anew on each turn, because an element can add a component to the
    // object in the middle of the loop.
    for (size_t i = 0; i < object.Components().size(); i++) // one that has no rectangle gets it now
        if (const auto* element = object.Components()[i]->As<Element>())
            if (element->ActiveAndEnabled()) VisitElement(*element, around, target);

    // The clip begins after the object's own elements, so it cuts only the children.
    const Clip* clip = object.FindRunning<Clip>();
    if (clip) {
        const Rect area = Rectangle::Of(object).Area();
        const Rect bounds =
            around.axes.BoundsOf({area.min + clip->Margin(), area.max - clip->Margin()});
        // The list gets these bounds alone, while the surroundings keep what they share with the
        // outer clip, for skipping elements and for hit tests. Each push needs the pop below.
        m_list.PushClip(bounds);
        around.clip = around.clip ? bounds.Within(*around.clip) : bounds;
    }
    for (SceneObject* child : object.Children()) Visit(*child, around, target);
    if (clip) m_list.PopClip();
}

void Canvas::VisitElement(const Element& element, const Surroundings& around,
                          const Painter::Target& target) {
    const Rect area = element.Place().Area();
    // What is scrolled out of sight costs nothing more.
    if (around.clip && !around.clip->Overlaps(around.axes.BoundsOf(area))) return;
    // Targets are added in the order of drawing, which VisitHits relies on when it reads them
    // backwards.
    if (element.CatchesTouches() && around.rules.catchesTouches)
        m_targets.push_back({&element, around.axes, area, around.clip});
    Color tint = element.Tint();
    tint.a *= around.rules.alpha;
    Painter painter(target, around.axes, tint);
    element.Draw(painter);
}

// ---- All of them

Canvases::Canvases(World& world) {
    world.At(Phase::Input, [this] {
        for (Canvas* canvas : m_canvases) canvas->FitScreen();
    });
    world.Get<EventSystem>();
    world.Get<Stage>(); // what cameras show lies below their canvases
    auto& passes = world.Get<DrawPasses>();
    // A pass points to the list of its canvas, so the list must not go away before the passes are
    // used.
    world.At(Phase::Draw, [this, &passes] {
        for (Canvas* canvas : Refreshed())
            if (canvas->m_isShown)
                passes.Add({&canvas->m_list, canvas->View(), canvas->m_passOrder});
    });
}

// Whether one is drawn before the other: parents before children, children in their order.
static bool StandsBefore(const SceneObject& a, const SceneObject& b) {
    const auto depthOf = [](const SceneObject* object) {
        int depth = 0;
        while ((object = object->Parent())) depth++;
        return depth;
    };
    const SceneObject *left = &a, *right = &b;
    const int leftDepth = depthOf(left), rightDepth = depthOf(right);
    // Lifts the deeper one to the level of the other: with depths 4 and 2 the first climbs two
    // parents.
    for (int i = leftDepth; i > rightDepth; i--) left = left->Parent();
    for (int i = rightDepth; i > leftDepth; i--) right = right->Parent();
    // One stands above the other, and the upper one is drawn first. For the same object twice this
    // is false, as sorting demands.
    if (left == right) return leftDepth < rightDepth;
    while (left->Parent() != right->Parent()) {
        left = left->Parent();
        right = right->Parent();
    }
    // Two objects from different trees climb up to their roots, which have no parent to ask for an
    // order.
    const auto siblings = left->Parent() ? left->Parent()->Children() : World::Current().Roots();
    return std::ranges::find(siblings, left) < std::ranges::find(siblings, right);
}

std::span<Canvas* const> Canvases::Refreshed() {
    if (!std::exchange(m_isSorted, true)) {
        m_backToFront.clear();
        for (Canvas* canvas : m_canvases)
            if (canvas->HasOwnList()) {
                // Stored before sorting, so all comparisons use the same numbers.
                canvas->m_passOrder = canvas->PassOrder();
                m_backToFront.push_back(canvas);
            }
        // The pass counts more than the order number: an overlay of order 0 lies above a camera's
        // canvas of order 5.
        std::ranges::sort(m_backToFront, [](const Canvas* a, const Canvas* b) {
            if (a->m_passOrder != b->m_passOrder) return a->m_passOrder < b->m_passOrder;
            if (a->m_order != b->m_order) return a->m_order < b->m_order;
            return StandsBefore(a->Object(), b->Object());
        });
    }
    // Has to come before the walk, which reads the areas that layouts set.
    World::Current().Get<Layouts>().ArrangeChanged();
    for (Canvas* canvas : m_backToFront) canvas->Refresh();
    return m_backToFront;
}

// Front to back, as long as the visitor wants more.
template <class Visitor> void Canvases::VisitHits(Vec2 screenPoint, Visitor wantsMore) {
    for (const Canvas* canvas : Refreshed() | std::views::reverse) {
        if (!canvas->m_isShown) continue;
        // Clips are in canvas units, areas in those of their element, so the point is turned into
        // the first here and into the second for each target.
        const Vec2 point = canvas->Object().ToLocal(canvas->ToWorld(screenPoint));
        for (const Canvas::Target& target : canvas->m_targets | std::views::reverse) {
            if (target.clip && !target.clip->Contains(point)) continue;
            const auto inside = target.axes.ToInner(point);
            // A visitor that wants no more ends the search in the remaining canvases too.
            if (inside && target.area.Contains(*inside) && !wantsMore(*target.element)) return;
        }
    }
}

std::vector<const Element*> Canvases::HitsAt(Vec2 screenPoint) {
    std::vector<const Element*> hits;
    VisitHits(screenPoint, [&](const Element& element) {
        hits.push_back(&element);
        return true;
    });
    return hits;
}

// Null when the point meets nothing.
SceneObject* Canvases::TopmostAt(Vec2 screenPoint) {
    SceneObject* topmost = nullptr;
    VisitHits(screenPoint, [&](const Element& element) {
        topmost = &element.Object();
        return false;
    });
    return topmost;
}

} // namespace engine
