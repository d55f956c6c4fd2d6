#pragma once

#include <deque>

#include "framework/async/AsyncFlow.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/container/Inject.h"
#include "ui/common/UILayers.h"

namespace game::ui {

// What keeps the player's hands off while something runs. All of them are shared services: touches come back
// when the last handle or activity has ended.

struct ITapInterrupter {
    virtual ~ITapInterrupter() = default;
    [[nodiscard]] virtual AutoReleaseHandle Interrupt() = 0;  // touches of the UI canvas
    [[nodiscard]] virtual AutoReleaseHandle InterruptPostCanvas() = 0;
};
class TapInterrupter final : public Object, public Implements<ITapInterrupter> {
public:
    AutoReleaseHandle Interrupt() override { return TapArea->CanvasTapGuard(); }
    AutoReleaseHandle InterruptPostCanvas() override { return TapArea->PostCanvasTapGuard(); }

    Inject<ITapGuard> TapArea;
};

// For AsyncFlow::Run(task, control).
struct IScreenInteractionControl : Implements<IAsyncActivityControl> {
    [[nodiscard]] virtual AutoReleaseHandle Lock() = 0;  // an activity that ends with the handle
};
class ScreenInteractionControl : public Object, public Implements<IScreenInteractionControl> {
public:
    void ActivityBegin() override;
    void ActivityEnd() override;  // the oldest one; nothing without any
    AutoReleaseHandle Lock() override;

    Inject<ITapInterrupter> Interrupter;

protected:
    virtual AutoReleaseHandle Interrupt() { return Interrupter->Interrupt(); }

private:
    std::deque<AutoReleaseHandle> _activities;
};
// The same for what lies on the post canvas.
class PostCanvasInteractionControl final : public ScreenInteractionControl {
protected:
    AutoReleaseHandle Interrupt() override { return Interrupter->InterruptPostCanvas(); }
};

struct IGlobalMenuInputInterrupter {
    virtual ~IGlobalMenuInputInterrupter() = default;
    [[nodiscard]] virtual AutoReleaseHandle Interrupt() = 0;
};
class GlobalMenuInputInterrupter final : public Object, public Implements<IGlobalMenuInputInterrupter> {
public:
    GlobalMenuInputInterrupter();
    AutoReleaseHandle Interrupt() override { return _provider->CreateAutoRelease(); }

private:
    std::shared_ptr<AutoReleaseProvider<>> _provider;
};

// Runs one function when an activity begins and another when it ends.
class AsyncBeginEndEvent final : public Object, public Implements<IAsyncActivityControl> {
public:
    AsyncBeginEndEvent(std::function<void()> onBegin, std::function<void()> onEnd)
        : _onBegin(std::move(onBegin)), _onEnd(std::move(onEnd)) {}
    void ActivityBegin() override {
        if (_onBegin) _onBegin();
    }
    void ActivityEnd() override {
        if (_onEnd) _onEnd();
    }

private:
    std::function<void()> _onBegin, _onEnd;
};

}  // namespace game::ui
