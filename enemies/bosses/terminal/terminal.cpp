/*
 * Runs the terminal as the hub between its switch, its eyes and its two batteries. When the
 * rolling eyes stop, an animation event asks for the result: a random battery stays on alone, or
 * both enter sync mode. Sync mode lasts while myBatteryInSync holds a battery; it ends in a short
 * rest once both have reported, or in the terminal's fall if one is beaten to sleep first. The
 * switch is blocked through sync, rest and fall, and is released at the end of the rest or of the
 * fall.
 */
#include "enemies/bosses/terminal/terminal.h"

#include "abilities/buffs/buff.h"
#include "dungeon/boss_rooms/terminal_room.h"
#include "enemies/bosses/terminal/battery.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "game/audio/audio_database.h"
#include "game/audio/audio_manager.h"
#include "ui/manager/ui_manager.h"
#include "world/interactive/ax_switch.h"

using ModeOfBattery = AXTerminal_Battery::ModeOfBattery;

// Starting from 0.33, rolls without sync mode raise the chance to 0.45, 0.57 and 0.69, then to
// 0.8, where the cap cuts off 0.81. A roll that brings it sets 0.33 again.
static constexpr float k_syncChanceStep = 0.12f;
static constexpr float k_mostSyncChance = 0.8f;
static constexpr float k_glance = 0.13f; // so far its eyes move towards the player

void AXTerminal::Describe(engine::Fields<AXTerminal>& fields) {
    using T = AXTerminal;
    fields.Base<BasicBoss>();
    fields.Add<&T::AXDmgVoidBuffPre, &T::DmgVoidRate, &T::HitDownVRateOnBatterySleep,
               &T::BatterySyncModeAtkMaxTimes, &T::TurnOffBatteryTimrAfterSync, &T::SyncModeChance,
               &T::m_blocksSwitch>();
    fields.Add<&T::LeftEyeEffect, &T::RightEyeEffect, &T::LeftEyeOriPos, &T::RightEyeOriPos,
               &T::RandomEyeEffect, &T::EyeActiveAnimSName, &T::EyeInactiveAnimSName,
               &T::EyeSyncAnimSName, &T::EyeBlankAnimSName, &T::SyncModeAnimSName>();
}

BossRoom_AXTerminal& AXTerminal::MyAXBossRoom() const {
    return *RelativeBossRoom->As<BossRoom_AXTerminal>();
}

std::array<AXTerminal_Battery*, 2> AXTerminal::Batteries() const {
    return {Battery_Left.Get(), Battery_Right.Get()};
}

// ---- Before the battle

void AXTerminal::InitEnemyData() {
    IfFlipBodyOnChangeToward = false;
    BasicBoss::InitEnemyData();
    RandomEyeEffect->Object().SetActive(false);
    myBatteryInSync.clear();
}

void AXTerminal::ActiveAndGetReady() {
    BasicBoss::ActiveAndGetReady();
    RaiseDmgVoid();
}

void AXTerminal::RaiseDmgVoid() {
    // Called both on getting ready and on getting up; the test keeps a second buff from being laid
    // over one that still holds.
    if (!AXDmgVoidBuff)
        AXDmgVoidBuff = PlaceBuff(*AXDmgVoidBuffPre, *this, {.effectValue = DmgVoidRate});
}

// Has to come before FormallyEnterWork, which uses both batteries unchecked.
void AXTerminal::RelateWithMyBattery(AXTerminal_Battery& left, AXTerminal_Battery& right) {
    Battery_Left = &left;
    Battery_Right = &right;
}

void AXTerminal::FormallyEnterWork() {
    BasicBoss::FormallyEnterWork();
    for (AXTerminal_Battery* battery : Batteries()) {
        battery->TurnOnBattery();
        battery->FormallyEnterWork();
    }
}

// ---- Its eyes

void AXTerminal::OnLifeTime() {
    BasicBoss::OnLifeTime();
    if (IsShutDown() || !TargetAvatar) return;

    const engine::Vec3 glance = DirectionToTarget() * k_glance;
    // Measured from the fixed origin and not from where the eye is now, so the glance does not add
    // up from call to call.
    LeftEyeEffect->Object().SetPosition(LeftEyeOriPos->Position() + glance);
    RightEyeEffect->Object().SetPosition(RightEyeOriPos->Position() + glance);
}

void AXTerminal::ShowEyes(std::string_view state) const {
    LeftEyeEffect->Play(state);
    RightEyeEffect->Play(state);
}

void AXTerminal::ShowEye(const AXTerminal_Battery& battery, bool isOn) const {
    (Battery_Left == &battery ? LeftEyeEffect : RightEyeEffect)
        ->Play(isOn ? EyeActiveAnimSName : EyeInactiveAnimSName);
}

