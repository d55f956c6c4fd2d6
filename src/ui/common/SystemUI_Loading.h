#pragma once

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"

namespace game::ui {

class RZUICanvas;

// Shows over everything that the player has to wait, until the handle is disposed, on whatever thread.
struct IUILoading {
    virtual ~IUILoading() = default;
    [[nodiscard]] virtual Task<AutoReleaseHandle> PlayLoadingAndTouchGuard() = 0;
    [[nodiscard]] virtual Task<AutoReleaseHandle> PlayLoading() = 0;  // touches go through it
};

// Shows it as long as the work goes on, once that takes its time.
Task<> ShowLoadingDuring(Ptr<IUILoading> loading, Task<> work);

class SystemUI_Loading final : public Object, public Implements<IUILoading> {
public:
    Task<AutoReleaseHandle> PlayLoadingAndTouchGuard() override { return Play(true); }
    Task<AutoReleaseHandle> PlayLoading() override { return Play(false); }

private:
    Task<AutoReleaseHandle> Play(bool takesTouches);

    Inject<RZUICanvas> _systemCanvas{"SystemCanvas"};
};

}  // namespace game::ui
