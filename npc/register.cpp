/*
 * Registers the folders' classes one after another, with BasicNPC itself in between.
 */
#include "npc/register.h"

#include "engine/fields.h"
#include "npc/basic_npc.h"

void RegisterNpcs() {
    RegisterDialogue();
    RegisterHallNpcs();
    RegisterShops();
    engine::RegisterClasses<BasicNPC>();
    RegisterDungeonNpcs();
}
