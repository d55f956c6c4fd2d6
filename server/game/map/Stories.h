#pragma once

#include "data/requests/ScenarioRequests.h"
#include "data/requests/UserRequests.h"
#include "server/game/Visit.h"

// Stories that play on the map. Those of quests are told once,
// before and after them, and may bring something.
namespace server {

bool IsStoryDue(const Player& player, const std::string& storyId);  // there is one, and he doesn't know it

// Which stories a quest has, as its row says, and which of them the player knows.
void AddStories(const Visit& visit, const game::data::FixedLocationQuest& row,
                game::data::UserDungeon& quest);
game::data::ScenarioReadPostDefaultResponse ReadStory(Visit& visit,
                                                      const game::data::ScenarioReadPostRequest& request);

// What the next visit of the map begins with: a story that was missed, and those of the day.
void TellOfStories(const Visit& visit, game::data::UserLoginPostDefaultResponse& login);

}  // namespace server
