#include "platform/task/FramePool.h"

#include <array>
#include <new>

namespace platform {

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define FRAMES_ARE_CHECKED  // the sanitizer can only see a freed frame when it is really freed
#endif
#endif

#ifdef FRAMES_ARE_CHECKED

void* FramePool::Allocate(size_t size) { return ::operator new(size); }
void FramePool::Free(void* memory, size_t size) { ::operator delete(memory, size); }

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
    const auto index = (size + c_step - 1) / c_step;
    if (index >= c_classes) return ::operator new(size);
    auto*& first = t_frames.free[index];
    if (!first) return ::operator new(index* c_step);
    auto* block = first;
    first = block->next;
    return block;
}

void FramePool::Free(void* memory, size_t size) {
    const auto index = (size + c_step - 1) / c_step;
    if (index >= c_classes) return ::operator delete(memory);
    auto* block = static_cast<FreeFrames::Block*>(memory);
    block->next = t_frames.free[index];
    t_frames.free[index] = block;
}

#endif

}  // namespace platform
