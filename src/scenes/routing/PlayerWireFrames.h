/*
 * Declares two small navigation objects, one for friend information and one for player
 * information. Both open the adventure log through their own injected factory and Windows, so they
 * share no state with each other.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/PlayerWireFrames.h"
#include "screens/routing/Windows.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class LogAdventureViewController;
struct IHistoryFriendRecordDialogWireFrame;
}  // namespace game::screens
namespace game::ui {
struct ITapInterrupter;
}

namespace game::scenes {

class GlobalMenu;

// Takes another player's ship as the log's subject and leaves the friendship dialog to the
// injected wire frame.
class FriendInfoWireFrame final : public Object, public Implements<screens::IFriendInfoWireFrame> {
public:
    Task<> ToFriendLogAdventure(Ptr<ui::RZUIViewController> parent, data::OtherShip otherShip) override;
    Task<> ShowFriendshipDetailDialog(Ptr<ui::RZUIViewController> parent) override;

private:
    Inject<ui::ITapInterrupter> _tapInterrupter;
    // A factory and not a screen, because a new log screen is created per request.
    Inject<IFactory<screens::LogAdventureViewController>> _logAdventureFactory;
    Inject<screens::IHistoryFriendRecordDialogWireFrame> _friendDialogs;
    screens::Windows _windows;
};

// Needs the global menu as well, since team selection is a sub scene change and not a window.
class PlayerInfoWireFrame final : public Object, public Implements<screens::IPlayerInfoWireFrame> {
public:
    Task<> ToFormationTeamList() override;
    Task<> ToUserLogAdventure(Ptr<ui::RZUIViewController> parent, data::UserAccount userAccount) override;

private:
    Inject<ui::ITapInterrupter> _tapInterrupter;
    Inject<IFactory<screens::LogAdventureViewController>> _logAdventureFactory;
    Inject<GlobalMenu> _globalMenu;
    screens::Windows _windows;
};

}  // namespace game::scenes
