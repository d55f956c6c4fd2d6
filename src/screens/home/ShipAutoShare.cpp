/*
 * Takes the quest that another ship shares, shows it on the map and deals with what comes after.
 * DoAutoShareAction holds the ships still and calls TakeQuest, which asks the server and has the
 * ship's story and the discovery played. FollowUp runs if TakeQuest returns true; it either
 * completes the sharing tutorial or may suggest a friend request, and it removes a ship that was
 * there for the lesson. The refusals that TakeQuest knows are handled there, most with a dialog,
 * while other exceptions pass through to the caller.
 */
#include "screens/home/ShipAutoShare.h"

#include "data/master/ProgressionAccessors.h"
#include "data/records/DungeonPlay.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserHolders.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Factory.h"
#include "platform/task/Waits.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/ShipStories.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/tutorial/MissionTapShower.h"
#include "screens/worldmap/WorldMapDiscoveryPlayer.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/tutorial/TutorialTipsModelConverter.h"
#include "ui/viewkit/GameUIManager.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IShip.h"
#include "world/map/UserShipPosition.h"
#include "world/map/WorldMapRegions.h"

namespace game::screens {

using data::EnumTutorialFree;

Task<> ShipAutoShare::DoAutoShareAction(Ship ship, CancellationToken token) {
    // This hold is given up by hand further down, or on the early return. The player's own ship
    // stays stopped until the whole coroutine ends, so through FollowUp as well.
    auto stop = ship->StopBySequenceOperation();
    const auto ownShip = _userShipStopper->StopUserShip();
    if (!co_await TakeQuest(ship, token)) co_return;
    // Has to come before the next line, or the ship would be told to move while it's still held.
    stop.reset();
    ship->StartMoveToNextActionLog();
    co_await FollowUp(ship, token);
    AsyncFlow::Run(_missionTapShower->ShowTapUIIfNecessary(token));
}

// The quest

static AutoReleaseHandle DisableMenus() {
    // The screens are looked up anew on each call. If the home screen has been unloaded before the
    // handle is released, its pointer is empty and there's nothing to switch.
    const auto setEnabled = [](bool isEnabled) {
        const auto screens = ui::GameUIManager::GetInstance(false);
        if (screens && screens->GlobalMenuUIPresenter)
            screens->GlobalMenuUIPresenter->SetButtonEnableAll(isEnabled);
        if (screens && screens->BtnMenuUIPresenter)
            screens->BtnMenuUIPresenter->SetButtonEnableAll(isEnabled);
    };
    setEnabled(false);
    // The handle enables the buttons again however TakeQuest ends, by return or by exception.
    return OnRelease([setEnabled] { setEnabled(true); });
}

Task<bool> ShipAutoShare::TakeQuest(Ship ship, CancellationToken token) {
    const auto menus = DisableMenus();
    ship->SetForceHideBalloon(true);
    // The ship may be gone when this runs after the waits, hence the check.
    const ScopeEnd balloon([ship] {
        if (ship) ship->SetForceHideBalloon(false);
    });
    // A catch block can't await a dialog, so the handlers just choose the text. For
    // QuestShareAlreadyDidException it stays null: no dialog appears and the result is false.
    const char* message = nullptr;
    bool isRaidOver = false;
    try {
        co_return co_await RequestAutoShare(ship, token);
    } catch (const net::QuestShareNotFriendUserException&) {
        message = "dlg_mes_log_adventure_not_friend";
    } catch (const net::QuestShareBanUserException&) {
        message = "dlg_mes_log_adventure_ban_user";
    } catch (const net::QuestShareOutOfTimeException&) {
        message = "dlg_mes_manual_share_out_of_time";
    } catch (const net::QuestShareAlreadyDidException&) {
    } catch (const net::QuestShareAlreadyRaidQuestClearException&) {
        message = "dlg_raid_quest_clear";
        isRaidOver = true;
    } catch (const net::EventRaidQuestTimeOutException&) {
        message = "dlg_raid_quest_timeout";
        isRaidOver = true;
    }
    // Reached just after one of the exceptions named above, since a normal answer has already
    // returned.
    ship->StopAutoShare();
    if (isRaidOver) {
        co_await _dialogs->PlayConfirmDialogAsync(_viewController, Localization::Get(message), {.flag = {}});
    } else if (message) {
        co_await _dialogs->PlayConfirmDialogAsync(_viewController, Localization::Get("dlg_title_error"),
                                                  Localization::Get(message), Localization::Get("cmn_mes_ok"),
                                                  {.flag = ui::CreateDialogFlag::BackBlur});
    }
    // A raid that's over counts as dealt with: true lets the ship move on and FollowUp run. After
    // the other refusals false makes DoAutoShareAction stop.
    co_return isRaidOver;
}

Task<bool> ShipAutoShare::RequestAutoShare(Ship ship, CancellationToken token) {
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto answer = co_await _worldMapUseCase->DiscoveryDungeonAutoShare(*ship->OtherShip(), token);
    // Takes the loading display away before the story starts, which would otherwise play with the
    // touch guard still up.
    loading.reset();
    if (answer) co_await ShowQuest(ship, answer->ShareableDungeonInfo, token);
    // An empty answer isn't an error: nothing is shown and the caller gets false.
    co_return answer.has_value();
}

// He speaks of it while the map gets ready to show it.
Task<> ShipAutoShare::ShowQuest(Ship ship, Info info, CancellationToken token) {
    CodeBlockObserver observer("DoAutoShare");
    observer.AddMarker("DoAutoShare::Start");
    const auto player = _discoveryPlayerFactory->Create();
    const auto dungeon = _userDungeons->GetDiscoveryDungeon();
    // Started before the story and awaited after it, so the two overlap: if loading takes two
    // seconds and the story five, no wait is left. Outcome hands a failure back as a value, so an
    // exception in one doesn't cut off the wait for the other.
    const auto loading = wait::Outcome(player->PreDoLoad(dungeon, token));
    // Map input stays blocked until the discovery has been played or something throws.
    const auto input = _inputBlocker->Block();

    observer.AddMarker("DoAutoShare::PlayShipScenario");
    const auto storyFailure = co_await wait::Outcome(_stories->PlayShipScenario(
        std::move(ship), dungeon->Type(), ModelNameOf(*dungeon, info), dungeon->GetLocalizeText()));
    observer.AddMarker("DoAutoShare::FastWaitUntil");
    const auto loadingFailure = co_await loading;
    // Thrown once both tasks are over, so loading isn't left running behind a failed story. If
    // both failed, the story's failure is the one passed on.
    if (const auto& failure = storyFailure ? storyFailure : loadingFailure) std::rethrow_exception(failure);

    observer.AddMarker("DoAutoShare::PlayDiscovery");
    co_await player->PlayDiscovery();
}

// During a festival quests for coins are about its item.
std::string ShipAutoShare::ModelNameOf(const data::UserDungeon& dungeon, const Info& info) const {
    // The getter is asked just for a LotCoinQuest that came with info, because the area is read
    // from it. In other cases, or when the getter finds no item for that time, area and section,
    // the dungeon's own model name is used.
    const auto* item =
        dungeon.Type() == data::EnumDungeonType::LotCoinQuest && info
            ? _harvestFestivalGetter->GetEventItem(_timeProvider->TimeOffset(), info->AreaId,
                                                   world::SectionController::GetID(dungeon.VPosition()))
            : nullptr;
    return item ? item->ModelName : dungeon.ModelName;
}

// Afterwards

Task<> ShipAutoShare::FollowUp(Ship ship, CancellationToken token) {
    // Read before the waits below, since the ship may be gone by the time they end. SendAway
    // checks for that once more.
    const bool isOfLesson = ship->IsTutorial() && ship->IsNonPlayableUser();
    // The tutorial goes first and rules out the friend request in the same call. The request needs
    // a general user's ship that belongs to no lesson, and room in the friend list.
    if (_tutorialFreeTrigger->IsActiveQuestShare1() || _tutorialFreeTrigger->IsActiveQuestShare2()) {
        co_await DoFreeShareTutorial(token);
    } else if (ship->IsGeneralUser() && !ship->IsTutorial() && !ship->IsNonPlayableUser() &&
               !_userFriendParameters->IsFriendMax()) {
        // Not awaited, so FollowUp returns without waiting for the player's answer.
        AsyncFlow::Run(_homeWireFrame->ToFriendRequestSuggest(_viewController, ship->OtherShip()->UserId,
                                                              ship->OtherShip()->Name));
    }
    if (isOfLesson) SendAway(ship);
}

Task<> ShipAutoShare::DoFreeShareTutorial(CancellationToken token) {
    // Both steps are completed one after the other, even if just one of them was active.
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::QuestShare1, false, token);
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::QuestShare2, false, token);
    // The world view is refreshed alongside, so the tips don't wait for it. The invitation comes
    // after the tips call has finished.
    AsyncFlow::Run(_homeWireFrame->GetAndUpdateWorldView());
    co_await _commonWireFrame->ToTutorialTipsLLSizeDialog(ui::TutorialTipsModelConverter::ConvertList(
        _mstTutorialTips->GetAllPageOfTargetTutorial(data::EnumTutorialType::TutorialFree, "2")));
    co_await _homeWireFrame->ToInviteFriend(_viewController);
}

void ShipAutoShare::SendAway(const Ship& ship) {
    if (!ship) return;
    // Copied before Destroy, because the map manager still needs to know whose ship to remove.
    const auto owner = *ship->OtherShip();
    ship->Destroy();
    _worldMapManager->RemoveOtherShip(owner);
}

}  // namespace game::screens
