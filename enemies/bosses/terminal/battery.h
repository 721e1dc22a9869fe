#pragma once

#include "enemies/bosses/boss_anim_event.h"
#include "enemies/bosses/boss_body_part.h"
#include "enemies/tasks/task_bases.h"

class AXTerminal;
class BossRoom_AXTerminal;

// One of the two that fight for the terminal. It is on or off, and can be beaten to sleep as
// either.
class AXTerminal_Battery : public BossBodyPartEnemy {
public:
    enum class ModeOfBattery { Normal = 1, SyncMode };

    static void Describe(engine::Fields<AXTerminal_Battery>& fields);

    bool IsBatteryActived() const { return m_isActived; }
    AXTerminal& MyAXTerminal() const;

    void TurnOnBattery(); // neither reaches one that sleeps
    void TurnOffBattery();
    void EnterSyncMode();

    bool CheckSpecificStateByIndex(int index) const override { return index == int(BatteryMode); }
    void ChangeCurSpecStateByIndex(int index) override;
    void AssignMyRelatedBoss(BasicBoss& boss) override;
    void OnEndExitSleepAnim() override;
    void EnterDyingInLogic() override;
    void OnDespawned() override;

    ModeOfBattery BatteryMode = ModeOfBattery::Normal;
    bool IfActiveAfterExitSleep = true;

protected:
    void InitEnemyData() override;
    void FuncOfEnterSleepMode() override;
    void ShowSleepModeEffect() override;
    void RemoveSleepModeEffect() override;

private:
    using Prefab = engine::Ref<engine::SceneObject>;

    BossRoom_AXTerminal& MyAXBossRoom() const;
    void ShowArea(const engine::SceneObject* area) const; // and not the other one
    EffectAnimObj* ShowEffect(const Prefab& effectPre, TypeOfEffectRenderSort sort);

    std::string InactiveIdleAnimSName = "InactiveIdle";
    Prefab EffectPre_TurnOn, EffectPre_TurnOff, EffectPre_Sync;
    Prefab RepairSignEffectPre, RepairAreaEffectPre;
    engine::Ref<engine::SceneObject> AreaEffect_TurnOn, AreaEffect_Sync;

    bool m_isActived = false;
    engine::SpawnRef<EffectAnimObj> RepairSignEffect, RepairAreaEffect;
};

class AXBatteryAnimEvent : public BossAnimEvent {};

// A battery tells the terminal that it has fired its volleys.
class BtActAXTerminalAfterSync : public BtActEnemyAction {
public:
    TaskStatus OnTick() override;
};
