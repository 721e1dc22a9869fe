/*
 * Runs a weapon's heat as a cycle of three states that OnFrame drives by comparing time marks with
 * Now(). Shots and heat from outside raise m_value in the Normal state; at MaxHeat the weapon
 * enters overheat, and when m_stateEnds has passed it goes on to recovery and then to a cold
 * start. Cooling begins once m_coolsFrom has passed. The owner's passives, debuffs and events are
 * kept in step at each change, mostly for the weapon in hand.
 */
#include "equipment/weapon/weapon_heat.h"

#include "abilities/trigger_types.h"
#include "abilities/weapon_fire.h"
#include "actors/player/player.h"
#include "actors/player/weapon_manager.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"

using engine::FrameTime;
using engine::Now;

// Long enough that tapping the trigger heats a weapon like holding it.
static constexpr double k_coolingDelay = 0.35;
// Passives count anew at each report, so cooling is told only now and then.
static constexpr float k_coolingReportBreak = 0.6f;
static constexpr float k_mostNonOverHeatTime = 100;

// The result is used without a check, so the weapon must have its player before heat is worked on.
Player& WeaponHeat::Owner() const { return *m_weapon.RelativePlayer(); }

float WeaponHeat::SecondsLeftOf(StateOfHeat state) const {
    // With an end at 12.5 and the clock at 10 this gives 2.5. Between the end and the next OnFrame
    // it gives 0, not a negative time.
    return m_state == state ? float(std::max(m_stateEnds - Now(), 0.0)) : 0;
}

float WeaponHeat::HeatOfShot() const {
    // In any other cooling state a shot costs nothing, so IsFullWithNextShot is then true only for
    // a weapon that is already full.
    const bool heats = Owner().SuperCoolState() == SUPER_COOL_STATE::NORMAL_HEATING;
    return heats ? m_weapon.CurHeatIncrease() : 0;
}

// Reaching the limit exactly counts as full: 95 + 5 against 100 is true. A heat of 0 asks whether
// it is full now.
bool WeaponHeat::WouldFill(float heat) const { return m_value + heat >= m_weapon.MaxHeat(); }
bool WeaponHeat::IsFullWithNextShot() const { return WouldFill(HeatOfShot()); }

void WeaponHeat::OnFrame() {
    switch (m_state) {
    case StateOfHeat::Normal:
        if (m_value > 0 && Now() >= m_coolsFrom) Cool();
        CalculateNonOHTime();
        break;
    case StateOfHeat::OverHeat:
        if (Now() < m_stateEnds) break;
        m_weapon.InterruptFire();
        LeaveOverHeat(StateOfHeat::Recovering, m_weapon.CurrentHeatRecoveringTime());
        break;
    case StateOfHeat::Recovering:
        if (Now() >= m_stateEnds) StartCold();
        break;
    }
}

// ---- Warming up

void WeaponHeat::AddShot() {
    // Shots during overheat add nothing and do not prolong it; its length depends on time alone.
    if (m_state != StateOfHeat::Normal) return;

    m_value = std::min(m_value + HeatOfShot(), m_weapon.MaxHeat());
    TellPlayer();
    if (WouldFill(0)) EnterOverHeat();
}

// A stored weapon can be filled, but overheats only with its next shot.
void WeaponHeat::AddFromOutside(float heat, bool startsCold) {
    // The heat may be negative: 60 with -80 ends at 0. With startsCold the old value is dropped
    // first, so 60 with 30 gives 30. Only this assignment depends on the check; the calls below
    // test the state themselves.
    if (m_state == StateOfHeat::Normal)
        m_value = std::clamp((startsCold ? 0 : m_value) + heat, 0.0f, m_weapon.MaxHeat());
    StartCooling();
    if (WouldFill(0) && m_weapon.TotalState() == EquipmentState::Active) EnterOverHeat();
    TellPlayer();
}

void WeaponHeat::OverheatIfNextShotFills() {
    // The coming shot is counted before it is fired: at 97 of 100 with 5 per shot, the value jumps
    // to 100 and overheat begins.
    if (m_state != StateOfHeat::Normal || !IsFullWithNextShot()) return;

    m_value = m_weapon.MaxHeat();
    EnterOverHeat();
    TellPlayer();
}

// ---- Overheat and recovery

void WeaponHeat::SetState(StateOfHeat state, float forSeconds) {
    m_stateEnds = Now() + double(forSeconds);
    // The new state is stored before the event goes out, so listeners read it from the weapon.
    // Setting the same state again raises nothing, as when Reset leaves overheat for Normal and
    // StartCold sets Normal once more.
    if (std::exchange(m_state, state) != state && m_weapon.IsInHand())
        Owner().OnCurrentWeaponChangedHeatState.Raise(m_weapon);
}

