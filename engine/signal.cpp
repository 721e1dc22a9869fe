#include "engine/signal.h"

namespace engine::detail {

uint64_t NextMoment() {
    static uint64_t moment = 0;
    return ++moment;
}

} // namespace engine::detail
