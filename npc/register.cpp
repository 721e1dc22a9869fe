#include "npc/register.h"

#include "engine/fields.h"
#include "npc/basic_npc.h"
#include "npc/dialogue/register.h"
#include "npc/dungeon/register.h"

void RegisterNpcs() {
    RegisterDialogue();
    engine::RegisterClasses<BasicNPC>();
    RegisterDungeonNpcs();
}
