/*
 * Replaces the global new and delete with malloc and free and counts each request, so that a
 * benchmark can subtract two counts.
 */
#include "bench/allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<long> s_count = 0;

long AllocationCount() { return s_count; }

void* operator new(size_t size) {
    s_count.fetch_add(1, std::memory_order_relaxed);
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
