/*
 * Runs the tree of upgrades: floors of nodes, each with a configuration and a task that it may
 * share. WorkingCopy turns the authored asset into a playable tree by making the tasks and setting
 * the runtime pointers; then Activate and RestoreLevel move nodes between levels, and the level
 * sums of the floors decide what is open.
 */
#include "game/modules/module_stack.h"

#include <fmt/core.h>

namespace ZoDirovu::ModuleStack {

// ---- Tasks

void INodeTask::Run(TaskConfig& config) {
    RequireKindOf(config);
    // Cancelling comes before m_config changes, so CancelImpl still finds the configuration with
    // which the task ran.
    if (m_config && m_config != &config) Cancel();
    // A second run with the same configuration skips Cancel, so the hooks are cleared here too;
    // otherwise the old ones would stay beside the new.
    m_hooks.clear();
    m_config = &config;
    config.Activate();
    RunImpl();
    m_isRunning = true;
}

void INodeTask::Cancel() {
    m_isRunning = false;
    m_hooks.clear();
    CancelImpl();
}

// ---- Nodes

void ModuleNode::Describe(engine::Fields<ModuleNode>& fields) {
    fields.Add<&ModuleNode::Name, &ModuleNode::m_id, &ModuleNode::m_task, &ModuleNode::m_config>();
}

void ModuleNode::Activate() {
    if (IsRunning())
        Task().Upgrade();
    else if (Level() == 0)
        Task().Run(Config());
    else // another node has taken its task, and running it again must not cost what was bought
        RestoreLevel(Level() + 1);
}

void ModuleNode::RestoreLevel(int level) {
    // A level below the initial one counts as not bought: with an InitialLevel of 2, a saved 1
    // becomes 0.
    const bool isBought = level > 0 && level >= Config().InitialLevel;
    if (isBought && !IsRunning()) Task().Run(Config());
    if (!isBought && IsRunning()) Task().Cancel();
    // Set comes last because Run activates the configuration, which can change its level.
    Config().CurrentLevel.Set(isBought ? level : 0);
}

// ---- Floors

void ModuleFloor::Describe(engine::Fields<ModuleFloor>& fields) {
    fields.Add<&ModuleFloor::m_nodes, &ModuleFloor::m_reachNextNeedLevelNum>();
}

int ModuleFloor::LevelSum() const {
    int sum = 0;
    for (const ModuleNode& node : m_nodes) sum += node.Level();
    return sum;
}

// ---- The stack

void ModuleStack::Describe(engine::Fields<ModuleStack>& fields) {
    fields.Base<engine::Asset>();
    fields.Add<&ModuleStack::m_floors>();
}

std::unique_ptr<ModuleStack> ModuleStack::WorkingCopy() const {
    auto copy = std::make_unique<ModuleStack>();
    copy->m_floors = m_floors;
    for (size_t floor = 0; floor < Count(); floor++)
        for (ModuleNode& node : copy->m_floors[floor].m_nodes) {
            if (!node.m_config)
                throw std::runtime_error(fmt::format("module {} has no configuration", node.Id()));
            node.m_madeTask = &copy->TaskCalled(node.m_task);
            node.m_floorIdx = floor;
            node.m_config->Init(node);
            // Pointers into the floors' vectors are taken only after all floors have been copied;
            // adding nodes later could leave them dangling.
            copy->m_nodes.push_back(&node);
        }
    return copy;
}

INodeTask& ModuleStack::TaskCalled(const std::string& name) {
    engine::Owned<INodeTask>& task = m_tasks[name];
    // The class name ends at the first blank, but the whole name is the key: "Comm" and "Comm 2"
    // are two tasks of one class.
    if (!task) task.Make(engine::FindClass(name.substr(0, name.find(' '))));
    if (!task) throw std::runtime_error(fmt::format("'{}' is no task of a module", name));
    return *task;
}

bool ModuleStack::IsOpen(size_t floorIndex) const {
    return floorIndex == 0 || m_floors.at(floorIndex - 1).CanReachNextLevel();
}

bool ModuleStack::CanRise(const ModuleNode& node) const {
    return IsOpen(node.FloorIndex()) && !node.Config().CurrentLevel.IsMax();
}

} // namespace ZoDirovu::ModuleStack
