/*
 * Decides what becomes of a hit and keeps track of who dealt it. GetHittedJudgement lets an extra
 * shield, a passive or a protective state stop the hit before Hurt records its source. That record
 * later supplies the attacker's damage rates and the killer to be credited. Death marks the actor
 * as dying first, and then credits the killer and lets go of attachments, related actions and
 * buffs.
 */
#include "abilities/buffs/state_buffs.h"
#include "actors/avatar/basic_avatar.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "projectiles/basic_projectile.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/manager/ui_manager.h"

// How a hit travels, from the shot that brings it to the death that it may end in.

using engine::RoundToInt;

void BasicAvatar::GetHittedJudgement(const SourceRef& source, const HitInfo& hit) {
    if (IsDead() || m_isDying) return;
    // An extra shield comes before the passives, so a hit it takes does not trigger them and shows
    // no tip.
    if (TakenByExtraShield(hit.damage)) return;

    // The passives are told before the condition is tested, so they work even when Invincible
    // would have stopped the hit. One that works is enough to void it.
    const bool voided = hit.triggersPassives && TriggerOnBeHittedPAb(source, hit.damage) > 0;
    const auto [passes, isExplosion] = IfPassHurtCondition(source);
    if (voided || !passes) return ShowInvalidAtkTip();

    // An explosion is weakened and cut down to a whole number: 15 damage at an avoid rate of 0.5
    // arrives as 7.
    Hurt(source, isExplosion ? hit.Weakened(CurExplosionDamageAvoidRate) : hit);
}

// The first shield is handed the full damage, and the hit counts as taken however much that shield
// had left. Nothing is passed on to a second shield or to the actor.
bool BasicAvatar::TakenByExtraShield(int damage) {
    Buff* shield = AdditShieldBuffList.First();
    if (shield) shield->As<AdditShieldBuff>()->ShieldTakeDmg(damage);
    return shield;
}

BasicAvatar::HurtCondition BasicAvatar::IfPassHurtCondition(const SourceRef& source) const {
    const bool isExplosion = source.projectile && IsBlastFromAfar(*source.projectile);
    // IgnoreExplosion stops blasts alone; an area centred on the body still hurts as a direct hit.
    return {IsAlive() && !Invincible && !(isExplosion && IgnoreExplosion), isExplosion};
}

// An area counts as an explosion when its centre lies away from the body. Else it is a direct hit.
bool BasicAvatar::IsBlastFromAfar(const BasicProjectile& pro) const {
    if (pro.IsBullet() || !MyLogicColl) return false;
    const float width = m_baseSprite ? m_baseSprite->Bounds().Size().x : 0;
    const engine::Vec3 centre = pro.Object().Position();
    // The centre is tested as a box without size against the collider grown by the sprite's width.
    // Without a sprite the collider is not grown.
    return !MyLogicColl->Bounds().Grown(width).Meets({centre, centre});
}

void BasicAvatar::ShowInvalidAtkTip() {
    if (auto* display = BattleInfoShowMng::Find())
        display->ShowBattleInfoText(TypeOfDmgInfo::String,
                                    UIManager::Instance()->CommonUITable()["无效"], Position(),
                                    true);
}

// Records the source and applies no damage itself. The dying state is asked again because passives
// fired since the first test may have begun a death, whose recorded source must stand.
void BasicAvatar::Hurt(const SourceRef& source, const HitInfo&) {
    if (!m_isDying) GetHurtSourceObj(source);
}

void BasicAvatar::BeHealed(const SourceRef& source, TypeOfDmgOrHeal, int) {
    GetHealSourceObj(source);
}

// Reads the attacker that Hurt recorded, so it has to run after that. Rates multiply: 10 damage at
// 1.5 for a burning target and 1.2 for a frozen one gives 18.
int BasicAvatar::CheckHurtRateBySpecificPAb(int oriDmg) const {
    const BasicAvatar* attacker = AvaHurtMeThisTime.Get();
    if (!attacker) return oriDmg;

    float rate = 1;
    if (!DotDebuffList.IsEmpty()) rate *= attacker->CurDmgRateToDotObj;
    if (!ShutDownBuffList.IsEmpty()) rate *= attacker->CurDmgRateToShutDownObj;
    if (!ColdSlowBuffList.IsEmpty()) rate *= attacker->CurDmgRateToColdSlowObj;
    if (!FreezeBuffList.IsEmpty()) rate *= attacker->CurDmgRateToFreezeObj;
    if (HoldsOverheatedWeapon()) rate *= attacker->CurDmgRateToOHPlayer;
    return RoundToInt(rate * float(oriDmg));
}

