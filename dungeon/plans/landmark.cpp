/*
 * Collects the sprites below the base sprite once on creation, and on each sort gives them the
 * order after the one passed in.
 */
#include "dungeon/plans/landmark.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/scene_object.h"

void Landmark::OnCreate() {
    if (!m_baseSprite) return;
    for (auto* sprite : m_baseSprite->Object().FindAllBelow<engine::SpriteRenderer>())
        if (sprite != m_baseSprite.Get()) m_parts.emplace_back(sprite);
}

void Landmark::UpdateSpriteRenderSort(int orderinlayer) {
    BasicObj::UpdateSpriteRenderSort(orderinlayer);
    for (const auto& part : m_parts) part->SetOrder(orderinlayer + 1);
}
