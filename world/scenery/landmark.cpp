/*
 * Fades a tall sprite and its parts while an actor stands behind it, and back when nobody does.
 * The parts are gathered once on creation; each sort update then asks HidesSomebody and moves the
 * shared alpha one step.
 */
#include "world/scenery/landmark.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/scene_object.h"

static constexpr float k_leastAlpha = 0.45f, k_fadePerSecond = 3;

void Landmark::OnCreate() {
    if (!m_baseSprite) return;
    for (auto* sprite : m_baseSprite->Object().FindAllBelow<engine::SpriteRenderer>())
        if (sprite != m_baseSprite.Get()) m_parts.emplace_back(sprite);
}

void Landmark::UpdateSpriteRenderSort(int orderinlayer) {
    BasicGizmos::UpdateSpriteRenderSort(orderinlayer);
    if (!m_baseSprite) return;

    // At 60 calls a second a step is 0.05, so going from 1 to 0.45 takes 11 calls.
    const float step = k_fadePerSecond * engine::FrameTime(), alpha = m_baseSprite->Color().a;
    const engine::Color color = m_baseSprite->Color().WithAlpha(
        std::clamp(HidesSomebody() ? alpha - step : alpha + step, k_leastAlpha, 1.0f));
    m_baseSprite->SetColor(color);
    for (const auto& part : m_parts) {
        part->SetOrder(orderinlayer + 1);
        part->SetColor(color);
    }
}

bool Landmark::HidesSomebody() const {
    static constexpr float k_aboveTheFeet = 0.8f;

    // Feet higher than the base count as behind it. With the base at y 2 and feet at 3, the point
    // at 3.8 must also lie within the sprite's bounds.
    const auto hides = [&](const BasicObj& actor) {
        const engine::Vec2 feet = actor.Object().Position().XY();
        return feet.y > m_baseSprite->Object().Position().y &&
               m_baseSprite->Bounds().Contains(feet + engine::Vec2{0, k_aboveTheFeet});
    };
    const Player* player = Player::Current();
    if (!player || !player->RelativeDungRoom()) return false;
    for (const Enemy& enemy : player->RelativeDungRoom()->CurRoomAliveEnemyList)
        if (hides(enemy)) return true;
    return hides(*player);
}
