/*
 * Hands the boss, its drone, its room and its three clip relays to the engine in a single call.
 */
#include "enemies/register.h"

#include "dungeon/boss_rooms/dominator_room.h"
#include "enemies/bosses/dominator/relays.h"
#include "engine/fields.h"

void RegisterDominator() {
    engine::RegisterClasses<Dominator, DominatorUAV, BossRoom_Dominator, DominatorAnimEvent,
                            DominatorSEAnimEvent, DominatorUAVAnimEvent>();
}
