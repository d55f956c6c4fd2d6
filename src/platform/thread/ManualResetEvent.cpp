#include "platform/thread/ManualResetEvent.h"

namespace platform {

void ManualResetEvent::Set() {
    std::lock_guard guard(_lock);
    _isSet = true;
    _changed.notify_all();  // under the lock: a waiter may destroy the event as soon as it is through
}

void ManualResetEvent::Reset() {
    std::lock_guard guard(_lock);
    _isSet = false;
}

bool ManualResetEvent::IsSet() const {
    std::lock_guard guard(_lock);
    return _isSet;
}

void ManualResetEvent::Wait() {
    std::unique_lock guard(_lock);
    _changed.wait(guard, [this] { return _isSet; });
}

bool ManualResetEvent::Wait(std::chrono::milliseconds longest) {
    std::unique_lock guard(_lock);
    return _changed.wait_for(guard, longest, [this] { return _isSet; });
}

}  // namespace platform
