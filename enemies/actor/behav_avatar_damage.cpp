// How it is hurt, healed and knocked back, and how it dies.
#include "actors/player/player.h"
#include "enemies/actor/indie_weapon.h"
#include "enemies/automata/automata.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/navigation/navigation.h"
#include "engine/pool.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "projectiles/basic_projectile.h"
#include "ui/hud/battle/battle_info_show_mng.h"

using DamageInfo = BattleInfoShowMng::TypeOfDmgInfo;

// StartHitBackForceMove opens this area to the agent and AfterHitBackFinished closes it again for
// one that is still alive, so both have to use the same name.
static constexpr std::string_view k_cliffArea = "Cliff";

// Rounds to whole points at once, so a chain of rates rounds at each step: 50 points at 0.8 are
// 40, and the next rate starts from 40.
static int Scaled(int points, float rate) { return engine::RoundToInt(rate * float(points)); }

static void ShowNumber(DamageInfo kind, int value, engine::Vec3 place) {
    if (auto* hud = BattleInfoShowMng::Find()) hud->ShowBattleInfoText(kind, value, place, false);
}

// ---- Hurt

void BehavAvatar::Hurt(const SourceRef& source, const HitInfo& hit) {
    // Passives called further down may hurt it again; once it is dying, such a hit ends here
    // without a flash, a number or a second death.
    if (IsDying() || IsDead()) return;

    BasicAvatar::Hurt(source, hit);
    ColorFlashOnHited();

    const bool isCritical = source.projectile && source.projectile->IsCritThisTime();
    // Taken before the points change, so that TellOfDamage can tell a shield broken by this hit
    // from one that was empty already.
    const int shieldBefore = ShieldValue();
    HitInfo dealt = hit;
    // Has to come before the switch, because the rates depend on the shield that is still standing
    // now.
    FinalHurtVThisTime = dealt.damage = DamageThatArrives(hit);
    switch (hit.type) {
    case TypeOfDmgOrHeal::Normal:
        NormalShieldHurt(dealt.damage);
        break;
    case TypeOfDmgOrHeal::OnlyShield:
        PureShieldHurt(dealt.damage);
        break;
    case TypeOfDmgOrHeal::OnlyStruct:
        StructHurt(dealt.damage);
        break;
    }

    // A hit without this flag still takes its points and shows its number, but it skips the
    // passives and OnShieldTotallyBroken.
    if (hit.triggersPassives) TellOfDamage(source, dealt, shieldBefore);
    FinalHurtVThisTime = dealt.damage; // passives may have hurt it again meanwhile
    if (ClassType == TypeOfClass::Enemy)
        ShowNumber(isCritical ? DamageInfo::CriticDamage : DamageInfo::NormalDamage, dealt.damage,
                   Position());
}

// While there is a shield its rates count for the whole hit, also for what breaks through.
int BehavAvatar::DamageThatArrives(const HitInfo& hit) const {
    // May be null, for instance after Suicide has cleared it; then the attacker's extra rates are
    // left out.
    const BasicAvatar* attacker = AvaHurtMeThisTime.Get();
    const int damage = Scaled(CheckHurtRateBySpecificPAb(hit.damage), 1 - CurDamageVoidRate);

    // The shield plays no part here, neither its points nor its rate: 40 points with an attacker's
    // extra rate of 0.5 arrive as 60.
    if (hit.type == TypeOfDmgOrHeal::OnlyStruct)
        return attacker ? Scaled(damage, 1 + attacker->CurExDmgRate2Struct) : damage;
    // Without a shield a normal hit passes as it is, and one meant for shields alone does nothing.
    if (ShieldValue() < 1) return hit.type == TypeOfDmgOrHeal::Normal ? damage : 0;

    // 40 points against a void rate of 0.25 become 30, and an attacker's extra rate of 0.5 makes
    // them 45. If the shield holds 20, the other 25 go to the structure with no further rate.
    const int onShield = Scaled(damage, 1 - ShieldDmgVoidRate);
    return attacker ? Scaled(onShield, 1 + attacker->CurExDmgRate2Shield) : onShield;
}

