#pragma once

#include <random>

#include "data/rows/DungeonObjectRows.h"
#include "server/game/Visit.h"

// What lies in chests, on enemies and behind a victory.
namespace server {

// One of the group, each as often as its weight has it.
game::data::StageDrop DrawFrom(const Visit& visit, const std::string& group, std::mt19937& random);
game::data::StageDrop DrawFrom(const Visit& visit, const std::string& group);

// His at once. The answer shows it and brings the records.
struct Winnings {
    std::vector<game::data::UserCharacter> Characters;
    std::vector<game::data::UserOrnament> Ornaments;
    std::vector<game::data::UserItem> Items;
    std::vector<game::data::DisplayObtainInfo> Shown;
};
void Win(Visit& visit, Winnings& winnings, game::data::EnumItemType type, const std::string& id, int count);
void Win(Visit& visit, Winnings& winnings, const game::data::StageDrop& drop);

}  // namespace server
