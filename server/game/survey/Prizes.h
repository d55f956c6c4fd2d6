#pragma once

#include <random>

#include "data/rows/DungeonObjectRows.h"
#include "server/game/Visit.h"

// What lies in chests, on enemies and behind a victory.
namespace server {

// One of the group, each as often as its weight has it.
game::data::StageDrop DrawFrom(const Visit& visit, const std::string& group, std::mt19937& random);
game::data::StageDrop DrawFrom(const Visit& visit, const std::string& group);

// Of whatever is found one in a hundred is golden, more with a page of the book half filled. One in three is
// better at something than its kind.
double GoldenLuck(const Visit& visit);
game::data::UserCharacter& FindCompanion(Visit& visit, const game::data::Character& kind,
                                         bool isGolden = false);
game::data::UserOrnament& FindOrnament(Visit& visit, const std::string& ornamentId);

// His at once. The answer shows it and brings the records.
struct Winnings {
    std::vector<game::data::UserCharacter> Characters;
    std::vector<game::data::UserOrnament> Ornaments;
    std::vector<game::data::UserItem> Items;
    std::vector<game::data::DisplayObtainInfo> Shown;
};
void Win(Visit& visit, Winnings& winnings, game::data::EnumItemType type, const std::string& id, int count,
         int rank = 1);
void Win(Visit& visit, Winnings& winnings, const game::data::StageDrop& drop);

}  // namespace server
