#pragma once

#include "screens/worldmap/WorldMapInputBlocker.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"

namespace game::scenes {

// While an activity runs, neither the page's view nor the map below it takes input. One end is enough for all
// that have begun.
template <class Controller>
class WorldAndUIBlockControl final : public Object, public Implements<ui::IScreenInteractionControl> {
public:
    void ActivityBegin() override {
        if (_blocks.empty()) Allow(false);  // the view counts
        _blocks.push_back(_inputBlocker->Block());
    }
    void ActivityEnd() override {
        if (_blocks.empty()) return;
        _blocks.clear();
        Allow(true);
    }
    AutoReleaseHandle Lock() override {
        ActivityBegin();
        return OnRelease([self = Ref<WorldAndUIBlockControl>::Share(this)] { self->ActivityEnd(); });
    }

private:
    void Allow(bool input) {
        if (!_viewController || !_viewController->IsViewLoaded()) return;
        _viewController->View()->SetInteractable(input);
        _viewController->View()->SetUserInteraction(input);
    }

    Inject<Controller> _viewController;
    Inject<screens::IInputBlocker> _inputBlocker;
    std::vector<AutoReleaseHandle> _blocks;
};

}  // namespace game::scenes
