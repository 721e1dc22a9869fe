#pragma once

#include "dungeon/boss_rooms/basic_boss_room.h"

namespace engine {
class Animator;
}

class AXSwitch;
class AXTerminal_Battery;

// The terminal's room: two batteries on rails, and the switch whose first press begins the battle.
class BossRoom_AXTerminal : public BasicBossRoom {
public:
    static void Describe(engine::Fields<BossRoom_AXTerminal>& fields);

    void StartAXSwitchCDTimer();
    void StopAXSwitchCDTimer(); // lifts the room's own ban only

    // Wire and rail on that battery's side.
    void AXWirePlayActiveAnim(const AXTerminal_Battery& battery) { ShowWire(battery, "Active"); }
    void AXWirePlayInactiveAnim(const AXTerminal_Battery& battery) {
        ShowWire(battery, "Inactive");
    }
    void AXWirePlaySyncAnim(const AXTerminal_Battery& battery) { ShowWire(battery, "Sync"); }

    void OnBossBeDefeated() override;
    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;

    engine::Ref<AXSwitch> MyAXSwitch;
    engine::SpawnRef<AXTerminal_Battery> LeftBattery, RightBattery;

protected:
    void InitWhenSpawned() override;
    void SpawnTheBoss() override;
    engine::Routine BossOnStage() override; // the roll of its eyes is the show

private:
    AXTerminal_Battery& SpawnBattery(const engine::SceneObject& prefab,
                                     const engine::SceneObject& place);
    engine::Routine MySwitchCDTimer();
    void BanSwitch();
    void ShowWire(const AXTerminal_Battery& battery, std::string_view state) const;

    engine::Ref<engine::SceneObject> LeftAXBatteryPrefab, RightAXBatteryPrefab;
    Place SpawnPos_LeftBattery, SpawnPos_RightBattery;
    float SwitchInteractCDTime = 12;
    engine::Ref<engine::Animator> LeftWireAnim, RightWireAnim, LeftRailAnim, RightRailAnim;
    Node FakeBoss; // the wreck, in a room that was cleared before the game was loaded

    engine::RoutineHandle AXSwitchCDTimerCoro;
};
