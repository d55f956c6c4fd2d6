#pragma once

#include "data/records/Times.h"
#include "net/storage/LocalDataSaveAndLoader.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/social/InviteModels.h"

namespace game::data {
class NotifyInviteFriend;
}
namespace game::remote {
class FriendRemoteLogic;
class InviteEntryRemoteLogic;
class InviteFriendRemoteLogic;
}  // namespace game::remote

// Inviting friends to the game, and coming by an invitation.
namespace game::usecases {

// Knows the link that has opened the game.
struct IDeepLinkReceiver {
    virtual ~IDeepLinkReceiver() = default;
    virtual std::optional<std::string> GetInviteCode() const = 0;
    virtual Task<std::string> CreateInviteCodeUrl(std::string inviteCode, CancellationToken token) = 0;
};

struct InviteFriendResult {
    std::optional<std::string> InviteCode;  // none without an invitation
};

class InviteEntryUseCase final : public Object {
public:
    InviteFriendResult RequestDeepLinkParameter() const { return {_deeplinkReceiver->GetInviteCode()}; }
    Task<remote::InviterInfoPostDefaultModel> RequestInviteEntry(std::string inviteCode);
    Task<remote::InviteAcceptPostDefaultModel> RequestInviteAccept(std::string inviteCode,
                                                                   std::string inviteeUserDeviceId);

private:
    Inject<remote::InviteEntryRemoteLogic> _inviteEntryRemoteLogic;
    Inject<IDeepLinkReceiver> _deeplinkReceiver;
};

class InviteFriendUseCase final : public Object {
public:
    Task<remote::InviteCreateInviteUrlPostDefaultModel> RequestCreateInviteCode();
    Task<> RequestInviteInfo(CancellationToken token);  // brings the invitation's progress up to date

private:
    Inject<remote::InviteFriendRemoteLogic> _inviteFriendRemoteLogic;
    Inject<remote::FriendRemoteLogic> _friendRemoteLogic;
    Inject<data::NotifyInviteFriend> _notifyInviteFriend;
};

// How often inviting friends was offered on a game day.
struct ShowInviteData {
    DateTimeOffset ShowTimesExpiredDateTime;
    int ShowTimes = 0;
    FIELDS(ShowInviteData, ShowTimesExpiredDateTime, ShowTimes)
};

class ShowInviteDataStorageController final : public net::LocalDataSaveAndLoader<ShowInviteData> {
public:
    // The day begins at that time of the day, universal time.
    void SaveAndCountUpShowTimes(const DateTimeOffset& shownTime, const std::string& dayStartTimeString);
    bool IsShowTimesExpired(const DateTimeOffset& time) const {
        return Load().ShowTimesExpiredDateTime <= time;
    }
    int GetShowTimes() const { return Load().ShowTimes; }  // also of a day that is over
};

}  // namespace game::usecases
