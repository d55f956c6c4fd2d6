#pragma once

#include <string_view>

#include "data/requests/MissionRequests.h"
#include "server/game/Visit.h"

namespace server {

// What the player has just done, by the operation that he asked for.
void CountForMissions(Visit& visit, std::string_view operation);
void CountShellsForMissions(Visit& visit, int count);  // one operation opens several
enum class Trigger { Train = 53, WinDuel = 77, FightGiant, FellGiant, GatherFeast };
void CountForMissions(Visit& visit, Trigger deed, int count = 1);

// How often the player has done what a mission wants; no more than enough.
int CountDeeds(const Player& player, int trigger, const std::string& condition,
               const platform::DateTime& since, int enough);

game::data::MissionListGetDefaultResponse GetMissions(Visit& visit,
                                                      const game::data::MissionListGetRequest& request);
// One of those that end has a reward ready.
bool CanReceiveLimitedMission(Visit& visit);
// The player has followed a mission's link, or looked at a landmark.
game::data::MissionSnsPostDefaultResponse OpenMissionLink(Visit& visit,
                                                          const game::data::MissionSnsPostRequest& request);
game::data::MissionLandmarkReadPostDefaultResponse ReadLandmark(
    Visit& visit, const game::data::MissionLandmarkReadPostRequest& request);
game::data::MissionReceivePostDefaultResponse ReceiveMissions(
    Visit& visit, const game::data::MissionReceivePostRequest& request);

// What a mission that ends gives somebody who has fulfilled it.
EarnedReward RewardOf(std::string mission, const platform::DateTime& until,
                      const std::optional<game::data::VignetteVariant>& what, int count);
// What missions have brought that are over now, and nobody has taken, into the present box.
void SendLeftRewards(Visit& visit);

// When this day of the game has begun, or that of another time. Whatever comes again begins at that hour.
platform::DateTime StartOfDay(const Visit& visit);
platform::DateTime StartOfDay(const Visit& visit, const platform::DateTime& time);
platform::DateTime StartOfNextMonth(const Visit& visit);
void ForgetDays(Visit& visit);  // what the player file has collected long ago

}  // namespace server
