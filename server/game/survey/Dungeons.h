#pragma once

#include "data/records/UserDungeon.h"
#include "server/game/Visit.h"

// The main dungeons. Their rows say how a floor is made; who waits there is drawn from those who live in its
// biome. A floor stays the same until it is cleared.
namespace server {

// One of them; none without a row.
std::optional<game::data::UserDungeon> FindDungeon(const Visit& visit, const std::string& id);

// The player leaves a floor as its winner. False while there are more above it.
bool ClearFloor(Visit& visit, game::data::UserDungeon& dungeon);
void LoseFloor(Visit& visit, const std::string& dungeonId);

// Somewhere on the open sea, made like the main dungeon of that water which is next to it in level.
game::data::UserDungeon NewPlace(const Visit& visit, const std::string& areaId, const std::string& biome,
                                 int level);
// Names the place after whoever keeps it, and joins his victor; or after the ornament that is won there.
void GiveTo(const Visit& visit, game::data::UserDungeon& place, const game::data::Enemy& keeper);
void Hide(game::data::UserDungeon& place, const std::string& ornamentId);

// Those who wait at places of their own. Each is there once its clouds have gone, until it is found and has
// told its story.
std::vector<game::data::UserDungeon> QuestsOnMap(const Visit& visit);
std::vector<game::data::UserFixedLocationQuest> QuestRecords(const Visit& visit);  // and those that are done
bool IsQuestOnMap(const Visit& visit, const std::string& id);
void ClearQuestOnMap(Visit& visit, const std::string& id);

// The clouds above a place.
game::data::UserCloud CellOf(const game::Vector3& place);

std::string SeedOf(const std::string& play);

}  // namespace server
