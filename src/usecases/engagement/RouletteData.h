#pragma once

#include <string>
#include <vector>

#include "data/records/DungeonPlay.h"
#include "data/rows/ProgressionRows.h"
#include "platform/math/Color.h"

// The roulette of an engagement, as its screens show it.
namespace game::usecases {

struct RouletteItemData {  // a cell
    std::string Id;
    std::string MasterId;
    int ElementType = 0;
    int Amount = 0;
    data::EnumItemType ItemType{};
    std::string VignetteDeliveryParameterId;
    data::EnumRouletteRewardBgColor BackgroundColor = data::EnumRouletteRewardBgColor::Base;
    bool IsGuaranteed = false;
    int Priority = 0;
    float Weight = 0;
};

struct RouletteData {
    std::string Id;
    std::vector<RouletteItemData> Items;
    int CurrentCount = 0;  // spins in this period
    int GoalCount = 0;
    data::Item CostItem;  // the ticket
    DateTimeOffset EndAt;
    std::string Title;  // the key of a text
    std::string TradeId;
};

struct TotalRewardItemData {
    std::string Id;
    std::string MasterId;
    int Amount = 0;
    int Rank = 1;
    int ElementType = 0;
    bool IsColorDiff = false;
    int RequiredCount = 0;  // of spins
    bool IsReceived = false;
    data::EnumItemType ItemType = data::EnumItemType::Coin;
    int Level = 0;
    std::string VignetteDeliveryParameterId;
};

struct TotalRewardData {
    std::vector<TotalRewardItemData> Rewards;  // those for few spins first

    const TotalRewardItemData* GetNearestTotalReward() const;  // the first that wasn't received
};

struct RouletteSpinItemResult {
    std::string RewardId;
};
struct RouletteSpinResult {
    std::vector<RouletteSpinItemResult> Results;  // one for each spin
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
};

struct RouletteSettingsData {
    bool IsSkipEnabled = false;
    FIELDS(RouletteSettingsData, IsSkipEnabled)
};

struct RouletteItemColorExtension {
    static Color ToColor(data::EnumRouletteRewardBgColor color);
};

}  // namespace game::usecases
