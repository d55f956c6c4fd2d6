#pragma once

#include "framework/async/AsyncFlow.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::screens {

// A window that takes no touches while it does what was tapped:
//   layout->OnYes = Tapped([this] { return Pay(); });
class CommonWindow : public ui::RZUIViewControllerOf<ui::RZUIView>, public Implements<IAsyncActivityControl> {
public:
    void ActivityBegin() override { Allow(false); }
    void ActivityEnd() override { Allow(true); }

protected:
    void RunBlocking(Task<> task) { AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(this)); }
    template <class Action>
    std::function<void()> Tapped(Action action) {
        return [self = Ptr<CommonWindow>(this), action] {
            if (self) self->RunBlocking(action());
        };
    }
    void Close() { RunBlocking(Dismiss()); }

private:
    void Allow(bool input) {
        if (!IsViewLoaded()) return;
        View()->SetInteractable(input);
        View()->SetUserInteraction(input);
    }
};

}  // namespace game::screens
