/*
 * Runs the screen of friends and requests from loading to closing. ViewDidLoad builds the layout
 * and ties its buttons; Initialize then fetches the list, claims bonuses for risen friendships and
 * may go on to the invitation. A tap on a row arrives as a key and leads to one coroutine per
 * action; those that alter the friends go through Change, which sends the request and gives the
 * returned list to UpdateList. Row numbers from the layout are indexes into _friendList, so both
 * must be replaced together. After a server request the token is checked before the layout is
 * used, because ViewDidUnload empties _friendUI.
 */
#include "screens/friends/HistoryFriendRecord.h"

#include <algorithm>

#include "data/records/OtherShip.h"
#include "data/user/UserHolders.h"
#include "platform/collection/Sort.h"
#include "platform/device/Device.h"
#include "screens/friends/FriendRecordLayout.h"
#include "screens/routing/FriendRecordWireFrames.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/viewkit/GameUIManager.h"
#include "usecases/social/FriendUseCases.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::screens {

using FriendRecord = HistoryFriendRecordViewController;
using PanelType = FriendRecordPanelType;
using usecases::UserFriendModel;

// 2 before and 3 now is a rise; equal ranks, like the two zeros of an Add row, are none. The bonus
// request and the celebration both go by this test.
static bool HasRisen(const FriendRecordViewModel& record) {
    return record.BeforeFriendshipRank < record.FriendshipRank;
}

// ---- how it comes and goes

Task<> FriendRecord::ViewDidLoad() {
    _friendUI = co_await UILayoutFriendRecord::Create(View()->GetSceneObject());
    if (!_friendUI) throw InvalidOperationException("The record of friends has no layout");
    _friendUI->OnSelectedPanelAccessory = [this](int row, const std::string& key) {
        // The record is passed as a copy, because the action may rebuild _friendList while it
        // still runs. at() throws for a row beyond the list.
        RunBlocking(OnSelectedPanelAccessory(_friendList.at(row), key));
    };
    _friendUI->OnFriendCodeCopy = Tapped([this] { return CopyPlayerCode(); });
    _friendUI->OnInvitation = Tapped([this] { return _wireFrame->ToInviteFriend(this); });
    _friendUI->OnBack = Tapped([this] { return OnBack(); });
    if (!_homeWireFrame) _friendUI->MoveIntoLogbook();
    if (!_args.PlayerCode.empty()) _friendUI->SetData(_args.PlayerCode);
    _friendUI->Show();
    if (const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter) footer->ToLastSibling();
    // Started and not awaited: Initialize waits for IsViewDidLoadFinish, which can't come true
    // while this method waits for Initialize.
    AsyncFlow::Run(Initialize());
}

Task<> FriendRecord::Initialize() {
    const auto token = ViewToken();
    const auto list = co_await _useCase->RequestFriendList(token);
    token.ThrowIfCancellationRequested();
    // Done before the wait below, so the rows appear as soon as the answer is there. A failed
    // answer changes nothing here and is reported after the wait.
    UpdateList(list);
    // Whatever opens before the record has come would lie behind it.
    co_await wait::Until([this] { return IsViewDidLoadFinish() && !IsBeingPresented(); }, LoopTiming::Update,
                         token);
    // A failed list ends the start: no bonus is claimed, and the invitation doesn't open even if
    // Invite is set.
    if (list.HasError)
        co_return _errorDialogs->ShowErrorDialog(this, list.ErrorType, HistoryFriendRecordApiType::List,
                                                 nullptr);
    co_await ReceiveFriendshipRankUpBonusFlow();
    if (_args.Invite) co_await _wireFrame->ToInviteFriend(this);
}

Task<> FriendRecord::OnBack() {
    // Hiding is awaited, or the window would be dismissed in the middle of it.
    co_await _friendUI->Hide();
    co_await Dismiss();
}

void FriendRecord::ViewDidUnload() {
    // The member is emptied before Dispose, so whoever looks at _friendUI from then on finds null
    // and not a disposed layout.
    if (const auto layout = std::exchange(_friendUI, nullptr)) layout->Dispose();
    CommonWindow::ViewDidUnload();
}

// ---- the list

std::vector<UserFriendModel> FriendRecord::SortList(std::vector<UserFriendModel> models) {
    // The smaller number comes first. A friend with LoginAt 50, a pending request with 10 and a
    // friend with 90 end up as 10, 90, 50.
    const auto place = [](const UserFriendModel& model) {
        switch (model.UserFriendType) {
            case usecases::UserFriendType::Pending:
                return 0;
            case usecases::UserFriendType::Friend:
                return 1;
            default:
                return 2;
        }
    };
    // The sort is stable, so models with the same place and the same LoginAt stay in the order
    // they came in.
    StableSort(models, [&](const auto& a, const auto& b) {
        return place(a) != place(b) ? place(a) < place(b) : a.LoginAt > b.LoginAt;
    });
    return models;
}

