#pragma once

#include "framework/core/ServiceLocator.h"
#include "platform/scene/Hook.h"

namespace game {

// The device's back button counts reasons to ignore it; whoever handles it binds itself to this slot.
struct IBackButton {
    virtual ~IBackButton() = default;
    virtual void SetBackButtonEnabled(bool enabled) = 0;  // each false needs a true
};

// Keeps the back button from working for a while.
class BackButtonHold {
public:
    BackButtonHold() : _button(ServiceLocator<IBackButton>::Instance()) {
        if (_button) _button->SetBackButtonEnabled(false);
    }
    BackButtonHold(const BackButtonHold&) = delete;
    ~BackButtonHold() {
        if (_button) RunHook([this] { _button->SetBackButtonEnabled(true); });
    }

private:
    Ptr<IBackButton> _button;
};

}  // namespace game
