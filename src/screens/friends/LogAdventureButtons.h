#pragma once

#include "data/records/UserDungeon.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "screens/friends/LogAdventureList.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::remote {
class ActionLogRemoteLogic;
class ManualShareRemoteLogic;
}  // namespace game::remote
namespace game::ui {
struct ITapGuard;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class LogAdventureUseCase;
class WorldMapUserDungeonRemover;
}  // namespace game::usecases
namespace game::world {
class WorldMapManager;
struct IOtherShipHolder;
}  // namespace game::world

// What brings a quest of the adventure log onto the map. Nothing can be tapped until it is there.
namespace game::screens {

class LogAdventureViewController;
struct IHomeWireFrame;

// Tells that a line isn't true any more.
class LogAdventureUpdateDialogCreator final : public Object {
public:
    void ShowUpdateDialog(Ptr<ui::RZUIViewController> parent);

private:
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

class LogAdventureButtonPresenter : public Object {
protected:
    // What keeps a line's quest from the map already; it needs no question to the server.
    bool ShowIfGone(const std::string& actionLogId, const std::string& userDungeonId,
                    SharedButtonStatusType statusIfDiscovered);
    void Run(Task<> action);
    void GuardTaps();
    void ShowUpdate(const std::string& actionLogId, SharedButtonStatusType status);
    Task<> ShowShareErrorDialog(std::string title, std::string message);
    // The refusals that the server has names for. False for all others.
    bool ShowRefusal(const std::exception& error, const std::string& actionLogId);
    Task<> UpdateDungeonAndPlayDiscovery(data::UserDungeon userDungeon,
                                         std::vector<data::UserDungeon> removedUserDungeons);

    Inject<LogAdventureViewController> _viewController;
    Inject<IHomeWireFrame> _homeWireFrame;
    AutoReleaseHandle _tapGuardDisposable;

private:
    Inject<usecases::LogAdventureUseCase> _useCase;
    Inject<usecases::WorldMapUserDungeonRemover> _userDungeonRemover;
    Inject<AlreadyDiscoveryChecker> _alreadyDiscoveryChecker;
    Inject<LogAdventureUpdateDialogCreator> _updateDialogCreator;
    Inject<data::UserDungeons> _userDungeons;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::ITapGuard> _tapGuard;
};

// In the log of another player.
class LogAdventureShareButtonPresenter final : public LogAdventureButtonPresenter {
public:
    void OnShareButtonTapped(LogAdventureShareButtonArgument argument);

private:
    Task<> ManualShare(LogAdventureShareButtonArgument argument);
    Task<> TakeSharedQuest(LogAdventureShareButtonArgument argument);
    Task<> RememberSharedQuest(LogAdventureShareButtonArgument argument);
    Task<> MoveAndShowWarning(data::UserDungeon userDungeon);
    void StopAutoShare(const std::string& shareableId);

    Inject<remote::ManualShareRemoteLogic> _manualShareRemoteLogic;
    Inject<remote::ActionLogRemoteLogic> _actionLogRemoteLogic;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IOtherShipHolder> _otherShipHolder;
    Inject<ui::IUILoading> _uiLoading;
};

struct LogAdventureRememberButtonArgument {
    std::string ActionLogId;
    std::string UserDungeonId;
};

// In the player's own.
class LogAdventureRememberButtonPresenter final : public LogAdventureButtonPresenter {
public:
    void OnRememberButtonTapped(LogAdventureRememberButtonArgument argument);

private:
    Task<> RememberMyQuest(std::string actionLogId);

    Inject<remote::ActionLogRemoteLogic> _actionLogRemoteLogic;
};

}  // namespace game::screens
