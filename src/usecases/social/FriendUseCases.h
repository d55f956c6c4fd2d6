#pragma once

#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"
#include "usecases/social/FriendModels.h"

namespace game::data {
class NotifyInviteFriend;
}
namespace game::remote {
class FriendRemoteLogic;
class UserRemoteLogic;
}  // namespace game::remote
namespace game::world {
class WorldMapBadgeCollection;
}

namespace game::usecases {

// The list of friends. What the server refuses comes in the list; every other failure is thrown.
class HistoryFriendRecordUseCase final : public Object {
public:
    Task<UserFriendListModel> RequestFriendList(CancellationToken token);
    Task<UserFriendListModel> RequestFriendRequest(std::string playerCode, CancellationToken token);
    Task<UserFriendListModel> RequestFriendRelease(std::string friendId, CancellationToken token);
    Task<UserFriendListModel> RequestFriendApprovePost(std::string requestId, CancellationToken token);
    Task<UserFriendListModel> RequestFriendCancelPost(std::string requestId, CancellationToken token);
    Task<UserFriendListModel> RequestFriendRejectPost(std::string requestId, CancellationToken token);

    // These throw whatever goes wrong.
    Task<std::optional<data::UserFriendDetail>> RequestFriendInfo(std::string friendId,
                                                                  std::string friendUserId,
                                                                  CancellationToken token);
    Task<remote::FriendRankUpBonusReceivePostDefaultModel> RequestFriendRankUpBonusReceive(
        std::vector<std::string> friendIds, CancellationToken token);

private:
    template <class Response>
    Task<UserFriendListModel> ListOf(Task<Response> request);

    Inject<remote::FriendRemoteLogic> _friendRemoteLogic;
    Inject<world::WorldMapBadgeCollection> _worldMapBadges;
    Inject<data::NotifyInviteFriend> _notifyInviteFriend;
};

// The player of a ship on the map, friend or stranger. What the server refuses about requests comes in the
// list; every other failure is thrown.
class WorldMapFriendInfoUseCase final : public Object {
public:
    Task<data::UserFriendDetail> RequestFriendInfo(std::string friendId, std::string friendUserId,
                                                   CancellationToken token);
    Task<data::OtherShipDetail> RequestOtherShipInfo(std::string userId, CancellationToken token);
    Task<remote::FriendRankUpBonusReceivePostDefaultModel> RequestFriendRankUpBonusReceive(
        std::vector<std::string> friendIds, CancellationToken token);
    Task<UserFriendListModel> RequestFriendRequest(std::string playerCode, CancellationToken token);
    Task<UserFriendListModel> RequestFriendCancel(std::string requestId, CancellationToken token);

private:
    Inject<remote::FriendRemoteLogic> _friendRemoteLogic;
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
};

// Befriends the player of a ship on the map. What has nothing to do with friends is thrown.
class FriendRequestSuggestUseCase final : public Object {
public:
    Task<UserFriendListModel> RequestFriendRequest(std::string userId, CancellationToken token);

private:
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
    Inject<remote::FriendRemoteLogic> _friendRemoteLogic;
};

class FriendApplyUseCase final : public Object {
public:
    Task<SearchFriendModel> RequestFriendSearchPost(std::string playerCode, CancellationToken token);

private:
    Inject<remote::FriendRemoteLogic> _friendRemoteLogic;
};

}  // namespace game::usecases
