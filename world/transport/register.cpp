/*
 * Makes the transport classes known to the engine, including the two components that pass on
 * events from clips. UnderRoomPortal is not listed itself, just the two portals derived from it.
 */
#include "world/register.h"

#include "engine/fields.h"
#include "world/transport/boss_room_door_portal.h"
#include "world/transport/level_entrances.h"
#include "world/transport/transport_machine.h"
#include "world/transport/under_room_portal.h"

void RegisterTransport() {
    engine::RegisterClasses<TransportMachine, TPMachineAnimEvent, BossRoomDoorPortal>();
    engine::RegisterClasses<URPortal_Up, URPortal_Down, URPortalAnimEvent>();
    engine::RegisterClasses<SublevelTransporter, LevelEntranceTriggerArea,
                            PuzzleSwitch_ZeroOrOne>();
}
