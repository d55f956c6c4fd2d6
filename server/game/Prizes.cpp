#include "server/game/Prizes.h"

#include <algorithm>

#include "data/rows/DungeonObjectRows.h"
#include "data/rows/OrnamentRows.h"
#include "server/game/Belongings.h"
#include "server/game/Surveys.h"

namespace server {

using namespace game::data;

StageDrop DrawFrom(const Visit& visit, const std::string& group, std::mt19937& random) {
    auto rows = visit.Table<StageDrop>("stage_drops");
    std::erase_if(rows, [&](const StageDrop& row) { return row.GroupId != group; });
    if (rows.empty()) return {};
    std::vector<double> weights;
    for (const auto& row : rows) weights.push_back(static_cast<double>(row.Weight));
    return rows[std::discrete_distribution<size_t>(weights.begin(), weights.end())(random)];
}
StageDrop DrawFrom(const Visit& visit, const std::string& group) {
    static thread_local std::mt19937 s_dice{std::random_device()()};
    return DrawFrom(visit, group, s_dice);
}

void Win(Visit& visit, Winnings& winnings, EnumItemType type, const std::string& id, int count) {
    auto& wallet = visit.player.Wallet;
    const auto show = [&](int number, const std::string& uniqueId = {}) {
        winnings.Shown.push_back({.ItemType = type, .MasterId = id, .ItemNum = number, .UniqueId = uniqueId});
    };
    switch (type) {
        case EnumItemType::Coin:
            wallet.Money += count;
            return show(count);
        case EnumItemType::FreeDiamond:
            wallet.FreeDiamond += count;
            return show(count);
        case EnumItemType::Stamina:
            CurrentStamina(visit) += count;
            return show(count);
        case EnumItemType::Character: {
            const auto kinds = visit.Table<Character>("characters");
            const auto kind = std::ranges::find(kinds, id, &Character::CharacterId);
            for (; count > 0 && kind != kinds.end(); --count)
                show(1, winnings.Characters.emplace_back(AddCompanion(visit, *kind)).Id);
            return;
        }
        case EnumItemType::Ornament:
            for (; count > 0; --count) show(1, winnings.Ornaments.emplace_back(AddOrnament(visit, id)).Id);
            return;
        default: {
            auto& item = ItemOf(visit, id);
            item.ItemNum += count;
            std::erase_if(winnings.Items, [&](const UserItem& other) { return other.ItemId == id; });
            winnings.Items.push_back(item);
            show(count);
        }
    }
}

void Win(Visit& visit, Winnings& winnings, const StageDrop& drop) {
    if (drop.IsEmpty()) return;
    auto type = EnumItemType::Coin;
    if (drop.ItemType == EnumDropItemType::Character) type = EnumItemType::Character;
    if (drop.ItemType == EnumDropItemType::Ornament) type = EnumItemType::Ornament;
    if (drop.ItemType == EnumDropItemType::Item) {
        const auto items = visit.Table<Item>("items");
        const auto item = std::ranges::find(items, drop.DropItemId, &Item::Id);
        if (item != items.end()) type = item->ItemType.value_or(type);
    }
    Win(visit, winnings, type, drop.DropItemId, static_cast<int>(drop.Amount));
}

}  // namespace server
