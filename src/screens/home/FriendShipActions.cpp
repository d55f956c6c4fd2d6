/*
 * Carries out what follows a tap on another ship. TouchFriendAction chooses one course and gives
 * its task to Run, which ties it to the screen's interaction control. The courses for a reward, a
 * log and a plain visit work alike: they stop the tapped ship and the player's own, show
 * something, then release the tapped ship before sending it on. The player's own ship stays
 * stopped until the task ends.
 */
#include "screens/home/FriendShipActions.h"

#include "data/master/CharacterAccessors.h"
#include "data/rows/PictureBookRows.h"
#include "data/user/PlayerGetters.h"
#include "framework/async/AsyncFlow.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/ShipAutoShare.h"
#include "screens/home/ShipStories.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/CommonPresentReceiver.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/home/HomeUseCase.h"
#include "world/map/IShip.h"
#include "world/map/UserShipPosition.h"

namespace game::screens {

void FriendShipActions::Run(Task<> task) {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

void FriendShipActions::TouchFriendAction(Ship ship, CancellationToken token) {
    ui::PlaySystemSe("sys_tap_01");
    // In the tutorial, the ship of a non-playable user goes straight to sharing, even if it also
    // has a reward or a log to offer.
    const bool isOfLesson = ship->IsTutorial() && ship->IsNonPlayableUser();
    if (!isOfLesson && ship->IsPlayableRewardReaction()) return DoRewardReactionAction(std::move(ship));
    if (isOfLesson || ship->IsPlayableAutoShare())
        return Run(_autoShare->DoAutoShareAction(std::move(ship), std::move(token)));
    // This course and that of the reward are not given the token; only sharing and the plain visit
    // are.
    if (ship->IsPlayableActionLog()) return DoActionLogAction(std::move(ship));
    DoFriendAction(std::move(ship), std::move(token));
}

// A reward. It stays on board until the server has given it.

Task<> FriendShipActions::BringReward(Ship ship) {
    if (!ship->CurrentUserRewardReaction()) co_return;
    // A copy, so that the request further down names this reward whatever the ship holds after the
    // story.
    const auto reward = *ship->CurrentUserRewardReaction();
    ship->SetForceHideBalloon(true);
    auto stop = ship->StopBySequenceOperation();
    const auto ownShip = _userShipStopper->StopUserShip();
    // Without a row there is no story, but the reward is still requested. As the story comes
    // first, an exception in it means that the request is not sent.
    if (const auto* row = _mstRewardReaction->Get(reward.RewardReactionId))
        co_await PlayRewardScenario(ship, row->ScenarioId);
    const int count = co_await RequestGetReward(ship, reward);
    co_await _presentReceiver->Receive(count, _viewController);
    // The stop has to be released before the ship is told to move on.
    stop.reset();
    ship->StartMoveToNextActionLog();
    ship->SetForceHideBalloon(false);
}

Task<int> FriendShipActions::RequestGetReward(Ship ship, data::UserRewardReaction reward) {
    // Kept until the answer is there, so the loading display ends before the presents are shown.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto answer =
        co_await _homeUseCase->ObtainReward(std::move(ship), std::move(reward), _viewController->ViewToken());
    co_return answer.AddPresentNum;
}

Task<> FriendShipActions::PlayRewardScenario(Ship ship, std::string scenarioId) {
    // Blocks the map's input for the story only; it is lifted before the request begins.
    const auto input = _inputBlocker->Block();
    co_await _stories->PlayFriendScenarioInternal(std::move(ship), std::move(scenarioId), {});
}

// A line of his log

Task<> FriendShipActions::TellOfLog(Ship ship) {
    auto stop = ship->StopBySequenceOperation();
    const auto ownShip = _userShipStopper->StopUserShip();
    const auto input = _inputBlocker->Block();
    ship->SetForceHideBalloon(true);
    if (!ship->CurrentUserActionLog()) co_return;
    const auto log = *ship->CurrentUserActionLog();
    co_await _stories->PlayFriendScenarioByActionLog(ship, log);
    // Not awaited: the friend's screen opens without waiting for the server to note the log as
    // shared.
    AsyncFlow::Run(_homeUseCase->ActionLogSetShared(_account->GetUserAccount().UserId,
                                                    ship->OtherShip()->UserId, log.ActionId));
    co_await _homeWireFrame->ToFriendInfo(_viewController, *ship->OtherShip(), {});
    // The ship may have gone while the friend's screen was open, so it is checked before it is
    // used again.
    if (!ship) co_return;
    stop.reset();
    ship->RemoveActionLog(log.ActionId, true);
    ship->UpdateInfo(*ship->OtherShip());
    ship->SetForceHideBalloon(false);
}

// Nothing special

Task<> FriendShipActions::ShowFriend(Ship ship, CancellationToken token) {
    // Noted before the stop and needed after the screen closes. Only a ship that was under way had
    // its balloon hidden and is set moving again; any other is just released.
    const bool isOnItsWay = ship->IsMoveToAutoMoveNextPos();
    if (isOnItsWay) ship->SetForceHideBalloon(true);
    auto stop = ship->StopBySequenceOperation();
    const auto ownShip = _userShipStopper->StopUserShip();
    const auto place = ship->FixPosition();
    co_await _homeWireFrame->ToFriendInfo(_viewController, *ship->OtherShip(), {});
    if (token.IsCancellationRequested() || !ship) co_return;
    stop.reset();
    if (!isOnItsWay) co_return;
    ship->StartMoveToCurrentActionLog();
    ship->SetForceHideBalloon(false);
}

}  // namespace game::screens
