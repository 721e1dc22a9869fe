/*
 * Carries a weapon through its life on the mecha and turns the fire key into shots, heat and
 * triggers for passives. A key method notes the key in m_lastFire, stops the cooling and,
 * depending on the fire action type, pulls the trigger, which hands over to the fire ability. The
 * reckoning of heat is left to m_heat, and m_weaponWorkState tells whether the weapon counts as
 * firing. That state outlasts the shots by a timer, which OnLateFrame advances. Much of this code
 * goes through RelativePlayer(), so it needs a weapon that is on a mecha.
 */
#include "equipment/weapon/basic_weapon.h"

#include "abilities/trigger_types.h"
#include "abilities/weapon_fire.h"
#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/weapon/fire_position_detect.h"
#include "game/effects/special_effects.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/framework/window.h"

void ShellParam::Describe(engine::Fields<ShellParam>& fields) {
    using S = ShellParam;
    fields.Add<&S::BulletShellObj, &S::ShellThrower, &S::MinHeightParam, &S::MaxHeightParam,
               &S::MinRotateSpd, &S::MaxRotateSpd, &S::MinOriginAngle, &S::MaxOriginAngle,
               &S::ShellMinSpeed, &S::ShellMaxSpeed, &S::ShellSize, &S::ExistType,
               &S::GizmosLifeTime>();
}

void BasicWeapon::Describe(engine::Fields<BasicWeapon>& fields) {
    using W = BasicWeapon;
    fields.Base<Equipment>();
    fields.AddAs<&W::m_myFireAb>("MyFireAb");
    fields.AddAs<&W::m_defFirePosition>("DefFirePosition");
    fields.AddAs<&W::m_OHEffectPointList>("OHEffectPointList");
    fields.AddAs<&W::m_canRotateNaturally>("CanRotateNaturally");
    fields.Add<&W::IfFlipByYAxisOnBodyFlip, &W::WeaponBlend, &W::m_TimeForExitFireState,
               &W::m_maxHeat, &W::HeatCoolDownPerSec, &W::HeatEffectTime, &W::HasDefaultLaser,
               &W::CanLaserAimPassive, &W::LaserEmissionCenter, &W::AimLaserPre, &W::AimLaserWidth,
               &W::CanDropBulletShell, &W::CurShellWorkIndex, &W::ShellParamList>();
}

// ---- On and off the mecha

void BasicWeapon::OnSpawned(engine::Pool& pool) {
    Equipment::OnSpawned(pool);
    // Without an emission point of its own, the laser starts at the muzzle.
    if (!LaserEmissionCenter) LaserEmissionCenter = m_defFirePosition;
    // The template needs a FirePositionDetect that can be found from the muzzle, as it is used at
    // once. It stays off until OnBeEquiped gives it a weapon to work for.
    CanFireDetectArea = m_defFirePosition->Find<FirePositionDetect>();
    CanFireDetectArea->ToggleSelf(false);
    m_defFirePosition->SetActive(false);
}

void BasicWeapon::OnBeEquiped() {
    Equipment::OnBeEquiped();
    MountOn(*RelativePlayer()->WeaponInstallPos);
    if (m_canRotateNaturally) Object().SetLocalAngle(180);
    SettleInHand();
    SpecialInitAction();

    m_defFirePosition->SetActive(true);
    // The area must know its weapon before it is switched on.
    CanFireDetectArea->InitForRealWeapon(this);
    CanFireDetectArea->ToggleSelf(true);
}

void BasicWeapon::SpecialInitAction() {
    Equipment::SpecialInitAction();
    if (TotalState() == EquipmentState::InActive) TotalFailureAllLocPAb();
    UpdateWeaponAllProperty();
    if (m_myFireAb) m_myFireAb->AssignRelativeObj(*this);
}

// The player sorts out hand and slots afterwards.
void BasicWeapon::OnBeUnloaded() {
    // This comes first, while the weapon still has its player: leaving the Firing state ends
    // passives through RelativePlayer().
    BeStored();
    m_heat.Reset();
    // Drops whoever still waits for the next opening, so that they aren't called when the weapon
    // is put on again.
    EventOnWeaponOpen.Clear();
    CanFireDetectArea->DetachRelation();
    Equipment::OnBeUnloaded();
    SpecialUnloadAction();
    BeHidden();
    if (m_myFireAb) m_myFireAb->OnWeaponUnloaded();
}

bool BasicWeapon::IsInHand() const {
    return RelativePlayer() && RelativePlayer()->CurrentWeapon() == this;
}

