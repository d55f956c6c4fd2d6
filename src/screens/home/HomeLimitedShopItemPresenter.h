#pragma once

#include "platform/container/Inject.h"
#include "platform/task/Task.h"
#include "screens/home/LimitedItemButtons.h"

namespace game::data {
class MstCharacters;
class MstItems;
class MstOrnaments;
class MstVignetteDeliveryParameters;
struct MarketplaceItemModel;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
struct IMarketplaceGetter;
}

namespace game::screens {

class HomeViewController;

// Keeps the buttons of the two offers that end next up to date.
class HomeLimitedShopItemPresenter final : public Object {
public:
    Task<> UpdateLimitedItemButtonList();  // in every frame; it looks every ten seconds

private:
    using ViewModels = UIPartsLimitedItemButtonList::ViewModels;

    ViewModels CreateLimitedItemButtonViewModels() const;
    std::optional<LimitedItemButtonViewModel> CreateLimitedItemButtonViewModel(
        const data::MarketplaceItemModel& item) const;
    bool DescribePlacement(const data::MarketplaceItemModel& item, LimitedItemButtonViewModel& button) const;
    bool HasEnded(const ViewModels& viewModels) const;  // an offer that was seen

    Inject<HomeViewController> _viewController;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstItems> _mstItems;
    Inject<net::ITimeProvider> _timeProvider;

    std::vector<std::string> _limitedItemIds;  // seen at the moment
    bool _isChanging = false;
    float _elapsedLimitedItemUpdateTime = 0;  // seconds until the next look
};

}  // namespace game::screens
