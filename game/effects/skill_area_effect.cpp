/*
 * Shows a rectangle or circle at its target size and lets a second sprite grow over it until both
 * match. InitSelfData and RefreshAreaData set the fill to nothing, StartToFillArea sets it going,
 * and OnFrame advances m_filled from 0 to 1. CompleteFill then ends the effect and tells the
 * listeners. SkillAreaType decides which pair of sprites is used.
 */
#include "game/effects/skill_area_effect.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"

using namespace engine;

void SkillAreaEffect::Describe(Fields<SkillAreaEffect>& fields) {
    using A = SkillAreaEffect;
    fields.Base<EffectAnimObj>();
    fields.Add<&A::SkillAreaType, &A::RectFillSprite, &A::RectBaseSprite, &A::RectTargetWidth,
               &A::RectTargetHeight, &A::CircleFillSprite, &A::CircleBaseSprite,
               &A::CircleDefaultRadius, &A::CircleTargetRadius, &A::TimeForFill,
               &A::TargetFillAlpha>();
}

SpriteRenderer* SkillAreaEffect::FillSprite() const {
    return (IsRect() ? RectFillSprite : CircleFillSprite).Get();
}

void SkillAreaEffect::InitSelfData() {
    EffectAnimObj::InitSelfData();
    m_canFillFlag = false;
    RefreshAreaData();
}

void SkillAreaEffect::RefreshAreaData() {
    m_filled = 0;
    if (IsRect()) {
        if (RectBaseSprite) RectBaseSprite->SetSize({RectTargetWidth, RectTargetHeight});
        if (RectFillSprite) RectFillSprite->SetSize({0, RectTargetHeight});
        return;
    }
    // With the default radii this is 1 / 4 = 0.25, and a half filled circle has the scale 0.125.
    const float rate = TargetRadiusRate();
    if (CircleBaseSprite) CircleBaseSprite->Object().SetLocalScale({rate, rate, rate});
    if (!CircleFillSprite) return;
    CircleFillSprite->Object().SetActive(false);
    CircleFillSprite->Object().SetLocalScale({0, 0, 0});
    CircleFillSprite->SetColor(k_white.WithAlpha(0.1f));
}

void SkillAreaEffect::AssignSpriteRenderSort(int index) {
    EffectAnimObj::AssignSpriteRenderSort(index);
    // One below the fill, so that the growing part is drawn over its base.
    for (const auto& base : {CircleBaseSprite, RectBaseSprite})
        if (base) base->SetOrder(index - 1);
}

void SkillAreaEffect::StartToFillArea() {
    SpriteRenderer* fill = FillSprite();
    if (!fill) return;
    m_canFillFlag = true;
    fill->Object().SetActive(true);
    if (!IsRect()) m_circleAlphaTw = Tween(this).To(AlphaOf(*fill), TargetFillAlpha, TimeForFill);
    // After the flag is set, because NeedsFrames reads it.
    UpdateFrames();
}

void SkillAreaEffect::OnFrame() {
    static constexpr float k_full = 1 - 1e-5f; // frame times don't add up exactly
    EffectAnimObj::OnFrame();
    if (!m_canFillFlag) return;
    // Without a fill time the area is full in its first frame, and nothing is divided by zero.
    m_filled = TimeForFill > 0 ? m_filled + FrameTime() / TimeForFill : 1;
    if (m_filled >= k_full) m_filled = 1;
    if (IsRect())
        RectAreaFill();
    else
        CircleAreaFill();
    // The exact comparison holds because the line above the fill calls stores a plain 1.
    if (m_filled == 1) CompleteFill();
}

void SkillAreaEffect::RectAreaFill() {
    RectFillSprite->SetSize({RectTargetWidth * m_filled, RectTargetHeight});
}

void SkillAreaEffect::CircleAreaFill() {
    const float scale = TargetRadiusRate() * m_filled;
    CircleFillSprite->Object().SetLocalScale({scale, scale, scale});
}

void SkillAreaEffect::CompleteFill() {
    m_canFillFlag = false;
    m_circleAlphaTw.Kill();
    // Taken out before DisappearSelf, since OnDespawned clears the event. The listeners run last,
    // when the effect has been told to disappear.
    const auto listeners =
        std::exchange(OnFillCompleteEvent, {}); // the end of this life drops them
    DisappearSelf();
    listeners.Raise();
}

void SkillAreaEffect::OnDespawned() {
    EffectAnimObj::OnDespawned();
    m_canFillFlag = false;
    OnFillCompleteEvent.Clear();
}
