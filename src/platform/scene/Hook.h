#pragma once

#include <utility>

#include "platform/log/Log.h"

namespace platform {

// While one lives, hooks of objects are running on this thread, so their memory must stay.
class HookScope {
public:
    HookScope() { ++s_depth; }
    ~HookScope() { --s_depth; }
    HookScope(const HookScope&) = delete;
    static bool IsInside() { return s_depth > 0; }

private:
    static inline thread_local int s_depth = 0;
};

// Runs a component's hook: one that throws is logged and stops nothing else.
template <class Hook>
void RunHook(Hook&& hook) {
    const HookScope scope;
    try {
        std::forward<Hook>(hook)();
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}

}  // namespace platform
