/*
 * Makes three of the boss room classes known to the engine in one call.
 */
#include "dungeon/register.h"

#include "dungeon/boss_rooms/basic_boss_room.h"
#include "dungeon/boss_rooms/gatekeeper_room.h"
#include "engine/fields.h"

void RegisterBossRooms() { engine::RegisterClasses<BasicBossRoom, GKK36BossRoom, BossRoom_ASU>(); }
