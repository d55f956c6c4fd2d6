#pragma once

#include "data/records/DungeonPlay.h"
#include "data/records/UserFormation.h"
#include "data/rows/EventRows.h"
#include "server/game/Visit.h"

// Whom a player meets in duels, and where.
namespace server {

constexpr int c_duellists = 3;  // at a time: an easier one, an equal, a stronger one

// A crew near the player's own strength, and what it is worth to beat it, by the points of his league.
game::data::UserFriendFormation DuellistCrew(const Visit& visit, int number);
int WorthOf(int number, double winPoints);

struct Arena {
    game::data::FriendBattleParam Floor;
    std::string Ground, Wall;  // the pieces in its middle
};
// Each captain has one that he likes. Nothing lies there that would keep anybody from fighting. It has the
// element that the plan has shown: whoever belongs to it strikes harder.
Arena ArenaOf(const Visit& visit, int number, std::optional<game::EnumElementType> element);

}  // namespace server
