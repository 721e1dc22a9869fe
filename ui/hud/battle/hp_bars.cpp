/*
 * Draws the shield and structure of an actor, with pips and stat icons, and decides when the bar
 * is seen. InitBehavAvaHPBar ties bar and actor together, after which changes come in through the
 * Update methods: they move a TrailedFill and call TotalUpdateHPBar, which shows, hides or fades
 * the bar by the display type. OnLateFrame then places the bar, works out its alpha from
 * m_fadesFrom and moves the trails on. Hiding works by scale and fading by alpha, so the two are
 * kept apart. Pips and icons come from the UI pool and go back in OnDespawned.
 */
#include "ui/hud/battle/hp_bars.h"

#include "actors/player/player.h"
#include "enemies/actor/behav_avatar.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/tween/ease.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/manager/ui_manager.h"

using ZoDirovu::Data::IconManager;

// ---- A fill and its trail

void TrailedFill::Describe(engine::Fields<TrailedFill>& fields) {
    fields.Add<&TrailedFill::fill, &TrailedFill::trail>();
}

float TrailedFill::Rate() const { return fill->FillAmount(); }

void TrailedFill::Place(float left, float width) {
    for (engine::Image* image : {fill.Get(), trail.Get()}) {
        if (!image) continue;
        image->Place().SetAnchoredPosition({left, 0});
        image->Place().SetWidth(width);
    }
}

// Zero seconds ends a trail that is still on its way; otherwise Update would go on moving it after
// this jump.
void TrailedFill::Set(float rate) {
    m_seconds = 0;
    fill->SetFillAmount(rate);
    if (trail) trail->SetFillAmount(rate);
}

// The fill jumps while the trail sets out from where it is now. A second hit halfway therefore
// carries on from there instead of jumping back to the old rate.
void TrailedFill::SetWithTrail(float rate, float seconds) {
    fill->SetFillAmount(rate);
    if (!trail) return;
    m_trailFrom = trail->FillAmount();
    m_seconds = seconds;
    m_since = engine::Now();
}

void TrailedFill::Update() {
    static constexpr float k_restingAlpha = 0.4f;
    // m_seconds is above 0 only after SetWithTrail found a trail, so this test guards both the
    // division and the uses of trail below.
    if (m_seconds <= 0) return;
    const float part = engine::Eased({}, float(engine::Now() - m_since) / m_seconds);
    // Aims at the present fill. If that fell from 0.8 to 0.5, the trail stands at 0.65 with an
    // alpha of 0.7 when part is 0.5.
    trail->SetFillAmount(engine::Lerp(m_trailFrom, Rate(), part));
    trail->SetColor(engine::k_white.WithAlpha(engine::Lerp(1, k_restingAlpha, part)));
    if (part >= 1) m_seconds = 0;
}

// Call it before the new rate is set, as it compares that with the fill's present one: 0.2 to 0
// plays the effect, 0 to 0 doesn't. A null effect is allowed.
void ShowBreakOf(const TrailedFill& shield, float newRate, engine::Animator* effect) {
    if (!effect || newRate > 0 || shield.Rate() == 0) return;
    effect->Object().SetActive(true);
    effect->Rebind();
}

// ---- Every bar

void BehavAvaHPBar::Describe(engine::Fields<BehavAvaHPBar>& fields) {
    using Self = BehavAvaHPBar;
    fields.Base<BasicUI>();
    fields.Add<&Self::ShieldBar, &Self::StructBar, &Self::FollowAvaType, &Self::AlwaysDisplay,
               &Self::HpBarFallEffectTime, &Self::FadGroup, &Self::DotLayerTipPre,
               &Self::DotTipParent, &Self::BuffIconPos, &Self::DebuffPos>();
}

void BehavAvaHPBar::InitBehavAvaHPBar(BehavAvatar& ava) {
    MyBehavAva = &ava;
    ava.MyHPBar = this;
    // Drops a fade left from an earlier use. It has to come before InitAllBar, because the version
    // for enemies may start a fade of its own, and that one needs MyBehavAva as well.
    m_fadesFrom = engine::k_never;
    InitAllBar();
}

// Structure on the left, then the shield, each as wide as its share.
void BehavAvaHPBar::InitAllBar() {
    const int shield = MyBehavAva->CurMaxShieldV, structure = MyBehavAva->CurMaxStructV;
    const float length = engine::Rectangle::Of(Object()).Width();
    // With a length of 100, a structure of 30 and a shield of 70, the border lies at 30 and the
    // shield takes the other 70. The lower bound of 1 avoids a division by zero when both maxima
    // are 0.
    const float border = length * float(structure) / float(std::max(shield + structure, 1));
    StructBar.Place(0, border);
    ShieldBar.Place(border, length - border);
    FillFromAvatar();
}

