/*
 * Makes the classes of the dungeon's people known to the engine, along with the components through
 * which animation clips report back to them. One call covers the merchant, the tester, the
 * event-room people, the random blacksmith and the three of the safe room.
 */
#include "npc/register.h"

#include "engine/fields.h"
#include "npc/dungeon/merchant.h"
#include "npc/dungeon/random_blacksmith.h"
#include "npc/dungeon/safe_room_npcs.h"
#include "npc/dungeon/tempters.h"
#include "npc/dungeon/tester.h"
#include "npc/dungeon/traders.h"

void RegisterDungeonNpcs() {
    engine::RegisterClasses<MerchantNPC, AWCTesterNPC, GenEventRoomNPCAnimEvent>();
    engine::RegisterClasses<NPCCannonOperator, NPCStrangeMerchant, NPCEngineer, NPCShieldBlackSmith,
                            NPCMiko, NPCWeaponSeller, NPCCurseBox, NPCEvilStatue>();
    engine::RegisterClasses<RandomBlackSmith, RandomBlackSmithAnimEvent>();
    // SafeRoomNPC is abstract, so only the three classes that implement Choice are listed.
    engine::RegisterClasses<Yhoundeh, Bast, Vulthoom, SafeRoomNPCAnimEvent>();
}
