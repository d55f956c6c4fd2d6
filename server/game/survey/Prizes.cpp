#include "server/game/survey/Prizes.h"

#include <algorithm>

#include "data/rows/DungeonObjectRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/PictureBookRows.h"
#include "server/game/Belongings.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;

StageDrop DrawFrom(const Visit& visit, const std::string& group, std::mt19937& random) {
    std::vector<StageDrop> rows = visit.Table<StageDrop>("stage_drops");
    std::erase_if(rows, [&](const StageDrop& row) { return row.GroupId != group; });
    if (rows.empty()) return {};
    std::vector<double> weights;
    for (const auto& row : rows) weights.push_back(static_cast<double>(row.Weight));
    return rows[std::discrete_distribution<size_t>(weights.begin(), weights.end())(random)];
}
static std::mt19937& Dice() {
    static thread_local std::mt19937 s_dice{std::random_device()()};
    return s_dice;
}
StageDrop DrawFrom(const Visit& visit, const std::string& group) { return DrawFrom(visit, group, Dice()); }

double GoldenLuck(const Visit& visit) {
    float luck = 1;
    const auto rows = visit.Table<PictureBookReward>("picture_book_rewards");
    for (const auto& book : visit.player.Books) {
        for (const auto& own : book.UserPictureBookRewards) {
            const auto row = std::ranges::find(rows, own.PictureBookRewardId, &PictureBookReward::Id);
            if (row != rows.end() && row->BonusType == EnumBonusType::ColorDifferenceDetectionRate)
                luck *= row->BonusNum.value_or(1);
        }
    }
    return luck;
}

// What it is better at counts more with each rank.
template <class Copy>
static void MakeItsOwn(const Visit& visit, Copy& copy, bool isGolden) {
    constexpr double c_golden = 0.01, c_talented = 1.0 / 3;
    copy.ColorFlag = isGolden || std::bernoulli_distribution(c_golden * GoldenLuck(visit))(Dice());
    if (!std::bernoulli_distribution(c_talented)(Dice())) return;
    auto& talent = copy.Talent.emplace();
    const auto level = std::uniform_int_distribution<int>(1, 3)(Dice());
    constexpr int c_healthForOne = 10;
    switch (std::uniform_int_distribution<int>(0, 5)(Dice())) {
        case 0:
            talent.Hp = c_healthForOne * level;
            break;
        case 1:
            talent.Attack = level;
            break;
        case 2:
            talent.Defense = level;
            break;
        case 3:
            talent.Speed = level;
            break;
        case 4:
            talent.Wisdom = level;
            break;
        default:
            talent.Luck = level;
    }
}

UserCharacter& FindCompanion(Visit& visit, const Character& kind, bool isGolden) {
    AddCompanion(visit, kind);
    auto& companion = visit.player.Characters.back();
    if (kind.TrainingType == EnumTrainingType::Normal) MakeItsOwn(visit, companion, isGolden);
    return companion;
}
UserOrnament& FindOrnament(Visit& visit, const std::string& ornamentId) {
    auto& ornament = AddOrnament(visit, ornamentId);
    const auto rows = visit.Table<Ornament>("ornaments");
    const auto row = std::ranges::find(rows, ornamentId, &Ornament::OrnamentId);
    if (row != rows.end() && row->TrainingType == EnumTrainingType::Normal)
        MakeItsOwn(visit, ornament, false);
    return ornament;
}

void Win(Visit& visit, Winnings& winnings, EnumItemType type, const std::string& id, int count, int rank) {
    auto& wallet = visit.player.Wallet;
    const auto show = [&](int number, const std::string& uniqueId = {}) {
        if (uniqueId.empty()) return AddShown(winnings.Shown, type, id, number);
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
                show(1, winnings.Characters.emplace_back(FindCompanion(visit, *kind)).Id);
            return;
        }
        case EnumItemType::Ornament:
            for (; count > 0; --count) {
                auto& ornament = FindOrnament(visit, id);
                ornament.Rank = rank;
                show(1, winnings.Ornaments.emplace_back(ornament).Id);
            }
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
