#pragma once

#include "dungeon/generator/dungeon_generator.h"
#include "game/range/testing/played_range.h"

#include <gtest/gtest.h>

// A real run, with the player just landed in its first room.
struct SubLevelTest : testing::Test, PlayedGame {
    using PlayedGame::Run;

    SubLevelTest() : PlayedGame(DungeonScene()) { WaitForTheLanding(); }

    static Player& Mecha() { return *Player::Current(); }
    static DungeonRoom& Here() { return *Mecha().RelativeDungRoom(); }
    static MainLevelScene& Level() { return *MainLevelScene::Instance(); }
    static QzDungeonGenerator& Dungeon() { return *QzDungeonGenerator::Instance(); }

    void WaitForTheLanding() {
        Run(1);
        for (int i = 0; i < 100 && !(Mecha().RelativeDungRoom() && Mecha().IsFreeToAct()); i++)
            Run(0.1);
    }
    // Into a room whose fight is won at once, without loot.
    void Visit(DungeonRoom& room) {
        room.ClearRoomFunctionally();
        Level().TransportPlayerToARoomPos(&room, room.ArrivalPlace(), true);
        Run(1.5);
    }
};
