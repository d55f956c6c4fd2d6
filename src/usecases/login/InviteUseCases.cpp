/*
 * Passes invitation requests on to the remote logic and keeps a stored count of showings for each
 * game day. RequestInviteInfo differs from the other requests: it returns nothing and writes the
 * reply into the injected NotifyInviteFriend.
 */
#include "usecases/login/InviteUseCases.h"

#include "data/user/UserHolders.h"
#include "framework/localization/TimeUtility.h"
#include "platform/record/Records.h"
#include "remote/social/FriendRemoteLogic.h"
#include "remote/social/InviteRemoteLogic.h"

namespace game::usecases {

RECORDS(ShowInviteData)

Task<remote::InviterInfoPostDefaultModel> InviteEntryUseCase::RequestInviteEntry(std::string inviteCode) {
    return _inviteEntryRemoteLogic->InviterInfo(std::move(inviteCode));
}
Task<remote::InviteAcceptPostDefaultModel> InviteEntryUseCase::RequestInviteAccept(
    std::string inviteCode, std::string inviteeUserDeviceId) {
    return _inviteEntryRemoteLogic->InviteAccept(std::move(inviteCode), std::move(inviteeUserDeviceId));
}

Task<remote::InviteCreateInviteUrlPostDefaultModel> InviteFriendUseCase::RequestCreateInviteCode() {
    return _inviteFriendRemoteLogic->CreateInviteCode();
}
Task<> InviteFriendUseCase::RequestInviteInfo(CancellationToken token) {
    // If the request throws, the three fields below keep their old values.
    const auto friends = co_await _friendRemoteLogic->FriendListGet(std::move(token));
    _notifyInviteFriend->InviteId = friends.InviteId;
    _notifyInviteFriend->Progress = friends.Progress;
    _notifyInviteFriend->Limit = friends.Limit;
}

void ShowInviteDataStorageController::SaveAndCountUpShowTimes(const DateTimeOffset& shownTime,
                                                              const std::string& dayStartTimeString) {
    Edit([&](ShowInviteData& data) {
        // The bound is inclusive: with an expiry of 04:00, a showing at exactly 04:00 sets the
        // count to 0 and then to 1, while one at 03:59 only adds to the old count.
        // IsShowTimesExpired compares in the same way.
        if (data.ShowTimesExpiredDateTime <= shownTime) {
            data.ShowTimes = 0;
            data.ShowTimesExpiredDateTime =
                TimeUtility::NextDayStartUniqueDateUtcTime(dayStartTimeString, shownTime);
        }
        ++data.ShowTimes;
    });
}

}  // namespace game::usecases
