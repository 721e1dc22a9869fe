/*
 * Makes the classes of the Inquisitor fight known to the engine, first the boss, its room, hands,
 * drills and fists, then the relays that their clips call.
 */
#include "enemies/register.h"

#include "dungeon/boss_rooms/inquisitor_room.h"
#include "enemies/bosses/inquisitor/relays.h"
#include "engine/fields.h"

void RegisterInquisitor() {
    using engine::RegisterClasses;
    RegisterClasses<Inquisitor, BossRoom_Inquisitor, InquisitorHand, ProjectileInquisitorHand_Drill,
                    Inquisitor_Drill, InquisitorHand_Punch, InquisitorHand_PunchHand,
                    InquisitorHand_PunchChecker>();
    RegisterClasses<InquisitorAnimEvent, InquisitorHandAnimEvent, InquisitorPunchHandAnimEvent,
                    InquisitorDrillAnimEvent>();
}
