#pragma once

#include "framework/async/AsyncFlow.h"
#include "ui/viewkit/RZUIViewController.h"
#include "ui/viewkit/UIEvent.h"

namespace game::screens {

// A small window that goes with the player's first answer:
//   layout->YesButton()->SetButtonEvent(Answer([this] { IsSelect = true; }));
class MapWindow : public ui::RZUIViewControllerOf<ui::RZUIView> {
protected:
    ui::OwnedCallback<void()> Answer(std::function<void()> action = nullptr) {
        return {this, [this, action = std::move(action)] {
                    if (std::exchange(_isAnswered, true)) return;
                    if (action) action();
                    AsyncFlow::Run(Dismiss());
                }};
    }

private:
    bool _isAnswered = false;
};

}  // namespace game::screens
