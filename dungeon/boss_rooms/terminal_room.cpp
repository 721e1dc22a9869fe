/*
 * Spawns the terminal and its two batteries, ties them to each other and to the switch, and runs
 * the switch's cooldown. A cooldown bans the switch, waits, and permits it again; stopping it
 * early lifts the ban at once. The boss's defeat, or the restoring of a cleared room, leaves the
 * switch banned. Wire and rail animations follow the side of the battery that asks for them.
 */
#include "dungeon/boss_rooms/terminal_room.h"

#include "enemies/bosses/terminal/battery.h"
#include "enemies/bosses/terminal/terminal.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/manager/ui_manager.h"
#include "world/interactive/ax_switch.h"

void BossRoom_AXTerminal::Describe(engine::Fields<BossRoom_AXTerminal>& fields) {
    using R = BossRoom_AXTerminal;
    fields.Base<BasicBossRoom>();
    fields
        .Add<&R::LeftAXBatteryPrefab, &R::RightAXBatteryPrefab, &R::SpawnPos_LeftBattery,
             &R::SpawnPos_RightBattery, &R::MyAXSwitch, &R::SwitchInteractCDTime, &R::LeftWireAnim,
             &R::RightWireAnim, &R::LeftRailAnim, &R::RightRailAnim, &R::FakeBoss>();
}

void BossRoom_AXTerminal::InitWhenSpawned() {
    BasicBossRoom::InitWhenSpawned();
    IfAutoOnStageShowAfterEnter = false; // it would ban the player who must press the switch
    FakeBoss->SetActive(false);
}

void BossRoom_AXTerminal::RedoMidway(const ZoDirovu::SaveDataContainer& container) {
    BasicBossRoom::RedoMidway(container);
    // An uncleared room keeps the wreck hidden, as InitWhenSpawned left it.
    if (!IsCleared()) return;

    BanSwitch();
    FakeBoss->SetActive(true);
}

void BossRoom_AXTerminal::SpawnTheBoss() {
    BasicBossRoom::SpawnTheBoss();
    // The boss must exist by now, since SpawnBattery hands it to each battery, and both batteries
    // must exist before the terminal is told of them.
    LeftBattery = &SpawnBattery(*LeftAXBatteryPrefab, *SpawnPos_LeftBattery);
    RightBattery = &SpawnBattery(*RightAXBatteryPrefab, *SpawnPos_RightBattery);

    AXTerminal& terminal = *CurMainBoss->As<AXTerminal>();
    terminal.RelateWithMyBattery(*LeftBattery, *RightBattery);
    MyAXSwitch->GetMyBossRoomRelation(*this, terminal);
}

AXTerminal_Battery& BossRoom_AXTerminal::SpawnBattery(const engine::SceneObject& prefab,
                                                      const engine::SceneObject& place) {
    auto& battery =
        *MainLevelScene::Instance()->SpawnEnemy(prefab, place.Position()).As<AXTerminal_Battery>();
    battery.ActiveAndGetReady();
    // Faces the middle of the room: a marker at x 4 in a room at x 10 looks right. One exactly in
    // the middle looks left.
    battery.AssignAvaToward(place.Position().x < Object().Position().x ? CharacterToward::Right
                                                                       : CharacterToward::Left);
    battery.AssignMyRelatedBoss(*CurMainBoss);
    battery.FuncAfterBossPartSpawn(*this);
    return battery;
}

engine::Routine BossRoom_AXTerminal::BossOnStage() { co_return; }

void BossRoom_AXTerminal::OnBossBeDefeated() {
    BasicBossRoom::OnBossBeDefeated();
    for (const auto& battery : {LeftBattery, RightBattery}) {
        // A battery that is already gone is skipped, and its wire is left as it is.
        if (!battery) continue;

        battery->Death();
        AXWirePlayInactiveAnim(*battery);
    }
    // Stopping the timer permits the switch again, so the ban has to follow it; the other way
    // round the switch of a beaten boss could still be pressed.
    StopAXSwitchCDTimer();
    BanSwitch();
}

// ---- The switch

void BossRoom_AXTerminal::StartAXSwitchCDTimer() {
    // A restart counts from zero: called 5 s into a wait of 12, it permits the switch 17 s after
    // the first start.
    StopAXSwitchCDTimer();
    AXSwitchCDTimerCoro = Start(MySwitchCDTimer());
}

void BossRoom_AXTerminal::StopAXSwitchCDTimer() {
    AXSwitchCDTimerCoro.Stop();
    MyAXSwitch->ToggleButtonActiveLook(true);
    MyAXSwitch->ToggleInteractPermit(true, Object());
}

engine::Routine BossRoom_AXTerminal::MySwitchCDTimer() {
    BanSwitch();
    co_await engine::Seconds(double(SwitchInteractCDTime));
    // Reached only when the wait runs out. A timer that is stopped neither tells the switch nor
    // shows the toast, which asks the player to press the red button.
    MyAXSwitch->ToggleInteractPermit(true, Object());
    MyAXSwitch->OnMyAXBossCDTimeUp();
    UIManager::Instance()->ShowToast("请按红色按钮");
}

void BossRoom_AXTerminal::BanSwitch() {
    MyAXSwitch->ToggleButtonActiveLook(false);
    // Ban and permit both name the room's object, so that one cancels the other.
    MyAXSwitch->ToggleInteractPermit(false, Object());
}

void BossRoom_AXTerminal::ShowWire(const AXTerminal_Battery& battery,
                                   std::string_view state) const {
    // Whatever is not the left battery counts as the right one, so LeftBattery must be set before
    // any wire is shown.
    const bool isLeft = LeftBattery == &battery;
    (isLeft ? LeftWireAnim : RightWireAnim)->Play(state);
    (isLeft ? LeftRailAnim : RightRailAnim)->Play(state);
}
