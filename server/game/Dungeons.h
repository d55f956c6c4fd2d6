#pragma once

#include "data/records/UserDungeon.h"
#include "server/game/Visit.h"

// The main dungeons. Their rows say how a floor is made; who waits there is drawn from those who live in its
// biome. A floor stays the same until it is cleared.
namespace server {

// The player leaves a floor as its winner. False while there are more above it.
bool ClearFloor(Visit& visit, game::data::UserDungeon& dungeon);

std::string SeedOf(const std::string& play);

}  // namespace server
