#pragma once

#include "world/interactive/interactive_obj.h"

class AXTerminal;
class BossRoom_AXTerminal;

// The floor switch with which the player provokes the terminal. A press bans it until the boss's
// cooldown is over.
class AXSwitch : public InteractiveObj {
public:
    static void Describe(engine::Fields<AXSwitch>& fields);

    bool IsFirstTimeInteract() const { return m_InteractTimes <= 1; } // of the latest press

    void GetMyBossRoomRelation(BossRoom_AXTerminal& myBossRoom, AXTerminal& myBoss);
    void ToggleButtonActiveLook(bool toggle);
    void OnMyAXBossCDTimeUp();

protected:
    void ActualInteractFunc() override;

private:
    engine::Ref<engine::SceneObject> ButtonPart;
    std::string WorkAnimSName = "Work";
    std::string IdleAnimSName = "Idle";
    std::string HasDownAnimSName = "HasDown";

    engine::SpawnRef<AXTerminal> MyAXBoss;
    engine::Ref<BossRoom_AXTerminal> MyAXBossRoom;
    int m_InteractTimes = 0;
};

class AXSwitchAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<AXSwitchAnimEvent>& fields);

    void PlayElecSE();
};
