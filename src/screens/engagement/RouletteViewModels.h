#pragma once

#include <optional>

#include "data/rows/ProgressionRows.h"
#include "data/view/UIPlacementIconModel.h"
#include "platform/container/Inject.h"
#include "screens/marketplace/MarketplaceViewModels.h"

namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
class EngagementRouletteUseCase;
class ItemIconNameGetter;
struct RouletteData;
struct RouletteItemData;
struct TotalRewardData;
}  // namespace game::usecases

namespace game::screens {

struct RouletteItemViewModel {
    game::UIIconType UIIconType = game::UIIconType::Item;
    std::string IconName;
    int Amount = 0;
    data::EnumRouletteRewardBgColor BackgroundColor = data::EnumRouletteRewardBgColor::Base;
};

// What many spins bring next.
struct TotalRewardViewModel {
    std::optional<data::UIPlacementIconModel> IconModel;  // none when all was received
    int RequiredCount = 0;                                // of spins
    bool CanReceivable = false;
    bool IsComplete = false;
};

struct EngagementRouletteViewModel {
    std::vector<RouletteItemViewModel> RouletteItems;  // in the order of the wheel
    RouletteItemViewModel GuaranteedItemIcon;
    TotalRewardViewModel TotalReward;
    int CurrentCount = 0;   // spins so far
    int GoalCount = 0;      // spins for a guaranteed reward
    int RestGoalCount = 0;  // until the next one
    bool IsSkipAnimation = false;
    std::string SpinCostIconText;  // the ticket's picture
    std::string Title;
    std::string TimeString;
    bool HasEnoughTicketsForSingleSpin = false;
    int MaxAvailableSpinCount = 1;  // at once
    std::string TenSpinButtonText;
    std::string TenSpinCostText;
    MarketplaceHeaderViewModel HeaderViewModel;
};

class EngagementRouletteViewModelFactory final : public Object {
public:
    EngagementRouletteViewModel CreateViewModel() const;  // throws without a guaranteed reward
    // All rewards with their chances, a line for each. Those that nobody knows are left out.
    std::string GenerateDropRateText() const;

    // The rewards as they lie on the wheel.
    static std::vector<usecases::RouletteItemData> InWheelOrder(const usecases::RouletteData& roulette);

private:
    RouletteItemViewModel Describe(const usecases::RouletteItemData& item) const;
    TotalRewardViewModel CreateTotalRewardViewModel(int currentCount,
                                                    const usecases::TotalRewardData& total) const;

    Inject<usecases::EngagementRouletteUseCase> _useCase;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
