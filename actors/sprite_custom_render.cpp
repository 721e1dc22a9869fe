/*
 * Changes the look of a sprite over time: short flashes with a flinch, a swinging tint and a
 * swinging outline. Each effect is on while its optional holds a value, and the per-frame update
 * moves on those that are set, then disables the component once none is left. Starting an effect
 * therefore shows its first look at once and enables the component again. Flash and outline write
 * different fields of the shading and the tint writes the sprite's colour, so they can run
 * together.
 */
#include "actors/sprite_custom_render.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/scene_object.h"
#include "engine/tween/curve.h"

#include <cmath>

using engine::Color;
using engine::SpriteRenderer;

static constexpr Color k_untinted{1, 1, 1, 1};
static constexpr float k_betweenHitFlashes = 0.3f;
static constexpr float k_betweenKeptFlashes = 0.2f;

// Reads the whole shading, changes part of it and writes it back, so that a flash keeps the
// outline and the other way round. Without a sprite nothing happens.
static void ChangeShading(engine::SceneObject& object, auto change) {
    auto* sprite = object.Find<SpriteRenderer>();
    if (!sprite) return;
    engine::SpriteShading shading = sprite->Shading();
    change(shading);
    sprite->SetShading(shading);
}

static void SetOutline(engine::SceneObject& object, bool isOn, Color color, int size) {
    ChangeShading(object, [&](engine::SpriteShading& shading) {
        shading.Outline = isOn;
        shading.OutlineColor = color;
        shading.OutlineSize = float(size);
    });
}

// From the first colour to the second and back, again and again.
static Color Swung(Color first, Color second, double seconds, float secondsEachWay) {
    // The remainder runs from 0 to 2, and its distance from 1 falls from 1 to 0 and rises again.
    // With 0.12 seconds each way it shows the first colour at 0, the second at 0.12 and the first
    // again at 0.24.
    return Lerp(second, first, std::abs(1 - std::fmod(float(seconds) / secondsEachWay, 2.0f)));
}

void SpriteCustomRender::Describe(engine::Fields<SpriteCustomRender>& fields) {
    using S = SpriteCustomRender;
    fields.Add<&S::ColorACByHitted, &S::HitFlashLastTime, &S::OutLineColor, &S::OutlineSize,
               &S::ShutDownFlashTime, &S::ShutDownTargetColor01, &S::ShutDownTargetColor02,
               &S::UnstoppableFlashTime, &S::UnstoppableOLColor01, &S::UnstoppableOLColor02>();
}

void SpriteCustomRender::OnFrame() {
    // Asked for in each frame, but Flash refuses until its pause is over, which sets the rhythm:
    // one flash every 0.2 seconds.
    if (m_keptFlashing) Flash(*m_keptFlashing, false);
    if (m_flashBegan) ShowFlash();
    if (m_shutDownBegan)
        Tint(Swung(ShutDownTargetColor01, ShutDownTargetColor02, Now() - *m_shutDownBegan,
                   ShutDownFlashTime));
    if (m_unstoppableBegan)
        Outline(true, Swung(UnstoppableOLColor01, UnstoppableOLColor02, Now() - *m_unstoppableBegan,
                            UnstoppableFlashTime));
    // Comes last, because ShowFlash may just have ended the flash.
    SetEnabled(m_keptFlashing || m_flashBegan || m_shutDownBegan || m_unstoppableBegan);
}

void SpriteCustomRender::OnDisable() {
    // The start times of tint and outline are kept, so these two go on when the component is
    // enabled again.
    m_keptFlashing.reset();
    // A flash that is cut short would otherwise leave the sprite coloured and squashed.
    if (m_flashBegan) Z_StopFlashHittedColor();
}

void SpriteCustomRender::OnDespawned() {
    m_keptFlashing.reset();
    m_flashBegan = m_shutDownBegan = m_unstoppableBegan = std::nullopt;
    // The next life may flash at once, whatever the last one did.
    m_canFlashFrom = 0;
}

// ---- Flashes

void SpriteCustomRender::Z_StartFlashColorByHitted() { Flash(k_untinted, true); }

void SpriteCustomRender::Z_StopFlashHittedColor() {
    m_flashBegan.reset();
    TurnTo(m_flashColor, 0);
    Flinch(0);
}

