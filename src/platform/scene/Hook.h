#pragma once

#include <utility>

#include "platform/log/Log.h"

namespace platform {

// Runs a component's hook: one that throws is logged and stops nothing else.
template <class Hook>
void RunHook(Hook&& hook) {
    try {
        std::forward<Hook>(hook)();
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}

}  // namespace platform
