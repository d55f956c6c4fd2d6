#pragma once

#include <utility>

#include "platform/scene/Hook.h"

namespace game {

// Runs an action at the end of its scope, whatever happens there. What the action throws is logged.
template <class Action>
class ScopeEnd {
public:
    explicit ScopeEnd(Action action) : _action(std::move(action)) {}
    ScopeEnd(const ScopeEnd&) = delete;
    ~ScopeEnd() { platform::RunHook(_action); }

private:
    Action _action;
};

}  // namespace game
