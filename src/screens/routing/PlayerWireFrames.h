#pragma once

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::data {
struct OtherShip;
struct UserAccount;
}  // namespace game::data
namespace game::ui {
class RZUIViewController;
}

// Where the cards of players lead.
namespace game::screens {

struct IFriendInfoWireFrame {
    virtual ~IFriendInfoWireFrame() = default;
    // Ends when the log is shown.
    virtual Task<> ToFriendLogAdventure(Ptr<ui::RZUIViewController> parent, data::OtherShip otherShip) = 0;
    virtual Task<> ShowFriendshipDetailDialog(Ptr<ui::RZUIViewController> parent) = 0;
};

struct IPlayerInfoWireFrame {
    virtual ~IPlayerInfoWireFrame() = default;
    virtual Task<> ToFormationTeamList() = 0;  // a tab of its own
    // Ends when the log is shown.
    virtual Task<> ToUserLogAdventure(Ptr<ui::RZUIViewController> parent, data::UserAccount userAccount) = 0;
};

}  // namespace game::screens