void BasicWeapon::OnFrame() {
    if (TotalState() == EquipmentState::Locked) return;

    // Heat moves on even while the level isn't ongoing; only the laser below waits for that.
    m_heat.OnFrame();
    if (!MainLevelScene::Instance()->IsOngoing()) return;
    if (ShowsAimLaser())
        UpdateAimLaserEnd();
    else
        DespawnAimLaser();
}

// ---- The fire key. The weapon never cools while it is down.

bool BasicWeapon::AbleToFire() const {
    Player& player = *RelativePlayer();
    // The player judges anew before CanFire is read. Of the heat states, only Recovering forbids a
    // shot here; OverHeat does not.
    player.JudgeCanFire();
    return player.CanFire && !IsFireCD && HeatState() != StateOfHeat::Recovering &&
           TotalState() != EquipmentState::InActive &&
           m_weaponWorkState != StateOfWeaponWork::Transforming;
}

void BasicWeapon::NormalKeyAction() {
    // While m_lastFire is set, further presses are ignored, so a SEMI weapon pulls once for each
    // press. The other types pull in HoldNormalKeyAction, frame by frame.
    if (!RelativePlayer()->CanProcessKeyFunc() || m_lastFire) return;

    m_lastFire = true;
    CancelNormalCooling();
    if (m_fireActionType == FIRE_ACTION_TYPE::SEMI) PullTrigger();
}

void BasicWeapon::HoldNormalKeyAction() {
    if (!RelativePlayer()->CanProcessKeyFunc() || m_fireActionType == FIRE_ACTION_TYPE::SEMI)
        return;

    // Set here as well, because the key may be down without a press that this weapon took; the
    // release would otherwise be ignored.
    m_lastFire = true;
    CancelNormalCooling();
    PullTrigger();
}

bool BasicWeapon::WantsNewPress() const {
    return m_fireActionType == FIRE_ACTION_TYPE::SEMI && CheckWAnimInTargetTag("Idle");
}

void BasicWeapon::ReleaseNormalKeyAction() {
    if (!m_lastFire) return;
    // When the player takes no orders, the fire is suspended instead of being told of a normal
    // release. Both ways clear m_lastFire and start the cooling.
    if (!RelativePlayer()->CanProcessKeyFunc()) return InterruptFire();

    m_lastFire = false;
    m_heat.StartCooling();
    if (m_myFireAb) m_myFireAb->OnNormalKeyUp();
}

void BasicWeapon::InterruptFire() {
    m_lastFire = false;
    m_heat.StartCooling();
    if (m_myFireAb) m_myFireAb->StopCurrentFire(TypeOfFinishFire::Suspend);
}

void BasicWeapon::PullTrigger() {
    if (!m_myFireAb) return;
    // The weapon overheats before the shot leaves, so that this shot already counts as overheated:
    // at 135 of 140, a shot of 10 would reach 145. The condition is asked first, so that a pull
    // that can't start a shot doesn't change the heat.
    if (HeatEffectTime == HEAT_EFFECT_TIME::EFFECT_WITH_NEXT_HEAT &&
        m_myFireAb->CheckStartFireAbCondition())
        m_heat.OverheatIfNextShotFills();
    m_myFireAb->OnHoldNormalKey();
}

void BasicWeapon::CancelNormalCooling() {
    // While the weapon is transforming or stored, a key that is down doesn't stop its cooling.
    if (m_weaponWorkState == StateOfWeaponWork::Idle ||
        m_weaponWorkState == StateOfWeaponWork::Firing)
        m_heat.CancelCooling();
}

void BasicWeapon::BanFireByGo(engine::SceneObject& go) { RelativePlayer()->BanFireByGo(go); }

void BasicWeapon::RecoverCanFireByGo(engine::SceneObject& go) {
    RelativePlayer()->RecoverCanFireByGo(go);
}

void BasicWeapon::StartFireAnimation() {
    if (!AbleToFire() || !CheckWAnimInTargetTag("Idle")) return;
    SetAnimBName("Fire", true);
    // AbleToFire refuses while this is set, so the clip can't be started twice. ClearAnimator
    // lowers only the animator's flag and leaves this one.
    IsFireCD = true;
}

void BasicWeapon::ClearAnimator() { SetAnimBName("Fire", false); }

// ---- Firing, as the passives see it

void BasicWeapon::SetWorkState(StateOfWeaponWork state) {
    // The new state is stored before the passives end, so whatever they call already sees it.
    // Going from Firing to Firing ends nothing.
    const bool wasFiring = std::exchange(m_weaponWorkState, state) == StateOfWeaponWork::Firing;
    if (wasFiring && state != StateOfWeaponWork::Firing) EndKeepFiringPassives();
}

