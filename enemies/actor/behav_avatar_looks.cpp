// Its clips, and what its sprites show.
#include "actors/sprite_custom_render.h"
#include "enemies/actor/behav_avatar.h"
#include "enemies/actor/indie_weapon.h"
#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/drawing/sprite_renderer.h"
#include "ui/hud/battle/hp_bars.h"

// ---- Clips

void BehavAvatar::ToggleMyAnimator(bool isOn) {
    if (MyAnim) MyAnim->SetEnabled(isOn);
    if (IndieWeaponObj) IndieWeaponObj->MyAnimator->SetEnabled(isOn);
}

void BehavAvatar::PlayBodyTargetAnimState(std::string_view stateName, float process) {
    // Needs an animator on the body. A weapon is optional, which is why its counterpart below
    // tests for one.
    MyAnim->Play(stateName, process);
}

void BehavAvatar::PlayIndieWeaponTargetAnimState(std::string_view stateName, float process) {
    if (MyIndieWAnim) MyIndieWAnim->Play(stateName, process);
}

void BehavAvatar::PlayIndexedAnim(int index, std::string_view clip) {
    // An actor that cannot play numbered clips goes on without them. The flag limits the message
    // to one per object, as attacks may ask for the clip again and again.
    if (auto* player = As<IIndexAnimPlayer>())
        player->PlayTargetAnim(index, clip);
    else if (!std::exchange(m_toldOfMissingAnimators, true))
        engine::LogError("{} has no animator number {}: its clip \"{}\" is skipped",
                         Object().Name(), index, clip);
}

void BehavAvatar::RecoverBodyAnimToIdleState() {
    // The dead are left as they are, or a late call would lift them out of their death clip.
    if (IsAlive()) PlayBodyTargetAnimState(IdleAnimStateName);
}

void BehavAvatar::RecoverIndieWAnimToIdleState() {
    if (IsAlive() && IndieWeaponObj)
        PlayIndieWeaponTargetAnimState(IndieWeaponObj->IdleStateAnimName);
}

void BehavAvatar::ChangeIndWIdleAnimSName(std::string_view name) {
    if (IndieWeaponObj) IndieWeaponObj->ChangeIdleSName(name);
}

void BehavAvatar::RecoverIndWIdleSnameToOrigin() {
    if (IndieWeaponObj) IndieWeaponObj->RecoverIdleSNameToOrigin();
}

void BehavAvatar::SetTargetAnimBool(std::string_view name, bool value) {
    if (MyAnim) MyAnim->SetBool(name, value);
}

// A walk says so in every frame; the animator hears only of changes.
void BehavAvatar::SetRuns(bool runs) {
    if (std::exchange(m_runs, runs) != runs) SetTargetAnimBool("Run", runs);
}

void BehavAvatar::SetWeaponTargetAnimBool(std::string_view name, bool value) {
    if (MyIndieWAnim) MyIndieWAnim->SetBool(name, value);
}

void BehavAvatar::SetTargetAnimTrigger(std::string_view name) { MyAnim->SetTrigger(name); }
void BehavAvatar::ResetTargetAnimTrigger(std::string_view name) { MyAnim->ResetTrigger(name); }

void BehavAvatar::OnEndNormalAtk() {
    // A carried weapon ends its own attack; without one the body plays it, so the body's fire flag
    // is cleared instead. Both ways lead back to idle.
    if (auto* weapon = CarriedWeapon())
        weapon->OnNormalAtkEnd();
    else
        SetTargetAnimBool(FireAnimBoolName, false);
    EnterIdleState();
}

void BehavAvatar::CancleAimLaser() {
    if (auto* weapon = CarriedWeapon()) weapon->CancleAimLaser();
}

// ---- Its sprites

