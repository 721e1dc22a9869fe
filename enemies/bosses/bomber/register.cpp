/*
 * Makes the bomber, its drones, their clip event classes and its room known to the engine
 * together.
 */
#include "enemies/register.h"

#include "dungeon/boss_rooms/bomber_room.h"
#include "enemies/bosses/bomber/bomber.h"
#include "engine/fields.h"

void RegisterBomber() {
    engine::RegisterClasses<Boss_Bomber, BomberUAV01, BomberUAV02, BomberAdditSEAnimEvent,
                            BomberUAV01AnimEvent, BomberUAV02AnimEvent, BossRoom_Bomer>();
}
