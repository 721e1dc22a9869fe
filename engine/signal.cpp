/*
 * Supplies signals with the counter that orders raises against disconnections, and with failure
 * logging.
 */
#include "engine/signal.h"

#include "engine/base/log.h"

namespace engine::detail {

uint64_t NextMoment() {
    static uint64_t moment = 0;
    return ++moment;
}

void LogListenerFailure() { LogCurrentException("in a listener of a signal"); }

} // namespace engine::detail
