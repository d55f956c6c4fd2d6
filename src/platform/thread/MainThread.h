#pragma once

#include <functional>

namespace platform {

namespace detail {
extern constinit thread_local bool t_isMainThread;
}
inline bool IsMainThread() { return detail::t_isMainThread; }  // the thread that the process began with

// Queues a call for the main thread; it runs at the start of the next frame, calls in the order of posting.
void PostToMain(std::function<void()> call);

// The frame loop's part: runs what was posted until now. A call that throws is logged and the next one runs.
void RunPostedCalls();

}  // namespace platform
