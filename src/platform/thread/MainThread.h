#pragma once

#include <functional>

namespace platform {

bool IsMainThread();  // the thread that the process began with

// Queues a call for the main thread; it runs at the start of the next frame, calls in the order of posting.
void PostToMain(std::function<void()> call);

// The frame loop's part: runs what was posted until now. A call that throws is logged and the next one runs.
void RunPostedCalls();

}  // namespace platform
