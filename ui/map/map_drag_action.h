#pragma once

#include "engine/ui/pointer.h"

// Lets a finger drag the map beside it, as long as the middle of the map stays on the screen.
class MapDragAction : public engine::Component, public engine::DragHandler {
public:
    static void Describe(engine::Fields<MapDragAction>& fields);

    void OnBeginDrag(engine::Pointer& pointer) override;
    void OnDrag(engine::Pointer& pointer) override;

private:
    engine::Vec2 OnCanvas(engine::Vec2 screenPoint) const;

    float EffectDragPosBorderDis_H = 60; // inside of the screen's edges
    float EffectDragPosBorderDis_V = 90;

    engine::Vec2 lastDragPos;
};
