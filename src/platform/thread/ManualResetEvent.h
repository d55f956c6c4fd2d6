#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>

namespace platform {

// A gate between threads: stays open from Set until Reset and lets everybody through meanwhile.
class ManualResetEvent {
public:
    explicit ManualResetEvent(bool isSet = false) : _isSet(isSet) {}

    void Set();
    void Reset();
    bool IsSet() const;
    void Wait();
    bool Wait(std::chrono::milliseconds longest);  // false when the time passed first

private:
    mutable std::mutex _lock;
    std::condition_variable _changed;
    bool _isSet;
};

}  // namespace platform
