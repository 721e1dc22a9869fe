#include "actors/player/mecha_glimpse.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"

void MechaGlimpse::Describe(engine::Fields<MechaGlimpse>& fields) {
    fields.Add<&MechaGlimpse::m_armor, &MechaGlimpse::m_engine>();
}

// Generous to the sides, where its arms swing.
static bool MayHide(const Enemy& enemy, const Player& player) {
    const engine::Vec2 behind = (player.Position() - enemy.Position()).XY();
    const float height = enemy.VEffectTrans_Top->Position().y - enemy.Position().y;
    return enemy.AvatarSize == SizeOfAvatar::Large && behind.y > 0 && behind.y < height &&
           std::abs(behind.x) < 0.6f * height;
}

// The order above all parts of whoever hides it.
static std::optional<int> OrderOfGlimpse(const Player& player) {
    constexpr int k_partsInFront = 8;

    std::optional<int> order;
    if (const DungeonRoom* room = player.RelativeDungRoom())
        for (const Enemy& enemy : room->CurRoomAliveEnemyList)
            if (enemy.BaseSprite() && enemy.BaseSprite()->Order() > player.BaseSprite()->Order() &&
                MayHide(enemy, player))
                order = std::max(order, {enemy.BaseSprite()->Order() + k_partsInFront});
    return order;
}

static void ShowFaintly(engine::SpriteRenderer& copy, const Equipment& part, int order) {
    constexpr float k_opacity = 0.7f;

    const engine::SpriteRenderer& sprite = part.MySpriteRender();
    copy.SetPicture(sprite.Picture());
    copy.SetColor(sprite.Color().WithAlpha(sprite.Color().a * k_opacity));
    engine::SpriteShading shading = sprite.Shading();
    shading.Outline = 1;
    shading.OutlineColor = engine::Rgb(0x5cf2ff, sprite.Color().a * k_opacity);
    copy.SetShading(shading);
    copy.SetOrder(order);
    copy.Object().SetPosition(sprite.Object().Position());
    copy.Object().SetAngle(sprite.Object().Angle());
    copy.Object().SetLocalScale(sprite.Object().Scale());
}

void MechaGlimpse::OnLateFrame() {
    const Player& player = *Object().FindAbove<Player>();
    const bool isThere = player.ArmorMode() && player.EngineMode() && !player.IsInvisible();
    const std::optional<int> order = isThere ? OrderOfGlimpse(player) : std::nullopt;

    m_engine->SetEnabled(order.has_value());
    m_armor->SetEnabled(order.has_value());
    if (!order) return;

    ShowFaintly(*m_engine, *player.EngineMode(), *order);
    ShowFaintly(*m_armor, *player.ArmorMode(), *order + 1);
}
