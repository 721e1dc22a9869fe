/*
 * Lets out one enemy per marker, a second after the boss is defeated, and matches the fake dead
 * boss to the room's state when a save is restored.
 */
#include "dungeon/boss_rooms/gatekeeper_room.h"

#include "enemies/enemy.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"

void BossRoom_ASU::Describe(engine::Fields<BossRoom_ASU>& fields) {
    using R = BossRoom_ASU;
    fields.Base<BasicBossRoom>();
    fields.Add<&R::LittleDogID, &R::SpawnPos, &R::FakeDeadBoss>();
}

void BossRoom_ASU::OnBossBeDefeated() {
    BasicBossRoom::OnBossBeDefeated();
    Start(LetOutLittleDogs());
}

engine::Routine BossRoom_ASU::LetOutLittleDogs() {
    co_await engine::Seconds(1);
    for (const Place& place : SpawnPos) {
        Enemy* dog = MainLevelScene::Instance()->SpawnEnemy(LittleDogID, place->Position());
        // A failed spawn costs only its own place; the loop goes on to the next.
        if (!dog) continue;

        dog->ActiveAndGetReady();
        dog->AssignEnemyRelatedRoom(*this);
    }
}

void BossRoom_ASU::RedoMidway(const ZoDirovu::SaveDataContainer& container) {
    BasicBossRoom::RedoMidway(container);
    // Set both ways, so a room restored uncleared hides it again.
    if (FakeDeadBoss) FakeDeadBoss->SetActive(IsCleared());
}
