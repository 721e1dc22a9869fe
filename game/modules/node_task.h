#pragma once

#include "game/modules/task_config.h"

namespace ZoDirovu::ModuleStack {

// What a module does to the game. It runs with one configuration at a time, and reads its level
// whenever it acts.
class INodeTask : public engine::Identified {
public:
    static void Describe(engine::Fields<INodeTask>&) {}

    bool IsRunning() const { return m_isRunning; }
    TaskConfig* CurrentConfig() const { return m_config; } // stays after a cancel

    // Begins at the configuration's initial level. Throws for one of another task's kind.
    void Run(TaskConfig& config);
    void Cancel();
    void Upgrade() { m_config->Upgrade(); }

protected:
    virtual void RequireKindOf(TaskConfig& config) const = 0;
    virtual void RunImpl() = 0;
    virtual void CancelImpl() {}

    void KeepWhileRunning(engine::Connection hook) { m_hooks.emplace_back(std::move(hook)); }

private:
    bool m_isRunning = false;
    TaskConfig* m_config = nullptr;
    std::vector<engine::ScopedConnection> m_hooks;
};

template <class TConfig> class NodeTask : public INodeTask {
public:
    using Config = TConfig;

    TConfig& Numbers() const { return static_cast<TConfig&>(*CurrentConfig()); }

protected:
    int Level() const { return Numbers().CurrentLevel; }

private:
    void RequireKindOf(TaskConfig& config) const final { (void)dynamic_cast<TConfig&>(config); }
};

} // namespace ZoDirovu::ModuleStack
