#pragma once

#include "data/records/DungeonPlay.h"
#include "server/game/Visit.h"

namespace server {

// What a survey brings beside the coins that were picked up.
struct Finds {
    std::vector<game::data::UserCharacter> Joined;  // new companions
    std::vector<game::data::UserCharacter> Grown;   // those who fought
    std::vector<game::data::UserClue> Clues;        // one of them leads on
    std::vector<game::data::DisplayObtainInfo> Shown;
};

// Whoever ruled a main dungeon joins when it is cleared for the first time. Later, and in quests, it is
// whoever was beaten for it, or else a straw knight to train with. The crew that fought grows as long as the
// dungeon is a match for it. The leader's discovery skills say which clues come more often.
Finds FindAfter(Visit& visit, const Play& play, const std::vector<std::string>& dropIds);

// To where the player's map has proposed: who comes out of a cloud goes into the next ones. An island of the
// main road leads on by itself.
std::vector<game::data::UserClue> DrawWaysOn(const Visit& visit, const Play& play);
// Where it leads is on the map from now on, and remembers the clues before it.
void FollowClue(Visit& visit, const game::data::UserClue& clue);

// Somebody who lives near a dungeon, or a straw knight.
Finds FindByDigging(Visit& visit, const game::data::UserDungeon& near);

// Another place near one that the player knows.
game::data::UserDungeon NewPlaceNear(const Visit& visit, const game::data::UserDungeon& from);

// For a place that was remembered without one: it has the same keeper, and hides the same.
void LayFloor(const Visit& visit, game::data::UserDungeon& place);

// Takes the stamina that a dungeon costs; the player is refused when he has too little.
void PayStamina(Visit& visit, int cost);
int& CurrentStamina(Visit& visit);  // by now

}  // namespace server
