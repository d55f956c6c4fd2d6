#pragma once

#include "data/records/UserDungeon.h"
#include "data/rows/WorldMapRows.h"
#include "server/game/survey/Prizes.h"

// What a floor holds: things, coins, and somebody who would like to come along.
namespace server {

// The same seed holds the same. Each keeper who doesn't join leaves something.
void FillFloor(const Visit& visit, const game::data::MainDungeonParameter& row,
               game::data::MapGenerateParam& floor);

// Where coins or a find were promised a box of cubes stands at the end, and holds them. A treasure lies open
// there: whoever reaches it has won.
void HoldPromise(const Visit& visit, game::data::UserDungeon& quest);

// The things among what the player has found there. The fight has counted the coins.
void WinFound(Visit& visit, Winnings& winnings, const game::data::UserDungeon& dungeon,
              const std::vector<std::string>& dropIds);

// Who comes along: whoever was beaten for it, and the keeper if he had offered.
std::vector<game::data::UserCharacter> JoinFound(Visit& visit, const game::data::UserDungeon& dungeon,
                                                 const std::vector<std::string>& dropIds);

}  // namespace server
