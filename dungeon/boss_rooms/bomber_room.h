#pragma once

#include "dungeon/boss_rooms/basic_boss_room.h"

// A walled rectangle for the bomber to bounce in, with a pad that its death scorches.
class BossRoom_Bomer : public BasicBossRoom {
public:
    static void Describe(engine::Fields<BossRoom_Bomer>& fields);

protected:
    void SpawnTheBoss() override;

private:
    Node NormalCenter, DamageCenter;
    Place LeftTop, RightBottom;
};
