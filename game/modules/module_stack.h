#pragma once

#include "engine/content/asset.h"
#include "engine/fields.h"
#include "game/modules/node_task.h"

#include <map>

namespace ZoDirovu::ModuleStack {

// One thing to buy: a task, and the numbers with which it runs.
class ModuleNode {
public:
    static void Describe(engine::Fields<ModuleNode>& fields);

    std::string Name; // for the authors: what the player reads stands in the tables

    uint32_t Id() const { return m_id; }
    INodeTask& Task() const { return *m_madeTask; }
    TaskConfig& Config() const { return *m_config; }
    int Level() const { return m_config->CurrentLevel; }
    size_t FloorIndex() const { return m_floorIdx; }

    void Activate(); // the first level, or the next one
    void RestoreLevel(int level);

private:
    friend class ModuleStack;

    bool IsRunning() const { return Task().IsRunning() && Task().CurrentConfig() == &Config(); }

    uint32_t m_id = 0;
    // Its class. Nodes that name the same share one task, which runs for the one that was bought
    // last; a second task of a class is called "Comm 2".
    std::string m_task;
    engine::Owned<TaskConfig> m_config;

    INodeTask* m_madeTask = nullptr;
    size_t m_floorIdx = 0;
};

class ModuleFloor {
public:
    static void Describe(engine::Fields<ModuleFloor>& fields);

    size_t Count() const { return m_nodes.size(); }
    auto begin() const { return m_nodes.begin(); }
    auto end() const { return m_nodes.end(); }

    int LevelSum() const;
    int ReachNextNeedLevelNum() const { return m_reachNextNeedLevelNum; }
    bool CanReachNextLevel() const { return LevelSum() >= m_reachNextNeedLevelNum; }

private:
    friend class ModuleStack;

    std::vector<ModuleNode> m_nodes;
    int m_reachNextNeedLevelNum = 0;
};

// The tree of upgrades that outlast a run, from the lowest floor up. The asset is never played
// with: each game works on a copy of its own.
class ModuleStack final : public engine::Asset {
public:
    static void Describe(engine::Fields<ModuleStack>& fields);

    // With nothing bought. Throws for a node without a task or a configuration.
    std::unique_ptr<ModuleStack> WorkingCopy() const;

    size_t Count() const { return m_floors.size(); }
    const ModuleFloor& operator[](size_t index) const { return m_floors.at(index); }
    auto begin() const { return m_floors.begin(); }
    auto end() const { return m_floors.end(); }
    const std::vector<ModuleNode*>& Nodes() const { return m_nodes; } // floor by floor

    bool IsOpen(size_t floorIndex) const;
    bool CanRise(const ModuleNode& node) const; // whatever the player can pay

private:
    INodeTask& TaskCalled(const std::string& name);

    std::vector<ModuleFloor> m_floors;

    std::vector<ModuleNode*> m_nodes;
    std::map<std::string, engine::Owned<INodeTask>> m_tasks;
};

} // namespace ZoDirovu::ModuleStack
