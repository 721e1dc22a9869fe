#pragma once

#include <ctime>

namespace engine {

// Of this thread alone: whatever else the machine does takes none of it.
inline double MillisecondsWorked() {
    std::timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

} // namespace engine
