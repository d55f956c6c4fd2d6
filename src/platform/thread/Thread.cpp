/*
 * Starts a thread that names itself, sets its own priority, runs the work and logs what it throws.
 */
#include "platform/thread/Thread.h"

#include <pthread.h>
#include <sys/resource.h>
#include <unistd.h>

#include "platform/log/Log.h"

namespace platform {

Thread::Thread(const std::string& name, std::function<void()> work, ThreadPriority priority)
    : _thread([name = name.substr(0, 15), work = std::move(work), priority]() mutable {
          pthread_setname_np(pthread_self(), name.c_str());
          SetCurrentPriority(priority);
          try {
              work();
          } catch (...) {
              Log::Exception(std::current_exception());
          }
          // Lets go of what the work captured, still on this thread and before Join returns.
          work = nullptr;
      }) {}

Thread& Thread::operator=(Thread&& other) noexcept {
    // Assigning to a std::thread that is still joinable would end the process.
    Join();
    _thread = std::move(other._thread);
    return *this;
}

void Thread::Join() {
    if (_thread.joinable()) _thread.join();
}

bool Thread::SetCurrentPriority(ThreadPriority priority) {
    constexpr int c_steps[] = {15, 5, 0};  // below the main thread
    // With the main thread at -10, BelowNormal gives -5; on Linux the thread id below changes that
    // thread alone.
    const int niceness =
        getpriority(PRIO_PROCESS, static_cast<id_t>(getpid())) + c_steps[static_cast<int>(priority)];
    return setpriority(PRIO_PROCESS, static_cast<id_t>(gettid()), niceness) == 0;
}

}  // namespace platform
