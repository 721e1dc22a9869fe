/*
 * Checks levels, shared tasks, restoring, refused nodes and level texts of the module stack. Each
 * test writes its nodes as JSON, has them read into a tree of one floor and passes that to a
 * RespawnPeripheralModule, whose nodes it then drives directly, without paying. The fixture sets
 * up a scene and the game content before each test.
 */
#include "actors/player/player.h"
#include "engine/content/field_json.h"
#include "engine/headless_scene.h"
#include "game/flow/level/main_level_scene.h"
#include "game/modules/peripheral_module.h"
#include "game/testing/game_content.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using Modules::ModuleNode;

namespace {

// The doubled braces are fmt's escape for single ones. The levels are pasted in as raw JSON, so a
// test can add fields such as InitialLevel.
std::string EmblemNode(int id, const char* task, const char* levels = R"("MaxLevel": 3)") {
    return fmt::format(R"({{"m_id": {}, "m_task": "{}", "m_config":
        {{"is": "ProvideDizedevEmblemWhenDiedTaskConfig", "m_provideNum": 10, {}}}}})",
                       id, task, levels);
}

struct ModuleStackTest : testing::Test {
    // As a member it exists before the constructor's body loads the content.
    engine::HeadlessScene scene;

    ModuleStackTest() { LoadGameContent(); }

    static std::unique_ptr<RespawnPeripheralModule> OneFloorOf(const std::string& nodes) {
        // This tree dies on return, so the module works only if it keeps nothing that points into
        // it.
        Modules::ModuleStack authored;
        // Unknown fields are refused, so a misspelt name in a test's JSON can't pass unnoticed.
        engine::FieldReader(engine::FieldReader::Unknown::Refused)
            .Read(engine::ClassOf<Modules::ModuleStack>(), &authored,
                  engine::ParseJson(R"({"m_floors": [{"m_nodes": [)" + nodes + "]}]}", "test"));
        return std::make_unique<RespawnPeripheralModule>(authored);
    }
    static ModuleNode& Node(const std::unique_ptr<RespawnPeripheralModule>& module, size_t index) {
        return *module->Stack().Nodes().at(index);
    }
    static auto& DeathsOf(const ModuleNode& node) {
        // Casting to a reference throws std::bad_cast if the configuration counts no deaths.
        return dynamic_cast<Modules::RecordDeathNumberTaskConfig&>(node.Config());
    }
};

} // namespace

TEST_F(ModuleStackTest, LevelsBeginAtTheInitialOneAndEndAtTheTop) {
    const auto module =
        OneFloorOf(EmblemNode(1, "BadgeRecycleTask", R"("InitialLevel": 2, "MaxLevel": 3)"));
    // The level is read before each activation: 0 goes straight to the initial 2, then to 3, where
    // another activation changes nothing.
    for (int level : {0, 2, 3, 3}) {
        EXPECT_EQ(Node(module, 0).Level(), level);
        Node(module, 0).Activate();
    }
}

TEST_F(ModuleStackTest, ANodeThatTakesASharedTaskBackKeepsWhatWasBought) {
    const auto module =
        OneFloorOf(EmblemNode(1, "BadgeRecycleTask") + "," + EmblemNode(2, "BadgeRecycleTask"));
    ModuleNode &first = Node(module, 0), &second = Node(module, 1);
    // The first node reaches level 2 before the second takes over their task at level 1.
    for (ModuleNode* node : {&first, &first, &second}) node->Activate();
    EXPECT_EQ(first.Task().CurrentConfig(), &second.Config());
    EXPECT_EQ(first.Level(), 2);

    // The task runs for the second node now, so this goes through RestoreLevel(2 + 1); a plain new
    // run would start again at the initial level.
    first.Activate();
    EXPECT_EQ(second.Task().CurrentConfig(), &first.Config());
    EXPECT_EQ(first.Level(), 3);
    EXPECT_EQ(second.Level(), 1);
}

