/*
 * Runs coroutines as fibers: a Fiber owns the outermost coroutine of a chain of awaits and
 * remembers the innermost, where it goes on. Scheduler starts a fiber at once and keeps it in a
 * list; an awaiter calls Suspend to note what it waits for, and RunRoutines, RunTasks or
 * RunAfterStep resume whoever is due. Who waits for a task is resumed by TaskState::Finish
 * instead. Handles hold weak pointers only. Ended fibers stay listed, marked by hasEnded, until
 * the next pass.
 */
#include "engine/routine.h"

#include "engine/base/log.h"
#include "engine/world.h"

#include <memory_resource>

namespace engine {

namespace detail {

// For the main thread. It is never destroyed: statics may hold coroutines beyond the end of main.
static std::pmr::memory_resource& CoroutineMemory() {
#ifdef __has_feature
#if __has_feature(address_sanitizer)
    return *std::pmr::new_delete_resource(); // or it would not see who uses an ended coroutine
#endif
#endif
    static auto* const recycled = new std::pmr::unsynchronized_pool_resource;
    return *recycled;
}

void* PromiseBase::operator new(size_t size) { return CoroutineMemory().allocate(size); }

void PromiseBase::operator delete(void* frame, size_t size) {
    CoroutineMemory().deallocate(frame, size);
}

// A started coroutine with all that it awaits.
struct Fiber : std::enable_shared_from_this<Fiber> {
    // Owns the chain: an awaited Routine is kept in the frame of its awaiter, so destroying this
    // frame destroys the inner ones too.
    std::coroutine_handle<> outermost;
    std::coroutine_handle<> innermost; // where it goes on
    PromiseBase* promise;              // of the outermost one
    Identity owner;                    // of a routine
    std::shared_ptr<TaskState> state;  // of a task
    Wait wait;
    int64_t waitsSince = 0; // frame number
    bool isRunning = false; // its code is on the stack
    bool hasEnded = false;

    Fiber(std::coroutine_handle<> coroutine, PromiseBase& promise)
        : outermost(coroutine), innermost(coroutine), promise(&promise) {
        promise.fiber = this;
    }
    ~Fiber() { Release(); }

    static std::shared_ptr<Fiber> For(std::coroutine_handle<> coroutine, PromiseBase& promise) {
        const std::pmr::polymorphic_allocator<Fiber> memory(&CoroutineMemory());
        return std::allocate_shared<Fiber>(memory, coroutine, promise);
    }

    void Release() {
        if (outermost) std::exchange(outermost, {}).destroy();
    }

    // A fiber that is stopped by its own code finishes the part up to its next wait.
    void Stop() {
        hasEnded = true;
        // A coroutine can be destroyed only while it is suspended; Resume does it after the
        // running part.
        if (!isRunning) Release();
    }

    bool IsDue() const {
        // In seconds. At 60 frames a second, a wait of 0.1 s begun in frame 2 is due in frame 8,
        // even when the added times fall a hair short.
        static constexpr double k_rounding = 1e-6;
        switch (wait.kind) {
        case Wait::Frame:
            return FrameNumber() > waitsSince;
        case Wait::GameTime:
            return Now() + k_rounding >= wait.until;
        case Wait::RealTime:
            return RealNow() + k_rounding >= wait.until;
        case Wait::Nothing:
        case Wait::Step:
        case Wait::Fibers: // resumed by the task that it waits for
            return false;
        }
        return false;
    }

    void Resume() {
        // The code that runs may clear the scheduler's lists, and the members are still needed
        // afterwards.
        const auto keptAlive = shared_from_this();
        // While it runs it waits for nothing, so a nested pass doesn't find it due.
        wait = {};
        isRunning = true;
        innermost.resume();
        isRunning = false;
        if (hasEnded) return Release();
        if (!outermost.done()) return;

        hasEnded = true;
        // The promise lies in the frame, so the failure is copied out before Release. Waiters go
        // on only after that, when the locals of the ended coroutine are gone.
        const auto failure = promise->failure;
        Release();
        if (const auto result = std::exchange(state, nullptr)) {
            result->failure = failure;
            result->Finish();
        } else if (failure)
            LogFailure(failure);
    }

