#pragma once

#include "data/requests/DungeonRequests.h"
#include "data/requests/EventRequests.h"
#include "data/requests/UserRequests.h"
#include "server/game/Visit.h"

// The sample world's events: duels in seasons of a week, a giant who comes back every day, and a harvest
// festival. Forty captains take part in each.
namespace server {

// The season, and what the last one has brought.
void TellOfEvents(Visit& visit, game::data::UserLoginPostDefaultResponse& login);

// ---- Duels

game::data::FriendBattleParam MakeArena(const Visit& visit);

game::data::EventRotationPvpInfoPostDefaultResponse GetSeason(
    Visit& visit, const game::data::EventRotationPvpInfoPostRequest&);
game::data::EventRankingInfoPostDefaultResponse GetSeasonRanking(
    Visit& visit, const game::data::EventRotationPvpRankingInfoPostRequest&);
game::data::EventReceiveSeasonRewardPostDefaultResponse ReceiveSeasonReward(
    Visit& visit, const game::data::EventRotationPvpReceiveSeasonRewardPostRequest& request);
game::data::EventDuelBattleOpponentsPostDefaultResponse GetOpponents(
    Visit& visit, const game::data::EventRotationPvpOpponentsPostRequest&);
game::data::EventDuelBattleUpdateOpponentsPostDefaultResponse ReplaceOpponents(
    Visit& visit, const game::data::EventRotationPvpUpdateOpponentsPostRequest&);
game::data::EventTicketRecoverPostDefaultResponse RecoverTickets(
    Visit& visit, const game::data::EventRotationPvpTicketRecoverPostRequest&);
game::data::EventRotationPvpStartPostDefaultResponse StartDuel(
    Visit& visit, const game::data::EventRotationPvpStartPostRequest&);
game::data::EventRotationPvpEndPostDefaultResponse EndDuel(
    Visit& visit, const game::data::EventRotationPvpEndPostRequest& request);

// ---- The giant

// None before the player has come as far as the event asks, and on days on which it is beaten.
std::optional<game::data::UserDungeon> GiantFor(const Visit& visit);
game::data::DungeonRaidInfoPostDefaultResponse GetRaid(Visit& visit,
                                                       const game::data::DungeonRaidInfoPostRequest&);
void StrikeGiant(Visit& visit, int damage, game::data::DungeonRaidEndPostDefaultResponse& end);
bool HasRaidResult(const Visit& visit);
game::data::DungeonRaidResultsPostDefaultResponse GetRaidResults(
    Visit& visit, const game::data::DungeonRaidResultsPostRequest&);
game::data::EventRaidInfoPostDefaultResponse GetRaidEvent(
    Visit& visit, const game::data::EventRaidInfoPostRequest& request);

// ---- The festival

bool IsFeastOpen(const Visit& visit);  // to the player
// Where it is held, quests for coins bring its items in their place. False elsewhere.
bool Gather(Visit& visit, const game::data::UserDungeon& quest, int count,
            game::data::DungeonMainEndPostDefaultResponse& end);
game::data::EventHarvestFestivalInfoPostDefaultResponse GetFestival(
    Visit& visit, const game::data::EventHarvestFestivalInfoPostRequest& request);

game::data::EventRankingInfoPostDefaultResponse GetRanking(
    Visit& visit, const game::data::EventRankingInfoPostRequest& request);

}  // namespace server
