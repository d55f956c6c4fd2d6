#pragma once

#include "platform/task/Waits.h"

namespace platform {

// Tells a value at once, and again in each frame's update in which it has changed, for as long as the owner
// lives:
//
//   Watch(this, [this] { return IsActiveAndEnabled() && _group->Alpha() >= 1; },
//         [this](bool isVisible) { _view->SetVisible(isVisible); });
template <class Read, class Tell>
void Watch(Ptr<Object> owner, Read read, Tell tell) {
    struct Run {
        static Task<> While(Ptr<Object> owner, Read read, Tell tell) {
            auto last = read();
            tell(last);
            while (true) {
                co_await wait::Yield();
                if (!owner) co_return;
                auto now = read();
                if (now == last) continue;
                last = std::move(now);
                tell(last);
            }
        }
    };
    Run::While(std::move(owner), std::move(read), std::move(tell)).Forget();
}

}  // namespace platform
