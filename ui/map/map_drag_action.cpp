/*
 * Moves the map by the distance the finger covers between two drag events, and limits each axis
 * separately. Beginning a drag sets lastDragPos, from which OnDrag measures its first step.
 */
#include "ui/map/map_drag_action.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"
#include "game/flow/level/main_level_scene.h"

void MapDragAction::Describe(engine::Fields<MapDragAction>& fields) {
    using A = MapDragAction;
    fields.Add<&A::EffectDragPosBorderDis_H, &A::EffectDragPosBorderDis_V>();
}

// Measured in the parent's space, like the map's position, so neither its zoom nor its own
// movement distorts the step.
engine::Vec2 MapDragAction::OnCanvas(engine::Vec2 screenPoint) const {
    return Object().Parent()->ToLocal(engine::Canvas::Of(Object())->ToWorld(screenPoint));
}

void MapDragAction::OnBeginDrag(engine::Pointer& pointer) {
    // Starts from the press, so the way covered before the drag was recognised is not lost.
    lastDragPos = OnCanvas(pointer.pressPosition);
}

// One step may carry it past a border. The next one that pushes on puts it back there.
static float DraggedWithin(float border, float place, float step) {
    // With a border of 660, a step of -400 from -600 leads to -1000, the next of -100 to -660, and
    // one of 50 back to -610.
    const bool pushesOut = step < 0 ? place <= -border : step > 0 && place >= border;
    return pushesOut ? std::copysign(border, step) : place + step;
}

void MapDragAction::OnDrag(engine::Pointer& pointer) {
    if (!MainLevelScene::Instance()->IsOngoing()) return;

    engine::Rectangle& map = engine::Rectangle::Of(Object());
    const engine::Vec2 finger = OnCanvas(pointer.position);
    const engine::Vec2 step = finger - std::exchange(lastDragPos, finger);
    const engine::Vec2 place = map.AnchoredPosition();
    const engine::Vec2 edge = engine::Canvas::Of(Object())->Size() / 2;
    map.SetAnchoredPosition({DraggedWithin(edge.x - EffectDragPosBorderDis_H, place.x, step.x),
                             DraggedWithin(edge.y - EffectDragPosBorderDis_V, place.y, step.y)});
}