void AXTerminal::OnMyBatteryTurnOnOrOff(const AXTerminal_Battery& battery, bool isOn) {
    // Otherwise the eyes keep what they show, such as the blank look of a fallen terminal.
    if (IsInBattle() && !IsShutDown()) ShowEye(battery, isOn);
}

// ---- The switch

void AXTerminal::ToggleRandomEyeEffect(bool rolls) {
    RandomEyeEffect->Object().SetActive(rolls);
    if (!rolls) return;

    SetTargetAnimBool(LockedAnimTransName, false); // the first roll wakes it
    RandomEyeEffect->Play(RandomEyeEffect->State().name);
    ShowEyes(EyeBlankAnimSName);
}

void AXTerminal::ResultAfterInteractSwitch() {
    // Comes before the return, so the rolling eyes vanish even if the terminal fell or died during
    // the roll.
    ToggleRandomEyeEffect(false);
    if (IsShutDown() || IsDead()) return;

    for (AXTerminal_Battery* battery : Batteries()) battery->BatteryMode = ModeOfBattery::Normal;

    // The first use draws nothing: it opens the battle stage and leaves SyncModeChance untouched.
    if (MyAXBossRoom().MyAXSwitch->IsFirstTimeInteract()) {
        ShowEyes(EyeActiveAnimSName);
        MyAXBossRoom().AfterBossStageAnimEnd();
        UIManager::Instance()->ShowToast("开始营业");
    } else if (engine::Draws().Chance(SyncModeChance)) {
        SyncModeChance = k_leastSyncChance;
        // Leaves without starting the cooldown, since the switch is now blocked and ReleaseSwitch
        // will start it.
        return OnBatteryEnterSyncMode();
    } else {
        SyncModeChance = std::min(SyncModeChance + k_syncChanceStep, k_mostSyncChance);
        TurnOnOneBattery();
    }
    MyAXBossRoom().StartAXSwitchCDTimer();
}

void AXTerminal::TurnOnOneBattery() {
    const bool isLeft = engine::Draws().Chance(0.5f);
    for (AXTerminal_Battery* battery : Batteries()) {
        // True for exactly one of the two: with isLeft false, the left one gives true == false and
        // the right one false == false.
        const bool turnsOn = (Battery_Left == battery) == isLeft;
        // Set here as well, because a battery that sleeps or already is as wanted does not report
        // a change.
        ShowEye(*battery, turnsOn);
        DealForBatteryAfterInteractSwitch(*battery, turnsOn);
    }
    UIManager::Instance()->ShowToast("一个窗口办理中");
}

// A sleeper that already is what it shall be wakes at once; any other sleeps on.
void AXTerminal::DealForBatteryAfterInteractSwitch(AXTerminal_Battery& battery, bool turnsOn) {
    // If the states differ, a sleeper is passed to a call that turns it away, and so it sleeps on.
    if (battery.IsBatteryActived() != turnsOn)
        turnsOn ? battery.TurnOnBattery() : battery.TurnOffBattery();
    else if (battery.IsInSleepMode) {
        // Must be set before waking, as OnEndExitSleepAnim reads it to switch the battery on or
        // off.
        battery.IfActiveAfterExitSleep = turnsOn;
        battery.ExitSleepImmediately();
    }
}

void AXTerminal::BlockSwitch() {
    AXSwitch& button = *MyAXBossRoom().MyAXSwitch;
    MyAXBossRoom().StopAXSwitchCDTimer();
    // A fall during sync mode blocks a second time; the flag sees to it that the permit is
    // withdrawn once, to match the single release.
    if (!std::exchange(m_blocksSwitch, true)) button.ToggleInteractPermit(false, Object());
    button.ToggleButtonActiveLook(false);
}

void AXTerminal::ReleaseSwitch() {
    m_blocksSwitch = false;
    MyAXBossRoom().MyAXSwitch->ToggleInteractPermit(true, Object());
    MyAXBossRoom().StartAXSwitchCDTimer();
}

// ---- Sync mode

void AXTerminal::OnBatteryEnterSyncMode() {
    myBatteryInSync.clear();
    for (AXTerminal_Battery* battery : Batteries()) {
        // Set before the battery is turned on, so that TurnOnBattery leaves out the effects of
        // normal mode.
        battery->BatteryMode = ModeOfBattery::SyncMode;
        battery->IfActiveAfterExitSleep = true; // or the mode would wait for it for ever
        DealForBatteryAfterInteractSwitch(*battery, true);
        // Needed for a battery that was awake and on too, since the call above does nothing to it.
        battery->EnterSyncMode();
        myBatteryInSync.push_back(battery);
    }
    ShowEyes(EyeSyncAnimSName);
    PlayBodyTargetAnimState(SyncModeAnimSName);
    BlockSwitch();
    UIManager::Instance()->ShowToast("两个窗口都开了");
}

