/*
 * Runs actions later, after a delay or in the next frame. Empty actions are dropped.
 */
#include "foundation/flow/async_util.h"

#include "engine/base/log.h"
#include "engine/world.h"

namespace Kelvane::Utility {

static engine::Task<> InvokeLater(float delay, std::function<void()> action, bool ignoreTimeScale,
                                  engine::ListenerOwner owner) {
    co_await (ignoreTimeScale ? engine::RealSeconds(double(delay))
                              : engine::Seconds(double(delay)));
    // The owner may have gone during the wait, and the action may refer to it, so this is asked
    // only now.
    if (!owner.IsGone()) action();
}

void AsyncUtil::Invoke(float delay, std::function<void()> action, bool ignoreTimeScale,
                       engine::ListenerOwner owner) {
    if (!action) return;
    // Here the action runs before Invoke returns, and the owner isn't asked.
    if (delay <= 0) {
        engine::LogInfo("Invoke: 延迟时间为 0 或 负数，即刻执行");
        action();
    } else
        InvokeLater(delay, std::move(action), ignoreTimeScale, owner);
}

void AsyncUtil::InvokeNextFrame(std::function<void()> action, engine::ListenerOwner owner) {
    if (action) engine::World::Current().OnNextFrame(std::move(action), owner);
}

} // namespace Kelvane::Utility
