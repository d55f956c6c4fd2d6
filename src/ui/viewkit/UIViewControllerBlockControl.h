#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Implements.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {

// Keeps input from a controller's view while an activity runs. Before the view exists it does nothing.
class UIViewControllerBlockControl final : public Object, public Implements<IAsyncActivityControl> {
public:
    explicit UIViewControllerBlockControl(Ptr<RZUIViewController> viewController)
        : ViewController(std::move(viewController)) {}

    void ActivityBegin() override { Allow(false); }
    void ActivityEnd() override { Allow(true); }
    [[nodiscard]] AutoReleaseHandle Lock() {  // an activity that ends with the handle
        ActivityBegin();
        return OnRelease([self = Ref<UIViewControllerBlockControl>::Share(this)] { self->ActivityEnd(); });
    }

    const Ptr<RZUIViewController> ViewController;

private:
    void Allow(bool input) {
        if (!ViewController || !ViewController->IsViewLoaded()) return;
        ViewController->View()->SetInteractable(input);
        ViewController->View()->SetUserInteraction(input);
    }
};

}  // namespace game::ui
