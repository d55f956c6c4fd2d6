/*
 * Sends friend queries and actions through the remote logic and turns the answers into models. The
 * list calls of HistoryFriendRecordUseCase and WorldMapFriendInfoUseCase share one path: the
 * remote task goes into ListOrRefusal, which awaits it and translates either the answer or the
 * refusal. HistoryFriendRecordUseCase puts ListOf in front of that, so that its answers also
 * update the injected badge and invitation data. Detail and bonus calls skip this path, and their
 * exceptions reach the caller unchanged.
 */
#include "usecases/social/FriendUseCases.h"

#include "data/user/UserHolders.h"
#include "net/api/ServerErrors.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/social/FriendRemoteLogic.h"
#include "usecases/common/Grants.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::usecases {

using Translator = HistoryFriendRecordModelTranslator;
using Refusal = net::DefaultApplicationErrorException;

namespace {

// Within a handler: the kind of refusal. One that has no text of its own goes on to the usual dialog.
HistoryFriendRecordApplicationErrorType CurrentErrorType() {
    // Works only while a catch block is running: elsewhere current_exception is null, and the bare
    // throw below would end the program.
    const auto type = HistoryFriendRecordApplicationErrorTranslator::Translate(std::current_exception());
    // Rethrows the very exception being handled, so the caller of the use case gets it with its
    // original type and contents.
    if (type == HistoryFriendRecordApplicationErrorType::Default) throw;
    return type;
}

// What the server refuses comes in the list.
template <class Response>
Task<UserFriendListModel> ListOrRefusal(Task<Response> request,
                                        std::function<void(const Response&)> onAnswer = {}) {
    // The await has to stand inside the try, because a refusal surfaces there and not where the
    // task was made. Exceptions of other types aren't caught and leave through the returned task.
    try {
        const auto response = co_await std::move(request);
        // Empty by default, and calling an empty std::function would throw. It runs before the
        // translation, so shared data is already up to date when the caller gets the list.
        if (onAnswer) onAnswer(response);
        co_return Translator::TranslateUserFriendListData(response.UserFriends, response.UserFriendRequests,
                                                          response.UserFriendPendings,
                                                          response.UserFriendParameter);
    } catch (const Refusal&) {
        // For a Default refusal CurrentErrorType throws before any list is built, so the list
        // always carries a specific error type.
        co_return Translator::ListWithError(CurrentErrorType());
    }
}

}  // namespace

// Adds the side effects of an answer to ListOrRefusal. A refused request never gets to the
// callback, so badge and invitation data then keep their former values.
template <class Response>
Task<UserFriendListModel> HistoryFriendRecordUseCase::ListOf(Task<Response> request) {
    // Response is named explicitly because it can't be deduced from a lambda passed as a
    // std::function. The lambda holds a bare this, so the use case must outlive the request.
    return ListOrRefusal<Response>(std::move(request), [this]([[maybe_unused]] const Response& response) {
        // Counts as a use of the capture for responses that have neither group of fields; both
        // branches below vanish for them, and compilers may warn about an unused this.
        static_cast<void>(this);
        // Decided at compile time for each response type: one without the field compiles all the
        // same and leaves the badge alone.
        if constexpr (requires { response.WorldMapBadgeFriend; })
            _worldMapBadges->FriendBadge = response.WorldMapBadgeFriend;
        // InviteId stands for all three fields. A response type that has it but lacks Progress or
        // Limit won't compile.
        if constexpr (requires { response.InviteId; }) {
            _notifyInviteFriend->InviteId = response.InviteId;
            _notifyInviteFriend->Progress = response.Progress;
            _notifyInviteFriend->Limit = response.Limit;
        }
    });
}

Task<UserFriendListModel> HistoryFriendRecordUseCase::RequestFriendList(CancellationToken token) {
    // Like the five methods after it, this is no coroutine itself: it starts the remote call and
    // returns the task that ListOf makes of it.
    return ListOf(_friendRemoteLogic->FriendListGet(std::move(token)));
}
Task<UserFriendListModel> HistoryFriendRecordUseCase::RequestFriendRequest(std::string playerCode,
                                                                           CancellationToken token) {
    return ListOf(_friendRemoteLogic->FriendRequestPost(std::move(playerCode), std::move(token)));
}
Task<UserFriendListModel> HistoryFriendRecordUseCase::RequestFriendRelease(std::string friendId,
                                                                           CancellationToken token) {
    return ListOf(_friendRemoteLogic->FriendReleasePost(std::move(friendId), std::move(token)));
}
Task<UserFriendListModel> HistoryFriendRecordUseCase::RequestFriendApprovePost(std::string requestId,
                                                                               CancellationToken token) {
    return ListOf(_friendRemoteLogic->FriendApprovePost(std::move(requestId), std::move(token)));
}
Task<UserFriendListModel> HistoryFriendRecordUseCase::RequestFriendCancelPost(std::string requestId,
                                                                              CancellationToken token) {
    return ListOf(_friendRemoteLogic->FriendCancelPost(std::move(requestId), std::move(token)));
}
Task<UserFriendListModel> HistoryFriendRecordUseCase::RequestFriendRejectPost(std::string requestId,
                                                                              CancellationToken token) {
    return ListOf(_friendRemoteLogic->FriendRejectPost(std::move(requestId), std::move(token)));
}