// Goes outward in: first the attacker, for an automaton also its player, then the projectile, and
// last the one that was hurt, if it still lives.
void BehavAvatar::TellOfDamage(const SourceRef& source, const HitInfo& dealt, int shieldBefore) {
    if (BasicAvatar* attacker = AvaHurtMeThisTime.Get()) {
        attacker->TriggerOnDmgAvaPAb(*this, dealt.damage, dealt.position);
        if (auto* automaton = attacker->As<Automata>(); automaton && automaton->RelativePlayer) {
            Player& master = *automaton->RelativePlayer;
            master.TriggerOnAmDealDmgPAb(*automaton, *this, dealt.damage, dealt.position);
            master.TriggerOnDmgAvaPAb(*this, dealt.damage, dealt.position);
        }
    }
    if (source.projectile)
        source.projectile->TriggerOnDmgAvaLocPab(*this, dealt.damage, dealt.position);
    // The hit itself or a passive above may have killed it, and the dead have no reactions of
    // their own.
    if (IsDead()) return;

    TriggerOnHurtPAb(source, dealt.damage);
    OnGetDamageSpecFunc(source, dealt.type, dealt.damage);
    // Counts the step from some shield to none, so hits on an empty shield do not repeat the
    // sound. A passive that has restored shield by now also prevents it.
    if (shieldBefore > 0 && ShieldValue() == 0) OnShieldTotallyBroken();
}

// With 30 shield, a hit of 50 empties it and takes 20 from the structure. A hit of exactly 30
// empties it and leaves the structure alone. The excess must be worked out first, as
// PureShieldHurt lowers the value it is measured against.
void BehavAvatar::NormalShieldHurt(int damage) {
    const bool breaksThrough = damage > ShieldValue();
    const int excess = breaksThrough ? damage - ShieldValue() : 0;
    PureShieldHurt(damage);
    if (breaksThrough) StructHurt(excess);
}

// What exceeds the shield is dropped here; carrying it over is up to NormalShieldHurt.
void BehavAvatar::PureShieldHurt(int damage) {
    SetShieldValue(std::max(ShieldValue() - damage, 0));
    ShowShield();
}

// The value stops at 0, so the test for equality is enough. One that may not die stays at 0 and
// comes back here with the next hit, where Death turns it away again.
void BehavAvatar::StructHurt(int damage) {
    SetStructValue(std::max(StructValue() - damage, 0));
    ShowStruct();
    if (StructValue() == 0) Death();
}

// The resistance to knockback is a stored result that counts the shield, so it has to be worked
// out anew once the shield is gone.
void BehavAvatar::OnShieldTotallyBroken() {
    CheckFinalResistHitBackRate();
    AudioManager::Instance()->PlayShieldBreakSE(Position());
}

// ---- Healed

void BehavAvatar::BeHealed(const SourceRef& source, TypeOfDmgOrHeal healType, int value) {
    if (IsDead()) return;

    BasicAvatar::BeHealed(source, healType, value);
    const int missing = std::max(MaxStructValue - StructValue(), 0);
    // Structure is filled first and the shield gets the rest: of 50 points with 30 missing, 30
    // mend the structure and 20 go to the shield. For OnlyStruct the rest is dropped, for
    // OnlyShield all 50 go to the shield.
    const int forStruct = healType == TypeOfDmgOrHeal::OnlyShield ? 0 : std::min(value, missing);
    RecoverStruct(forStruct);
    if (healType != TypeOfDmgOrHeal::OnlyStruct) RecoverShield(value - forStruct);

    ShowShield();
    ShowStruct();
    ShowNumber(DamageInfo::NormalHeal, value, Position());
}

// Who stands above the cap stays there.
static int Healed(int points, int value, int cap) {
    // From 90 with a cap of 100, healing by 30 gives 100. From 120 there is no room, so the inner
    // max gives 0 and 120 remains.
    return points + std::min(value, std::max(cap - points, 0));
}

void BehavAvatar::RecoverShield(int value) {
    RaiseShieldTo(Healed(ShieldValue(), value, MaxShieldValue));
}

void BehavAvatar::RecoverStruct(int value) {
    SetStructValue(Healed(StructValue(), value, MaxStructValue));
}

// Reports a shield that appears where there was none. It lowers the value as well when
// AdjustCurShieldV asks for less than there is.
void BehavAvatar::RaiseShieldTo(int value) {
    const bool hadNone = ShieldValue() == 0;
    SetShieldValue(value);
    if (hadNone && value > 0) OnGetShieldVFromZero();
}

