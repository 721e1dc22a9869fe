/*
 * Boxes the current player's state into one record, and deletes the file at FullPath as soon as a
 * player dies.
 */
#include "game/flow/level/midway_save_manager.h"

#include "actors/player/player.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "foundation/persistence/io_helper.h"

using ZoDirovu::SaveDataContainer;

void MidwaySaveManager::MidwaySaveData::Describe(engine::Fields<MidwaySaveData>& fields) {
    using M = MidwaySaveData;
    fields.Add<&M::Dungeon, &M::Loot, &M::Player, &M::Equipment, &M::Talent, &M::GameVersion>();
}

std::filesystem::path MidwaySaveManager::FullPath() {
    return ZoDirovu::ConstString::SavePath() / "Mid.sav";
}

void MidwaySaveManager::OnFirstFrame() {
    Player::OnDied.Connect(this, [](Player&) { Clear(); });
}

SaveDataContainer MidwaySaveManager::ExtractMidway() {
    MidwaySaveData run;
    run.Player = Player::Current()->ExtractMidway();
    return SaveDataContainer(run);
}

void MidwaySaveManager::Clear() {
    // The overload with an error code doesn't throw. A file that isn't there leaves the code
    // clear, so a second death logs nothing and just a real failure is reported.
    std::error_code problem;
    std::filesystem::remove(FullPath(), problem);
    if (problem)
        engine::LogError("{} can't be removed: {}", FullPath().string(), problem.message());
}
