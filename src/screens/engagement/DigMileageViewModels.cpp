#include "screens/engagement/DigMileageViewModels.h"

#include <algorithm>

#include "data/master/ProgressionAccessors.h"
#include "data/user/UserFundPasses.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"

namespace game::screens {

using namespace data;
using MilesCreator = DigMileageViewModelCreator;

bool UIDigMileageViewModel::IsAnyReceivable() const {
    return std::ranges::any_of(Rewards, [](const auto& level) {
        return std::ranges::any_of(level.Rewards, &UIDigMileageRewardViewModel::IsReceivable);
    });
}

UIDigMileageViewModel MilesCreator::Create(const FundPass& fundPass) const {
    const auto stored = _userFundPasses->GetCurrentFundPass(fundPass.Id);
    const auto record = stored ? *stored : UserFundPass{.FundPassId = fundPass.Id};
    auto levels = CreateRewardsViewModel(fundPass, record);
    const int focus = GetFocusLevelIndex(levels, record.Point);
    return {.IsNormalPricePurchased = record.IsNormalPricePurchased,
            .IsExtraPricePurchased = record.IsExtraPricePurchased,
            .NormalPriceText =
                _describer.GetPriceText(fundPass.NormalPriceShopProductId, record.IsNormalPricePurchased),
            .ExtraPriceText =
                _describer.GetPriceText(fundPass.ExtraPriceShopProductId, record.IsExtraPricePurchased),
            .Rewards = std::move(levels),
            .RemainingTimeText = GetRemainTime(record.GetEffectiveEndAtOffset(fundPass.EndAtOffset())),
            .FocusRowIndex = focus};
}

std::string MilesCreator::GetRemainTime(DateTimeOffset end) const {
    constexpr int hoursOfDay = 24;
    const auto rest = end - _timeProvider->TimeOffset();
    return Localization::Get("txt_dig_mileage_remain_time", static_cast<int>(rest.TotalDays()),
                             static_cast<int>(rest.TotalHours()) % hoursOfDay);
}

std::vector<UIDigMileageCellViewModel> MilesCreator::CreateRewardsViewModel(
    const FundPass& fundPass, const UserFundPass& record) const {
    auto levels = _mstFundPassLevels->GetByGroupId(fundPass.FundPassLevelGroupId);
    StableSort(levels, [](const auto* a, const auto* b) { return a->Level > b->Level; });
    std::vector<UIDigMileageCellViewModel> cells;
    std::optional<int> next;
    for (const auto* level : levels) {
        cells.push_back({level->Level, level->Point, record.Point,
                         CreateGaugeInfo(record.Point, level->Point, next),
                         CreatePanelViewModel(fundPass, *level, record)});
        next = level->Point;
    }
    return cells;
}

GaugeInfo MilesCreator::CreateGaugeInfo(int points, int level, std::optional<int> next) {
    if (!next) return {false, 0, points >= level, points >= level, true};
    if (points < level) return {true, 0, false, false, false};
    if (points == level) return {true, 0, true, true, true};
    const float share =
        *next == level ? 1 : static_cast<float>(points - level) / static_cast<float>(*next - level);
    return {true, std::min(share, 1.0f), true, points < *next, false};
}

int MilesCreator::GetFocusLevelIndex(const std::vector<UIDigMileageCellViewModel>& levels, int points) {
    constexpr int rowsAbove = 2;
    int lowest = 0;
    for (int i = 0; i < static_cast<int>(levels.size()); ++i) {
        if (levels[i].Point > points) lowest = i;
    }
    return std::max(0, lowest - rowsAbove);
}

// A track that gives nothing on this level keeps its empty place.
MilesCreator::Rewards MilesCreator::CreatePanelViewModel(const FundPass& fundPass, const FundPassLevel& level,
                                                         const UserFundPass& record) const {
    const auto rows = _mstFundPassLevelRewards->GetByFundPassLevelId(level.Id);
    using enum EnumFundPassRewardType;
    Rewards rewards;
    for (const auto track : {Free, NormalPrice, ExtraPrice, Free2}) {
        const auto row =
            std::ranges::find(rows, track, [](const auto* reward) { return reward->RewardType; });
        if (row == rows.end()) {
            rewards.push_back(
                {.RewardType = track, .Level = level.Level, .IsRecommendLevel = level.IsRecommendLevel});
            continue;
        }
        if (track == Free2) throw ArgumentOutOfRangeException("rewardType");
        auto reward = _describer.Describe(fundPass, level, **row, record);
        if (!reward) throw InvalidOperationException("The reward " + (*row)->Id + " gives no item");
        rewards.push_back(std::move(*reward));
    }
    return rewards;
}

// ---- a purchase

MilesCreator::Rewards MilesCreator::Reached(const UIDigMileageViewModel& viewModel,
                                            EnumFundPassRewardType rewardType, int points) {
    Rewards reached;
    for (const auto& level : viewModel.Rewards) {
        if (level.Point > points) continue;
        const auto& reward = level.Rewards.at(static_cast<size_t>(rewardType));
        if (!reward.IsEmpty()) reached.push_back(reward);
    }
    return reached;
}

MilesCreator::Icons MilesCreator::CreateCmnIconListViewModels(const UIDigMileageViewModel& viewModel,
                                                              EnumFundPassRewardType rewardType,
                                                              int points) const {
    return _describer.IconsOf(Reached(viewModel, rewardType, points));
}
MilesCreator::Details MilesCreator::CreateDetailEntryModels(const UIDigMileageViewModel& viewModel,
                                                            EnumFundPassRewardType rewardType,
                                                            int points) const {
    return _describer.DetailsOf(Reached(viewModel, rewardType, points));
}

}  // namespace game::screens
