#pragma once

#include "ui/viewkit/RZUIViewController.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::ui {

// Keeps input from the view of a page's controller while an activity runs. Before the view exists it does
// nothing.
template <class Controller>
class UIViewControllerBlockControl final : public Object, public Implements<IScreenInteractionControl> {
public:
    void ActivityBegin() override { Allow(false); }
    void ActivityEnd() override { Allow(true); }
    AutoReleaseHandle Lock() override {
        ActivityBegin();
        return OnRelease([self = Ref<UIViewControllerBlockControl>::Share(this)] { self->ActivityEnd(); });
    }

    Inject<Controller> ViewController;

private:
    void Allow(bool input) {
        if (!ViewController || !ViewController->IsViewLoaded()) return;
        ViewController->View()->SetInteractable(input);
        ViewController->View()->SetUserInteraction(input);
    }
};

}  // namespace game::ui
