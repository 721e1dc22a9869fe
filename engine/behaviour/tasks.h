#pragma once

#include "engine/behaviour/variables.h"

#include <span>

namespace engine {

class BehaviourTree;
class TreeRun;

enum class TaskStatus { Inactive, Failure, Success, Running };

constexpr TaskStatus SuccessIf(bool holds) {
    return holds ? TaskStatus::Success : TaskStatus::Failure;
}

// One step of a behaviour tree. Each pooled life of its object has a new one, with the described
// fields of the tree's file. A Ref among them names another task of the tree, a variable or an
// asset.
class BehaviourTask : public Identified {
public:
    static void Describe(Fields<BehaviourTask>&) {}

    BehaviourTree& Tree() const;
    SceneObject& Object() const;
    bool IsRunning() const { return m_isRunning; } // between its start and its end

    virtual float Priority() const { return 0; }

    virtual void OnLoad() {}  // once in a life, before the tree's first tick
    virtual void OnStart() {} // whenever it is entered; its first tick follows at once
    virtual TaskStatus OnTick() { return TaskStatus::Success; }
    virtual void OnAbort() {} // just before an end that a watch causes
    virtual void OnEnd() {}   // once for each start, for whatever reason

    // What a watch hears when it asks again. Inactive from those that it leaves alone.
    virtual TaskStatus AskAgain() { return TaskStatus::Inactive; }

protected:
    std::span<BehaviourTask* const> Children() const { return m_children; }
    // Starts the child if need be, ticks it, and ends it when it has finished.
    TaskStatus Run(BehaviourTask& child);
    // Since this task began.
    static bool HasAnswered(const BehaviourTask& child) {
        return child.m_answer != TaskStatus::Inactive;
    }

private:
    friend class TreeRun;

    TreeRun* m_run = nullptr;
    BehaviourTask* m_parent = nullptr;
    std::vector<BehaviourTask*> m_children;
    bool m_isRunning = false;
    TaskStatus m_answer = TaskStatus::Inactive;
    uint64_t m_answeredAt = 0; // counts the answers of the tree
    uint64_t m_startedAt = 0;  // counts its ticks
};

// A question. A watch asks it again by its tick alone, without start or end.
class ConditionTask : public BehaviourTask {
public:
    TaskStatus AskAgain() final { return OnTick(); }
};

// When a composite asks the conditions among its children again: while one of its own later
// children runs, or after it has finished while a later sibling of it runs.
enum class Watch { None, Own, Later, Both };

// Runs its children one after the other, as it stands all of them, and answers as the last one that
// ran.
class CompositeTask : public BehaviourTask {
public:
    static void Describe(Fields<CompositeTask>& fields);

    virtual size_t CurrentChild() const { return m_order[m_turn]; }
    virtual bool CanGoOn() const { return m_turn < m_order.size(); }
    virtual void OnChildFinished(TaskStatus) { m_turn++; }
    virtual void OnAbortTo(size_t child);

    void OnStart() override;
    TaskStatus OnTick() override;

protected:
    TaskStatus LastStatus() const { return m_lastStatus; }

    std::vector<size_t> m_order; // of the children; as they stand, unless OnStart changes it

private:
    friend class TreeRun;

    Watch m_watch = Watch::None;
    size_t m_turn = 0;
    TaskStatus m_lastStatus = TaskStatus::Inactive;
};

// Until a child fails.
class Sequence : public CompositeTask {
public:
    bool CanGoOn() const override;
};

// Until a child succeeds.
class Selector : public CompositeTask {
public:
    bool CanGoOn() const override;
};

class RandomSelector : public Selector {
public:
    void OnStart() override;
};

// The highest priority first, equal ones as they stand.
class PrioritySelector : public Selector {
public:
    void OnStart() override;
};

// Ticks all. When the first in its list finishes, it ends the others and answers as that one.
class Parallel : public CompositeTask {
public:
    TaskStatus OnTick() override;
};

// Has one child, and changes what that does or answers.
class DecoratorTask : public BehaviourTask {
public:
    static void Describe(Fields<DecoratorTask>& fields);

protected:
    BehaviourTask& Child() const { return *Children()[0]; }
};

// Around a condition it is watched like one.
class Invert : public DecoratorTask {
public:
    TaskStatus OnTick() override;
    TaskStatus AskAgain() override;
};

class Succeed : public DecoratorTask {
public:
    TaskStatus OnTick() override;
};

// One round in a tick at most. Stops at a failure.
class Repeat : public DecoratorTask {
public:
    static void Describe(Fields<Repeat>& fields);

    void OnStart() override { m_round = 0; }
    TaskStatus OnTick() override;

private:
    int Rounds() const { return m_variable ? m_variable->Value : m_times; }

    int m_times = 1;
    Ref<SharedInt> m_variable; // counts in the place of the number
    int m_round = 0;
};

class Wait : public BehaviourTask {
public:
    static void Describe(Fields<Wait>& fields);

    void OnStart() override;
    TaskStatus OnTick() override;

private:
    float m_seconds = 1; // of game time
    double m_until = 0;
};

} // namespace engine