// The player's passives hear twice of the weapon in hand; their cooldowns count on it.
void WeaponHeat::EnterOverHeat() {
    // Heat from outside can arrive while the weapon is still full, and must not start the overheat
    // time again.
    if (m_state != StateOfHeat::Normal) return;

    Player& player = Owner();
    CancelCooling();
    SetState(StateOfHeat::OverHeat, m_weapon.CurOverHeatTime());
    m_weapon.SpritePositiveTurn();
    player.PlayOverHeatSound();
    if (m_weapon.IsInHand()) {
        if (!player.m_HasTriggerSuperHeatPAb) player.StartOnLastOverHeatPAb(m_weapon);
        player.TriggerOnEnterOverHeatPAb(m_weapon);
    }
    player.CheckWeaponHeatState();

    ClearPlayerNonOHTime();
    player.CheckDebuffWhenOverHeat();
    player.CheckAndToggleOHParticle();
    player.TriggerOnEnterOverHeatPAb(m_weapon);
    player.StartOnLastOverHeatPAb(m_weapon);
    if (m_weapon.TotalState() == EquipmentState::Active) {
        m_weapon.WorkLocal(TypeOfTriggerAction::OnPlayerEnterOverHeat, m_weapon);
        m_weapon.WorkLocal(TypeOfTriggerAction::OnPlayerInOverHeat, m_weapon);
    }
    if (auto* fire = m_weapon.MyFireAb()) fire->OnWeaponEnterOH();
}

void WeaponHeat::LeaveOverHeat(StateOfHeat next, float forSeconds) {
    Player& player = Owner();
    // The state changes first, because the check below asks the weapon in hand for its state, and
    // that may be this one. A stored weapon that leaves overheat keeps the player's lasting
    // passive going if the one in hand is still overheated.
    SetState(next, forSeconds);
    player.CheckDebuffWhenOverHeat();
    player.CheckAndToggleOHParticle();

    const BasicWeapon* inHand = player.CurrentWeapon();
    if (!inHand || inHand->HeatState() != StateOfHeat::OverHeat) player.StopOnLastOverHeatPAb();
    m_weapon.EndLocal(TypeOfTriggerAction::OnPlayerInOverHeat);
    if (auto* fire = m_weapon.MyFireAb()) fire->OnWeaponExitOH();
}

void WeaponHeat::StartCold() {
    m_value = 0;
    CancelCooling();
    m_weapon.RecoverCanFireByGo(m_weapon.Object());
    SetState(StateOfHeat::Normal);
    m_weapon.ClearSpriteColorAnim();
    Owner().CheckAndToggleOHParticle();
    TellPlayer();
}

void WeaponHeat::Reset() {
    m_value = 0;
    // Overheat has lasting passives and a debuff to end, which StartCold alone would not do.
    if (m_state == StateOfHeat::OverHeat) LeaveOverHeat(StateOfHeat::Normal);
    StartCold();
}

// ---- Cooling

// Also on a cold weapon, and until the key goes down again: a charge is fired after its release.
void WeaponHeat::StartCooling() {
    // Each call moves the mark: called at 10.0 and again at 10.2, cooling begins at 10.55.
    if (m_state == StateOfHeat::Normal) m_coolsFrom = Now() + k_coolingDelay;
}

void WeaponHeat::Cool() {
    const float share = WeaponManager::WeaponCoolingCurve().At(m_weapon.CurHeatRate());
    // With 20 per second, a share of 0.5 and a frame of 0.02 seconds, 0.2 heat goes.
    Dissipate(m_weapon.HeatCoolDownPerSec * share * FrameTime());

    m_cooledUntold += FrameTime();
    // Zero is told at once, since OnFrame stops calling Cool on a cold weapon and the last change
    // would go unheard.
    if (m_value == 0 || m_cooledUntold >= k_coolingReportBreak) TellPlayer();
}

void WeaponHeat::Dissipate(float heat) {
    if (m_state == StateOfHeat::Normal) m_value = std::max(m_value - heat, 0.0f);
}

// ---- What the player knows of it: of the weapon in hand alone

void WeaponHeat::TellPlayer() {
    m_cooledUntold = 0;
    if (!m_weapon.IsInHand()) return;

    Player& player = Owner();
    player.OnCurrentWeaponChangedHeatValue.Raise(m_weapon);
    player.CurLostHeatValue = engine::TruncateToInt(m_weapon.CurLostHeat());
    player.TriggerLTWPAbByCurLostHeat();
}

void WeaponHeat::OnWeaponOpened() {
    Player& player = Owner();
    m_nonOHTimePassed = 0;
    player.CheckDebuffWhenOverHeat();
    player.CheckAndToggleOHParticle();
    // The weapon may come out still overheated, and storing it ended its lasting passives, so they
    // start again here. Otherwise those left over from the weapon before it are stopped.
    if (m_state == StateOfHeat::OverHeat) {
        player.StartOnLastOverHeatPAb(m_weapon);
        m_weapon.WorkLocal(TypeOfTriggerAction::OnPlayerInOverHeat, m_weapon);
        ClearPlayerNonOHTime();
    } else {
        player.StopOnLastOverHeatPAb();
        m_weapon.EndLocal(TypeOfTriggerAction::OnPlayerInOverHeat);
    }
    TellPlayer();
}

void WeaponHeat::CalculateNonOHTime() {
    if (!m_weapon.IsInHand() || m_weapon.IfInMachineLabProcess() ||
        !MainLevelScene::Instance()->IsOngoing())
        return;
    // Frames add up to whole seconds; what goes beyond the second is not carried over.
    if ((m_nonOHTimePassed += FrameTime()) < 1) return;

    Player& player = Owner();
    m_nonOHTimePassed = 0;
    player.KeepNonOverHeatTime = std::min(player.KeepNonOverHeatTime + 1, k_mostNonOverHeatTime);
    player.TriggerLTWPAbByNonOHTime();
}

void WeaponHeat::ClearPlayerNonOHTime() {
    Owner().KeepNonOverHeatTime = 0;
    Owner().TriggerLTWPAbByNonOHTime();
}
