#pragma once

#include "data/requests/DungeonRequests.h"
#include "data/requests/EventRequests.h"
#include "data/requests/UserRequests.h"
#include "server/game/Visit.h"

// The sample world's events beside the duels: a giant who comes back every day, and a harvest festival.
namespace server {

void TellOfEvents(Visit& visit, game::data::UserLoginPostDefaultResponse& login);

// ---- The giant

// None before the player has come as far as the event asks, and on days on which it is beaten.
std::optional<game::data::UserDungeon> GiantFor(const Visit& visit);
// Friends may show another one. Empty as long as the player has none himself.
std::string FriendsGiantId(const Visit& visit);
bool IsFriendsGiant(const std::string& id);  // of whatever day
game::data::UserDungeon ShowFriendsGiant(Visit& visit, const std::string& friendUserId);
game::data::DungeonRaidInfoPostDefaultResponse GetRaid(Visit& visit,
                                                       const game::data::DungeonRaidInfoPostRequest& request);
void StrikeGiant(Visit& visit, const std::string& teamId, int damage,
                 game::data::DungeonRaidEndPostDefaultResponse& end);
bool HasRaidResult(const Visit& visit);
game::data::DungeonRaidResultsPostDefaultResponse GetRaidResults(
    Visit& visit, const game::data::DungeonRaidResultsPostRequest&);
game::data::EventRaidInfoPostDefaultResponse GetRaidEvent(
    Visit& visit, const game::data::EventRaidInfoPostRequest& request);

// ---- The festival

bool IsFeastOpen(const Visit& visit);   // to the player
bool IsFeastKnown(const Visit& visit);  // whenever it is held
// Some days after it; none when there is nothing to trade.
std::optional<platform::DateTime> EndOfFeastTrade(const Visit& visit);
platform::DateTime StartOfFeast(const Visit& visit);  // of this one, the last or the next
// Puts its items where the coins of such a quest would lie.
void LayFeast(const Visit& visit, game::data::UserDungeon& place);
// Where it is held, each survey brings some of its items. True when they were in the coins' place, as in a
// quest for coins.
bool Gather(Visit& visit, const Play& play, int count, game::data::DungeonMainEndPostDefaultResponse& end);
game::data::EventHarvestFestivalInfoPostDefaultResponse GetFestival(
    Visit& visit, const game::data::EventHarvestFestivalInfoPostRequest& request);

game::data::EventRankingInfoPostDefaultResponse GetRanking(
    Visit& visit, const game::data::EventRankingInfoPostRequest& request);

}  // namespace server
