/*
 * Switches one battery on and off, puts it into sync mode and handles its sleep. Each change goes
 * through the battery's own flag and idle animation first and is then passed on to the terminal,
 * which answers for the eyes and the fight, and to the room, which plays the wires. While it
 * sleeps neither switch has an effect; IfActiveAfterExitSleep holds what it shall be on waking.
 */
#include "enemies/bosses/terminal/battery.h"

#include "dungeon/boss_rooms/terminal_room.h"
#include "enemies/bosses/terminal/terminal.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/fields.h"
#include "game/audio/audio_database.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"

void AXTerminal_Battery::Describe(engine::Fields<AXTerminal_Battery>& fields) {
    using B = AXTerminal_Battery;
    fields.Base<BossBodyPartEnemy>();
    fields.Add<&B::InactiveIdleAnimSName, &B::EffectPre_TurnOn, &B::EffectPre_TurnOff,
               &B::EffectPre_Sync, &B::RepairSignEffectPre, &B::RepairAreaEffectPre,
               &B::AreaEffect_TurnOn, &B::AreaEffect_Sync>();
    fields.Add<&B::BatteryMode, &B::IfActiveAfterExitSleep, &B::m_isActived>();
}

// Dereferenced unchecked, so a boss that is an AXTerminal must have been assigned before anything
// here reports to it.
AXTerminal& AXTerminal_Battery::MyAXTerminal() const { return *RelatedBoss->As<AXTerminal>(); }

BossRoom_AXTerminal& AXTerminal_Battery::MyAXBossRoom() const {
    return *RelatedBossRoom->As<BossRoom_AXTerminal>();
}

void AXTerminal_Battery::InitEnemyData() {
    BossBodyPartEnemy::InitEnemyData();
    ShowArea(nullptr);
    ChangeBodyIdleAnimSName(InactiveIdleAnimSName);
    RecoverBodyAnimToIdleState();
}

void AXTerminal_Battery::AssignMyRelatedBoss(BasicBoss& boss) {
    BossBodyPartEnemy::AssignMyRelatedBoss(boss);
    // Hands the terminal's number of volleys to the tree; a tree without that variable is left as
    // it is.
    if (int* volleys = MyBT->Variable<int>("SyncModeTimes"))
        *volleys = MyAXTerminal().BatterySyncModeAtkMaxTimes;
}

void AXTerminal_Battery::ChangeCurSpecStateByIndex(int index) {
    if (index == int(ModeOfBattery::Normal) || index == int(ModeOfBattery::SyncMode))
        BatteryMode = ModeOfBattery(index);
}

// ---- On and off

void AXTerminal_Battery::TurnOnBattery() {
    if (IsInSleepMode) return;

    // The permission is given only on the step from off to on. A repeated call still refreshes the
    // animation, the eye, the wire and the effects.
    if (!std::exchange(m_isActived, true)) ToggleExeBTMainPartPermission(true, Object());
    RecoverBodyIdleSNameToOrigin();
    RecoverBodyAnimToIdleState();
    IfActiveAfterExitSleep = true;
    MyAXTerminal().OnMyBatteryTurnOnOrOff(*this, true);
    MyAXBossRoom().AXWirePlayActiveAnim(*this);
    // In sync mode EnterSyncMode shows its own effect and area, so the mode has to be set before
    // this call.
    if (BatteryMode != ModeOfBattery::Normal) return;

    ShowEffect(EffectPre_TurnOn, TypeOfEffectRenderSort::CoverOwner);
    ShowArea(AreaEffect_TurnOn.Get());
}

void AXTerminal_Battery::TurnOffBattery() {
    // The sleep test comes first, so a sleeper keeps its flag; a battery that is already off stops
    // here without effect or sound.
    if (IsInSleepMode || !std::exchange(m_isActived, false)) return;

    SuspendAllBehaviour();
    ToggleExeBTMainPartPermission(false, Object());
    ChangeBodyIdleAnimSName(InactiveIdleAnimSName);
    RecoverBodyAnimToIdleState();
    MyAXTerminal().OnMyBatteryTurnOnOrOff(*this, false);
    MyAXBossRoom().AXWirePlayInactiveAnim(*this);
    if (MyAXBossRoom().IsInBattle())
        ShowEffect(EffectPre_TurnOff, TypeOfEffectRenderSort::CoverOwner);
    ShowArea(nullptr);
    PlaySound(AudioManager::Instance()->AudioDatabase()->TerminalBatteryBreak);
}

