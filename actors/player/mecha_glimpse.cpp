/*
 * Decides in each late frame whether an enemy hides the player's mecha, and if so lets three extra
 * renderers repeat its engine, armor and weapon above that enemy. The search goes through the
 * enemies that the player's room lists, skips those drawn no higher than the mecha, measures how
 * much of the armor's box the others cover, and keeps the foremost. The copies take look and place
 * from the originals anew each time.
 */
#include "actors/player/mecha_glimpse.h"

#include "actors/player/player.h"
#include "actors/sprite_custom_render.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "equipment/weapon/basic_weapon.h"

void MechaGlimpse::Describe(engine::Fields<MechaGlimpse>& fields) {
    fields.Add<&MechaGlimpse::m_armor, &MechaGlimpse::m_engine, &MechaGlimpse::m_weapon>();
}

static float Area(const engine::Rect& box) { return box.Size().x * box.Size().y; }

// By that part of an enemy which covers the most.
static float Covered(const engine::Rect& armor, const engine::SceneObject& part) {
    // Only an object with this component counts by its own box, and it must hold a sprite renderer
    // too; others just pass on what their children cover.
    const bool isPlate = part.Find<SpriteCustomRender>(); // and no light
    float most = isPlate ? Area(part.Find<engine::SpriteRenderer>()->Bounds().Within(armor)) : 0;
    // The largest single part counts, not the sum: two parts that cover 0.3 each stay below the
    // limit of 0.4.
    for (const engine::SceneObject* child : part.Children())
        if (child->Active()) most = std::max(most, Covered(armor, *child));
    return most;
}

// Whoever flies or jumps may be drawn far from where he stands.
static bool MayHide(const Enemy& enemy, const Player& player) {
    static constexpr float k_share = 0.4f, k_reach = 8;

    // The cheap check of the distance comes first and spares the walk through the enemy's parts.
    if (Distance(enemy.Position(), player.Position()) > k_reach) return false;
    const engine::Rect armor = player.ArmorMode()->MySpriteRender().Bounds();
    return Covered(armor, enemy.BaseSprite()->Object()) > k_share * Area(armor);
}

// The foremost of those who hide it.
static const Enemy* WhoHides(const Player& player) {
    const Enemy* foremost = nullptr;
    int order = player.BaseSprite()->Order();
    if (const DungeonRoom* room = player.RelativeDungRoom())
        for (const Enemy& enemy : room->CurRoomAliveEnemyList)
            if (enemy.BaseSprite() && enemy.BaseSprite()->Order() > order &&
                MayHide(enemy, player)) {
                foremost = &enemy;
                // Raises the bar for the rest: of two enemies with the same order, the first
                // stays.
                order = enemy.BaseSprite()->Order();
            }
    return foremost;
}

static void DrawHigher(engine::SpriteRenderer& copy, const Equipment& part, int lift, bool hasRim) {
    const float opacity = hasRim ? 1 : 0.88f; // a rim lies behind all of a part, and would tint it

    const engine::SpriteRenderer& sprite = part.MySpriteRender();
    copy.SetPicture(sprite.Picture());
    copy.SetPalette(sprite.Palette());
    copy.SetColor(sprite.Color().WithAlpha(sprite.Color().a * opacity));
    engine::SpriteShading shading = sprite.Shading();
    if (hasRim) {
        shading.Outline = 1;
        shading.OutlineColor = engine::Rgb(0x5cf2ff, sprite.Color().a * opacity);
    }
    copy.SetShading(shading);
    copy.SetOrder(sprite.Order() + lift);
    copy.Object().SetPosition(sprite.Object().Position());
    copy.Object().SetAngle(sprite.Object().Angle());
    copy.Object().SetLocalScale(sprite.Object().Scale());
}

void MechaGlimpse::OnCreate() { m_player = Object().FindAbove<Player>(); }

void MechaGlimpse::OnLateFrame() {
    constexpr int k_partsInFront = 8;

    const Player& player = *m_player;
    const BasicWeapon* weapon = player.CurrentWeapon();
    const bool isThere = player.ArmorMode() && player.EngineMode() && !player.IsInvisible();
    // WhoHides reads the armor unchecked, so it may run only when there is one.
    const Enemy* enemy = isThere ? WhoHides(player) : nullptr;

    m_engine->SetEnabled(enemy != nullptr);
    m_armor->SetEnabled(enemy != nullptr);
    m_weapon->SetEnabled(enemy && weapon && weapon->MySpriteRender().ActiveAndEnabled());
    if (!enemy) return;

    // One lift for all parts keeps their order among themselves. With the enemy at 50 and the
    // mecha at 20 it is 38, so a part at 20 is drawn at 58.
    const int lift = enemy->BaseSprite()->Order() + k_partsInFront - player.BaseSprite()->Order();
    const bool hasRim = enemy->AvatarSize == SizeOfAvatar::Large;
    DrawHigher(*m_engine, *player.EngineMode(), lift, hasRim);
    DrawHigher(*m_armor, *player.ArmorMode(), lift, hasRim);
    if (m_weapon->Enabled()) DrawHigher(*m_weapon, *weapon, lift, hasRim);
}
