/*
 * Shows a boss's shield, structure and knock-down gauge in two places. BossStateBar, the bar above
 * the boss, is the one the boss is tied to, and it hands value changes on to a BossIndieHPBar if
 * one was set. There a hit moves the fill at once and starts a trail, which OnLateFrame moves on,
 * while the knock-down gauge glides by a tween.
 */
#include "ui/hud/battle/boss_bars.h"

#include "enemies/bosses/basic_boss.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/ui/image.h"

// ---- On the screen

void BossIndieHPBar::Describe(engine::Fields<BossIndieHPBar>& fields) {
    using Self = BossIndieHPBar;
    fields.Base<BasicUI>();
    fields.Add<&Self::ShieldBar, &Self::StructBar, &Self::HpBarFallEffectTime,
               &Self::BossHitDownBar, &Self::ShieldBreak>();
}

float BossIndieHPBar::HitDownRate() const { return BossHitDownBar->FillAmount(); }

// Writes the boss's present values without trail or glide, so a bar that was used before shows no
// movement left over from then.
void BossIndieHPBar::ActiveSelf(const BasicBoss& boss) {
    Object().SetActive(true);
    ShieldBar.Set(boss.ShieldValue(), boss.CurMaxShieldV);
    StructBar.Set(boss.StructValue(), boss.CurMaxStructV);
    UpdateHitDownBar(boss.HitDownRate());
}

void BossIndieHPBar::UpdateShieldBar(float targetRate) {
    // Has to come before SetWithTrail, which moves the fill at once: ShowBreakOf needs the old
    // rate to tell a shield that breaks now from one already at 0.
    ShowBreakOf(ShieldBar, targetRate, ShieldBreak.Get());
    ShieldBar.SetWithTrail(targetRate, HpBarFallEffectTime);
}

void BossIndieHPBar::UpdateStructBar(float targetRate) {
    StructBar.SetWithTrail(targetRate, HpBarFallEffectTime);
}

void BossIndieHPBar::UpdateHiDownBar(float targetRate, float time) {
    // Without this, an earlier glide that is still running would go on writing to the same fill as
    // the new one.
    m_hitDownGlide.Kill();
    m_hitDownGlide = engine::Tween(this).To(FillOf(*BossHitDownBar), targetRate, time);
}

void BossIndieHPBar::UpdateHitDownBar(float targetRate) {
    m_hitDownGlide.Kill();
    BossHitDownBar->SetFillAmount(targetRate);
}

void BossIndieHPBar::OnLateFrame() {
    ShieldBar.Update();
    StructBar.Update();
}

// ---- Above the boss

void BossStateBar::InitBehavAvaHPBar(BehavAvatar& ava) {
    EnemyHPBar::InitBehavAvaHPBar(ava);
    // The actor has to be a BasicBoss, as the result of the cast is used unchecked.
    ava.As<BasicBoss>()->MyBossHPBar = this;
}

void BossStateBar::UpdateShieldBar(float targetRate) {
    // The base version isn't called, so the fills and the showing or fading of this bar stay as
    // they are. With no bar on the screen the change is dropped.
    if (MyIndieBar) MyIndieBar->UpdateShieldBar(targetRate);
}

void BossStateBar::UpdateStructBar(float targetRate) {
    if (MyIndieBar) MyIndieBar->UpdateStructBar(targetRate);
}

void BossStateBar::UpdateHitDownBar(float targetRate, float time) {
    if (MyIndieBar) MyIndieBar->UpdateHiDownBar(targetRate, time);
}

void BossStateBar::UpdateHitDownBar(float targetRate) {
    if (MyIndieBar) MyIndieBar->UpdateHitDownBar(targetRate);
}
