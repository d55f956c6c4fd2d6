#pragma once

#include <functional>

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game::screens {

// Lets a screen answer the taps on the footer's tabs in place of the menu, so that the player stays.
class GlobalMenuEventOverrider final : public Object {
public:
    ~GlobalMenuEventOverrider() override { RestoreGlobalMenuTouchEvent(); }

    std::function<void()> OnSelectedCommonFooter;
    void OverrideGlobalMenuTouchEvent();
    void RestoreGlobalMenuTouchEvent();

private:
    std::function<void(int tab)> _keepGlobalMenuSelectedEvent;  // the menu's own, while it is overridden
};

}  // namespace game::screens