void BasicWeapon::EndKeepFiringPassives() {
    RelativePlayer()->StopWeaponKeepFirePAb();
    EndLocal(TypeOfTriggerAction::OnPlayerWKeepFiring);
}

void BasicWeapon::EnterFireWorkState() {
    // A new fire clip stops the countdown even when the weapon already counts as firing. The
    // passives below start only from Idle, so a series of shots starts them once.
    m_TimeAfterLastFireAnim.reset();
    if (m_weaponWorkState != StateOfWeaponWork::Idle) return;

    SetWorkState(StateOfWeaponWork::Firing);
    RelativePlayer()->StartOnWeaponKeepFirePAb();
    WorkLocal(TypeOfTriggerAction::OnPlayerWKeepFiring);
}

void BasicWeapon::ExitFireWorkState() {
    m_TimeAfterLastFireAnim.reset();
    if (m_weaponWorkState == StateOfWeaponWork::Firing) SetWorkState(StateOfWeaponWork::Idle);
}

void BasicWeapon::OnLateFrame() {
    if (!m_TimeAfterLastFireAnim) return;

    const MainLevelScene& level = *MainLevelScene::Instance();
    // Here the timer pauses and keeps its value. With the default of 1.5 seconds, a window that
    // opens after 1 second leaves 0.5 to go once it closes.
    if (level.GameActionMode() != MainLevelScene::ActionModeOfGame::FightMode ||
        !level.IsOngoing() || Kelvane::Window::Current())
        return;
    if ((*m_TimeAfterLastFireAnim += FrameTime()) >= m_TimeForExitFireState) ExitFireWorkState();
}

// ---- Heat from outside, and what takes it away

StateOfHeat BasicWeapon::ProCheckHeatState() const {
    if (HeatEffectTime == HEAT_EFFECT_TIME::EFFECT_WITH_CUR_HEAT) return HeatState();
    // In this mode the answer looks ahead to the shot about to be fired and is only ever OverHeat
    // or Normal, whatever the current state.
    return m_heat.IsFullWithNextShot() ? StateOfHeat::OverHeat : StateOfHeat::Normal;
}

void BasicWeapon::CheckIfIntoOverheat() {
    if (HeatEffectTime == HEAT_EFFECT_TIME::EFFECT_WITH_NEXT_HEAT) m_heat.OverheatIfNextShotFills();
}

void BasicWeapon::GetExtraHeat(float extraHeatValue, bool clearOriHeatValue, bool) {
    if (CanGetExtraHeatByOutside()) m_heat.AddFromOutside(extraHeatValue, clearOriHeatValue);
}

void BasicWeapon::GetExtraHeatToOH(bool) {
    // Adding the whole maximum is enough from any value: at 50 of 140 the sum is 190. A weapon
    // that is overheated or recovering is left as it is.
    if (HeatState() == StateOfHeat::Normal) IncreaseHeat(m_maxHeat);
}

void BasicWeapon::DissHeatOnce(float dissHeatV, bool willTriggerAbAct, bool isActiveCool) {
    m_heat.Dissipate(dissHeatV);
    // A silent loss of heat ends here, with no effect, sound or trigger.
    if (!willTriggerAbAct) return;

    Player& player = *RelativePlayer();
    player.PlayDissHeatEffect();
    player.PlayDissHeatSound();
    if (isActiveCool)
        player.TriggerOnActiveDissHeat();
    else
        player.TriggerOnPassiveDissHeat();
    // Runs after either kind of trigger, while the weapon's local passives below hear only of
    // active cooling.
    player.TriggerOnInAnyDissHeat();
    if (isActiveCool) WorkLocal(TypeOfTriggerAction::OnPlayerActiveDissHeat);
    m_heat.TellPlayer();
}

// ---- Its animator

void BasicWeapon::SetAnimBName(std::string_view bName, bool toggle) {
    EquipmentAnim()->SetBool(bName, toggle);
}

void BasicWeapon::PlayAnimByStateName(std::string_view stateName, float rate) {
    EquipmentAnim()->Play(stateName, rate);
}

bool BasicWeapon::CheckWAnimInTargetState(std::string_view sName) const {
    return EquipmentAnim()->State().name == sName;
}

bool BasicWeapon::CheckWAnimInTargetTag(std::string_view tagName) const {
    // Compares the tag and not the name, so the checks for "Idle" above also accept a state of
    // another name that carries this tag.
    return EquipmentAnim()->State().tag == tagName;
}