TEST_F(ModuleStackTest, ARestoreBringsEveryNodeToWhatWasSavedHoweverOftenItRuns) {
    Kelvane::PersistentData saved;
    {
        // The older module is gone at the end of this block, so only the saved data carry its
        // state over.
        const auto older = OneFloorOf(EmblemNode(1, "BadgeRecycleTask"));
        Node(older, 0).RestoreLevel(2);
        DeathsOf(Node(older, 0)).AssignDeathNumber(4);
        saved = older->Persist();
    }
    // The saved node 1 now stands behind a new node 7, so a match by position would fail. The name
    // "BadgeRecycleTask 2" gives the new node a task of its own.
    const auto module =
        OneFloorOf(EmblemNode(7, "BadgeRecycleTask 2") + "," + EmblemNode(1, "BadgeRecycleTask"));
    ModuleNode &added = Node(module, 0), &old = Node(module, 1);
    for (int times = 0; times < 2; times++) {
        module->Restore(saved);
        EXPECT_EQ(old.Level(), 2);
        EXPECT_TRUE(old.Task().IsRunning());
        EXPECT_EQ(DeathsOf(old).ConsecutiveDeathNum(), 4);
        EXPECT_EQ(added.Level(), 0);
        EXPECT_FALSE(added.Task().IsRunning());
        // Buying the new node makes the second pass harder: the restore must take it back to level
        // 0 and stop its task, as the saved data don't know it.
        added.Activate();
    }
}

TEST_F(ModuleStackTest, NodesThatCantWorkAreRefused) {
    // These two fail while the tree is built: the first names no module task, the second has no
    // configuration.
    EXPECT_THROW(OneFloorOf(EmblemNode(1, "Player")), std::runtime_error);
    EXPECT_THROW(OneFloorOf(R"({"m_task": "Comm"})"), std::runtime_error);
    // The task exists but doesn't take this configuration, which shows only when it runs. The
    // temporary module lives until the end of the full expression, so the node is still there for
    // Activate.
    EXPECT_THROW(Node(OneFloorOf(EmblemNode(1, "Comm")), 0).Activate(), std::bad_cast);
}

TEST_F(ModuleStackTest, WordsTellThisLevelAndTheNext) {
    static constexpr const char* k_emblems =
        R"("is": "ProvideDizedevEmblemWhenDiedTaskConfig", "m_provideNum": 10, "MaxLevel": 3)";
    static constexpr const char* k_property = R"("is": "DeathNumberAffectPropertyTaskConfig",
        "m_influenceValue": {"m_value": 0.05, "m_min": 0.02, "m_max": 0.3}, "MaxLevel": 3)";
    static constexpr const char* k_share = R"("is": "RetainCurrencyConfig", "m_rate": 0.25)";
    // For k_property at level 2 the halves are 0.05 * 2 * 100 = 10 and 0.05 * 3 * 100 = 15.
    const struct {
        const char* config;
        int level;
        const char *words, *shown;
    } cases[] = {
        {k_emblems, 0, "+{value}", "+10|+20"},
        {k_emblems, 1, "+{value}", "+10|+20"},
        {k_emblems, 2, "+{value}", "+20|+30"},
        {k_emblems, 3, "+{value}", "+30|"},
        {k_property, 2, "{value}, {min} to {max}", "10, 2 to 30|15, 2 to 30"},
        {k_share, 0, "{value}%", "25%|50%"},
        {k_share, 1, "{value}%", "25%|"},
        {R"("is": "ImmortalizeConfig")", 0, "{value}", "{value}|"},
    };
    for (const auto& [config, level, words, shown] : cases) {
        const auto module =
            OneFloorOf(fmt::format(R"({{"m_task": "Comm", "m_config": {{{}}}}})", config));
        // The level is set without running the task, so "Comm" will do for each kind of
        // configuration.
        Node(module, 0).Config().CurrentLevel.Set(level);
        EXPECT_EQ(Node(module, 0).Config().ToString(words), shown);
    }
}
