/*
 * Runs the window about another player's ship, who is either a friend or a stranger. It puts up
 * the card with just the name, then loads the details in the background, builds the diorama for
 * the photo and, if the friendship has risen, shows that last. The answers are written into
 * _otherShip and _model, and the card is filled from the model. For a stranger, _requestId decides
 * what the request button says and does: empty means that no request is open. On closing, the
 * diorama is kept until the card has left.
 */
#include "screens/friends/WorldMapFriendInfo.h"

#include <algorithm>

#include "data/master/CharacterAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EventRows.h"
#include "framework/localization/Localization.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/task/CompletionSource.h"
#include "remote/worldmap/FriendBattleModels.h"
#include "screens/diorama/IHomeDioramaController.h"
#include "screens/duel/BattlePlanRoutes.h"
#include "screens/routing/FriendRecordWireFrames.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/PlayerWireFrames.h"
#include "screens/survey/LeagueProgress.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIStatusLevel.h"
#include "usecases/map/WorldMapUseCase.h"
#include "usecases/social/FriendUseCases.h"
#include "world/manager/WorldMapManager.h"

namespace game::screens {

// ---- how it opens

Task<> WorldMapFriendInfoViewController::ViewDidLoad() {
    // Only the name is known so far. The kind of model sets the category, and with it the layout
    // of the card.
    _model = IsFriend() ? UILayoutUserStatus::CreatePreFriendModel(_otherShip.Name)
                        : UILayoutUserStatus::CreatePreGeneralUserModel(_otherShip.Name);
    _userStatusUI =
        co_await UILayoutUserStatus::Create(View()->GetSceneObject(), _bannerSource, true, ViewToken());
    if (!_userStatusUI) throw InvalidOperationException("The card of a player has no layout");
    // The photo stays off until SetUpDiorama has something to draw.
    _userStatusUI->SetDioramaPhotoActive(false);
    _userStatusUI->SetPreData(_model);
    // The empty path shows the default picture at once; a friend's own screenshot may replace it
    // later.
    _userStatusUI->SetBanner({}, world::WorldMapManager::DefaultFriendShareCapture);
    _userStatusUI->Show(false, {});

    // It is fine to set these after Show, since the card looks its handlers up at the tap.
    _userStatusUI->SetOnBack(Tapped([this] { return OnBack(); }));
    _userStatusUI->SetOnShare(Tapped([this] { return OnShareButtonTapped(); }));
    _userStatusUI->SetOnFriendBattle(Tapped([this] { return OnFriendBattlePlan(); }));
    _userStatusUI->SetOnFriendRequest(Tapped([this] { return OnSendFriendRequest(); }));
    // Started without Tapped, so it checks for itself that the window still exists.
    _userStatusUI->SetOnFriendshipDetail([self = Ptr<WorldMapFriendInfoViewController>(this)] {
        if (self) AsyncFlow::Run(self->_friendInfoWireFrame->ShowFriendshipDetailDialog(self));
    });
    // Asking makes no sense until it is known whether a request is already open, so the button
    // waits for the details.
    ShowFriendRequestButton(false);
    // Not awaited: the view counts as loaded and the card can be used while the server answers.
    AsyncFlow::Run(LoadDetails());
}

Task<> WorldMapFriendInfoViewController::LoadDetails() {
    const auto token = ViewToken();
    auto loading = co_await _uiLoading->PlayLoading();
    // Both loaders return quietly when the view has been closed, so the check after them is what
    // stops the remaining steps.
    co_await (IsFriend() ? GetFriendInfo() : GetOtherShipInfo());
    token.ThrowIfCancellationRequested();
    co_await SetUpDiorama();
    token.ThrowIfCancellationRequested();
    loading.reset();  // it would lie over the friendship's window
    co_await IfNecessaryShowRankUpFriendship();
}

int WorldMapFriendInfoViewController::RankIconType(const std::string& leagueId) const {
    // No league means icon 0, without asking the table.
    if (leagueId.empty()) return 0;
    return static_cast<int>(
        RankProgressViewModelCreator::ConvertRankIconType(_mstEventLeague->Get(leagueId)));
}

Task<> WorldMapFriendInfoViewController::GetFriendInfo() {
    const auto token = ViewToken();
    const auto detail = co_await _useCase->RequestFriendInfo(_otherShip.FriendId, _otherShip.UserId, token);
    if (token.IsCancellationRequested()) co_return;
    _otherShip.UpdateDetailInfo(detail);
    const auto& info = _otherShip.Detail;
    // The gauge shows the way from this rank to the next, so it needs two rows: at rank 4, those
    // of ranks 4 and 5.
    const float rate = ui::FriendshipRateTranslator::CalcFriendshipRate(
        info.FriendshipPoint, _mstFriendshipRanks->Get(info.FriendshipRank),
        _mstFriendshipRanks->Get(info.FriendshipRank + 1));
    // A player without picture book progress is shown with the default counts.
    const auto progress = info.UserPictureBookProgress.value_or(data::UserPictureBookProgress());
    _model.UpdateFriendInfo(info.ExplorerPower, progress.CharacterCount, progress.OrnamentCount,
                            info.LastDungeonScreenshot, info.FriendshipRank, rate, detail.DifficultyLevel,
                            RankIconType(detail.RotationPvpRankingIconLeagueId));

    // From here on the card reads from the model, so the model has to be updated first.
    _userStatusUI->SetLoadedData(_model);
    _userStatusUI->SetBanner(_model.LastDungeonScreenshot, world::WorldMapManager::DefaultFriendShareCapture);
    _userStatusUI->SetPictureProgressData(_model.CharacterNum, _model.OrnamentNum);
    _userStatusUI->SetFriendshipData(_model.FriendshipRank, _model.FriendshipExpRate);
    _userStatusUI->SetUserDifficultyLevel(_model.DifficultyLevel);
}

Task<> WorldMapFriendInfoViewController::GetOtherShipInfo() {
    // Also needed on a reload through RefreshOtherShip, where the button is already visible while
    // its state is being asked for.
    ShowFriendRequestButton(false);
    const auto token = ViewToken();
    const auto detail = co_await _useCase->RequestOtherShipInfo(_otherShip.UserId, token);
    if (token.IsCancellationRequested()) co_return;
    _otherShip.UpdateDetailInfo(detail);
    const auto& info = _otherShip.Detail;
    const auto progress = info.UserPictureBookProgress.value_or(data::UserPictureBookProgress());
    _model.UpdateOtherShipInfo(info.ExplorerPower, progress.CharacterCount, progress.OrnamentCount,
                               info.LastDungeonScreenshot, info.DifficultyLevel,
                               RankIconType(_otherShip.RotationPvpRankingIconLeagueId));
    // Has to be stored before ShowRequestState reads it below. The banner isn't touched here, so a
    // stranger keeps the default picture from ViewDidLoad.
    _requestId = info.FriendRequestId;

    _userStatusUI->SetLoadedData(_model);
    _userStatusUI->SetPictureProgressData(_model.CharacterNum, _model.OrnamentNum);
    _userStatusUI->SetUserDifficultyLevel(_model.DifficultyLevel);
    ShowFriendRequestButton(true);
    ShowRequestState();
}

// ---- the photo

Task<> WorldMapFriendInfoViewController::SetUpDiorama() {
    const auto token = ViewToken();
    _dioramaManager->Setup();
    // Without a formation the diorama is built from a default one.
    const auto diorama = co_await _dioramaManager->CreateFriendDiorama(
        _otherShip.Detail.Formation.value_or(data::UserFriendFormation()));
    if (token.IsCancellationRequested()) co_return;
    if (diorama) SetLayerRecursively(diorama, 10);
    // The photo is turned on only now, after the wait, and even if no diorama came back.
    _userStatusUI->SetDioramaPhotoActive(true);
    RefreshDioramaPhoto();
    if (_gameUIManager->GlobalMenuUIPresenter) _gameUIManager->GlobalMenuUIPresenter->ToLastSibling();
}
// Points the photo at the diorama again. Called when the diorama is built, after the friendship's
// window, and before the card returns from the battle plan.
void WorldMapFriendInfoViewController::RefreshDioramaPhoto() {
    _photo.Show(_userStatusUI->RenderTexture(), _dioramaManager->GetLotPosition());
}

// ---- friendship

Task<> WorldMapFriendInfoViewController::IfNecessaryShowRankUpFriendship() {
    // Continues only if the rank has risen: from 3 to 4 it does, from 4 to 4 it returns without a
    // request.
    if (_otherShip.Detail.BeforeFriendshipRank >= _otherShip.Detail.FriendshipRank) co_return;
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    // The bonus is collected and the ships are updated before anything is shown, because the
    // window needs the number of presents.
    const auto bonus = co_await _useCase->RequestFriendRankUpBonusReceive({_otherShip.FriendId}, ViewToken());
    co_await _homeWireFrame->GetAndUpdateOtherShips();
    // Taken away before the window opens, as its touch guard would block it.
    loading.reset();
    co_await _friendshipPlayer->PlayIfNeeded(this, _otherShip, bonus.AddPresentNum);
    RefreshDioramaPhoto();
}

// Takes the ship by value, so the coroutine keeps its own copy through all the waits.
Task<> WorldMapFriendInfoFriendshipPlayer::PlayIfNeeded(Ptr<ui::RZUIViewController> parent,
                                                        data::OtherShip ship, int addPresentNum) {
    const auto& detail = ship.Detail;
    // Asked again here, so that a call without a rise in rank does nothing, whoever makes it.
    if (detail.FriendshipRank <= detail.BeforeFriendshipRank) co_return;
    co_await _commonWireFrame->ShowFriendshipRankUp(parent, _uiLayerRoot, ship.Name,
                                                    detail.BeforeFriendshipRank, detail.FriendshipRank);
    // The dioramas are hidden while the presents are received and come back afterwards. If the
    // root isn't found, the presents are received all the same.
    const auto dioramas = FindSceneObject("DioramaRoot");
    if (dioramas) dioramas->SetActive(false);
    co_await _commonPresentReceiver->Receive(addPresentNum, parent);
    if (dioramas) dioramas->SetActive(true);
}

// ---- what the player does

Task<> WorldMapFriendInfoViewController::OnBack() {
    // The opener's callback is optional and runs before the window starts to close.
    if (_param.OnBack) _param.OnBack();
    return Dismiss();
}
Task<> WorldMapFriendInfoViewController::OnShareButtonTapped() {
    return _friendInfoWireFrame->ToFriendLogAdventure(this, _otherShip);
}

Task<> WorldMapFriendInfoViewController::OnFriendBattlePlan() {
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    // Fetched while the card is still up: if the request throws, Hide is never reached and the
    // card stays.
    auto info = co_await _worldMapUseCase->GetFriendBattleStartInfo(_otherShip.UserId, ViewToken());
    loading.reset();
    _userStatusUI->Hide(false, {});
    // Handed to the battle plan as the way back to this card. The window may be gone by then, so
    // it is checked, and the photo is redrawn before the card comes in.
    const auto show = [self = Ptr<WorldMapFriendInfoViewController>(this)] {
        if (!self) return;
        self->RefreshDioramaPhoto();
        self->_userStatusUI->Show(false, {});
    };
    co_await _battlePlanRoutes->ToFriendBattlePlan(this,
                                                   {_otherShip, std::move(info), show, _dioramaManager});
}

void WorldMapFriendInfoViewController::ShowFriendRequestButton(bool isActive) {
    // A user who isn't playable never gets the button, whatever the caller asks for.
    _userStatusUI->SetFriendRequestButtonActive(isActive && !_otherShip.IsNonPlayableUser);
}
void WorldMapFriendInfoViewController::ShowRequestState() {
    _userStatusUI->SetFriendRequestButtonText(
        Localization::Get(_requestId.empty() ? "friend_mes_to_user_info" : "friend_mes_to_application"));
}

// One button for both directions: with no open request it sends one, otherwise it withdraws the
// one in _requestId.
Task<> WorldMapFriendInfoViewController::OnSendFriendRequest() {
    return _requestId.empty() ? SendRequest() : WithdrawRequest();
}
Task<> WorldMapFriendInfoViewController::SendRequest() {
    // Copied before the first wait, so the search in the answer uses the same code that was sent,
    // even if the details are replaced meanwhile.
    const auto playerCode = _otherShip.Detail.PlayerCode;
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto list = co_await _useCase->RequestFriendRequest(playerCode, ViewToken());
    loading.reset();
    if (list.HasError) {
        // The callback gets the error type, because a request that already exists needs a
        // different button from other failures.
        _errorDialogWireFrame->ShowErrorDialog(
            this, list.ErrorType, HistoryFriendRecordApiType::Request,
            [self = Ptr<WorldMapFriendInfoViewController>(this), errorType = list.ErrorType] {
                if (self) self->OnRefreshRequestButton(errorType);
            });
        co_return;
    }
    // The answer is a whole list of users, so the one just asked is picked out by player code.
    const auto asked =
        std::ranges::find(list.UserFriends, playerCode, &usecases::UserFriendModel::PlayerCode);
    const auto other = asked == list.UserFriends.end() ? usecases::UserFriendModel() : *asked;
    co_await _dialogWireFrame->ShowFriendRequestCompleteDialog(this, other.Name);
    _requestId = other.RequestId;
    // The ship keeps a copy of the id, and both are changed together, here and when withdrawing.
    _otherShip.UpdateRequestId(_requestId);
    _userStatusUI->SetFriendRequestButtonText(Localization::Get("friend_mes_to_application"));
}
Task<> WorldMapFriendInfoViewController::WithdrawRequest() {
    // Nothing has changed yet at this point, so a no simply leaves the request open.
    if (!co_await _dialogs->PlayConfirmYesNoDialogAsync(
            this, Localization::Get("dlg_mes_friend_request_cancel_confirm", _otherShip.Name)))
        co_return;
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto list = co_await _useCase->RequestFriendCancel(_requestId, ViewToken());
    loading.reset();
    if (list.HasError) {
        // The id is kept on failure, so the button still offers to withdraw.
        _errorDialogWireFrame->ShowErrorDialog(this, list.ErrorType, HistoryFriendRecordApiType::Cancel, {});
        co_return;
    }
    // Once the id is empty, ShowRequestState switches the text back and the next tap sends a new
    // request.
    _requestId.clear();
    _otherShip.UpdateRequestId(_requestId);
    ShowRequestState();
}

void WorldMapFriendInfoViewController::OnRefreshRequestButton(ErrorType errorType) {
    const bool isAsked = errorType == ErrorType::FriendFailedAlreadyRequested;
    // The server knows of a request that this window doesn't. Reloading the details fetches its
    // id, without which the next tap would send again instead of withdrawing.
    if (isAsked) AsyncFlow::Run(RefreshOtherShip());
    _userStatusUI->SetFriendRequestButtonText(
        Localization::Get(isAsked ? "friend_mes_to_application" : "friend_mes_to_user_info"));
}
Task<> WorldMapFriendInfoViewController::RefreshOtherShip() {
    // Held until the coroutine ends, so touches stay blocked during the reload.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_await GetOtherShipInfo();
}

// ---- how it closes

Task<> WorldMapFriendInfoViewController::ViewWillDisappear(bool animated) {
    // Turns the callback of Hide into something that can be awaited.
    CompletionSource<> hidden;
    // The diorama and the photo go only after the card has played its exit, or the picture would
    // vanish while still in view. Hide also calls back for an inactive card, so the wait below
    // ends in that case too.
    _userStatusUI->Hide(false, [this, hidden]() mutable {
        _dioramaManager->DeleteDiorama();
        _photo.Hide();
        hidden.TrySetResult();
    });
    co_await hidden.Task();
    // The base class closes the window last, once the card is hidden.
    co_await CommonWindow::ViewWillDisappear(animated);
}

}  // namespace game::screens
