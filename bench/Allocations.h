#pragma once

#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <new>

// Counts what a program allocates. One source of a program may include it.
namespace bench {
inline std::atomic<int64_t> s_allocations;
}

void* operator new(size_t size) {
    bench::s_allocations.fetch_add(1, std::memory_order_relaxed);
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept {
    bench::s_allocations.fetch_add(1, std::memory_order_relaxed);
    return std::malloc(size);
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
