#pragma once

#include "engine/clock.h"
#include "engine/ref.h"

#include <algorithm>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace engine {

namespace detail {

struct Fiber;

// What a coroutine waits for. Checked once a frame, in the order in which the coroutines began.
struct Wait {
    enum Kind { Nothing, Frame, GameTime, RealTime, Step, Fibers };
    Kind kind = Nothing;
    double until = 0;
};

struct PromiseBase {
    Fiber* fiber = nullptr;
    std::coroutine_handle<> caller; // goes on when this one has ended
    std::exception_ptr failure;

    // Each sound and rocket begins a coroutine: they use the memory of those that have ended.
    static void* operator new(size_t size);
    static void operator delete(void* frame, size_t size);

    std::suspend_always initial_suspend() noexcept { return {}; }
    void unhandled_exception() { failure = std::current_exception(); }
};

struct FinalAwaiter {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> ended) noexcept {
        const auto caller = ended.promise().caller;
        return caller ? caller : std::noop_coroutine();
    }
    void await_resume() noexcept {}
};

void Suspend(Fiber& fiber, std::coroutine_handle<> innermost, Wait wait);

// The state that the holders of a task share. Whoever waits for it goes on within the call that
// ends it.
struct TaskState {
    ~TaskState(); // logs a failure that nobody asked for
    bool isDone = false;
    bool isAwaited = false;
    std::exception_ptr failure;
    std::vector<std::weak_ptr<Fiber>> waiting;

    void Finish();
};
std::weak_ptr<Fiber> WeakFiber(Fiber& fiber);
void StartTask(std::coroutine_handle<> coroutine, PromiseBase& promise,
               std::shared_ptr<TaskState> state);

} // namespace detail

// A sequence of game events that reads like its description:
//     engine::Routine Door::OpenAndClose() {
//         SetOpen(true);
//         co_await engine::Seconds(3);
//         SetOpen(false);
//     }
// A component starts it with Start(OpenAndClose()); another routine awaits it.
class Routine {
public:
    struct promise_type : detail::PromiseBase {
        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        detail::FinalAwaiter final_suspend() noexcept { return {}; }
        void return_void() {}
    };

    Routine(Routine&& other) noexcept : m_coroutine(std::exchange(other.m_coroutine, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(m_coroutine, other.m_coroutine);
        return *this;
    }
    ~Routine() {
        if (m_coroutine) m_coroutine.destroy();
    }

    // Awaited: runs as a part of the awaiting coroutine.
    bool await_ready() const { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> caller) {
        m_coroutine.promise().fiber = caller.promise().fiber;
        m_coroutine.promise().caller = caller;
        return m_coroutine;
    }
    void await_resume() const {
        if (auto failure = m_coroutine.promise().failure) std::rethrow_exception(failure);
    }

private:
    friend class Scheduler;
    explicit Routine(std::coroutine_handle<promise_type> coroutine) : m_coroutine(coroutine) {}

    std::coroutine_handle<promise_type> m_coroutine;
};

// Tells truthfully whether the routine still runs, also from within it.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::weak_ptr<detail::Fiber> fiber) : m_fiber(std::move(fiber)) {}

    bool IsRunning() const;
    void Stop(); // a routine that stops itself finishes the part up to its next wait

private:
    std::weak_ptr<detail::Fiber> m_fiber;
};

// A sequence that belongs to nobody and may return a value. It runs at once up to its first wait.
// A failure that no one awaits is logged, and the game goes on.
template <class T = void> class Task;

namespace detail {

template <class T> struct TaskValue : TaskState {
    std::optional<T> value;
};
template <> struct TaskValue<void> : TaskState {};

template <class T> struct TaskPromiseBase : PromiseBase {
    std::shared_ptr<TaskValue<T>> state = std::make_shared<TaskValue<T>>();
    template <class U> void return_value(U&& value) {
        state->value.emplace(std::forward<U>(value));
    }
};
template <> struct TaskPromiseBase<void> : PromiseBase {
    std::shared_ptr<TaskValue<void>> state = std::make_shared<TaskValue<void>>();
    void return_void() {}
};

} // namespace detail

