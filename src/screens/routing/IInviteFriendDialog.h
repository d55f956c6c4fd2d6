#pragma once

#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
}

namespace game::screens {

// What the start of the game tells about invitations.
struct IInviteFriendDialog {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IInviteFriendDialog() = default;
    virtual Task<bool> ShowInviteFriendNoticeDialog(Parent parent, std::string name) = 0;  // true: accepted
    virtual Task<> ShowInviteFriendClearNoticeDialog(Parent parent, std::vector<std::string> names) = 0;
};

}  // namespace game::screens
