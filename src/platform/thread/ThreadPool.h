#pragma once

#include <functional>

namespace platform {

// The process's shared workers, for short pieces of work on values. Threads start when needed.
class ThreadPool {
public:
    // Work that throws is logged. What has not begun when the process ends never runs.
    static void Run(std::function<void()> work);
    static bool IsBusy();
};

}  // namespace platform
