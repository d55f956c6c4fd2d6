#include "server/game/friends/Invites.h"

#include <algorithm>

#include "data/rows/ProgressionRows.h"
#include "platform/record/Json.h"
#include "server/game/Belongings.h"
#include "server/game/GameServer.h"

namespace server {

using namespace game::data;
using namespace game::net;

namespace {

game::data::Invite CurrentInvite(const Visit& visit) {
    const platform::DateTimeOffset now(platform::DateTime::UtcNow());
    for (const auto& row : visit.Table<game::data::Invite>("invites")) {
        if (IsInPeriod(now, row.StartAt, row.EndAt)) return row;
    }
    Refuse<FriendInviteMasterNotFoundException>();
}

// The code is the player's own number.
Player InviterWith(const Visit& visit, const std::string& code) {
    if (code == visit.player.User.UserId) Refuse<FriendInviteCodeIsMineException>();
    const auto memory = visit.server->Memory(code);
    if (memory.empty()) Refuse<FriendNotFoundException>();
    return platform::ReadJson<Player>(memory);
}

bool IsFull(const Player& inviter, const game::data::Invite& invite) {
    return static_cast<int>(inviter.InvitedPlayers.size()) >= invite.Limit;
}

// Once, even when the server was killed before the invited player's own record was written.
void Credit(const Visit& visit, Player& inviter, const game::data::Invite& invite) {
    const auto& invited = visit.player.User;
    auto& known = inviter.InvitedPlayers;
    if (std::ranges::find(known, invited.UserId) != known.end()) return;
    if (IsFull(inviter, invite)) Refuse<FriendInviteUnexpectedUserInviteStatusException>();
    known.push_back(invited.UserId);
    inviter.NewlyInvited.push_back(invited.Name);
    Visit other{inviter, visit.contentFolder};
    Gifts gifts{.Note = "present_for_invitation"};
    for (const auto& reward : visit.Table<InviteReward>("invite_rewards")) {
        if (reward.InviteId == invite.Id && reward.Progress == static_cast<int>(known.size()))
            SendPresent(other, gifts, reward.ItemType.value_or(EnumItemType::Coin), reward.ItemId,
                        reward.ItemNum, reward.VignetteDeliveryParameterId);
    }
    visit.server->Remember(inviter.User.UserId, platform::WriteJson(inviter));
}

}  // namespace

InviteCreateInviteUrlPostDefaultResponse Invite(Visit& visit, const InviteCreateInviteUrlPostRequest&) {
    return {.InviteUrl = visit.player.User.UserId};
}

InviteInviterInfoPostDefaultResponse GetInviter(Visit& visit, const InviteInviterInfoPostRequest& request) {
    const auto inviter = InviterWith(visit, request.InviteCode);
    const bool isAccepted = visit.player.InvitedBy == inviter.User.UserId;  // the game's link stays the same
    return {.InviterUserName = inviter.User.Name,
            .IsLimit = isAccepted || IsFull(inviter, CurrentInvite(visit))};
}

InviteAcceptPostDefaultResponse AcceptInvitation(Visit& visit, const InviteAcceptPostRequest& request) {
    auto inviter = InviterWith(visit, request.InviteCode);
    auto& invitedBy = visit.player.InvitedBy;
    if (!invitedBy.empty()) Refuse<FriendInviteDuplicateInviteeUserException>();
    Credit(visit, inviter, CurrentInvite(visit));
    invitedBy = inviter.User.UserId;
    return {.InviterUserId = invitedBy, .IsInputInviteCode = true};
}

void TellOfInvitations(Visit& visit, UserLoginPostDefaultResponse& login) {
    login.InviteeUserNames = std::exchange(visit.player.NewlyInvited, {});
    login.IsInputInviteCode = !visit.player.InvitedBy.empty();
}

void TellOfInvitations(const Visit& visit, FriendListGetDefaultResponse& list) {
    const auto invite = CurrentInvite(visit);
    list.InviteId = invite.Id;
    list.Limit = invite.Limit;
    list.Progress = static_cast<int>(visit.player.InvitedPlayers.size());
}

}  // namespace server
