/*
 * Shows, hides and tints the sprite of a part and runs its effects. Showing and hiding come in an
 * instant form and a timed one; both end with a report to the player and start or stop the trail.
 * Fades own the alpha of the sprite and the twinkle owns its colour, so the two can run together.
 * Flashes go through a list of sprites, which may hold more than the part's own.
 */
#include "actors/player/player.h"
#include "actors/sprite_custom_render.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/pool.h"
#include "equipment/equipment.h"
#include "game/effects/effect_anim_obj.h"

using engine::Color;

// ---- Shown and hidden

static bool Walks(const Player* player) {
    // Without a player nobody walks, so a part that lies loose does not start a trail bound to
    // movement.
    return player && player->PlayerMoveState == StateOfPlayerMove::Walk;
}

void Equipment::ShowEquip() {
    m_mySprite->SetActive(true);
    m_mySpriteRender->SetEnabled(true);
    // A fade that is still running would write its own alpha over the 1 set below.
    SpriteAlpha.Kill();
    m_mySpriteRender->SetColor(m_mySpriteRender->Color().WithAlpha(1));
    if (m_relativePlayer) m_relativePlayer->TriggerOnShowCompleteEvent();
    // A trail that is not bound to movement starts whenever the part is shown; a bound one waits
    // for OnPlayerStartMoving unless the player is walking already.
    if (!IfStopTrailOnStopMoving || Walks(m_relativePlayer.Get())) PlayTrailEffect();
}

void Equipment::HideEquip() {
    m_mySpriteRender->SetEnabled(false);
    if (m_relativePlayer) m_relativePlayer->TriggerOnHideCompleteEvent();
    StopTrailEffect();
}

void Equipment::ShowEquip(float time) {
    if (!IfStopTrailOnStopMoving || Walks(m_relativePlayer.Get())) PlayTrailEffect();
    m_mySpriteRender->SetEnabled(true);
    // The fade begins unseen even if the part was visible. m_mySprite is not activated here, so
    // after BeHidden the instant form is needed.
    m_mySpriteRender->SetColor(m_mySpriteRender->Color().WithAlpha(0));
    FadeTo(1, time, &Player::TriggerOnShowCompleteEvent);
}

void Equipment::HideEquip(float time) {
    StopTrailEffect();
    // The renderer stays enabled at alpha 0, unlike in the instant form.
    FadeTo(0, time, &Player::TriggerOnHideCompleteEvent);
}

void Equipment::FadeTo(float alpha, float time, void (Player::*report)()) {
    // Both directions share one tween, so hiding in the middle of showing goes on from the alpha
    // reached.
    SpriteAlpha.Kill();
    SpriteAlpha = engine::Tween(this).To(AlphaOf(*m_mySpriteRender), alpha, time).Then([=, this] {
        // The player is looked up when the fade ends, not when it starts; if there is none by
        // then, the report is dropped.
        if (m_relativePlayer) std::invoke(report, *m_relativePlayer);
    });
}

void Equipment::SetAnimToLocked() {
    if (!m_equipmentAnim) return;
    // Clears a run that would otherwise still be set when the part is put on again. Weapons are
    // left out of this.
    if (TypeOfEquipment() != EquipmentType::Weapon) m_equipmentAnim->SetBool("Run", false);
    m_equipmentAnim->SetBool("EnterLocked", true);
}

void Equipment::SetAnimToIdle() {
    if (m_equipmentAnim) m_equipmentAnim->SetBool("EnterLocked", false);
}

// ---- Flashes

void Equipment::ColorFlashOnHitted() {
    for (const auto& sprite : m_flashing) sprite->Z_StartFlashColorByHitted();
}

void Equipment::StopColorFlashOnHitted() {
    for (const auto& sprite : m_flashing) sprite->Z_StopFlashHittedColor();
}

void Equipment::ToggleShutdownFlash(bool flashes) {
    for (const auto& sprite : m_flashing)
        flashes ? sprite->Z_StartContinueShutDownFlash() : sprite->Z_StopShutDownFlash();
}

void Equipment::ToggleUnstoppableFlash(bool flashes) {
    for (const auto& sprite : m_flashing)
        flashes ? sprite->Z_StartUnstoppableOLFlash() : sprite->Z_StopUnstoppableOLFlash();
}

void Equipment::StartPureColorKeepFlash(Color color) {
    for (const auto& sprite : m_flashing) sprite->Z_StartKeepPureColorFlashing(color);
}

void Equipment::StopPureColorKeepFlash() {
    for (const auto& sprite : m_flashing) sprite->Z_StopPureColorFlashing();
}

// The twinkle leaves the alpha to the fades: a weapon that cools in mid-warp stays unseen.
static engine::Animated<Color> TintOf(engine::SpriteRenderer& sprite) {
    return AnimatedBy(sprite, &engine::SpriteRenderer::Color,
                      [](auto& it, Color tint) { it.SetColor(tint.WithAlpha(it.Color().a)); });
}

void Equipment::SpritePositiveTurn() {
    // Back to white first: a restart in mid-swing would otherwise take the half-tinted colour as
    // its starting point. With a break time of 0.3 a full swing lasts 0.6 seconds.
    ClearSpriteColorAnim();
    m_twinkle = engine::Tween(this)
                    .To(TintOf(*m_mySpriteRender), m_oHColor, m_TwinkleBreakTime)
                    .Looped(engine::Tween::Loop::SwingBack);
}

void Equipment::ClearSpriteColorAnim() {
    m_twinkle.Kill();
    // White leaves the sprite untinted, and the alpha is kept for a fade that may be running.
    m_mySpriteRender->SetColor({1, 1, 1, m_mySpriteRender->Color().a});
}

// ---- Effects

EffectAnimObj& Equipment::SpawnEffectAtPos(const engine::SceneObject& effectPre,
                                           const engine::SceneObject& pos,
                                           TypeOfEffectRenderSort renderType) {
    auto& effect = *EffectPool().Spawn(effectPre, pos.Position()).Find<EffectAnimObj>();
    const int own = m_mySpriteRender->Order();
    // Follows the order of TypeOfEffectRenderSort, so the two must change together. With an own
    // order of 20 it holds 25, 500, 0 and 15. UNDEFINE would index past its end, hence the check
    // below, and leaves the effect's order alone.
    const int orders[] = {own + 5, 500, 0, own - 5};
    if (renderType != TypeOfEffectRenderSort::UNDEFINE)
        effect.AssignSpriteRenderSort(orders[int(renderType)]);
    return effect;
}

void Equipment::PlayTrailEffect() {
    using enum TypeOfEffectRenderSort;
    using enum EffectAnimObj::TypeOfSyncWithObjSort;
    if (!TrailParticle) return;

    TrailParticle->PlayMyParticle();
    if (TrailParticleSortType == UNDEFINE) return;
    // A trail is placed relative to the part: AtTop counts as covering it and AtBottom as lying
    // under it, without the fixed orders 500 and 0.
    const bool covers = TrailParticleSortType == CoverE || TrailParticleSortType == AtTop;
    TrailParticle->SyncRenderSortWithAnObj(*this, covers ? CoverTarget : UnderTarget);
}

void Equipment::StopTrailEffect() {
    if (TrailParticle) TrailParticle->StopMyParticle();
}

void Equipment::OnPlayerStartMoving() {
    // A trail that is not bound to movement is left alone here and in OnPlayerStopMoving, so it
    // runs on through halts until the part is hidden or unloaded.
    if (IfStopTrailOnStopMoving) PlayTrailEffect();
}

void Equipment::OnPlayerStopMoving() {
    if (IfStopTrailOnStopMoving) StopTrailEffect();
}