// A target outside the range is ignored as a whole, not clamped as in AdjustCurStructV.
void BehavAvatar::AdjustCurShieldV(int targetV) {
    if (targetV >= 0 && targetV <= CurMaxShieldV) RaiseShieldTo(targetV);
    ShowShield();
}

// The lower limit of 1 means that this cannot kill: a target of 0 or less leaves one point.
void BehavAvatar::AdjustCurStructV(int targetV) {
    SetStructValue(WithinLimits(targetV, 1, CurMaxStructV));
    ShowStruct();
}

// ---- Knocked back

void BehavAvatar::CheckFinalResistHitBackRate() {
    // With a shield 0.3 and 0.4 add up to 0.7, while 0.8 and 0.4 stop at 1. Beyond 1 the share in
    // StartHitBackForceMove would turn negative and pull it towards the blow.
    FinalResistHitBackRate = ShieldValue() < 1
                                 ? ResistHitBackRate
                                 : std::min(ResistHitBackRate + FixedResistHitBackRate, 1.0f);
}

void BehavAvatar::StartHitBackForceMove(const SourceRef& source, engine::Vec2 vec, float velocity,
                                        float time, TypeOfBehavLimit limLevel) {
    // Shortens both speed and time, so the way shrinks twice: a resistance of 0.25 turns speed 8
    // for 0.4 seconds into 6 for 0.3, at an even speed 1.8 units instead of 3.2.
    const float share = 1 - FinalResistHitBackRate;
    BasicAvatar::StartHitBackForceMove(source, vec, share * velocity, share * time, limLevel);
    if (IsDead() || Invincible || UnStoppable || IfImmuneHitBackNow()) return;

    // Waits as long as the shortened push lasts. The handle is kept so that
    // StopBeingForcedMoveOnce can end the stagger early.
    if (limLevel == TypeOfBehavLimit::Lv2 && CanEnterHitBackRigidty)
        m_SyncHitBackAnimCoro = Start(SyncAnimWithHitBack(share * time));
    AddLayerToAgentAreaMask(k_cliffArea);
}

void BehavAvatar::GetHitBackDebuff(const SourceRef& source, TypeOfBehavLimit limLevel) {
    BasicAvatar::GetHitBackDebuff(source,
                                  CanEnterHitBackRigidty ? limLevel : TypeOfBehavLimit::Lv1);
}

engine::Routine BehavAvatar::SyncAnimWithHitBack(float time) {
    if (IfHasBehavLimAnim && !IsShutDown()) {
        PlayRigidityAnim();
        if (auto* weapon = CarriedWeapon()) weapon->PlayRigidityAnim();
    }
    co_await engine::Seconds(double(time));
    LeaveRigidity();
}

// LeaveRigidity leaves the exit flag set, so it is cleared before the clip starts; otherwise the
// animator could leave the clip at once.
void BehavAvatar::PlayRigidityAnim() {
    SetTargetAnimBool(ExitRigStateBoolName, false);
    PlayBodyTargetAnimState(RigidityAnimStateName);
}

void BehavAvatar::LeaveRigidity() {
    if (IsDead() || !IfHasBehavLimAnim) return;

    SetTargetAnimBool(ExitRigStateBoolName, true);
    if (auto* weapon = CarriedWeapon()) weapon->ExitRigidityAnim();
}

void BehavAvatar::StopBeingForcedMoveOnce() {
    BasicAvatar::StopBeingForcedMoveOnce();
    // A push cut short must not leave it staggering until the timer runs out. If the routine is no
    // longer running, it has already left the stagger or never began one.
    if (!m_SyncHitBackAnimCoro.IsRunning()) return;

    m_SyncHitBackAnimCoro.Stop();
    LeaveRigidity();
}

void BehavAvatar::ForcedToMoveByCurveRigSpd() {
    BasicAvatar::ForcedToMoveByCurveRigSpd();
    if (MyAgent) MyAgent->Stop();
}

void BehavAvatar::AfterHitBackFinished() {
    BasicAvatar::AfterHitBackFinished();
    // One that was killed in mid-push had its clip put off by Death and gets it here, unless it
    // fell into a cliff or is playing the clip already.
    if (IsAlive())
        RemoveLayerFromAgentAreaMask(k_cliffArea);
    else if (!m_hasFallen && MyAnim->State().tag != DeathAnimTagName)
        BeginDeathClip();
}

