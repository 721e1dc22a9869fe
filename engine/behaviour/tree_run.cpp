/*
 * Builds one life of a behaviour tree from its authored tasks and variables and drives it tick by
 * tick. The constructor copies the parts, links parents to children and notes which children are
 * watched. A tick first asks watched conditions whether their answer has changed, which may abort
 * running branches, and then runs the root. Calls into tasks go through a guard that logs an
 * exception, so that the tick goes on. Numbered ticks and answers decide what may start again and
 * which answers still count.
 */
#include "engine/behaviour/tree_run.h"

#include "engine/base/log.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/templates.h"

namespace engine {

TreeRun::TreeRun(BehaviourTree& tree, const TreeFile& file) : m_tree(tree), m_file(file) {
    for (const auto& variable : file.Variables())
        m_variables.emplace_back(variable.authored)->StartFrom(*variable.authored);

    for (const auto& entry : file.Tasks()) {
        BehaviourTask& task = *m_ownedTasks.emplace_back(entry.authored);
        task.m_run = this;
        m_tasks.push_back(&task);
        // The root is its own parent in the file, so linking it would make it a child of itself.
        if (m_tasks.size() == 1) continue;
        task.m_parent = m_tasks[entry.parent];
        task.m_parent->m_children.push_back(&task);
        auto* composite = dynamic_cast<CompositeTask*>(task.m_parent);
        if (composite && composite->m_watch != Watch::None)
            m_watched.push_back(
                {&task, composite, dynamic_cast<CompositeTask*>(composite->m_parent)});
    }
    // This takes a second pass, because a reference may point at a task that is copied later.
    for (const auto& task : m_ownedTasks)
        task.Class()->ForEachRef(task.Get(), this, [](void* run, UntypedRef& ref) {
            static_cast<TreeRun*>(run)->PointAtOwnParts(ref);
        });
}

void TreeRun::PointAtOwnParts(UntypedRef& ref) const {
    // Copies stand at the same index as their originals, so a match on the authored identity
    // yields the copy. Other references stay as they are.
    const auto among = [&](const auto& entries, const auto& copies) {
        for (size_t i = 0; i < copies.size(); i++)
            if (ref.identity == Identity(entries[i].authored.Get()))
                ref = Redirected(ref, *copies[i]);
    };
    among(m_file.Tasks(), m_ownedTasks);
    among(m_file.Variables(), m_variables);
}

SharedVariable* TreeRun::FindVariable(std::string_view name) const {
    for (size_t i = 0; i < m_variables.size(); i++)
        if (m_file.Variables()[i].name == name) return m_variables[i].Get();
    return nullptr;
}

template <class Call> bool TreeRun::Guarded(BehaviourTask& task, Call call) {
    try {
        call();
        return true;
    } catch (...) {
        const auto& owned = *std::ranges::find(m_ownedTasks, &task, &Owned<BehaviourTask>::Get);
        LogCurrentException(
            fmt::format("in {} of {}", owned.Class()->name, m_tree.Object().Name()));
        return false;
    }
}

// ---- A tick

void TreeRun::Tick() {
    m_isBusy = true;
    if (m_ticks++ == 0)
        for (BehaviourTask* task : m_tasks) Guarded(*task, [&] { task->OnLoad(); });
    AskWatched();
    Run(*m_tasks[0]);
    // The changed condition counts for this tick alone and must not steer a later start.
    m_changed = nullptr;
    m_isBusy = false;
    if (m_isStopping) Stop();
}

void TreeRun::Stop() {
    m_isStopping = true;
    // Within a tick only the flag is set, and Tick calls again at its end. Being busy also keeps a
    // Stop from within OnEnd from beginning a second round.
    if (std::exchange(m_isBusy, true)) return;
    End(*m_tasks[0], Reason::Finished);
    m_isBusy = m_isStopping = false;
}

// Once the tree is to stop everything seems to run on, and so the tick unwinds.
TaskStatus TreeRun::Run(BehaviourTask& task) {
    // A task that has started and ended in this tick reports Running and starts again in the next
    // at the earliest.
    const bool mustWait = !task.m_isRunning && task.m_startedAt == m_ticks;
    if (m_isStopping || mustWait) return TaskStatus::Running;

    // An exception in OnStart or OnTick leaves this at Failure, and the task is still ended below.
    TaskStatus status = TaskStatus::Failure;
    if ((task.m_isRunning || Start(task)) && !m_isStopping)
        Guarded(task, [&] { status = task.OnTick(); });
    // When stopping, m_isRunning stays set, so that Stop still finds the task and ends it.
    if (m_isStopping || status == TaskStatus::Running) return TaskStatus::Running;

    End(task, Reason::Finished);
    task.m_answeredAt = ++m_answers;
    return task.m_answer = SuccessIf(status == TaskStatus::Success);
}

bool TreeRun::Start(BehaviourTask& task) {
    task.m_isRunning = true;
    task.m_startedAt = m_ticks;
    task.m_answer = TaskStatus::Inactive;

    // One that goes on at a changed condition still watches those that had answered before it.
    const bool resumes = m_changed && m_changed->m_parent == &task;
    ForgetAnswers(task, resumes ? m_changed->m_answeredAt : 0);
    if (!task.m_children.empty())
        if (auto* composite = dynamic_cast<CompositeTask*>(&task))
            composite->m_lastStatus = TaskStatus::Inactive;

    return Guarded(task, [&] {
        task.OnStart();
        if (resumes) TurnTo(*m_changed);
    });
}

void TreeRun::End(BehaviourTask& task, Reason reason) {
    // Clearing the flag first makes a repeated End do nothing. Children end before their parent.
    if (!std::exchange(task.m_isRunning, false)) return;
    for (BehaviourTask* child : task.m_children) End(*child, reason);
    if (reason == Reason::Aborted) Guarded(task, [&] { task.OnAbort(); });
    Guarded(task, [&] { task.OnEnd(); });
}

// ---- Watches

CompositeTask* TreeRun::WhoWouldAbort(const Watched& watched) const {
    const auto& [condition, composite, above] = watched;
    if (condition->m_answer == TaskStatus::Inactive) return nullptr;
    // While the composite runs, Own lets it abort itself and Later does not. Once it has answered
    // and the one above still runs, it is the other way round.
    if (composite->m_isRunning) return composite->m_watch != Watch::Later ? composite : nullptr;
    const bool siblingRuns =
        above && above->m_isRunning && composite->m_answer != TaskStatus::Inactive;
    return siblingRuns && composite->m_watch != Watch::Own ? above : nullptr;
}

void TreeRun::AskWatched() {
    for (const Watched& watched : m_watched) {
        const CompositeTask* aborting = WhoWouldAbort(watched);
        if (!aborting || m_isStopping) continue;
        BehaviourTask& condition = *watched.condition;
        TaskStatus answer = TaskStatus::Failure;
        Guarded(condition, [&] { answer = condition.AskAgain(); });
        // A condition that throws counts as Failure, while Running or Inactive changes nothing.
        const bool isAnswer = answer == TaskStatus::Success || answer == TaskStatus::Failure;
        if (!isAnswer || answer == condition.m_answer) continue;

        if (aborting == watched.composite) return AbortTo(condition);
        // The composite has ended, so the one above turns back to it, and Start then uses
        // m_changed to go on at this condition.
        m_changed = &condition;
        return AbortTo(*watched.composite);
    }
}

// The child is to run again, and what its siblings have answered since is void.
void TreeRun::AbortTo(BehaviourTask& child) {
    for (BehaviourTask* sibling : child.m_parent->m_children) End(*sibling, Reason::Aborted);
    // If siblings answered as 4, 5 and 6 and the child is 5, then 5 and 6 become Inactive and 4
    // stays.
    ForgetAnswers(*child.m_parent, child.m_answeredAt);
    Guarded(*child.m_parent, [&] { TurnTo(child); });
}

void TreeRun::ForgetAnswers(const BehaviourTask& parent, uint64_t since) {
    for (BehaviourTask* child : parent.m_children)
        if (child->m_answeredAt >= since) child->m_answer = TaskStatus::Inactive;
}

void TreeRun::TurnTo(BehaviourTask& child) {
    // The cast holds because children get here by way of m_watched, where the parent is known to
    // be a composite.
    auto& composite = static_cast<CompositeTask&>(*child.m_parent);
    const auto& children = composite.m_children;
    composite.m_lastStatus = TaskStatus::Inactive;
    composite.OnAbortTo(size_t(std::ranges::find(children, &child) - children.begin()));
}

} // namespace engine
