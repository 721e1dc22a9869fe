/*
 * Treats the sprites below the base sprite as one body. They are collected once, on creation, and
 * from then on every change of sort order is passed to each of them.
 */
#include "npc/figure.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/scene_object.h"

void Figure::OnCreate() {
    InteractiveObj::OnCreate();
    // Without a base sprite the list stays empty, and sorting stops at what the base class does.
    if (!BaseSprite()) return;
    for (auto* sprite : BaseSprite()->Object().FindAllBelow<engine::SpriteRenderer>())
        m_bodySprites.emplace_back(sprite);
}

void Figure::UpdateSpriteRenderSort(int orderinlayer) {
    InteractiveObj::UpdateSpriteRenderSort(orderinlayer);
    for (const auto& sprite : m_bodySprites) sprite->SetOrder(orderinlayer);
}

void Figure::Retire() {
    // The outline is switched off by hand, so that it doesn't go on marking a figure that can't be
    // used.
    ToggleInteractPermit(false, Object());
    ToggleOutLine(false);
}