void BehavAvaHPBar::FillFromAvatar() {
    ShieldBar.Set(MyBehavAva->ShieldValue(), MyBehavAva->CurMaxShieldV);
    StructBar.Set(MyBehavAva->StructValue(), MyBehavAva->CurMaxStructV);
}

void BehavAvaHPBar::UpdateShieldBar(float targetRate) {
    ShieldBar.SetWithTrail(targetRate, HpBarFallEffectTime);
    TotalUpdateHPBar();
}

void BehavAvaHPBar::UpdateStructBar(float targetRate) {
    StructBar.SetWithTrail(targetRate, HpBarFallEffectTime);
    TotalUpdateHPBar();
}

// True within a box around the player's centre that reaches 0.9 to either side and 0.95 up and
// down. Without a player it is false.
static bool LiesOnTheMecha(engine::Vec2 place) {
    static constexpr engine::Vec2 k_reach{0.9f, 0.95f};
    const Player* player = Player::Current();
    if (!player) return false;
    const engine::Vec2 way = place - player->VEffectTrans_Center->Position().XY();
    return std::abs(way.x) < k_reach.x && std::abs(way.y) < k_reach.y;
}

void BehavAvaHPBar::OnLateFrame() {
    static constexpr float k_alphaOnTheMecha = 0.25f;

    // Full until m_fadesFrom; from then on the seconds gone by serve directly as the eased part,
    // so the fade takes one second.
    float alpha = Now() < m_fadesFrom ? 1 : 1 - engine::Eased({}, float(Now() - m_fadesFrom));
    if (MyBehavAva && FollowAvaType == TypeOfFollowAva::FollowAvaHeadHpBarPos) {
        FollowAWorldPos(MyBehavAva->HPBarPos.Get());
        // Multiplied, so that a fade still counts: a bar at 0.5 drops to 0.125 while it covers the
        // player.
        if (LiesOnTheMecha(MyBehavAva->HPBarPos->Position().XY())) alpha *= k_alphaOnTheMecha;
    }
    // Written anew on each late frame. An alpha set elsewhere lasts no longer than that, so a
    // lasting change has to go through m_fadesFrom.
    FadGroup->SetAlpha(alpha);
    ShieldBar.Update();
    StructBar.Update();
}

void BehavAvaHPBar::OnDespawned() {
    RemoveAllDotTip();
    // The icon arrays keep their entries. Here as in ShowIcon, a reference is expected to test
    // false once its object has been despawned.
    for (Icons* icons : {&m_SpawnedBuffIconDic, &m_SpawnedDebuffIconDic})
        for (const Spawned& icon : *icons)
            if (icon) engine::Despawn(*icon);
}

// ---- Seen or not

static ENEMY_HP_BAR_DISPLAY_TYPE DisplayType() {
    return UIManager::Instance()->EnemyHPBarDisplayType;
}

// A scale of 0 counts as hidden whatever the group's alpha is, since SetShown leaves that alpha
// alone.
float BehavAvaHPBar::ShownAlpha() const {
    return Object().LocalScale().x > 0 ? FadGroup->Alpha() : 0;
}

void BehavAvaHPBar::SetShown(bool isShown) {
    InitBattleInfoUI(isShown ? BattleInfoShowMng::Instance()->EnemyHPBarScale : 0);
}

// Takes a moment, not a length of time. One in the past makes the bar vanish at once, and one
// still to come leaves it full until then. The alpha is set here too, so that ShownAlpha is right
// before the next late frame.
void BehavAvaHPBar::Fade(double since) {
    m_fadesFrom = since;
    FadGroup->SetAlpha(since < Now() ? 0 : 1);
}

// Also cancels a fade, so the bar stays as it was put until something else changes it.
void BehavAvaHPBar::DirectToggle(bool isShown) {
    SetShown(isShown);
    Fade(engine::k_never);
}

// Runs after a change of shield or structure. Under FAD the bar stays full for 3 seconds and fades
// during the fourth, and a further hit starts the count again. Under ONLY_NOT_FULL it shows while
// EntireHPRate differs from 1. Other display types are left as they are.
void BehavAvaHPBar::TotalUpdateHPBar() {
    static constexpr double k_secondsBeforeFading = 3;
    if (DisplayType() == ENEMY_HP_BAR_DISPLAY_TYPE::ONLY_NOT_FULL && MyBehavAva)
        DirectToggle(MyBehavAva->EntireHPRate != 1);
    if (DisplayType() == ENEMY_HP_BAR_DISPLAY_TYPE::FAD) {
        SetShown(true);
        Fade(Now() + k_secondsBeforeFading);
    }
}

