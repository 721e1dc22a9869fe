/*
 * Implements the tasks that steer a tree: composites that pick the child to run next, decorators
 * that alter the answer of one child, and a timed wait. A tick goes down from parent to child
 * through Run, and the status comes back up. A child that is still running ends the composite's
 * loop for this tick, and the turn it keeps lets the next tick go on from there.
 */
#include "engine/behaviour/tasks.h"

#include "engine/base/random.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/behaviour/tree_run.h"
#include "engine/fields.h"

#include <numeric>

namespace engine {

BehaviourTree& BehaviourTask::Tree() const { return m_run->Tree(); }
SceneObject& BehaviourTask::Object() const { return Tree().Object(); }
TaskStatus BehaviourTask::Run(BehaviourTask& child) { return m_run->Run(child); }

// ---- Composites

void CompositeTask::Describe(Fields<CompositeTask>& fields) {
    fields.Base<BehaviourTask>();
    fields.AddAs<&CompositeTask::m_watch>("watch");
}

void CompositeTask::OnStart() {
    m_order.resize(Children().size());
    std::iota(m_order.begin(), m_order.end(), 0);
    m_turn = 0;
}

void CompositeTask::OnAbortTo(size_t child) {
    // m_turn counts places in the order, not children: with the order 2, 0, 1, child 0 has turn 1.
    m_turn = size_t(std::ranges::find(m_order, child) - m_order.begin());
}

TaskStatus CompositeTask::OnTick() {
    // CanGoOn has to come before CurrentChild, which would otherwise index past the end of the
    // order.
    while (CanGoOn()) {
        const TaskStatus status = Run(*Children()[CurrentChild()]);
        if (status == TaskStatus::Running) return status;
        m_lastStatus = status;
        OnChildFinished(status);
    }
    return m_lastStatus;
}

bool Sequence::CanGoOn() const {
    return CompositeTask::CanGoOn() && LastStatus() != TaskStatus::Failure;
}

bool Selector::CanGoOn() const {
    return CompositeTask::CanGoOn() && LastStatus() != TaskStatus::Success;
}

void RandomSelector::OnStart() {
    Selector::OnStart();
    Shuffles().Shuffle(m_order);
}

void PrioritySelector::OnStart() {
    Selector::OnStart();
    // This sort is not stable, so the index in the key is what keeps equal priorities in place.
    std::ranges::sort(m_order, {},
                      [this](size_t i) { return std::pair(-Children()[i]->Priority(), i); });
}

// The first child alone decides. The others run until they have answered once, and their answers
// are dropped.
TaskStatus Parallel::OnTick() {
    const TaskStatus status = Run(*Children()[0]);
    if (status == TaskStatus::Running)
        for (BehaviourTask* child : Children().subspan(1))
            if (!HasAnswered(*child)) Run(*child);
    return status;
}

// ---- Decorators

void DecoratorTask::Describe(Fields<DecoratorTask>& fields) { fields.Base<BehaviourTask>(); }

static TaskStatus Inverted(TaskStatus status) {
    // Inactive has to pass unchanged as well: from AskAgain it means that the child is not
    // watched.
    const bool isAnswer = status == TaskStatus::Success || status == TaskStatus::Failure;
    return isAnswer ? SuccessIf(status == TaskStatus::Failure) : status;
}

TaskStatus Invert::OnTick() { return Inverted(Run(Child())); }
TaskStatus Invert::AskAgain() { return Inverted(Child().AskAgain()); }

TaskStatus Succeed::OnTick() {
    return Run(Child()) == TaskStatus::Running ? TaskStatus::Running : TaskStatus::Success;
}

void Repeat::Describe(Fields<Repeat>& fields) {
    fields.Base<DecoratorTask>();
    fields.AddAs<&Repeat::m_times>("times");
    fields.AddAs<&Repeat::m_variable>("variable");
}

TaskStatus Repeat::OnTick() {
    // A count of 0 succeeds without running the child. With 5 rounds, the first four successes
    // answer Running and the fifth Success.
    if (m_round >= Rounds()) return TaskStatus::Success;
    const TaskStatus status = Run(Child());
    return status == TaskStatus::Success && ++m_round < Rounds() ? TaskStatus::Running : status;
}

// ---- Waiting

void Wait::Describe(Fields<Wait>& fields) {
    fields.Base<BehaviourTask>();
    fields.AddAs<&Wait::m_seconds>("seconds");
}

void Wait::OnStart() { m_until = Now() + double(m_seconds); }

TaskStatus Wait::OnTick() {
    static constexpr double k_slack = 1e-6; // sums of frame times miss by that much
    return Now() + k_slack >= m_until ? TaskStatus::Success : TaskStatus::Running;
}

} // namespace engine