void SpriteCustomRender::Z_StartKeepPureColorFlashing(Color color) {
    // Noted before the attempt: if Flash refuses because another was too recent, OnFrame tries
    // again. That is also why the component is enabled here once more.
    m_keptFlashing = color;
    Flash(color, false);
    SetEnabled(true);
}

void SpriteCustomRender::Z_StopPureColorFlashing() {
    m_keptFlashing.reset();
    // A flash under way is not cut off but plays out in the untinted colour.
    m_flashColor = k_untinted;
}

void SpriteCustomRender::Flash(Color color, bool isHit) {
    if (Now() < m_canFlashFrom || !Object().Active()) return;
    // Both kinds share this one time, so a kept flash also holds back a hit for 0.2 seconds.
    m_canFlashFrom = Now() + double(isHit ? k_betweenHitFlashes : k_betweenKeptFlashes);
    m_isHit = isHit;
    m_flashBegan = Now();
    m_flashColor = color;
    ShowFlash();
    SetEnabled(true);
}

// Without a curve it is nearly full for two thirds of its time, and then dies away.
void SpriteCustomRender::ShowFlash() {
    // With the default formula, half way gives 1.5, capped to 0.9; at 0.8 of the time it gives
    // 0.6. The fall begins at 0.7.
    const float progress = float(Now() - *m_flashBegan) / HitFlashLastTime;
    if (progress >= 1) return Z_StopFlashHittedColor();
    TurnTo(m_flashColor,
           ColorACByHitted ? ColorACByHitted->At(progress) : std::min(0.9f, 3 * (1 - progress)));
    if (m_isHit) Flinch(1 - progress);
}

// Everything is drawn facing right, and is mostly hit from the front.
void SpriteCustomRender::Flinch(float strength) {
    ChangeShading(Object(), [&](engine::SpriteShading& shading) {
        // At half strength the sprite is 1.05 wide and 0.95 high; at 0 it has its plain shape and
        // place again.
        shading.Squash = {1 + 0.1f * strength, 1 - 0.1f * strength};
        shading.Push = {-0.0625f * strength, 0};
    });
}

void SpriteCustomRender::Z_AssignFakeImageProp(Color color) { TurnTo(color, 1); }

void SpriteCustomRender::TurnTo(Color color, float amount) {
    ChangeShading(Object(), [&](engine::SpriteShading& shading) {
        shading.FinalColor = color;
        shading.TurnAmount = amount;
    });
}

// ---- The tint of a shutdown

void SpriteCustomRender::Z_StartContinueShutDownFlash() {
    // A second start must not throw the swing back to its first colour.
    if (m_shutDownBegan) return;
    m_shutDownBegan = Now();
    Tint(ShutDownTargetColor01);
    SetEnabled(true);
}

void SpriteCustomRender::Z_StopShutDownFlash() {
    // Restores the colour just when a tint was running, so a needless stop leaves a colour set by
    // others alone.
    if (std::exchange(m_shutDownBegan, std::nullopt)) Tint(k_untinted);
}

// Whoever is fading goes on with it.
void SpriteCustomRender::Tint(Color color) {
    if (auto* sprite = Object().Find<SpriteRenderer>())
        sprite->SetColor({color.r, color.g, color.b, sprite->Color().a});
}

// ---- Outlines

void SpriteCustomRender::Z_StartUnstoppableOLFlash() {
    if (m_unstoppableBegan) return;
    m_unstoppableBegan = Now();
    Outline(true, UnstoppableOLColor01);
    SetEnabled(true);
}

void SpriteCustomRender::Z_StopUnstoppableOLFlash() {
    m_unstoppableBegan.reset();
    // Done even if nothing was swinging, so it also takes away an outline that was switched on by
    // Z_ToggleOutlineOnce.
    Z_ToggleOutlineOnce(false);
}

void SpriteCustomRender::Z_ToggleOutlineOnce(bool isOn) { Outline(isOn, OutLineColor); }
void SpriteCustomRender::Outline(bool isOn, Color color) {
    SetOutline(Object(), isOn, color, OutlineSize);
}

void SpriteOutline::Describe(engine::Fields<SpriteOutline>& fields) {
    fields.Add<&SpriteOutline::color, &SpriteOutline::outlineSize>();
}

void SpriteOutline::UpdateOutline(bool outline) {
    // Colour and size are read anew each time, so a change while it is enabled shows in the next
    // frame.
    SetOutline(Object(), outline, color, outlineSize);
}
