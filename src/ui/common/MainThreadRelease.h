#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/thread/MainThread.h"

namespace game::ui {

inline void RunOnMainThread(std::function<void()> call) {
    platform::IsMainThread() ? call() : platform::PostToMain(std::move(call));
}

// A handle that may end on any thread, while its action changes the scene.
[[nodiscard]] inline AutoReleaseHandle OnMainThreadRelease(std::function<void()> action) {
    return OnRelease([action = std::move(action)]() mutable { RunOnMainThread(std::move(action)); });
}

}  // namespace game::ui
