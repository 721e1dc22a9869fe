/*
 * Makes the terminal's boss, battery, animation event, task and room classes known to the engine
 * in a single call.
 */
#include "enemies/register.h"

#include "dungeon/boss_rooms/terminal_room.h"
#include "enemies/bosses/terminal/battery.h"
#include "enemies/bosses/terminal/terminal.h"
#include "engine/fields.h"

void RegisterTerminal() {
    engine::RegisterClasses<AXTerminal, AXTerminalAnimEvent, AXTerminal_Battery, AXBatteryAnimEvent,
                            BtActAXTerminalAfterSync, BossRoom_AXTerminal>();
}
