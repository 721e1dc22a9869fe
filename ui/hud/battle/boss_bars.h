#pragma once

#include "engine/tween/tween.h"
#include "ui/hud/battle/hp_bars.h"

class BasicBoss;

// The bar of a boss at the edge of the screen: its shield, structure and knock-down gauge.
class BossIndieHPBar : public BasicBattleInfoUI {
public:
    static void Describe(engine::Fields<BossIndieHPBar>& fields);

    float StructRate() const { return StructBar.Rate(); }
    float HitDownRate() const;

    void ActiveSelf(const BasicBoss& boss);
    void InactiveSelf() { Object().SetActive(false); }

    void UpdateShieldBar(float targetRate);
    void UpdateStructBar(float targetRate);
    void UpdateHiDownBar(float targetRate, float time);
    void UpdateHitDownBar(float targetRate); // at once

    void OnLateFrame() override;

private:
    TrailedFill ShieldBar, StructBar;
    float HpBarFallEffectTime = 1.2f;
    engine::Ref<engine::Image> BossHitDownBar;
    engine::Ref<engine::Animator> ShieldBreak;

    engine::Tween m_hitDownGlide;
};

// The bar above a boss shows only icons and pips. All else it passes on to the one on the screen.
class BossStateBar : public EnemyHPBar {
public:
    void SetIndieBar(BossIndieHPBar* bar) { MyIndieBar = bar; }

    void InitBehavAvaHPBar(BehavAvatar& ava) override;
    void UpdateShieldBar(float targetRate) override;
    void UpdateStructBar(float targetRate) override;
    void UpdateHitDownBar(float targetRate, float time);
    void UpdateHitDownBar(float targetRate); // at once

protected:
    void InitAllBar() override {}

private:
    engine::Ref<BossIndieHPBar> MyIndieBar;
};
