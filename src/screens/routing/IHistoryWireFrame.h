#pragma once

#include <functional>

namespace game::screens {

// The ways out of the logbook's first page.
struct IHistoryWireFrame {
    virtual ~IHistoryWireFrame() = default;
    virtual void ToFriendView(std::function<void()> onShow) = 0;  // called when the player comes back
};

}  // namespace game::screens
