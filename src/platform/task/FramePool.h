#pragma once

#include <cstddef>

namespace platform {

// Memory for the frames of coroutines, handed out again and again, so that a steady frame of the game
// allocates nothing.
struct FramePool {
    static void* Allocate(size_t size);
    static void Free(void* memory, size_t size);
};

}  // namespace platform
