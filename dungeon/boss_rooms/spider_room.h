#pragma once

#include "dungeon/boss_rooms/basic_boss_room.h"

// Knows where the spider's brood comes down, and how much of it is about.
class BossRoom_Spider : public BasicBossRoom {
public:
    static void Describe(engine::Fields<BossRoom_Spider>& fields);

    static BossRoom_Spider* OfThePlayer(); // absent while it is in any other room

    // The conditions of the summons count up, the deaths count down.
    int CurSmallSpiderNum = 0;
    int CurSpiderSpawnerNum = 0;

protected:
    void SpawnTheBoss() override;

private:
    std::vector<Place> MiddleSpiderSpawnPosArr;
};
