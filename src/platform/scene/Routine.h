#pragma once

#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {

class Component;
struct RoutineState;

// Work that a component does over several frames. It stops without a word when the component's scene object
// is deactivated, or when one of the two is destroyed; a component that is only disabled works on.
class Routine {
public:
    // Waits with the token that it is given.
    using Steps = std::function<Task<>(CancellationToken)>;

    Routine() = default;
    // Runs to its first wait at once; on an inactive object it never begins.
    static Routine Start(const Ptr<Component>& host, Steps steps);

    bool IsRunning() const;
    void Stop();  // what comes after its present wait no longer runs

private:
    friend class Component;
    static void StopAll(Component& host);

    std::shared_ptr<RoutineState> _state;
};

}  // namespace platform
