#pragma once

#include <functional>

#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::battle {

// The battle goes on after a staging, also after one that failed; only a cancellation ends it there.
inline platform::Task<> GoOnAfter(platform::Task<> staging, std::function<void()> goOn) {
    try {
        co_await std::move(staging);
    } catch (const platform::OperationCanceledException&) {
        throw;
    } catch (...) {
        goOn();
        throw;
    }
    goOn();
}

}  // namespace game::battle