void BehavAvatar::AddParts(const engine::SceneObject& root, const engine::SpriteRenderer& main,
                           bool isOfWeapon) {
    // Orders are kept relative to the main sprite: with that at 5, a sprite at 7 is stored as 2
    // and lands at 22 when the order becomes 20. The alpha found here counts as full opacity from
    // now on, so parts have to be gathered before a fade has touched them.
    for (engine::SpriteRenderer* sprite : root.FindAllBelow<engine::SpriteRenderer>())
        m_parts.push_back({.sprite = sprite,
                           .flash = sprite->Object().Find<SpriteCustomRender>(),
                           .orderOffset = sprite->Order() - main.Order(),
                           .alpha = sprite->Color().a,
                           .isOfWeapon = isOfWeapon});
}

std::optional<int> BehavAvatar::WeaponOrderBeside(int bodyOrder) const {
    // For a body at 10 the weapon gets 11 in front or 9 behind. Auto depends on the facing at the
    // time of the call: in front when facing right, behind when facing left. Null gives no order,
    // and the weapon's sprites then keep the one they have.
    switch (BodyRenderSortType) {
    case TypeOfBodyRenderSort::BodyBehindWeapon:
        return bodyOrder + 1;
    case TypeOfBodyRenderSort::WeaponBehindBody:
        return bodyOrder - 1;
    case TypeOfBodyRenderSort::Auto:
        return bodyOrder + (CharaToward == CharacterToward::Right ? 1 : -1);
    case TypeOfBodyRenderSort::Null:
        break;
    }
    return std::nullopt;
}

void BehavAvatar::UpdateSpriteRenderSort(int order) {
    BasicAvatar::UpdateSpriteRenderSort(order);
    const std::optional<int> weaponOrder = WeaponOrderBeside(order);
    for (const Part& part : m_parts)
        if (!part.isOfWeapon)
            part.sprite->SetOrder(order + part.orderOffset);
        else if (weaponOrder)
            part.sprite->SetOrder(*weaponOrder + part.orderOffset);
}

void BehavAvatar::TellFlashes(void (SpriteCustomRender::*what)()) {
    // The caller names the effect by a pointer to member, so one loop serves all of them. Sprites
    // without the flash component are passed over.
    for (const Part& part : m_parts)
        if (part.flash) (*part.flash.*what)();
}

void BehavAvatar::ColorFlashOnHited() {
    TellFlashes(&SpriteCustomRender::Z_StartFlashColorByHitted);
}

void BehavAvatar::CancleColorFlashOnHited() {
    TellFlashes(&SpriteCustomRender::Z_StopFlashHittedColor);
}

void BehavAvatar::EnableShutDownVisionEffect() {
    TellFlashes(&SpriteCustomRender::Z_StartContinueShutDownFlash);
    // One that is dying still gets the flash, but not the clip, which would take the place of its
    // death clip.
    if (!IfHasBehavLimAnim || IsDying()) return;

    SetTargetAnimBool(ExitShutDownBoolName, false);
    PlayBodyTargetAnimState(ShutDownStateName);
}

void BehavAvatar::DisableShutDownVisionEffect() {
    TellFlashes(&SpriteCustomRender::Z_StopShutDownFlash);
    // The flag asks the animator to leave the shut-down clip, so it is set just while that clip is
    // playing. HideCharacter calls this without knowing whether there was a shutdown at all.
    if (MyAnim && MyAnim->State().name == ShutDownStateName)
        SetTargetAnimBool(ExitShutDownBoolName, true);
}

void BehavAvatar::EnableUnstoppableVisionEffect() {
    TellFlashes(&SpriteCustomRender::Z_StartUnstoppableOLFlash);
}

void BehavAvatar::DisableUnstoppableVisionEffect() {
    TellFlashes(&SpriteCustomRender::Z_StopUnstoppableOLFlash);
}

// ---- Hidden and shown

void BehavAvatar::SetOpacity(float opacity) {
    // Multiplies the stored alpha, not the current one, so repeated calls do not add up: a part of
    // 0.5 shows 0.2 at an opacity of 0.4 and is back at 0.5 when the opacity is 1.
    m_opacity = opacity;
    for (const Part& part : m_parts) {
        engine::Color color = part.sprite->Color();
        color.a = part.alpha * opacity;
        part.sprite->SetColor(color);
    }
}

