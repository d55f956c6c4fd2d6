#pragma once

#include "screens/engagement/PassRewardDescriber.h"

namespace game::data {
class MstFundPassLevelRewards;
class MstFundPassLevels;
class UserFundPasses;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::screens {

// The way from a level to the next one, and the player's ship where he is.
struct GaugeInfo {
    bool IsGaugeActive = false;
    float Value = 0;  // 0 to 1
    bool IsLabelFilled = false;
    bool IsShipActive = false;
    bool IsShipOnLabel = false;
    bool operator==(const GaugeInfo&) const = default;
};

struct UIDigMileageCellViewModel {
    int Level = 0;
    int Point = 0;  // that the level needs
    int CurrentPoint = 0;
    screens::GaugeInfo GaugeInfo;
    std::vector<UIDigMileageRewardViewModel> Rewards;  // one for each track, in their order
};

struct UIDigMileageViewModel {
    bool IsNormalPricePurchased = false;
    bool IsExtraPricePurchased = false;
    std::string NormalPriceText;
    std::string ExtraPriceText;
    std::vector<UIDigMileageCellViewModel> Rewards;  // the highest level first
    std::string RemainingTimeText;
    int FocusRowIndex = 0;

    bool IsAnyReceivable() const;
};

class DigMileageViewModelCreator final : public Object {
public:
    using Icons = PassRewardDescriber::Icons;
    using Details = PassRewardDescriber::Details;

    UIDigMileageViewModel Create(const data::FundPass& fundPass) const;
    // What a purchase brings at once: the track's rewards of the levels that the points have reached.
    Icons CreateCmnIconListViewModels(const UIDigMileageViewModel& viewModel,
                                      data::EnumFundPassRewardType rewardType, int points) const;
    Details CreateDetailEntryModels(const UIDigMileageViewModel& viewModel,
                                    data::EnumFundPassRewardType rewardType, int points) const;
    const PassRewardDescriber& Describer() const { return _describer; }

    // "next" is the next higher level's threshold; the highest level has none.
    static GaugeInfo CreateGaugeInfo(int points, int level, std::optional<int> next);
    // The lowest level that isn't reached, below two others.
    static int GetFocusLevelIndex(const std::vector<UIDigMileageCellViewModel>& levels, int points);

private:
    using Rewards = PassRewardDescriber::Rewards;

    std::vector<UIDigMileageCellViewModel> CreateRewardsViewModel(const data::FundPass& fundPass,
                                                                  const data::UserFundPass& record) const;
    Rewards CreatePanelViewModel(const data::FundPass& fundPass, const data::FundPassLevel& level,
                                 const data::UserFundPass& record) const;
    std::string GetRemainTime(DateTimeOffset end) const;
    static Rewards Reached(const UIDigMileageViewModel& viewModel, data::EnumFundPassRewardType rewardType,
                           int points);

    PassRewardDescriber _describer;
    Inject<data::MstFundPassLevels> _mstFundPassLevels;
    Inject<data::MstFundPassLevelRewards> _mstFundPassLevelRewards;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
