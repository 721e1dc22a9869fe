#include "game/flow/level/midway_save_manager.h"

#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "engine/storage/files.h"
#include "game/flow/level/neighbours.h"

#include <gtest/gtest.h>

namespace {

class Pilot : public engine::Component, public LevelPlayer, public IMidwaySaveable {
public:
    void OnCreate() override { BecomeCurrent(); }
    engine::SceneObject* PlayerObj() const override { return &Object(); }
    ZoDirovu::SaveDataContainer ExtractMidway() override {
        return ZoDirovu::SaveDataContainer(std::string("at the gate"));
    }
    void ResetMidway(const ZoDirovu::SaveDataContainer&) override {}
    void RedoMidway(const ZoDirovu::SaveDataContainer&) override {}
};

} // namespace

TEST(MidwaySave, HoldsThePlayerAndEndsWithHim) {
    engine::HeadlessScene scene;
    auto& manager = scene.Add<MidwaySaveManager>();
    auto& player = scene.Add<Pilot>();
    scene.Frames(1);
    const auto run = manager.ExtractMidway().Unbox<MidwaySaveManager::MidwaySaveData>();
    EXPECT_EQ(run.Player.Unbox<std::string>(), "at the gate");
    EXPECT_EQ(run.GameVersion, "");

    engine::WriteFile(MidwaySaveManager::FullPath(), "a run");
    LevelPlayer::OnDied.Raise(player);
    EXPECT_FALSE(std::filesystem::exists(MidwaySaveManager::FullPath()));
    LevelPlayer::OnDied.Raise(player); // there is nothing left to be removed
}