// Its bar follows at the end.
void BehavAvatar::FadeTo(float opacity, float time) {
    // Shared by the jump and the fade, so both end in exactly the asked opacity with the bar to
    // match. The goal is captured by value because the fade outlives this call.
    const auto arrive = [this, opacity] {
        SetOpacity(opacity);
        if (MyHPBar) opacity > 0 ? MyHPBar->SetHPBarVisible() : MyHPBar->SetHPBarInvisible();
    };

    // Also needed before a jump: an older fade left running would go on writing the opacity and
    // finally arrive at its own goal.
    m_selfAlpha.Kill();
    if (time <= 0) return arrive();

    // Moves m_opacity itself, starting from where it stands. If it is shown again halfway through
    // hiding, say at 0.3, it goes from 0.3 to 1 without a leap.
    m_selfAlpha = engine::Tween(this)
                      .To(m_opacity, opacity, time)
                      .OnChange([this] { SetOpacity(m_opacity); })
                      .Then(arrive);
}

void BehavAvatar::HideCharacter() {
    BasicAvatar::HideCharacter();
    DisableShutDownVisionEffect();
    FadeTo(0, 0);
}

void BehavAvatar::HideCharacter(float time) {
    BasicAvatar::HideCharacter(time);
    DisableUnstoppableVisionEffect();
    DisableShutDownVisionEffect();
    FadeTo(0, time);
}

// The qualified name calls this class's own timed version, even if a derived class overrides it.
void BehavAvatar::ShowCharacter() { BehavAvatar::ShowCharacter(0); }

void BehavAvatar::ShowCharacter(float time) {
    BasicAvatar::ShowCharacter(time);
    FadeTo(1, time);
}

// ---- Its bar

void BehavAvatar::ShowShield() {
    // The bar is given a rate, not points, and the rate is stored; without this step it would show
    // the state before the last change.
    CalculateHPRate();
    if (MyHPBar) MyHPBar->UpdateShieldBar(m_curShieldVRate);
}

void BehavAvatar::ShowStruct() {
    CalculateHPRate();
    if (MyHPBar) MyHPBar->UpdateStructBar(m_curStructVRate);
}

void BehavAvatar::CheckBuffAndAdd(Buff& buff) {
    BasicAvatar::CheckBuffAndAdd(buff);
    RefreshStateIcons();
}

void BehavAvatar::RemoveBuffByIns(Buff* buff, TypeOfEnding endingType) {
    BasicAvatar::RemoveBuffByIns(buff, endingType);
    // Without a buff nothing was taken away and the icons still hold. Otherwise they are refreshed
    // after the base call, so that they show what is left.
    if (buff) RefreshStateIcons();
}

void BehavAvatar::RefreshStateIcons() {
    using enum ZoDirovu::Data::IconManager::IconForBehavAva;
    if (!MyHPBar) return;

    // What its sub-level has made of it is its usual self, and no buff.
    const auto change = [](const GlobalModifier& stat) { return stat - stat.Initial(); };
    // A rate that began at 1.2 and now stands at 1.5 is passed as 0.3, one that is unchanged as 0.
    MyHPBar->CheckBuffIcon(Atk, change(GlobalDamageRate));
    MyHPBar->CheckBuffIcon(Spd, change(GlobalMoveSpeedRate));
    MyHPBar->CheckBuffIcon(DmgAvoid, change(GlobalDmgVoidDeltaValue));
    MyHPBar->CheckBuffIcon(AtkSpd, change(GlobalAttackSpeedRate));
    MyHPBar->CheckBuffIcon(CritChance, change(GlobalCritChanceDeltaValue));
    MyHPBar->CheckBuffIcon(Unstop, UnStoppable ? 1 : 0);
    // In this scope the plain name Invincible means the icon, because of the using enum, so the
    // flag has to be reached through HeldBuffs.
    MyHPBar->CheckBuffIcon(Invincible, HeldBuffs::Invincible ? 1 : 0);
}
