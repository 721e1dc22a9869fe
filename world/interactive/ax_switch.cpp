/*
 * Lets the player press a switch that belongs to a boss and its room. The press runs the work
 * animation and bans the switch; when the boss's cooldown ends, OnMyAXBossCDTimeUp lifts that ban
 * and shows the button again. GetMyBossRoomRelation has to come first, as a press without a boss
 * does nothing.
 */
#include "world/interactive/ax_switch.h"

#include "dungeon/boss_rooms/terminal_room.h"
#include "enemies/bosses/terminal/terminal.h"
#include "engine/fields.h"
#include "game/audio/audio_manager.h"

void AXSwitch::Describe(engine::Fields<AXSwitch>& fields) {
    using S = AXSwitch;
    fields.Base<InteractiveObj>();
    fields.Add<&S::ButtonPart, &S::WorkAnimSName, &S::IdleAnimSName, &S::HasDownAnimSName>();
}

void AXSwitch::GetMyBossRoomRelation(BossRoom_AXTerminal& myBossRoom, AXTerminal& myBoss) {
    MyAXBossRoom = &myBossRoom;
    MyAXBoss = &myBoss;
    // Counting starts over, so the next press is again the one that calls LookAtBossFirstly.
    m_InteractTimes = 0;
}

void AXSwitch::ToggleButtonActiveLook(bool toggle) {
    ButtonPart->SetActive(toggle);
    PlayTargetStateAnim(toggle ? IdleAnimSName : HasDownAnimSName, 0);
    if (!toggle) ToggleOutLine(false);
}

void AXSwitch::OnMyAXBossCDTimeUp() {
    // The permit comes before MeetThePlayerAnew: the fresh entry shows outline and button only if
    // no ban is left.
    ToggleInteractPermit(true, Object());
    ToggleButtonActiveLook(true);
    MeetThePlayerAnew();
}

void AXSwitch::ActualInteractFunc() {
    if (!MyAXBoss) return;

    PlaySound(AudioManager::Instance()->AudioDatabase()->TerminalSwitchPress, Object().Position());
    if (++m_InteractTimes == 1) MyAXBossRoom->LookAtBossFirstly();
    MyAXBoss->ToggleRandomEyeEffect(true);
    ButtonPart->SetActive(false);
    PlayTargetStateAnim(WorkAnimSName, 0);
    ToggleInteractPermit(false, Object());
}

void AXSwitchAnimEvent::Describe(engine::Fields<AXSwitchAnimEvent>& fields) {
    fields.Event<&AXSwitchAnimEvent::PlayElecSE>();
}

void AXSwitchAnimEvent::PlayElecSE() {
    PlaySound(AudioManager::Instance()->AudioDatabase()->TerminalCharge);
}
