#include "platform/task/FramePool.h"

#include <array>
#include <atomic>
#include <new>

#include "platform/task/Living.h"
#include "platform/thread/MainThread.h"

namespace platform {

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define FRAMES_ARE_CHECKED  // the sanitizer can only see a freed frame when it is really freed
#endif
#endif

namespace {

// Counted apart: an atomic step would cost more than all the rest.
int s_ofMainThread = 0;
std::atomic<int> s_ofOthers{0};

void Count(int change) {
    if (IsMainThread()) {
        s_ofMainThread += change;
    } else {
        s_ofOthers.fetch_add(change, std::memory_order_relaxed);
    }
}

}  // namespace

int LivingTasks() { return s_ofMainThread + s_ofOthers; }

#ifdef FRAMES_ARE_CHECKED

void* FramePool::Allocate(size_t size) {
    Count(1);
    return ::operator new(size);
}
void FramePool::Free(void* memory, size_t size) {
    Count(-1);
    ::operator delete(memory, size);
}

#else

namespace {

constexpr size_t c_step = 64;
constexpr size_t c_classes = 64;  // frames up to 4 KiB; larger ones are rare

struct FreeFrames {
    struct Block {
        Block* next;
    };
    std::array<Block*, c_classes> free{};

    ~FreeFrames() {
        for (auto* block : free) {
            while (block) {
                auto* next = block->next;
                ::operator delete(block);
                block = next;
            }
        }
        free.fill(nullptr);
    }
};
thread_local FreeFrames t_frames;

}  // namespace

void* FramePool::Allocate(size_t size) {
    Count(1);
    const auto index = (size + c_step - 1) / c_step;
    if (index >= c_classes) return ::operator new(size);
    auto*& first = t_frames.free[index];
    if (!first) return ::operator new(index* c_step);
    auto* block = first;
    first = block->next;
    return block;
}

void FramePool::Free(void* memory, size_t size) {
    Count(-1);
    const auto index = (size + c_step - 1) / c_step;
    if (index >= c_classes) return ::operator delete(memory);
    auto*& first = t_frames.free[index];
    first = new (memory) FreeFrames::Block{first};
}

#endif

}  // namespace platform