void AXTerminal::AfterSyncModeEnd(AXTerminal_Battery& battery) {
    // Reports from a battery no longer listed are dropped, such as a repeated one or one that
    // comes after a fall has cleared the list.
    if (!std::erase(myBatteryInSync, &battery)) return;

    battery.TurnOffBattery();
    // The first to finish takes the list from two to one and just goes off; the second empties it
    // and starts the rest.
    if (!IsInSyncMode()) m_restAfterSync = Start(RestAfterSync());
}

engine::Routine AXTerminal::RestAfterSync() {
    ShowEyes(EyeInactiveAnimSName);
    RecoverBodyAnimToIdleState();
    for (AXTerminal_Battery* battery : Batteries()) battery->TurnOffBattery();
    // A fall or death stops the routine during this wait, so neither the batteries nor the switch
    // come back through it.
    co_await engine::Seconds(double(TurnOffBatteryTimrAfterSync));

    for (AXTerminal_Battery* battery : Batteries()) battery->TurnOnBattery();
    ReleaseSwitch();
}

// ---- Down and out

void AXTerminal::OnMyBatteryEnterSleep() {
    // With a rate of 0.35 and a maximum of 100, each sleep adds 35: two make 70, and a third would
    // pass the maximum.
    IncreaseHitDownValue(engine::RoundToInt(HitDownVRateOnBatterySleep * HitDownMaxValue));
}

void AXTerminal::OnMySyncBatteryEnterSleep() {
    // The list is emptied before the loop below sends both to sleep, so the other battery's report
    // ends here and the fall is not started twice.
    if (std::exchange(myBatteryInSync, {}).empty()) return; // it was only taken along

    for (AXTerminal_Battery* battery : Batteries()) battery->EnterSleepMode();
    EnterHittedDownState();
}

void AXTerminal::FuncOnEnterHitDownState() {
    BasicBoss::FuncOnEnterHitDownState();
    EndBuff(AXDmgVoidBuff);
    myBatteryInSync.clear();
    // Without this a rest under way would turn the batteries on and release the switch while the
    // terminal is down.
    m_restAfterSync.Stop();
    for (AXTerminal_Battery* battery : Batteries()) {
        battery->BatteryMode = ModeOfBattery::Normal;
        // Ties the batteries' sleep to the terminal's own time on the ground.
        battery->ResetSleepModeTimerByTargetTime(HitDownBaseTime);
        // Reaches only those awake; a sleeper stays marked as on and is therefore passed over in
        // GetUpFromHitDown.
        battery->TurnOffBattery();
    }
    ShowEyes(EyeBlankAnimSName);
    BlockSwitch();
    UIManager::Instance()->ShowToast("暂停服务");
}

void AXTerminal::GetUpFromHitDown() {
    BasicBoss::GetUpFromHitDown();
    RaiseDmgVoid();
    for (AXTerminal_Battery* battery : Batteries())
        if (!battery->IsBatteryActived()) battery->TurnOnBattery();
}

void AXTerminal::OnEndExitHitDown() {
    BasicBoss::OnEndExitHitDown();
    ShowEyes(EyeActiveAnimSName);
    // Gives back the switch that the fall blocked, and starts a new cooldown for it.
    ReleaseSwitch();
}

void AXTerminal::EnterDyingInLogic() {
    BasicBoss::EnterDyingInLogic();
    // A rest still waiting would otherwise turn the batteries on again after the terminal's death.
    m_restAfterSync.Stop();
    for (const auto& eye : {LeftEyeEffect, RightEyeEffect, RandomEyeEffect})
        eye->Object().SetActive(false);
}

// ---- AXTerminalAnimEvent

void AXTerminalAnimEvent::Describe(engine::Fields<AXTerminalAnimEvent>& fields) {
    fields.Base<BossAnimEvent>();
    fields.Event<&AXTerminalAnimEvent::ShowRandomEyesResult>();
    fields.Event<&AXTerminalAnimEvent::SEOnSelect>();
}

void AXTerminalAnimEvent::ShowRandomEyesResult() {
    // Does nothing if the event has no boss or its boss is not a terminal.
    if (auto* terminal = MyBoss ? MyBoss->As<AXTerminal>() : nullptr)
        terminal->ResultAfterInteractSwitch();
}

void AXTerminalAnimEvent::SEOnSelect() {
    PlaySound(AudioManager::Instance()->AudioDatabase()->TerminalEyeSpark, Object().Position());
}
