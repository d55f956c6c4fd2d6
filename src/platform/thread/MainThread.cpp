#include "platform/thread/MainThread.h"

#include <mutex>
#include <utility>
#include <vector>

#include "platform/log/Log.h"

namespace platform {

namespace {

// Static objects are made by the thread that the process begins with.
[[maybe_unused]] const bool s_markMainThread = detail::t_isMainThread = true;

// Keeps its memory between frames, so that a steady frame allocates nothing.
class PostedCalls {
public:
    void Add(std::function<void()> call) {
        std::lock_guard guard(_lock);
        _calls.push_back(std::move(call));
    }
    // How many there are now; forgets those that were taken, since there may always be new ones.
    size_t Count() {
        std::lock_guard guard(_lock);
        _calls.erase(_calls.begin(), _calls.begin() + static_cast<ptrdiff_t>(std::exchange(_next, 0)));
        return _calls.size();
    }
    std::function<void()> Take() {
        std::lock_guard guard(_lock);
        if (_next == _calls.size()) return nullptr;
        auto call = std::move(_calls[_next++]);
        if (_next == _calls.size()) {
            _calls.clear();
            _next = 0;
        }
        return call;
    }

private:
    std::mutex _lock;
    std::vector<std::function<void()>> _calls;
    size_t _next = 0;
};

PostedCalls& AllPostedCalls() {
    static auto* calls = new PostedCalls;  // workers may post until the very end of the process
    return *calls;
}

}  // namespace

constinit thread_local bool detail::t_isMainThread = false;

void PostToMain(std::function<void()> call) {
    if (call) AllPostedCalls().Add(std::move(call));
}

void RunPostedCalls() {
    auto& calls = AllPostedCalls();
    for (auto left = calls.Count(); left > 0; --left) {
        const auto call = calls.Take();
        if (!call) return;  // a call ran the rest itself
        try {
            call();
        } catch (...) {
            Log::Exception(std::current_exception());
        }
    }
}

}  // namespace platform
