/*
 * Registers the dungeon's classes with the engine in a single call, which hands the data table to
 * the catalogue and then goes through rooms, doors, waves, cabins and under-rooms in groups. The
 * bosses' rooms and the room plans follow through functions of their own, so a caller needs
 * RegisterDungeon alone.
 */
#include "dungeon/register.h"

#include "dungeon/actions/enemy_wave.h"
#include "dungeon/doors/door.h"
#include "dungeon/doors/road_group.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/generator/dungeon_generator.h"
#include "dungeon/plans/room_writer.h"
#include "dungeon/rooms/cabins.h"
#include "dungeon/rooms/room_kinds.h"
#include "dungeon/rooms/starting_rooms.h"
#include "dungeon/under_rooms/quests.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"

void RegisterDungeon() {
    // Tied to a string key, unlike the classes below, which go in by type alone: renaming the C++
    // type leaves the key as it is.
    engine::Catalogue::Get().AddKind<ZoDirovu::Data::Dungeon::DungeonFixedDataTable>("dungeon");
    engine::RegisterClasses<DungeonData, EnemyCombination, QzDungeonGenerator>();

    engine::RegisterClasses<DungeonRoom, NormalDungRoom, OriginDungRoom, SafeDungeonRoom, EndRoom,
                            MerchantRoom>();
    engine::RegisterClasses<Door, ChangableRoomArea, RoomNewArea, RoomExitTriggerArea, RoadGroup,
                            RoadUnit>();
    engine::RegisterClasses<SpawnSpecificWaveEnemy, RAct_AddPAbToPlayer, RoomTimer,
                            CurrencyLootByKillNum, NormalRoomBonus>();
    engine::RegisterClasses<OriRoomCabin, OriRoomCabinAnimEvent, OriRoomPoorRobAnimEvent,
                            BossRoomCabin, BossRoomCabinAnimEvent>();
    engine::RegisterClasses<UnderRoom, UR_Doghouse, UR_QuartetCage, UR_TimeIsMoney,
                            UR_LootBoxFight01>();
    RegisterBossRooms();
    RegisterRoomPlans();
}