template <class T> class Task {
public:
    struct promise_type : detail::TaskPromiseBase<T> {
        Task get_return_object() { return Task(this->state); }
        auto initial_suspend() noexcept {
            struct StartAtOnce {
                bool await_ready() noexcept { return false; }
                void await_suspend(std::coroutine_handle<promise_type> coroutine) {
                    detail::StartTask(coroutine, coroutine.promise(), coroutine.promise().state);
                }
                void await_resume() noexcept {}
            };
            return StartAtOnce();
        }
        std::suspend_always final_suspend() noexcept { return {}; }
    };

    bool IsDone() const { return m_state->isDone; }

    bool await_ready() const { return m_state->isDone; }
    template <class Promise> void await_suspend(std::coroutine_handle<Promise> caller) {
        auto& fiber = *caller.promise().fiber;
        m_state->isAwaited = true;
        m_state->waiting.push_back(detail::WeakFiber(fiber));
        detail::Suspend(fiber, caller, {detail::Wait::Fibers});
    }
    bool HasFailed() const { return m_state->failure != nullptr; }
    T await_resume() const {
        m_state->isAwaited = true;
        if (m_state->failure) std::rethrow_exception(m_state->failure);
        if constexpr (!std::is_void_v<T>) return *m_state->value;
    }

    // A finished one, for what is at hand already.
    static Task Done(auto&&... value) {
        auto state = std::make_shared<detail::TaskValue<T>>();
        state->isDone = true;
        if constexpr (!std::is_void_v<T>)
            state->value.emplace(std::forward<decltype(value)>(value)...);
        return Task(state);
    }

private:
    template <class> friend class TaskSource;
    explicit Task(std::shared_ptr<detail::TaskValue<T>> state) : m_state(std::move(state)) {}

    std::shared_ptr<detail::TaskValue<T>> m_state;
};

// A task that is finished by hand: a click, the end of a tween, the answer of a worker.
template <class T = void> class TaskSource {
public:
    Task<T> GetTask() const { return Task<T>(m_state); }
    void Finish(auto&&... value) {
        if (m_state->isDone) return;
        if constexpr (!std::is_void_v<T>)
            m_state->value.emplace(std::forward<decltype(value)>(value)...);
        m_state->Finish();
    }
    void Fail(std::exception_ptr failure) {
        if (m_state->isDone) return;
        m_state->failure = failure;
        m_state->Finish();
    }

private:
    std::shared_ptr<detail::TaskValue<T>> m_state = std::make_shared<detail::TaskValue<T>>();
};

// Waits, for routines and tasks alike.
struct Waiting {
    detail::Wait wait;

    bool await_ready() const { return false; }
    template <class Promise> void await_suspend(std::coroutine_handle<Promise> coroutine) {
        detail::Suspend(*coroutine.promise().fiber, coroutine, wait);
    }
    void await_resume() const {}
};

Waiting NextFrame();
Waiting NextStep();                             // the next physics step, after its contacts
Waiting Seconds(double game);                   // 0 or less: the next frame
Waiting RealSeconds(double real);               // likewise
Routine Until(std::function<bool()> condition); // tested once a frame; at once when it holds

// Waits for all of them. Fails with the first failure, while the others run on.
template <class T> Task<> All(std::vector<Task<T>> tasks) {
    co_await Until([&] {
        return std::ranges::any_of(tasks, &Task<T>::HasFailed) ||
               std::ranges::all_of(tasks, &Task<T>::IsDone);
    });
    for (auto& task : tasks)
        if (task.HasFailed()) co_await task;
}

// Runs the function on another thread; what follows the co_await is on the main thread again. In
// headless play the result always arrives at the start of the next frame.
Task<> OnWorker(std::function<void()> work);

// Runs all coroutines of a world.
class Scheduler {
public:
    ~Scheduler();

    RoutineHandle Start(Identified* owner, Routine routine);
    void StartTask(std::coroutine_handle<> coroutine, detail::PromiseBase& promise,
                   std::shared_ptr<detail::TaskState> state);
    void StopOwnedBy(const Identified* owner);

    void RunRoutines();
    void RunTasks();
    void RunAfterStep();
    void Clear();

private:
    std::vector<std::shared_ptr<detail::Fiber>> m_routines; // in the order in which they began
    std::vector<std::shared_ptr<detail::Fiber>> m_tasks;
};

} // namespace engine