    void LogFailure(std::exception_ptr failure) const {
        const auto* component = dynamic_cast<Component*>(owner.Find());
        try {
            std::rethrow_exception(failure);
        } catch (...) {
            LogCurrentException(
                fmt::format("in a routine of {}", component ? component->Class().name : "nobody"));
        }
    }
};

void Suspend(Fiber& fiber, std::coroutine_handle<> innermost, Wait wait) {
    fiber.innermost = innermost;
    fiber.wait = wait;
    fiber.waitsSince = FrameNumber();
}

std::weak_ptr<Fiber> WeakFiber(Fiber& fiber) { return fiber.weak_from_this(); }

void StartTask(std::coroutine_handle<> coroutine, PromiseBase& promise,
               std::shared_ptr<TaskState> state) {
    World::Current().Scheduler().StartTask(coroutine, promise, std::move(state));
}

// Runs when the last holder lets go. HasFailed doesn't count as awaiting, so a further failure
// among the tasks of All is still logged unless somebody else awaits it.
TaskState::~TaskState() {
    if (!failure || isAwaited) return;
    try {
        std::rethrow_exception(failure);
    } catch (...) {
        LogCurrentException("in a task that nobody waits for");
    }
}

void TaskState::Finish() {
    // Set first, so that whoever is resumed below and asks again doesn't wait once more. The list
    // is moved out, as resumed code may reach this state again.
    isDone = true;
    for (const auto& weak : std::exchange(waiting, {}))
        if (const auto fiber = weak.lock(); fiber && !fiber->hasEnded) fiber->Resume();
}

} // namespace detail

using detail::Fiber;

bool RoutineHandle::IsRunning() const {
    const auto fiber = m_fiber.lock();
    return fiber && !fiber->hasEnded;
}

void RoutineHandle::Stop() {
    if (const auto fiber = m_fiber.lock()) fiber->Stop();
}

Waiting NextFrame() { return {{detail::Wait::Frame}}; }
Waiting NextStep() { return {{detail::Wait::Step}}; }
Waiting Seconds(double game) {
    // The end is fixed when this is called, not when the result is awaited.
    return game > 0 ? Waiting{{detail::Wait::GameTime, Now() + game}} : NextFrame();
}
Waiting RealSeconds(double real) {
    return real > 0 ? Waiting{{detail::Wait::RealTime, RealNow() + real}} : NextFrame();
}
Routine Until(std::function<bool()> condition) {
    while (!condition()) co_await NextFrame();
}

Task<> OnWorker(std::function<void()> work) { return World::Current().AddWork(std::move(work)); }

Scheduler::~Scheduler() { Clear(); }

void Scheduler::Clear() {
    m_routines.clear();
    m_tasks.clear();
}

RoutineHandle Scheduler::Start(Identified* owner, Routine routine) {
    // Taken from the Routine, whose destructor would otherwise destroy what the fiber now owns.
    const auto coroutine = std::exchange(routine.m_coroutine, {});
    const auto fiber = Fiber::For(coroutine, coroutine.promise());
    fiber->owner = owner;
    m_routines.push_back(fiber);
    fiber->Resume();
    return RoutineHandle(fiber);
}

void Scheduler::StartTask(std::coroutine_handle<> coroutine, detail::PromiseBase& promise,
                          std::shared_ptr<detail::TaskState> state) {
    // The coroutine is suspended at its start, so it may be resumed from here. A task without any
    // wait has finished, and its frame is gone, when this returns.
    const auto fiber = Fiber::For(coroutine, promise);
    fiber->state = std::move(state);
    m_tasks.push_back(fiber);
    fiber->Resume();
}

void Scheduler::StopOwnedBy(const Identified* owner) {
    for (size_t i = 0; i < m_routines.size(); i++) // the end of one may start another
        if (m_routines[i]->owner == Identity(owner)) m_routines[i]->Stop();
}

// Who begins to wait meanwhile has its turn the next time.
static void ResumeDue(std::vector<std::shared_ptr<Fiber>>& fibers, bool (*isDue)(const Fiber&)) {
    std::erase_if(fibers, [](const auto& fiber) { return fiber->hasEnded; });
    const size_t count = fibers.size();
    for (size_t i = 0; i < count; i++) {
        // A copy, as the resumed code may start another fiber and make the vector move its
        // elements.
        const auto fiber = fibers[i];
        if (!fiber->hasEnded && isDue(*fiber)) fiber->Resume();
    }
}

static bool IsDue(const Fiber& fiber) { return fiber.IsDue(); }

void Scheduler::RunRoutines() { ResumeDue(m_routines, IsDue); }
void Scheduler::RunTasks() { ResumeDue(m_tasks, IsDue); }

void Scheduler::RunAfterStep() {
    const auto waitsForStep = [](const Fiber& fiber) {
        return fiber.wait.kind == detail::Wait::Step;
    };
    ResumeDue(m_routines, waitsForStep);
    ResumeDue(m_tasks, waitsForStep);
}

} // namespace engine
