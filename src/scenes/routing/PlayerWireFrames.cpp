/*
 * Opens the adventure log for a friend's ship or for a user account, and leads to team selection
 * and the friendship dialog. Both log routes use the same screen and differ only in which field of
 * LogArgs is set.
 */
#include "scenes/routing/PlayerWireFrames.h"

#include "platform/container/Factory.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "screens/friends/LogAdventureViewController.h"
#include "screens/routing/FriendRecordWireFrames.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::scenes {

using LogArgs = screens::LogAdventureViewController::Args;
using screens::WindowPlace;

Task<> FriendInfoWireFrame::ToFriendLogAdventure(Ptr<ui::RZUIViewController> parent,
                                                 data::OtherShip otherShip) {
    // Lives in the coroutine frame, so it is held until the task of Show completes.
    const auto taps = _tapInterrupter->Interrupt();
    co_await _windows.Show(parent, _logAdventureFactory->Create(LogArgs{.OtherShip = std::move(otherShip)}),
                           WindowPlace::PostWithoutBg, true);
}
Task<> FriendInfoWireFrame::ShowFriendshipDetailDialog(Ptr<ui::RZUIViewController> parent) {
    // A plain forward without a tap interruption of its own.
    return _friendDialogs->ShowFriendshipDetailDialog(std::move(parent));
}

Task<> PlayerInfoWireFrame::ToFormationTeamList() {
    const auto taps = _tapInterrupter->Interrupt();
    // The category picks the sub scene and the string list is passed along as its argument.
    co_await _globalMenu->ChangeSubScene(ui::GlobalUICategory::Formation, {std::string("TeamSelect")});
}
Task<> PlayerInfoWireFrame::ToUserLogAdventure(Ptr<ui::RZUIViewController> parent,
                                               data::UserAccount userAccount) {
    const auto taps = _tapInterrupter->Interrupt();
    co_await _windows.Show(parent,
                           _logAdventureFactory->Create(LogArgs{.UserAccount = std::move(userAccount)}),
                           WindowPlace::PostWithoutBg, true);
}

}  // namespace game::scenes
