#include "screens/home/HomeLimitedShopItemPresenter.h"

#include <algorithm>

#include "data/master/CharacterAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/AllRows.h"
#include "data/view/MarketplaceModels.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/task/Time.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/UILayoutHomeContents.h"
#include "usecases/shop/Marketplace.h"

namespace game::screens {

using data::EnumItemType;

Task<> HomeLimitedShopItemPresenter::UpdateLimitedItemButtonList() {
    constexpr float c_period = 10, c_pause = 0.5f;
    if (_isChanging) co_return;
    _elapsedLimitedItemUpdateTime -= Time::Delta();
    if (_elapsedLimitedItemUpdateTime > 0) co_return;
    _elapsedLimitedItemUpdateTime = c_period;

    const auto contents = _viewController->Contents();
    const auto viewModels = CreateLimitedItemButtonViewModels();
    if (HasEnded(viewModels)) {
        _isChanging = true;
        const ScopeEnd changed([this] { _isChanging = false; });
        co_await contents->HideLimitedItemButtons();
        co_await wait::Seconds(c_pause);
        if (!contents) co_return;
        contents->SetLimitedItemButtonList(viewModels);
        co_await contents->ShowLimitedItemButtons();
    } else {
        contents->SetLimitedItemButtonList(viewModels);
    }
    _limitedItemIds.clear();
    for (const auto& button : viewModels) {
        if (button) _limitedItemIds.push_back(button->ProductId);
    }
}

bool HomeLimitedShopItemPresenter::HasEnded(const ViewModels& viewModels) const {
    return !std::ranges::all_of(_limitedItemIds, [&](const std::string& id) {
        return std::ranges::any_of(viewModels,
                                   [&](const auto& button) { return button && button->ProductId == id; });
    });
}

HomeLimitedShopItemPresenter::ViewModels HomeLimitedShopItemPresenter::CreateLimitedItemButtonViewModels()
    const {
    constexpr size_t c_buttons = 2;
    ViewModels viewModels;
    for (const auto& product : _marketplaceGetter->GetLimitedItems()) {
        if (viewModels.size() < c_buttons)
            viewModels.push_back(CreateLimitedItemButtonViewModel(product.MarketplaceItem));
    }
    return viewModels;
}

std::optional<LimitedItemButtonViewModel> HomeLimitedShopItemPresenter::CreateLimitedItemButtonViewModel(
    const data::MarketplaceItemModel& item) const {
    constexpr int c_countFontSize = 30;
    if (!item.FeatureItemType) return std::nullopt;
    LimitedItemButtonViewModel button{.FeatureItemType = item.FeatureItemType,
                                      .RemainingTime = TimeUtility::TranslateEndDateStringSpecialFontSize(
                                          _timeProvider->TimeOffset(), item.EndDate, c_countFontSize),
                                      .ProductId = item.MarketplaceItemId};
    if (*item.FeatureItemType == EnumItemType::Character || *item.FeatureItemType == EnumItemType::Ornament)
        return DescribePlacement(item, button) ? std::optional(button) : std::nullopt;
    const auto* row = _mstItems->Get(*item.FeatureItemType, item.FeatureItemId);
    if (!row) return std::nullopt;
    button.IconName = row->IconId;
    return button;
}

// False when the tables don't know it.
bool HomeLimitedShopItemPresenter::DescribePlacement(const data::MarketplaceItemModel& item,
                                                     LimitedItemButtonViewModel& button) const {
    const auto* delivery = _mstVignetteDeliveryParameters->Get(item.FeatureItemVignetteDeliveryParameterId);
    const auto describe = [&](const auto* row) {
        if (!row || !delivery) return false;
        button.IconName = row->ModelName;
        button.Rarity = row->Rarity;
        button.Rank = delivery->Rank;
        return true;
    };
    return *item.FeatureItemType == EnumItemType::Character
               ? describe(_mstCharacters->Get(item.FeatureItemId))
               : describe(_mstOrnaments->Get(item.FeatureItemId));
}

}  // namespace game::screens
