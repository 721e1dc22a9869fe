#pragma once

#include "engine/behaviour/tree_file.h"

namespace engine {

// The tasks and variables of one life of a tree, and the way that a tick takes through them.
class TreeRun {
public:
    TreeRun(BehaviourTree& tree, const TreeFile& file);

    BehaviourTree& Tree() const { return m_tree; }
    std::span<BehaviourTask* const> Tasks() const { return m_tasks; }
    SharedVariable* FindVariable(std::string_view name) const;

    void Tick();
    void Stop(); // from within a task: when its call has returned
    TaskStatus Run(BehaviourTask& task);

private:
    enum class Reason { Finished, Aborted };

    // A child of a composite that watches.
    struct Watched {
        BehaviourTask* condition;
        CompositeTask* composite;
        CompositeTask* above; // absent at the root and below a decorator
    };

    void PointAtOwnParts(UntypedRef& ref) const;
    void AskWatched();
    CompositeTask* WhoWouldAbort(const Watched& watched) const;
    void AbortTo(BehaviourTask& child);
    static void ForgetAnswers(const BehaviourTask& parent, uint64_t since); // of its children
    static void TurnTo(BehaviourTask& child);
    bool Start(BehaviourTask& task);
    void End(BehaviourTask& task, Reason reason);
    template <class Call> bool Guarded(BehaviourTask& task, Call call);

    BehaviourTree& m_tree;
    const TreeFile& m_file;
    std::vector<Owned<SharedVariable>> m_variables; // these three as the file has them
    std::vector<Owned<BehaviourTask>> m_ownedTasks;
    std::vector<BehaviourTask*> m_tasks;
    std::vector<Watched> m_watched;

    uint64_t m_ticks = 0;
    uint64_t m_answers = 0;
    BehaviourTask* m_changed = nullptr; // where its composite goes on when it is started anew
    bool m_isBusy = false;
    bool m_isStopping = false;
};

} // namespace engine