// Unlike TotalUpdateHPBar, this keeps the bar hidden at a rate of 0 as well as at 1. Under FAD it
// does nothing, as there a hit brings the bar up.
void BehavAvaHPBar::SetHPBarVisible() {
    if (DisplayType() == ENEMY_HP_BAR_DISPLAY_TYPE::ONLY_NOT_FULL && MyBehavAva)
        SetShown(MyBehavAva->EntireHPRate != 0 && MyBehavAva->EntireHPRate != 1);
    if (DisplayType() == ENEMY_HP_BAR_DISPLAY_TYPE::ALWAYS_TURN_ON) DirectToggle(true);
}

void BehavAvaHPBar::SetHPBarInvisible() {
    if (!AlwaysDisplay) SetShown(false);
}

// ---- Pips and icons

void BehavAvaHPBar::UpdateDotLayerTips(int dotTipNum) {
    RemoveAllDotTip();
    for (int i = 0; DotLayerTipPre && i < dotTipNum; i++)
        LitDotTipList.push_back(&UIPool()->Spawn(*DotLayerTipPre, DotTipParent.Get()));
}

void BehavAvaHPBar::RemoveAllDotTip() {
    for (const Spawned& tip : LitDotTipList)
        if (tip) engine::Despawn(*tip);
    LitDotTipList.clear();
}

void BehavAvaHPBar::CheckBuffIcon(IconForBehavAva buffIconType, float function) {
    using M = IconManager;
    // Looked up by the value of the enum, so the rows have to keep its order, and a new kind needs
    // a row here as well as room in Icons. The last two kinds use the same picture either way.
    static constexpr std::pair<M::Prefab M::*, M::Prefab M::*> k_upAndDown[] = {
        {&M::AtkUp, &M::AtkDown},
        {&M::AvoidUp, &M::AvoidDown},
        {&M::SpdUp, &M::SpdDown},
        {&M::AtkSpdUp, &M::AtkSpdDown},
        {&M::CritChanceUp, &M::CritChanceDown},
        {&M::UnStop, &M::UnStop},
        {&M::Invincible, &M::Invincible}};
    const auto kind = size_t(buffIconType);
    const auto [up, down] = k_upAndDown[kind];
    const M& icons = M::IconIns();
    // The two calls exclude each other: -0.2 sends the raised icon back and shows the lowered one,
    // while 0 removes both.
    ShowIcon(m_SpawnedBuffIconDic[kind], function > 0, (icons.*up).Get(), BuffIconPos.Get());
    ShowIcon(m_SpawnedDebuffIconDic[kind], function < 0, (icons.*down).Get(), DebuffPos.Get());
}

void BehavAvaHPBar::ShowIcon(Spawned& icon, bool isShown, const engine::SceneObject* pre,
                             engine::SceneObject* row) {
    // An icon already there is kept, so repeated calls with the same sign don't pile up copies.
    if (isShown && !icon && pre) icon = &UIPool()->Spawn(*pre, row);
    if (!isShown && icon) engine::Despawn(*icon);
}

// ---- Of enemies

void EnemyHPBar::Describe(engine::Fields<EnemyHPBar>& fields) {
    fields.Base<BehavAvaHPBar>();
    fields.Add<&EnemyHPBar::ShieldBreakEffect, &EnemyHPBar::Lab_Hp>();
}

void EnemyHPBar::InitBehavAvaHPBar(BehavAvatar& ava) {
    BehavAvaHPBar::InitBehavAvaHPBar(ava);
    UpdateTextLab(ava.CurMaxShieldV, ava.CurMaxStructV, ava.CurMoveSpeed);
}

void EnemyHPBar::InitAllBar() {
    // No Place here, so the fills keep the template's layout. Under FAD the fade is put far in the
    // past, which leaves the bar unseen until the first change calls TotalUpdateHPBar.
    FillFromAvatar();
    if (DisplayType() == ENEMY_HP_BAR_DISPLAY_TYPE::FAD)
        Fade(-engine::k_never);
    else
        TotalUpdateHPBar();
}

void EnemyHPBar::UpdateShieldBar(float targetRate) {
    // Before the base call, which moves the fill and with it the old rate that ShowBreakOf reads.
    ShowBreakOf(ShieldBar, targetRate, ShieldBreakEffect.Get());
    BehavAvaHPBar::UpdateShieldBar(targetRate);
}

void EnemyHPBar::UpdateTextLab(int armorValue, int structValue, float spd) {
    if (Lab_Hp)
        Lab_Hp->SetText(
            fmt::format("甲 : {0} | 结 : {1} | 速： {2}", armorValue, structValue, spd));
}