// While there is room for more friends, a row leads to them.
void FriendRecord::UpdateList(const List& list) {
    if (list.HasError) return;
    _friendList = _translator.CreateFriendRecordViewModels(SortList(list.UserFriends));
    // The size counts requests in both directions as well as friends: under a limit of 30, 27
    // friends and 3 requests leave no Add row.
    if (static_cast<int>(_friendList.size()) < list.FriendLimitAmount) {
        // Sorting has put the player's own requests last, so the first Applying row marks where
        // the friends end. With 1 pending request, 3 friends and 1 own request the Add row gets
        // index 4. Without an own request find returns the end, and the row is appended.
        const auto asked = std::ranges::find(_friendList, PanelType::Applying, &FriendRecordViewModel::Type);
        _friendList.insert(asked, FriendRecordViewModel{.Type = PanelType::Add});
    }
    _friendUI->UpdateList(_friendList, list.FriendAmount, list.FriendLimitAmount);
    _userFriendParameters->SetData(list.FriendAmount, list.FriendLimitAmount);
}

// A map that isn't there shows them when it comes back.
Task<> FriendRecord::UpdateShips() {
    if (_homeWireFrame)
        co_await _homeWireFrame->GetAndUpdateOtherShips();
    else
        co_await _otherShipsGetter->GetOtherShips(ViewToken());
}

Task<> FriendRecord::ReceiveFriendshipRankUpBonusFlow() {
    const AsyncActivity activity{Ptr<IAsyncActivityControl>(this)};
    const auto token = ViewToken();
    std::vector<std::string> friendIds;
    for (const auto& record : _friendList) {
        if (HasRisen(record)) friendIds.push_back(record.FriendId);
    }
    // Nobody has risen, so the player is spared the loading screen and the server the request.
    if (friendIds.empty()) co_return;
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto bonus = co_await _useCase->RequestFriendRankUpBonusReceive(std::move(friendIds), token);
    co_await UpdateShips();
    // Released before the celebration, which would otherwise play beneath the loading screen.
    loading.reset();
    token.ThrowIfCancellationRequested();
    co_await _friendshipPlayer->PlayIfNeeded(this, _friendList, bonus.AddPresentNum);
}

Task<> HistoryFriendRecordFriendshipPlayer::PlayIfNeeded(Ptr<ui::RZUIViewController> parent,
                                                         std::vector<FriendRecordViewModel> records,
                                                         int addPresentNum) {
    for (const auto& record : records) {
        if (!HasRisen(record)) continue;
        // Each one is awaited, so several risen friends are celebrated one after another in the
        // order of the list.
        co_await _commonWireFrame->ShowFriendshipRankUp(parent, _uiLayerRoot, record.PlayerName,
                                                        record.BeforeFriendshipRank, record.FriendshipRank);
    }
    // Comes after the last celebration, and the caller isn't kept waiting for it.
    AsyncFlow::Run(_commonPresentReceiver->Receive(addPresentNum, parent));
}

// ---- what the player does

Task<> FriendRecord::OnSelectedPanelAccessory(FriendRecordViewModel record, std::string key) {
    // These strings must match the keys that the panel's buttons report. A key that isn't listed
    // starts no action.
    if (key == "FriendRelease") return ReleaseFriend(std::move(record));
    if (key == "GoToPlay") return VisitFriend(std::move(record));
    if (key == "FriendCloseness") return _dialogs->ShowFriendshipDetailDialog(this);
    if (key == "RequestApprove") return AnswerRequest(std::move(record), true);
    if (key == "RequestReject") return AnswerRequest(std::move(record), false);
    if (key == "RequestCancel") return CancelRequest(std::move(record));
    if (key == "Add") return ToFriendApply();
    return {};
}

Task<> FriendRecord::ReleaseFriend(FriendRecordViewModel record) {
    bool isAgreed = false;
    // The flag lives in this coroutine's frame and the dialog is awaited, so the callback's
    // reference holds meanwhile. If the callback isn't called, the flag stays false and nothing is
    // sent.
    co_await _dialogs->ShowRemoveConfirmDialog(this, record.PlayerName, [&isAgreed] { isAgreed = true; });
    const auto release = [this, id = record.FriendId] {
        return _useCase->RequestFriendRelease(id, ViewToken());
    };
    // Releasing somebody changes who sails as a friend, so the last argument has the ships fetched
    // again.
    if (isAgreed) co_await Change(release, HistoryFriendRecordApiType::Release, true);
}

