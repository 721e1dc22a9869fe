#pragma once

#include "engine/routine.h"
#include "engine/signal.h"

namespace Kelvane::Utility {

namespace AsyncUtil {

// Runs the action once after that many seconds of game time, or of real time when it ignores the
// time scale; at once for 0 or less. With an owner it ends with that owner:
//     AsyncUtil::Invoke(0.5f, [this] { Close(); }, true, this);
void Invoke(float delay, std::function<void()> action, bool ignoreTimeScale = false,
            engine::ListenerOwner owner = {});

// In the order of the requests.
void InvokeNextFrame(std::function<void()> action, engine::ListenerOwner owner = {});

} // namespace AsyncUtil

// Tasks that are awaited together. What follows one of them is given its result, and awaited, too.
template <class T> class BatchTask {
public:
    void Add(engine::Task<T> task) { m_tasks.push_back(std::move(task)); }
    void AddAndContinueWith(engine::Task<T> task, std::function<void(T)> continueWith) {
        m_tasksContinueWith.push_back(Continue(std::move(task), std::move(continueWith)));
    }

    // Leaves the batch empty, unless one of them fails. The batch has to live as long.
    engine::Task<> WhenAll() {
        co_await engine::All(m_tasks);
        m_tasks.clear();
        co_await engine::All(m_tasksContinueWith);
        m_tasksContinueWith.clear();
    }

private:
    static engine::Task<> Continue(engine::Task<T> task, std::function<void(T)> continueWith) {
        continueWith(co_await task);
    }

    std::vector<engine::Task<T>> m_tasks;
    std::vector<engine::Task<>> m_tasksContinueWith;
};

} // namespace Kelvane::Utility

namespace Kelvane {
using namespace Utility;
}
