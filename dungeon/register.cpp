#include "dungeon/register.h"

#include "dungeon/dungeon_room.h"
#include "engine/fields.h"

void RegisterDungeon() { engine::RegisterClasses<DungeonRoom>(); }
