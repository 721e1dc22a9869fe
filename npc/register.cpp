#include "npc/register.h"

#include "engine/fields.h"
#include "npc/basic_npc.h"
#include "npc/dialogue/register.h"
#include "npc/dungeon/register.h"
#include "npc/hall/register.h"
#include "npc/shops/register.h"

void RegisterNpcs() {
    RegisterDialogue();
    RegisterHallNpcs();
    RegisterShops();
    engine::RegisterClasses<BasicNPC>();
    RegisterDungeonNpcs();
}
