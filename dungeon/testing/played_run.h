#pragma once

#include "actors/player/player.h"
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/generator/dungeon_generator.h"
#include "dungeon/rooms/cabins.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/pool.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/testing/played_game.h"
#include "game/range/range.h"
#include "game/range/range_orders.h"
#include "game/range/run_shortcuts.h"
#include "world/interactive/ax_switch.h"
#include "world/transport/carrying.h"

// The whole game, with the player just out of the cabin in the first room of a run.
//     PlayedRun run;
//     run.SkipTo(DungeonLevel::Forest, 1);
//     run.GoOn(); // into the first fight
//     run.WinTheFight();
struct PlayedRun : PlayedGame {
    using DungeonLevel = ZoDirovu::DungeonLevel;

    PlayedRun() : PlayedGame(DungeonScene()) { WaitForControl(); }

    static MainLevelScene& Level() { return *MainLevelScene::Instance(); }
    static QzDungeonGenerator& Generator() { return *QzDungeonGenerator::Instance(); }
    static DungeonRoom& Room() { return *Mecha().RelativeDungRoom(); }

    // Of that class, lying around anywhere: boxes and packages.
    template <class T> static std::vector<T*> Lying() {
        std::vector<T*> things;
        for (engine::SceneObject* thing : Level().InteractObjPool().Spawned())
            if (T* found = thing->Find<T>()) things.push_back(found);
        return things;
    }

    void WaitUntil(const std::function<bool()>& condition, std::string_view what,
                   int seconds = 20) {
        if (!RunUntil(condition, seconds)) throw std::runtime_error(fmt::format("never {}", what));
    }

    void WaitForControl() {
        WaitUntil(
            [] { return Player::Current() && Mecha().RelativeDungRoom() && Mecha().IsFreeToAct(); },
            "free to act in a room");
    }

    // ---- Other sub-levels

    // A copy of the table's row, to be changed and played.
    static DungeonConfigRecord Row(DungeonLevel level, int subLevelIndex) {
        DungeonData::Instance().SkipTo(level, subLevelIndex);
        return DungeonData::Instance().NextConfig();
    }
    static ZoDirovu::Data::Dungeon::TemplateRef Asset(std::string_view key) {
        return &engine::Catalogue::Get().Load<engine::Template>(key);
    }

    void Play(const DungeonConfigRecord& row) {
        Level().EnemyPool().DespawnAll();
        Level().InteractObjPool().DespawnAll();
        Generator().Build(row);
        Generator().StageOnStartingRoom();
        Run(3);
    }
    void SkipTo(DungeonLevel level, int subLevelIndex) {
        SkipToSubLevel(level, subLevelIndex);
        Run(3);
    }

    // ---- From room to room

    // Until the player has come into the next room, or is on the way home.
    void GoOn() {
        const engine::SpawnRef left = &Room();
        WalkOn();
        WaitUntil([&] { return !left || !left->CurIfPlayerInRoom; }, "left the room");
        WaitUntil([] { return !Carrying::IsUnderWay(); }, "put down");
    }

    void WaitForEnemies() {
        WaitUntil([] { return !Room().CheckRoomIfCleared(); }, "met an enemy");
        Run(0.3); // the others of its wave
    }

    // Every enemy dies as it comes.
    void WinTheFight() {
        WaitUntil(
            [] {
                Room().KillAllAliveEnemy();
                return Room().IsCleared();
            },
            "won the fight", 40);
    }

    // Until the cabin has landed.
    void DefeatTheBoss(BasicBossRoom& room) {
        if (auto* lever = room.Object().FindBelow<AXSwitch>()) StepUpAndUse(*lever);
        WaitUntil(
            [&] {
                // All at once, before it can hide behind its next stage.
                for (int hit = 0; hit < 10; hit++) room.CurMainBoss->Hurt({}, {.damage = 5000});
                return room.HasDefeatedBoss;
            },
            "defeated the boss", 60);
        WaitUntil([&] { return room.CabinToNextLv->Object().Active(); }, "saw the cabin");
        Run(4.5);
    }

    // ---- Home and out again

    void WaitAtHome() {
        WaitUntil([] { return Level().GamePart() == PartOfGame::AtBornPlace; }, "came home");
        Run(2.5);
        if (auto* dailyReward = world.FindObject("ConfirmBtn"))
            Tap(*dailyReward->Find<engine::Button>());
    }
    void Leave() {
        Level().BackToBornPlace(LeaveDungeonReason::Manually);
        WaitAtHome();
    }
    void Launch() {
        Level().LaunchRocketToStartLevel();
        WaitForControl();
    }
};
