#include "engine/base/memory.h"

#include <cstdlib> // tells which C library this is

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

// Other libraries don't keep it.
void KeepNoFreedMemory() {
#ifdef __GLIBC__
    static constexpr int k_most = 1 << 20; // at the end of each heap, of which each thread has one
    mallopt(M_TRIM_THRESHOLD, k_most);
    mallopt(M_MMAP_THRESHOLD, k_most);
#endif
}

} // namespace engine
