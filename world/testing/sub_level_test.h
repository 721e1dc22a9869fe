#pragma once

#include "dungeon/testing/played_run.h"

#include <gtest/gtest.h>

// A real run, through which the player is carried without a fight.
struct SubLevelTest : testing::Test, PlayedRun {
    using PlayedRun::Run;

    void Visit(DungeonRoom& room) {
        room.ClearRoomFunctionally();
        Level().TransportPlayerToARoomPos(&room, room.ArrivalPlace(), true);
        Run(1.5);
    }
};