// An estimate: it knows nothing of the attacker and its rates.
bool BasicAvatar::CheckIfCauseDeathByAHurt(TypeOfDmgOrHeal dmgVType, int dmgV) const {
    const int damage = RoundToInt((1 - CurDamageVoidRate) * float(dmgV));
    if (ShieldValue() < 1 || dmgVType == TypeOfDmgOrHeal::OnlyStruct)
        return damage >= StructValue();
    if (dmgVType == TypeOfDmgOrHeal::OnlyShield) return false;

    // The shield's rate is applied to the whole blow, not just to the part the shield absorbs.
    // With 5 shield, 20 structure and a rate of 0.5, a damage of 60 counts as 30, reaches the 25
    // needed and kills.
    const int onShield = RoundToInt((1 - ShieldDmgVoidRate) * float(damage));
    return onShield > ShieldValue() && onShield >= ShieldValue() + StructValue();
}

void BasicAvatar::CalculateHPRate() {
    const auto rate = [](int points, int most) {
        // A maximum of zero gives a rate of 0 instead of a division by zero.
        return most == 0 ? 0 : float(points) / float(most);
    };
    EntireHPRate = rate(ShieldValue() + StructValue(), CurMaxShieldV + CurMaxStructV);
    m_curShieldVRate = rate(ShieldValue(), CurMaxShieldV);
    m_curStructVRate = rate(StructValue(), CurMaxStructV);
}

// ---- Death

void BasicAvatar::Death() {
    if (!CanDie()) return;
    // Set before anything else, so that hits and buffs arising from the steps below are turned
    // away.
    m_isDying = true;

    SetStructValue(0);
    StopMoving();
    SuspendAllBehaviour();
    TotalTriggerKillerOnKillPAb(); // while the killer's passives can still see its buffs
    LetGoOfEverything();
}

// Shared by death and despawning. Buffs go last, and what their ends hang on the actor is cleared
// by a second pass in OnDespawned.
void BasicAvatar::LetGoOfEverything() {
    DealAttachedStuffOnDeath();
    FailAllActKeepRelateWithMe();
    DespawnAllBuff();
}

void BasicAvatar::TotalTriggerKillerOnKillPAb() {
    BasicAvatar* killer = AvaHurtMeThisTime.Get();
    // An actor that killed itself earns no credit, nor does a killer that is no longer there.
    if (killer && killer != this) killer->TakeCreditFor(*this);
}

// ---- Who it was

void BasicAvatar::GetHurtSourceObj(const SourceRef& source) {
    using enum ClassOfHurtHealSource;
    // A source with none of these four leaves both the actor and the trap null, which is how
    // ForgetSources clears them.
    const bool earnsCredit = source.avatar || source.projectile || source.buff || source.action;
    AvaHurtMeThisTime = earnsCredit ? source.AvatarBehind() : nullptr;
    TrapHurtMeThisTime = earnsCredit ? source.TrapBehind() : nullptr;
    ProHurtMeThisTime = source.projectile;
    BuffHurtMeThisTime = source.buff;
    // The most direct cause wins: a hit with both a projectile and a buff counts as the
    // projectile's.
    HurtHealSourceClassThisTime = source.projectile    ? ProDirHurt
                                  : source.buff        ? BuffDirHurt
                                  : TrapHurtMeThisTime ? TrapDirHurt
                                  : AvaHurtMeThisTime  ? AvaDirHurt
                                                       : Null;
}

// Unlike a hurt, it leaves alone what it has nothing to say about.
void BasicAvatar::GetHealSourceObj(const SourceRef& source) {
    using enum ClassOfHurtHealSource;
    BasicAvatar* healer = source.AvatarBehind();
    if (healer) AvaHealMeThisTime = healer;
    if (source.projectile) ProHealMeThisTime = source.projectile;
    if (source.buff) BuffHealMeThisTime = source.buff;
    // The class is the exception: it is set each time, to Null when nothing fits.
    HurtHealSourceClassThisTime = source.projectile ? ProDirHeal
                                  : source.buff     ? BuffDirHeal
                                  : healer          ? AvaDirHeal
                                                    : Null;
}

void BasicAvatar::ForgetSources() {
    // An empty source wipes the hurt fields. The heal fields need clearing one by one, since
    // GetHealSourceObj skips whatever is null.
    GetHurtSourceObj({});
    AvaHealMeThisTime = nullptr;
    ProHealMeThisTime = nullptr;
    BuffHealMeThisTime = nullptr;
    FinalHurtVThisTime = 0;
}
