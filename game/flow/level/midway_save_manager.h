#pragma once

#include "foundation/objects/singletons.h"
#include "foundation/persistence/midrun.h"

#include <filesystem>

// What there is of a run, as one record. Runs are not continued after a restart yet: nothing writes
// the file, and one from elsewhere is gone as soon as the player dies.
class MidwaySaveManager : public Kelvane::SingletonMonoClass<MidwaySaveManager>,
                          public IMidwaySaveable {
public:
    struct MidwaySaveData {
        ZoDirovu::SaveDataContainer Dungeon, Loot, Player, Equipment, Talent;
        std::string GameVersion;

        static void Describe(engine::Fields<MidwaySaveData>& fields);
    };

    static std::filesystem::path FullPath();

    ZoDirovu::SaveDataContainer ExtractMidway() override; // there has to be a player
    void ResetMidway(const ZoDirovu::SaveDataContainer&) override {}
    void RedoMidway(const ZoDirovu::SaveDataContainer&) override {}
    void Load() {}
    static void Clear();

    void OnFirstFrame() override;
};