Task<std::optional<data::UserFriendDetail>> HistoryFriendRecordUseCase::RequestFriendInfo(
    std::string friendId, std::string friendUserId, CancellationToken token) {
    // The parameters are taken by value and so live in the coroutine until the answer is there. An
    // answer without a friend comes back as an empty optional.
    co_return (co_await _friendRemoteLogic->FriendInfoPost(friendId, friendUserId, token)).UserFriend;
}
Task<remote::FriendRankUpBonusReceivePostDefaultModel>
HistoryFriendRecordUseCase::RequestFriendRankUpBonusReceive(std::vector<std::string> friendIds,
                                                            CancellationToken token) {
    // The remote task is handed on as it is, so even a refusal arrives as an exception.
    return _friendRemoteLogic->FriendRankUpBonusReceivePost(std::move(friendIds), std::move(token));
}

// The player of a ship on the map

Task<data::UserFriendDetail> WorldMapFriendInfoUseCase::RequestFriendInfo(std::string friendId,
                                                                          std::string friendUserId,
                                                                          CancellationToken token) {
    // Unlike its namesake in HistoryFriendRecordUseCase, this returns a plain detail with no empty
    // state, hence the detour through Needed.
    co_return Needed((co_await _friendRemoteLogic->FriendInfoPost(friendId, friendUserId, token)).UserFriend);
}
Task<data::OtherShipDetail> WorldMapFriendInfoUseCase::RequestOtherShipInfo(std::string userId,
                                                                            CancellationToken token) {
    co_return Needed((co_await _userRemoteLogic->OtherShipInfoPost(userId, token)).OtherShipDetail);
}
Task<remote::FriendRankUpBonusReceivePostDefaultModel>
WorldMapFriendInfoUseCase::RequestFriendRankUpBonusReceive(std::vector<std::string> friendIds,
                                                           CancellationToken token) {
    return _friendRemoteLogic->FriendRankUpBonusReceivePost(std::move(friendIds), std::move(token));
}
Task<UserFriendListModel> WorldMapFriendInfoUseCase::RequestFriendRequest(std::string playerCode,
                                                                          CancellationToken token) {
    // Without a callback Response is deduced from the task, and neither the badge nor the
    // invitation data is touched here.
    return ListOrRefusal(_friendRemoteLogic->FriendRequestPost(std::move(playerCode), std::move(token)));
}
Task<UserFriendListModel> WorldMapFriendInfoUseCase::RequestFriendCancel(std::string requestId,
                                                                         CancellationToken token) {
    return ListOrRefusal(_friendRemoteLogic->FriendCancelPost(std::move(requestId), std::move(token)));
}

// Takes two calls, since the caller knows only the user id while a friend request goes by player
// code. Both stand in one try, so a refusal of the ship query also ends up in the list.
Task<UserFriendListModel> FriendRequestSuggestUseCase::RequestFriendRequest(std::string userId,
                                                                            CancellationToken token) {
    try {
        const auto ship = co_await _userRemoteLogic->OtherShipInfoPost(userId, token);
        const auto playerCode = Needed(ship.OtherShipDetail).PlayerCode;
        // Starts only after the first answer has given the player code. The token goes to both
        // calls, which is why the first one doesn't move it away.
        const auto response = co_await _friendRemoteLogic->FriendRequestPost(playerCode, token);
        co_return Translator::TranslateUserFriendListData(response.UserFriends, response.UserFriendRequests,
                                                          response.UserFriendPendings,
                                                          response.UserFriendParameter);
    } catch (const Refusal&) {
        co_return Translator::ListWithError(CurrentErrorType());
    }
}

Task<SearchFriendModel> FriendApplyUseCase::RequestFriendSearchPost(std::string playerCode,
                                                                    CancellationToken token) {
    try {
        const auto response = co_await _friendRemoteLogic->FriendSearchPost(playerCode, token);
        co_return Translator::TranslateSearchFriendModel(response.UserFriend);
    } catch (const Refusal&) {
        // A refused search still yields a model: an empty request record together with the error
        // type. A Default refusal is rethrown here too.
        co_return Translator::TranslateSearchFriendModel(data::UserFriendRequest(), CurrentErrorType());
    }
}

}  // namespace game::usecases
