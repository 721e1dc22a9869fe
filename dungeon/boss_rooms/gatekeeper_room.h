#pragma once

#include "dungeon/boss_rooms/basic_boss_room.h"

// When its host has fallen, five little dogs come out.
class BossRoom_ASU : public BasicBossRoom {
public:
    static void Describe(engine::Fields<BossRoom_ASU>& fields);

    void OnBossBeDefeated() override;
    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;

private:
    engine::Routine LetOutLittleDogs();

    uint32_t LittleDogID = 0;
    std::vector<Place> SpawnPos;
    engine::Ref<engine::SceneObject> FakeDeadBoss; // inactive, but in a room that is restored
};
