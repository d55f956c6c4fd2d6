#pragma once

#include "data/requests/EventRequests.h"
#include "data/requests/FriendBattleRequests.h"
#include "data/requests/UserRequests.h"
#include "server/game/Visit.h"

// Fights against other captains: duels, in seasons of a week, and battles against friends.
namespace server {

// The league whose sign a captain wears in this season, for his place in the last one; empty for most. It
// ends with the season.
std::string SignOfCaptain(const Visit& visit, int number);
platform::DateTime EndOfSeason(const Visit& visit);

// The season, and what the last one has brought.
void TellOfSeason(Visit& visit, game::data::UserLoginPostDefaultResponse& login);
// One that was interrupted, unless its season is over.
void TellOfDuel(Visit& visit, game::data::UserLoginPostDefaultResponse& login);

game::data::EventRotationPvpInfoPostDefaultResponse GetSeason(
    Visit& visit, const game::data::EventRotationPvpInfoPostRequest& request);
game::data::EventRankingInfoPostDefaultResponse GetSeasonRanking(
    Visit& visit, const game::data::EventRotationPvpRankingInfoPostRequest& request);
game::data::EventReceiveSeasonRewardPostDefaultResponse ReceiveSeasonReward(
    Visit& visit, const game::data::EventRotationPvpReceiveSeasonRewardPostRequest& request);
game::data::EventDuelBattleOpponentsPostDefaultResponse GetOpponents(
    Visit& visit, const game::data::EventRotationPvpOpponentsPostRequest& request);
game::data::EventDuelBattleUpdateOpponentsPostDefaultResponse ReplaceOpponents(
    Visit& visit, const game::data::EventRotationPvpUpdateOpponentsPostRequest& request);
game::data::EventTicketRecoverPostDefaultResponse RecoverTickets(
    Visit& visit, const game::data::EventRotationPvpTicketRecoverPostRequest& request);

// Whoever begins another duel, or gives one up, has lost the one before.
game::data::EventRotationPvpStartPostDefaultResponse StartDuel(
    Visit& visit, const game::data::EventRotationPvpStartPostRequest& request);
game::data::EventRotationPvpResumePostDefaultResponse ResumeDuel(
    Visit& visit, const game::data::EventRotationPvpResumePostRequest& request);
game::data::EventRotationPvpRetirePostDefaultResponse RetireFromDuel(
    Visit& visit, const game::data::EventRotationPvpRetirePostRequest& request);
game::data::EventRotationPvpEndPostDefaultResponse EndDuel(
    Visit& visit, const game::data::EventRotationPvpEndPostRequest& request);

// Each friend who is beaten gives something, once a day.
game::data::FriendBattleInfoPostDefaultResponse GetFriendBattle(
    Visit& visit, const game::data::FriendBattleInfoPostRequest& request);
game::data::FriendBattleStartPostDefaultResponse StartFriendBattle(
    Visit& visit, const game::data::FriendBattleStartPostRequest& request);
game::data::FriendBattleEndPostDefaultResponse EndFriendBattle(
    Visit& visit, const game::data::FriendBattleEndPostRequest& request);

}  // namespace server
