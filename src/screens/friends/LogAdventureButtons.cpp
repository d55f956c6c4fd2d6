/*
 * Carries out taps on the buttons of the adventure log: taking or remembering a quest that another
 * player shares, and remembering one's own. A tap first passes ShowIfGone, which stops entries
 * that are discovered or expired. Then a coroutine blocks taps, asks the server and either goes on
 * to the discovery on the map or tells the player why not and updates the entry's button. Both
 * presenters share _tapGuardDisposable: GuardTaps fills it, handled failures reset it, and a
 * successful answer hands it over to the discovery.
 */
#include "screens/friends/LogAdventureButtons.h"

#include <algorithm>

#include "data/user/UserDungeons.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "screens/friends/LogAdventureViewController.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/worldmap/UILayoutWorldMapDiscovery.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/common/UILayers.h"
#include "usecases/map/LogAdventureUseCase.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/ShipController.h"

namespace game::screens {

void LogAdventureUpdateDialogCreator::ShowUpdateDialog(Ptr<ui::RZUIViewController> parent) {
    // Not awaited, so the caller can update the entry while the dialog is still open.
    AsyncFlow::Run(_dialogs->PlayConfirmDialogAsync(
        std::move(parent), {}, Localization::Get("dlg_mes_log_adventure_update"),
        Localization::Get("cmn_mes_ok"), {.flag = ui::CreateDialogFlag::BackBlur}));
}

// ---- both buttons

void LogAdventureButtonPresenter::Run(Task<> action) {
    AsyncFlow::Run(std::move(action),
                   Ptr<IAsyncActivityControl>(Ptr<LogAdventureViewController>(_viewController)));
}
void LogAdventureButtonPresenter::GuardTaps() { _tapGuardDisposable = _tapGuard->PostCanvasTapGuard(); }

void LogAdventureButtonPresenter::ShowUpdate(const std::string& actionLogId, SharedButtonStatusType status) {
    _updateDialogCreator->ShowUpdateDialog(_viewController);
    // The log may have been closed while the server was answering, hence the test.
    if (_viewController) _viewController->UpdateActionLogViewModel(actionLogId, status);
}
bool LogAdventureButtonPresenter::ShowIfGone(const std::string& actionLogId, const std::string& userDungeonId,
                                             SharedButtonStatusType statusIfDiscovered) {
    // Discovery is asked before expiry, so an entry that is both gets the caller's status and not
    // the one for a lapsed period. True means that the player has been told and the tap is done
    // with.
    if (_alreadyDiscoveryChecker->IsAlreadyDiscovery(userDungeonId)) {
        ShowUpdate(actionLogId, statusIfDiscovered);
    } else if (_useCase->IsActionLogExpired(actionLogId)) {
        ShowUpdate(actionLogId, SharedButtonStatusType::InActiveByOutByPeriod);
    } else {
        return false;
    }
    return true;
}

Task<> LogAdventureButtonPresenter::ShowShareErrorDialog(std::string title, std::string message) {
    // An empty title leads to the shorter form of the dialog, which has neither title nor blurred
    // background.
    if (title.empty()) {
        return _dialogs->PlayConfirmDialogAsync(_viewController, std::move(message), {.flag = {}});
    }
    return _dialogs->PlayConfirmDialogAsync(_viewController, std::move(title), std::move(message),
                                            Localization::Get("cmn_mes_ok"),
                                            {.flag = ui::CreateDialogFlag::BackBlur});
}

bool LogAdventureButtonPresenter::ShowRefusal(const std::exception& error, const std::string& actionLogId) {
    // The dialog is started without waiting, because this method is called from catch handlers,
    // where C++ doesn't allow co_await. An empty title isn't looked up and reaches
    // ShowShareErrorDialog as an empty string.
    const auto show = [&](const char* title, const char* message, SharedButtonStatusType status) {
        AsyncFlow::Run(ShowShareErrorDialog(*title ? Localization::Get(title) : std::string(),
                                            Localization::Get(message)));
        _viewController->UpdateActionLogViewModel(actionLogId, status);
        return true;
    };
    // A dynamic_cast to a pointer gives null for another type, so the tests run on until one fits.
    // Running out of time has a status of its own; the other refusals set InActive.
    if (dynamic_cast<const net::QuestShareOutOfTimeException*>(&error))
        return show("dlg_title_error", "dlg_mes_manual_share_out_of_time",
                    SharedButtonStatusType::InActiveByOutByPeriod);
    if (dynamic_cast<const net::QuestShareAlreadyRaidQuestClearException*>(&error))
        return show("", "dlg_raid_quest_clear", SharedButtonStatusType::InActive);
    if (dynamic_cast<const net::EventRaidQuestTimeOutException*>(&error))
        return show("", "dlg_raid_quest_timeout", SharedButtonStatusType::InActive);
    if (dynamic_cast<const net::QuestShareNotFriendUserException*>(&error))
        return show("dlg_title_error", "dlg_mes_log_adventure_not_friend", SharedButtonStatusType::InActive);
    // Nothing was shown for this error, so the caller has to throw it on.
    return false;
}

Task<> LogAdventureButtonPresenter::UpdateDungeonAndPlayDiscovery(
    data::UserDungeon userDungeon, std::vector<data::UserDungeon> removedUserDungeons) {
    // Copied first, because the dungeon is moved into the holder on the next line and its own id
    // can't be relied on after that.
    const auto id = userDungeon.UserDungeonId;
    _userDungeons->Add(std::move(userDungeon));
    _userDungeonRemover->Remove(removedUserDungeons);
    const auto homeWireFrame = Ptr<IHomeWireFrame>(_homeWireFrame);
    homeWireFrame->CloseAllModal();  // this log, too
    // The dungeon is read back from the holder, as the parameter has been moved from. The tap
    // guard leaves the member here and holds until the discovery runs the callback; the shared_ptr
    // lets that callback be copied while there is still one guard.
    return homeWireFrame->ToPlayDiscovery(_userDungeons->GetDungeonByUserDungeonId(id),
                                          [tapGuard = std::make_shared<AutoReleaseHandle>(
                                               std::move(_tapGuardDisposable))] { tapGuard->reset(); });
}

// ---- another player's log

void LogAdventureShareButtonPresenter::OnShareButtonTapped(LogAdventureShareButtonArgument argument) {
    if (ShowIfGone(argument.ActionLogId, argument.UserDungeonId, SharedButtonStatusType::InActiveByShared))
        return;
    Run(argument.IsRemember ? RememberSharedQuest(std::move(argument)) : ManualShare(std::move(argument)));
}

Task<> LogAdventureShareButtonPresenter::ManualShare(LogAdventureShareButtonArgument argument) {
    GuardTaps();
    try {
        // Passes a copy, since the handlers below still need the ActionLogId.
        co_await TakeSharedQuest(argument);
        co_return;
    } catch (const net::QuestShareBanUserException&) {
    } catch (const net::QuestShareAlreadyDidException&) {
        ShowUpdate(argument.ActionLogId, SharedButtonStatusType::InActiveByShared);
        _tapGuardDisposable.reset();
        co_return;
    } catch (const std::exception& error) {
        const bool isShown = ShowRefusal(error, argument.ActionLogId);
        // Taps are freed before the error is thrown on, or an unknown error would leave the screen
        // blocked.
        _tapGuardDisposable.reset();
        if (!isShown) throw;
        co_return;
    }
    // Just the ban gets here, as the other ways out return or throw. The dialog is awaited after
    // the try because a catch handler can't contain co_await, and taps stay blocked until it
    // closes.
    co_await ShowShareErrorDialog(Localization::Get("dlg_title_error"),
                                  Localization::Get("dlg_mes_log_adventure_ban_user"));
    _tapGuardDisposable.reset();
}

Task<> LogAdventureShareButtonPresenter::TakeSharedQuest(LogAdventureShareButtonArgument argument) {
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    auto answer = co_await _manualShareRemoteLogic->ManualSharePost(
        argument.FriendUserId, argument.ShareableFriendId, argument.ShareableId);
    loading.reset();
    // Becomes a default dungeon when the answer carries none.
    auto userDungeon = std::move(answer.UserDungeon).value_or(data::UserDungeon());
    // Here the dungeon isn't added to the player's own and the ship goes on offering it; the
    // player is shown the place and a warning.
    if (answer.EnumQuestShareResultStatus == data::EnumQuestShareResultStatus::CloudLimited) {
        co_await MoveAndShowWarning(std::move(userDungeon));
        _tapGuardDisposable.reset();
        co_return;
    }
    StopAutoShare(argument.ShareableId);
    co_await UpdateDungeonAndPlayDiscovery(std::move(userDungeon), std::move(answer.RemoveUserDungeons));
}

void LogAdventureShareButtonPresenter::StopAutoShare(const std::string& shareableId) {
    const auto ships = _otherShipHolder->GetValidOtherShips();
    // A ship may have no record and a record no dungeon to share, so both are tested before the
    // ids are compared. If three ships offer A, B and B, the id B stops the second ship alone.
    const auto offersIt = [&](const auto& ship) {
        const auto* record = ship->OtherShip();
        return record && record->AutoShareableDungeon &&
               record->AutoShareableDungeon->ShareableId == shareableId;
    };
    if (const auto ship = std::ranges::find_if(ships, offersIt); ship != ships.end())
        (*ship)->StopAutoShare();
}

Task<> LogAdventureShareButtonPresenter::MoveAndShowWarning(data::UserDungeon userDungeon) {
    // The log is closed first, as it would cover the map, and the warning waits until the camera
    // has arrived.
    _homeWireFrame->CloseAllModal();
    co_await _worldMapManager->PlayCameraMoveDungeon(userDungeon.VPosition(),
                                                     WorldMapDiscoveryDef::CameraMoveSecond);
    co_await ShowShareErrorDialog({}, Localization::Get("dlg_mes_cloud_position_not_open"));
}

Task<> LogAdventureShareButtonPresenter::RememberSharedQuest(LogAdventureShareButtonArgument argument) {
    GuardTaps();
    try {
        auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        auto answer = co_await _actionLogRemoteLogic->ActionLogRememberSharedQuest(argument.ActionLogId);
        // value() throws when the answer has no dungeon, and the last handler below then treats
        // that like any other failure. Past this line the optional is known to be filled.
        answer.AddUserDungeon.value().IsRemember = true;
        loading.reset();
        co_await UpdateDungeonAndPlayDiscovery(std::move(*answer.AddUserDungeon),
                                               std::move(answer.RemoveUserDungeons));
    } catch (const OperationCanceledException&) {
        // Must stand before the general handler, which would tell the player of an update and mark
        // the quest as shared just because the action was cancelled.
        throw;
    } catch (const std::exception&) {
        // Unlike ManualShare, this draws no distinction between errors: whatever fails, the entry
        // becomes InActiveByShared.
        ShowUpdate(argument.ActionLogId, SharedButtonStatusType::InActiveByShared);
        _tapGuardDisposable.reset();
    }
}

// ---- the player's own log

void LogAdventureRememberButtonPresenter::OnRememberButtonTapped(
    LogAdventureRememberButtonArgument argument) {
    // A discovered quest becomes InActive here, where another player's log uses InActiveByShared.
    // The id is moved out after the check has read it.
    if (!ShowIfGone(argument.ActionLogId, argument.UserDungeonId, SharedButtonStatusType::InActive))
        Run(RememberMyQuest(std::move(argument.ActionLogId)));
}

Task<> LogAdventureRememberButtonPresenter::RememberMyQuest(std::string actionLogId) {
    GuardTaps();
    try {
        auto answer = co_await _actionLogRemoteLogic->ActionLogRememberMyQuest(actionLogId);
        // An answer without a dungeon is no exception; it passes on to ShowUpdate below, which
        // marks the entry as shared.
        if (answer.AddUserDungeon) {
            answer.AddUserDungeon->IsRemember = true;
            co_await UpdateDungeonAndPlayDiscovery(std::move(*answer.AddUserDungeon),
                                                   std::move(answer.RemoveUserDungeons));
            co_return;
        }
        ShowUpdate(actionLogId, SharedButtonStatusType::InActiveByShared);
        _tapGuardDisposable.reset();
    } catch (const std::exception& error) {
        // Errors from the discovery step end up here as well, since it is awaited inside the try.
        const bool isShown = ShowRefusal(error, actionLogId);
        _tapGuardDisposable.reset();
        if (!isShown) throw;
    }
}

}  // namespace game::screens