void AXTerminal_Battery::EnterSyncMode() {
    SuspendAllBehaviour();
    // The tree starts over with BatteryMode already set by the terminal, instead of going on with
    // what it did in normal mode.
    RestartMyBT();
    ShowEffect(EffectPre_Sync, TypeOfEffectRenderSort::CoverOwner);
    ShowArea(AreaEffect_Sync.Get());
    MyAXBossRoom().AXWirePlaySyncAnim(*this);
    PlaySound(AudioManager::Instance()->AudioDatabase()->TerminalBatterySync);
}

void AXTerminal_Battery::ShowArea(const engine::SceneObject* area) const {
    // With nullptr neither area matches, so both are hidden.
    for (const auto& candidate : {AreaEffect_TurnOn, AreaEffect_Sync})
        if (candidate) candidate->SetActive(candidate == area);
}

EffectAnimObj* AXTerminal_Battery::ShowEffect(const Prefab& effectPre,
                                              TypeOfEffectRenderSort sort) {
    EffectAnimObj* effect =
        SpawnEffectAtSpecificPos(effectPre.Get(), VEffectTrans_Center->Position(), sort);
    if (effect) effect->StarttoFollowTrans(*VEffectTrans_Center);
    return effect;
}

// ---- Asleep

void AXTerminal_Battery::FuncOfEnterSleepMode() {
    BossBodyPartEnemy::FuncOfEnterSleepMode();
    ToggleSelfLogicCollider(false); // or it would draw aim and homing shots off the fallen boss
    ShowArea(nullptr);
    // The mode is back to Normal before the terminal hears of it, because its answer may send this
    // battery to sleep again.
    if (std::exchange(BatteryMode, ModeOfBattery::Normal) == ModeOfBattery::SyncMode)
        MyAXTerminal().OnMySyncBatteryEnterSleep();
    else
        MyAXTerminal().OnMyBatteryEnterSleep();
}

void AXTerminal_Battery::OnEndExitSleepAnim() {
    BossBodyPartEnemy::OnEndExitSleepAnim();
    ToggleSelfLogicCollider(true);
    // Both calls turn a sleeper away, so IsInSleepMode must be cleared by now for the wish to take
    // effect.
    IfActiveAfterExitSleep ? TurnOnBattery() : TurnOffBattery();
}

void AXTerminal_Battery::ShowSleepModeEffect() {
    RepairSignEffect = ShowEffect(RepairSignEffectPre, TypeOfEffectRenderSort::CoverOwner);
    RepairAreaEffect = ShowEffect(RepairAreaEffectPre, TypeOfEffectRenderSort::BeCovered);
}

void AXTerminal_Battery::RemoveSleepModeEffect() {
    // Each reference is emptied before its effect goes, so a second call, as when a dead battery
    // despawns, finds nothing left to remove.
    for (auto* held : {&RepairSignEffect, &RepairAreaEffect})
        if (auto effect = std::exchange(*held, {})) effect->DisappearSelf();
}

void AXTerminal_Battery::EnterDyingInLogic() {
    BossBodyPartEnemy::EnterDyingInLogic();
    RemoveSleepModeEffect();
    ShowArea(nullptr);
}

void AXTerminal_Battery::OnDespawned() {
    RemoveSleepModeEffect();
    BossBodyPartEnemy::OnDespawned();
}

engine::TaskStatus BtActAXTerminalAfterSync::OnTick() {
    auto* battery = MyBehavAva->As<AXTerminal_Battery>();
    if (battery) battery->MyAXTerminal().AfterSyncModeEnd(*battery);
    // Succeeds even if the terminal ignores the report; it fails only for an owner that is no
    // battery.
    return engine::SuccessIf(battery != nullptr);
}
