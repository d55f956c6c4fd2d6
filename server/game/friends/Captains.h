#pragma once

#include "data/requests/ActionLogRequests.h"
#include "data/requests/FriendRequests.h"
#include "data/requests/UserRequests.h"
#include "data/requests/WorldRequests.h"
#include "server/game/Visit.h"

// The other captains of the sample world. The first two are the player's friends from the beginning; whoever
// is asked agrees by the player's next login, and one asks him.
namespace server {

std::string CaptainId(int number);
std::string CaptainName(const Visit& visit, int number);
int CaptainWith(const std::string& userId);  // his number; whom nobody knows is refused
bool IsFriend(const Player& player, const std::string& userId);
Friendship& FriendshipWith(Player& player, const std::string& userId);
int RoundOfCaptain(const Visit& visit, int number);  // every other one keeps pace with the player
game::data::UserFriendFormation CrewOf(const Visit& visit, int number);  // it grows with his number
game::data::UserFriendFormation CrewOf(const Visit& visit, int number, size_t count, int level, int rank,
                                       size_t mostGiants = 5);
bool IsGiant(const game::data::Character& kind);  // one of them is worth four others

game::data::WorldGetShipsGetDefaultResponse GetShips(Visit& visit,
                                                     const game::data::WorldGetShipsGetRequest&);
game::data::UserOtherShipInfoPostDefaultResponse GetOtherShip(
    Visit& visit, const game::data::UserOtherShipInfoPostRequest& request);

game::data::FriendListGetDefaultResponse GetFriends(Visit& visit, const game::data::FriendListGetRequest&);
game::data::FriendInfoPostDefaultResponse GetFriend(Visit& visit,
                                                    const game::data::FriendInfoPostRequest& request);
game::data::FriendSearchPostDefaultResponse SearchFriend(Visit& visit,
                                                         const game::data::FriendSearchPostRequest& request);
game::data::FriendRequestPostDefaultResponse AskFriend(Visit& visit,
                                                       const game::data::FriendRequestPostRequest& request);
game::data::FriendRequestPostDefaultResponse WithdrawRequest(
    Visit& visit, const game::data::FriendCancelPostRequest& request);
game::data::FriendRequestPostDefaultResponse EndFriendship(
    Visit& visit, const game::data::FriendReleasePostRequest& request);
game::data::FriendListGetDefaultResponse ApproveFriend(Visit& visit,
                                                       const game::data::FriendApprovePostRequest& request);
game::data::FriendListGetDefaultResponse RejectFriend(Visit& visit,
                                                      const game::data::FriendRejectPostRequest& request);
game::data::FriendRankupBonusReceivePostDefaultResponse ReceiveFriendBonus(
    Visit& visit, const game::data::FriendRankupBonusReceivePostRequest& request);
void AnswerRequests(Player& player);

}  // namespace server
