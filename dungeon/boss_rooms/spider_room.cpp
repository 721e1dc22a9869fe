/*
 * Gives the newly spawned spider the places for its brood, and finds this room by way of the
 * player's current one.
 */
#include "dungeon/boss_rooms/spider_room.h"

#include "actors/player/player.h"
#include "enemies/bosses/spider/spider.h"
#include "engine/fields.h"

void BossRoom_Spider::Describe(engine::Fields<BossRoom_Spider>& fields) {
    using R = BossRoom_Spider;
    fields.Base<BasicBossRoom>();
    fields.Add<&R::MiddleSpiderSpawnPosArr, &R::CurSmallSpiderNum, &R::CurSpiderSpawnerNum>();
}

BossRoom_Spider* BossRoom_Spider::OfThePlayer() {
    DungeonRoom* room = DungeonRoom::OfThePlayer();
    // Null stands for both cases: no current room, or a room of another class.
    return room ? room->As<BossRoom_Spider>() : nullptr;
}

void BossRoom_Spider::SpawnTheBoss() {
    BasicBossRoom::SpawnTheBoss();
    // Reads CurMainBoss, so the base's spawn has to come first.
    CurMainBoss->As<Boss_Spider>()->UpdateSpawnActionPos(MiddleSpiderSpawnPosArr);
    CurMainBoss->AssignNewPosition(CurMainBoss->Position().XY());
}
