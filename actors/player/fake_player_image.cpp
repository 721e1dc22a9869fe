/*
 * Shows a copy of the player's armor and engine that stays where it was made and then vanishes.
 * Spawning copies the look and place once and applies the default values; after that, a caller may
 * set others through the Assign methods. Each frame advances the clock, until the lifetime is over
 * and the object is despawned.
 */
#include "actors/player/fake_player_image.h"

#include "actors/player/player.h"
#include "actors/sprite_custom_render.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"

void FakePlayerImage::Describe(engine::Fields<FakePlayerImage>& fields) {
    using F = FakePlayerImage;
    fields.Add<&F::ArmorSpR, &F::EngineSpR, &F::DefaultLastTime, &F::DefaultOriginAlpha>();
}

static void Resemble(engine::SpriteRenderer& image, const Equipment* part) {
    static constexpr int k_behind = 3;
    if (!part) return;
    const engine::SpriteRenderer& sprite = part->MySpriteRender();
    image.SetPicture(sprite.Picture());
    // An image of a part with order 10 gets order 7, and so lies behind it.
    image.SetOrder(sprite.Order() - k_behind);
    image.Object().SetPosition(sprite.Object().Position());
    image.Object().SetLocalScale(sprite.Object().Scale());
}

void FakePlayerImage::OnSpawned(engine::Pool&) {
    if (const Player* player = Player::Current()) {
        Resemble(*EngineSpR, player->EngineMode());
        Resemble(*ArmorSpR, player->ArmorMode());
    }
    // A pooled object comes back with the clock of its last use, which would end the new image
    // early.
    m_passedTime = 0;
    AssignNormalProp(DefaultOriginAlpha, DefaultLastTime, true);
}

void FakePlayerImage::AssignNormalProp(int originAlpha, float lastTime, bool ifFade) {
    m_OriginAlpha = originAlpha;
    // The lower limit keeps the division in OnFrame away from zero. The clock isn't restarted
    // here.
    m_LastTime = std::max(lastTime, 0.05f);
    IfFade = ifFade;
    Show(1);
}

void FakePlayerImage::AssignPureColorProp(engine::Color overrideColor, int originAlpha,
                                          float lastTime, bool ifFade) {
    AssignNormalProp(originAlpha, lastTime, ifFade);
    for (auto* sprite : Object().FindAllBelow<SpriteCustomRender>())
        sprite->Z_AssignFakeImageProp(overrideColor);
}

void FakePlayerImage::Show(float share) {
    // A full share of the default alpha of 100 gives about 0.39.
    const engine::Color tint = engine::k_white.WithAlpha(share * float(m_OriginAlpha) / 255);
    ArmorSpR->SetColor(tint);
    EngineSpR->SetColor(tint);
}

// It fades in real time, also while the game is slowed down.
void FakePlayerImage::OnFrame() {
    m_passedTime += IfFade ? engine::RealFrameTime() : FrameTime();
    // The share is squared, so the image fades quickly at first: at half its lifetime a quarter of
    // the alpha is left. Without fading it keeps its full alpha until it vanishes.
    const float left = 1 - m_passedTime / m_LastTime;
    if (left <= 0)
        engine::Despawn(Object());
    else if (IfFade)
        Show(left * left);
}
