#pragma once

#include "server/game/Visit.h"

// The sea is sailed in rounds. Each has the islands of the one before, wilder ones, and strangers of its own.
namespace server {

// Whoever has cleared the last island of a round begins the next. Its strangers lie under clouds again.
void BeginNextRound(Visit& visit);

// Of a quest that the player begins anywhere, as its plan shows it.
int LevelOfFreeQuest(const Visit& visit, const std::string& areaId, const std::string& sectionId,
                     int difficultyLevel);

// Who comes out of shells alone is met on the way, too, once somebody of his kind has that rank.
int RankToBeMet(const Visit& visit);
bool IsToBeMet(const Visit& visit, const game::data::Character& kind);

}  // namespace server
