/*
 * Checks that the boxed record carries the player's own extract unchanged, and that his death
 * removes the file from disk.
 */
#include "game/flow/level/midway_save_manager.h"

#include "actors/player/player.h"
#include "engine/fields.h"
#include "engine/storage/files.h"
#include "game/flow/testing/played_game.h"

#include <gtest/gtest.h>

TEST(MidwaySave, HoldsThePlayerAndEndsWithHim) {
    PlayedGame game;
    game.ArriveAtHome();
    Player& player = *Player::Current();
    auto& manager = game.On<MidwaySaveManager>("MidwaySaveManager");
    const auto run = manager.ExtractMidway().Unbox<MidwaySaveManager::MidwaySaveData>();
    EXPECT_EQ(run.Player.Json, player.ExtractMidway().Json);
    EXPECT_EQ(run.GameVersion, "");

    // A file has to be there first, or the check after the death would prove nothing.
    engine::WriteFile(MidwaySaveManager::FullPath(), "a run");
    player.Death();
    EXPECT_FALSE(std::filesystem::exists(MidwaySaveManager::FullPath()));
    // Clear runs again with the file already gone, which must not throw.
    Player::OnDied.Raise(player); // there is nothing left to be removed
}
