/*
 * Runs a component's coroutine and stops it through a cancellation token. The handle, the table by
 * host and the running coroutine share one RoutineState.
 */
#include "platform/scene/Routine.h"

#include <unordered_map>
#include <vector>

#include "platform/scene/Component.h"

namespace platform {

struct RoutineState {
    CancellationTokenSource source;
    bool hasEnded = false;
};

namespace {

using RoutinesByHost = std::unordered_map<const Component*, std::vector<std::shared_ptr<RoutineState>>>;
RoutinesByHost& AllRoutines() {
    static auto* all = new RoutinesByHost;  // components may end after every static object
    return *all;
}

Task<> RunRoutine(Ref<Component> host, std::shared_ptr<RoutineState> state, Routine::Steps steps) {
    const detail::TaskHold hold(*host);
    struct End {
        RoutineState& state;
        // A destructor, so the mark is also set when the steps throw or are cancelled.
        ~End() { state.hasEnded = true; }
    } end{*state};
    co_await steps(state->source.Token());
}

}  // namespace

Routine Routine::Start(const Ptr<Component>& host, Steps steps) {
    Routine routine;
    if (!host || !host->GetSceneObject()->IsActiveInHierarchy()) return routine;
    routine._state = std::make_shared<RoutineState>();
    auto& routines = AllRoutines()[host.Get()];
    // Finished routines are swept out only here, when the host starts another.
    std::erase_if(routines, [](const auto& state) { return state->hasEnded; });
    routines.push_back(routine._state);
    host->_hasRoutines = true;
    // Comes last: the steps run at once and may deactivate the host, whose StopAll must find this
    // routine.
    RunRoutine(Ref<Component>::Share(host), routine._state, std::move(steps)).Forget();
    return routine;
}

bool Routine::IsRunning() const {
    return _state && !_state->hasEnded && !_state->source.IsCancellationRequested();
}

void Routine::Stop() {
    if (_state) _state->source.Cancel();
}

void Routine::StopAll(Component& host) {
    host._hasRoutines = false;
    // Taken out before cancelling, so a routine started meanwhile gets a fresh entry. The host
    // must have one, hence the callers' check of _hasRoutines.
    const auto routines = AllRoutines().extract(&host);
    for (const auto& state : routines.mapped()) state->source.Cancel();
}

}  // namespace platform
