#pragma once

#include <functional>
#include <string>
#include <thread>

namespace platform {

enum class ThreadPriority { Lowest, BelowNormal, Normal };

// A dedicated thread. The destructor waits for its end, so whoever owns one tells its work to stop first.
class Thread {
public:
    Thread() = default;
    // Work that throws is logged. The name is cut to 15 characters.
    Thread(const std::string& name, std::function<void()> work,
           ThreadPriority priority = ThreadPriority::BelowNormal);
    Thread(Thread&&) = default;
    Thread& operator=(Thread&& other) noexcept;
    ~Thread() { Join(); }

    void Join();  // nothing without a running thread
    bool IsRunning() const { return _thread.joinable(); }
    bool IsCurrent() const { return _thread.get_id() == std::this_thread::get_id(); }

    // For the calling thread. False when the system refuses, as it may for a raise.
    static bool SetCurrentPriority(ThreadPriority priority);

private:
    std::thread _thread;
};

}  // namespace platform