Task<> FriendRecord::AnswerRequest(FriendRecordViewModel record, bool isApproved) {
    bool isAgreed = false;
    const auto agree = [&isAgreed] { isAgreed = true; };
    if (isApproved) {
        co_await _dialogs->ShowFriendApproveDialog(this, record.PlayerName, agree);
    } else {
        co_await _dialogs->ShowFriendRejectDialog(this, record.PlayerName, agree);
    }
    if (!isAgreed) co_return;
    const auto answer = [this, id = record.RequestId, isApproved] {
        const auto token = ViewToken();
        return isApproved ? _useCase->RequestFriendApprovePost(id, token)
                          : _useCase->RequestFriendRejectPost(id, token);
    };
    const auto apiType =
        isApproved ? HistoryFriendRecordApiType::Approve : HistoryFriendRecordApiType::Reject;
    // Approving adds a friend and so refreshes the ships, while rejecting leaves them as they are;
    // isApproved therefore serves as changesShips.
    co_await Change(answer, apiType, isApproved);
}

Task<> FriendRecord::CancelRequest(FriendRecordViewModel record) {
    bool isAgreed = false;
    co_await _dialogs->ShowFriendRequestCancelDialog(this, record.PlayerName,
                                                     [&isAgreed] { isAgreed = true; });
    const auto cancel = [this, id = record.RequestId] {
        return _useCase->RequestFriendCancelPost(id, ViewToken());
    };
    if (isAgreed) co_await Change(cancel, HistoryFriendRecordApiType::Cancel);
}

Task<> FriendRecord::ToFriendApply() {
    const auto playerCode = co_await _dialogs->ToFriendApply(this);
    if (!playerCode.empty()) co_await SendFriendRequest(playerCode);
}

Task<> FriendRecord::SendFriendRequest(std::string playerCode) {
    std::string name;
    // Change reports just success or failure, so the name for the dialog is picked out of the
    // answer on its way through. The captured references hold because Change is awaited below. If
    // no model has this player code, the name stays empty.
    const auto ask = [&]() -> Task<List> {
        auto list = co_await _useCase->RequestFriendRequest(playerCode, ViewToken());
        const auto asked = std::ranges::find(list.UserFriends, playerCode, &UserFriendModel::PlayerCode);
        if (asked != list.UserFriends.end()) name = asked->Name;
        co_return list;
    };
    if (co_await Change(ask, HistoryFriendRecordApiType::Request))
        co_await _dialogs->ShowFriendRequestCompleteDialog(this, name);
}

Task<bool> FriendRecord::Change(std::function<Task<List>()> send, HistoryFriendRecordApiType apiType,
                                bool changesShips) {
    const auto token = ViewToken();
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto list = co_await send();
    // Happens behind the loading screen and before the answer is checked, so the ships are fetched
    // again after a refusal, too.
    if (changesShips) co_await UpdateShips();
    // The loading screen goes first, so that it doesn't cover the error dialog below.
    loading.reset();
    token.ThrowIfCancellationRequested();
    UpdateList(list);
    // UpdateList skips a failed answer, so this dialog opens over the rows as they were.
    if (list.HasError) _errorDialogs->ShowErrorDialog(this, list.ErrorType, apiType, {});
    co_return !list.HasError;
}

// The friend's card hides the list until the player comes back.
Task<> FriendRecord::VisitFriend(FriendRecordViewModel record) {
    // The friend's card is opened by the home wire frame, so away from the map the tap has no
    // effect.
    if (!_homeWireFrame) co_return;
    const auto token = ViewToken();
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto detail = co_await _useCase->RequestFriendInfo(record.FriendId, record.UserId, token);
    loading.reset();
    token.ThrowIfCancellationRequested();
    if (!detail) co_return;
    data::OtherShip ship;
    ship.UserId = detail->UserId;
    ship.Name = detail->Name;
    ship.FriendId = detail->FriendId;
    ship.UpdateDetailInfo(*detail);
    // Not awaited, so the card can open while the list is still hiding. The callback keeps its own
    // Ptr to the layout, since _friendUI may have been emptied by the time the player returns.
    AsyncFlow::Run(_friendUI->Hide());
    co_await _homeWireFrame->ToFriendInfo(this, std::move(ship), [layout = _friendUI] {
        if (layout) layout->Show();
    });
}

Task<> FriendRecord::CopyPlayerCode() {
    const bool isKnown = !_args.PlayerCode.empty();
    // Without a code the clipboard keeps what it had, and the dialog learns of it through isKnown.
    if (isKnown) Device::SetClipboard(_args.PlayerCode);
    return _dialogs->ShowFriendCodeCopyCompleteDialog(this, isKnown);
}

}  // namespace game::screens