// ---- Death

void BehavAvatar::Death() {
    if (!CanDie() || m_hasEnteredDying) return;

    BasicAvatar::Death();
    EnterDyingInLogic();
    if (!IsBeingHittedBack) BeginDeathClip(); // otherwise when it has come to rest
}

void BehavAvatar::EnterDyingInLogic() {
    // Death and FallIntoCliff both come through here. The flag is set before the passives run, so
    // one that leads back to Death cannot start a second dying.
    if (std::exchange(m_hasEnteredDying, true)) return;

    TriggerOnDeathPAb();
    BasicAvatar::EnterDyingInLogic();
    CleanMyTargetObj();
    StopOnKeepAlivePAb();
    // The list is emptied before it is raised: who subscribes meanwhile joins the new list, and no
    // listener is carried over into the next life.
    std::exchange(OnDeathDelEvent, {}).Raise(*this);
}

void BehavAvatar::Suicide(std::string_view clip) {
    if (!CanDie()) return;

    if (!clip.empty()) DeathStateName = clip; // the next life has that of the template again
    // Cleared before Death, so that what runs from there does not find whoever hurt it earlier.
    AvaHurtMeThisTime = nullptr;
    ProHurtMeThisTime = nullptr;
    BuffHurtMeThisTime = nullptr;
    TrapHurtMeThisTime = nullptr;
    Death();
}

void BehavAvatar::BeginDeathClip() {
    MyAnim->SetEnabled(true); // it may die before it was ready, and only the clip sends it home
    PlayDeathAnim();
    IndieWeaponFuncOnDeath();
}

void BehavAvatar::PlayDeathAnim() { PlayBodyTargetAnimState(DeathStateName); }

void BehavAvatar::IndieWeaponFuncOnDeath() {
    if (IndieWeaponObj) IndieWeaponObj->HideWhenDeath();
    CancleAimLaser();
}

// FallIntoCliff calls this itself, since a fall plays no death clip.
void BehavAvatar::OnEnterDeath() { ToggleSelfLogicCollider(false); }

void BehavAvatar::OnEndDeath() {
    // Fall sees to the drawing order and the despawn on its own; going on would start a second
    // despawn.
    if (m_hasFallen) return;

    ToggleRenderSort(false);
    UpdateSpriteRenderSort(MainLevelScene::Instance()->GroundEffectRenderSort);
    ToggleAvatarShadow(false);
    Start(DelayDespawnDeadBehavAva());
}

engine::Routine BehavAvatar::DelayDespawnDeadBehavAva() {
    co_await engine::Seconds(double(m_delayDespawnTime));
    ToggleMyAnimator(false);
    if (BodyPart) BodyPart->SetActive(false);
    engine::Despawn(Object());
}

// Nobody is credited, and there is no death clip. A corpse only falls.
void BehavAvatar::FallIntoCliff(float fallTime, float /*fallSpd*/) {
    // One that is dead already may still fall: EnterDyingInLogic then returns at once and just the
    // visible part follows.
    if (std::exchange(m_hasFallen, true)) return;

    IsFallingIntoCliff = true;
    EnterDyingInLogic();
    LetGoOfEverything();
    OnEnterDeath();
    ToggleRenderSort(false);
    ToggleAvatarShadow(false);
    UpdateSpriteRenderSort(MainLevelScene::Instance()->CliffBackRenderSort + 1);
    Start(Fall(fallTime));
}

engine::Routine BehavAvatar::Fall(float fallTime) {
    engine::Rng& chance = engine::Draws();
    const float tumble = chance.Float(40, 120) * (chance.Chance(0.5f) ? 1 : -1);
    engine::Tween fall(this);
    // All three run side by side: it sinks 4 units, turns by 40 to 120 degrees to either side and
    // shrinks to a hundredth.
    fall.To(PositionOf(Object()), Position() + engine::Vec3(0, -4), fallTime)
        .With(LocalAngleOf(Object()), tumble, fallTime)
        .With(ScaleOf(Object()), 0.01f, fallTime);
    co_await fall;

    ToggleMyAnimator(false);
    // A push may still be under way when it goes over the edge; it ends here, before the object is
    // given back.
    StopBeingForcedMoveOnce();
    IsFallingIntoCliff = false;
    co_await DelayDespawnDeadBehavAva();
}
