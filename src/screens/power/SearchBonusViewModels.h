#pragma once

#include <optional>

#include "data/records/User.h"
#include "platform/container/Inject.h"
#include "screens/engagement/PassRewardDescriber.h"
#include "screens/training/TrainingExplorerBadgeService.h"

namespace game::data {
class MstBuffs;
class MstFundPassLevelRewardOverwrites;
class MstFundPassLevelRewards;
class MstFundPassLevels;
struct FundPass;
struct FundPassLevelReward;
struct FundPassLevelRewardOverwrite;
}  // namespace game::data

// The track of the explorer's power, as its screen shows it.
namespace game::screens {

using UISearchBonusRewardIconViewModel = PassRewardItem;

// What all of the player's characters gain for good.
struct UISearchBonusBuffIconViewModel {
    std::string Id;  // of the table's row
    std::string BuffIconPath;
    std::string BuffTypeName;
    std::string BuffValue;
};

// A place of a level: an item, a buff or nothing.
struct UISearchBonusCompositeRewardIconViewModel {
    std::optional<UISearchBonusRewardIconViewModel> RewardIconViewModel;
    std::optional<UISearchBonusBuffIconViewModel> BuffIconViewModel;
    bool IsReceived = false;
    bool IsGoldPassReward = false;

    bool IsRewardItem() const { return RewardIconViewModel.has_value(); }
    bool IsBuffItem() const { return BuffIconViewModel.has_value(); }
    bool IsInValid() const { return !IsRewardItem() && !IsBuffItem(); }
    std::string RewardId() const;  // empty for nothing
    bool CanReceive(bool hasGoldPass) const;
};

struct UISearchBonusGroupViewModel {
    int Star = 0;         // that the level needs
    int CurrentStar = 0;  // that the player has
    bool HasGoldPass = false;
    bool IsReached = false;
    float Progress = 0;  // from here to the level above
    bool IsFirst = false;
    bool HasSearchRankIcon = false;  // the player stands here
    // For everybody, with the pass, and for everybody again.
    std::vector<UISearchBonusCompositeRewardIconViewModel> CompositeRewardIconViewModels;

    bool CanReceive() const;
};

struct UISearchBonusViewModel {
    std::string SearchBonusDescription;
    std::string GoldPassDescription;
    std::string GoldPassPurchaseText;
    std::string GoldPassPriceText;
    bool HasGoldPass = false;
    int FocusRowIndex = 0;
    std::vector<UISearchBonusGroupViewModel> GroupViewModel;  // the highest level first

    bool CanReceive() const;
};

class SearchBonusViewModelCreator final : public Object, public Implements<ISearchBonusViewModelCreator> {
public:
    // None for a pass that the tables don't know.
    std::optional<UISearchBonusViewModel> CreateUISearchViewModel(
        const data::UserFundPass& userFundPass) const;
    bool CanReceive(const data::UserFundPass& userFundPass) const override;

private:
    using Row = UISearchBonusGroupViewModel;
    using Slot = UISearchBonusCompositeRewardIconViewModel;

    std::vector<Row> CreateRows(const data::FundPass& pass, const data::UserFundPass& own) const;
    std::vector<Slot> CreateSlots(const data::FundPass& pass, const std::string& levelId,
                                  const data::UserFundPass& own) const;
    std::optional<UISearchBonusRewardIconViewModel> CreateItem(
        const data::FundPassLevelReward& reward, const data::FundPassLevelRewardOverwrite* other) const;
    std::optional<UISearchBonusBuffIconViewModel> CreateBuff(
        const data::FundPassLevelReward& reward, const data::FundPassLevelRewardOverwrite* other) const;
    int64_t CountDiamondsOfGoldPass(const data::FundPass& pass) const;

    Inject<data::MstFundPasses> _mstFundPasses;
    Inject<data::MstFundPassLevels> _mstFundPassLevels;
    Inject<data::MstFundPassLevelRewards> _mstFundPassLevelRewards;
    Inject<data::MstFundPassLevelRewardOverwrites> _mstFundPassLevelRewardOverwrites;
    Inject<data::MstBuffs> _mstBuffs;
    PassRewardDescriber _describer;
};

}  // namespace game::screens
