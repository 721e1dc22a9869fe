#pragma once

#include "engine/signal.h"

#include <functional>

namespace Kelvane::Utility::AsyncUtil {

// Runs the action once after that many seconds of game time, or of real time when it ignores the
// time scale; at once for 0 or less. With an owner it ends with that owner:
//     AsyncUtil::Invoke(0.5f, [this] { Close(); }, true, this);
void Invoke(float delay, std::function<void()> action, bool ignoreTimeScale = false,
            engine::ListenerOwner owner = {});

// In the order of the requests.
void InvokeNextFrame(std::function<void()> action, engine::ListenerOwner owner = {});

} // namespace Kelvane::Utility::AsyncUtil

namespace Kelvane {
using namespace Utility;
}
