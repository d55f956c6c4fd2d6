/*
 * Keeps track of which marketplace the player has open, and carries each purchase into the
 * player's local state. Reads go through CurrentMarketplace, which looks the chosen id up among
 * the open menus anew at each call. Obtain awaits the executor and hands the answer to Merge,
 * which updates the user data, reports the change and finally registers new shops and trades.
 * ExtendInventory is a shorter path that replaces the player's parameters and refreshes the
 * extension items.
 */
#include "usecases/shop/MarketplaceListUseCase.h"

#include <algorithm>

#include "data/user/UserItems.h"
#include "data/user/UserQuickDigs.h"
#include "net/serialize/TimeProvider.h"
#include "remote/account/GameRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/EcosystemAnalyzer.h"

namespace game::usecases {

using data::EnumPurchaseInventoryType;

// The menu

void MarketplaceListUseCase::ChangeMenu(std::optional<data::MarketplaceModel> model) {
    if (!model) model = _marketplaceGetter->GetDefaultMenu();
    // With no menu open at all the former choice stays.
    if (!model) return;
    // The id is copied before the next line moves the model away.
    _currentMarketplaceId = model->Id;
    _currentMarketplaceModelIgnoreEndAt = std::move(model);
}

std::optional<data::MarketplaceModel> MarketplaceListUseCase::CurrentMarketplace() const {
    const auto open = CurrentMenuList();
    const auto chosen = std::ranges::find(open, _currentMarketplaceId, &data::MarketplaceModel::Id);
    return chosen == open.end() ? _marketplaceGetter->GetDefaultMenu() : std::optional(*chosen);
}

std::vector<data::UserMarketplaceItemModel> MarketplaceListUseCase::Current() const {
    const auto menu = CurrentMarketplace();
    return menu ? _marketplaceGetter->FetchCurrent(*menu) : std::vector<data::UserMarketplaceItemModel>();
}

Task<std::vector<data::MaintenanceInfo>> MarketplaceListUseCase::CurrentMaintenanceCheckAPI(
    CancellationToken cancellationToken) {
    co_return (co_await _gameRemoteLogic->GameMaintenanceInfoGet(cancellationToken)).MaintenanceInfoList;
}

// Purchases

Task<MarketplaceObtainResult> MarketplaceListUseCase::Obtain(MarketplaceObtainOption option,
                                                             CancellationToken token) {
    // If the awaited call throws, Merge isn't reached and its updates don't happen.
    const auto result = option.IsIAAProduct
                            ? co_await _marketplaceObtainExecutor->ObtainIAAProduct(option, token)
                            : co_await _marketplaceObtainExecutor->Obtain(option, token);
    Merge(option, result);
    co_return result;
}

void MarketplaceListUseCase::Merge(const MarketplaceObtainOption& option,
                                   const MarketplaceObtainResult& result) {
    const auto reason = option.IsIAAProduct ? services::EcosystemChangeReason::Ads
                                            : services::EcosystemChangeReason::Marketplace;
    std::vector<data::UserItem> items;
    if (result.UserItem) items.push_back(*result.UserItem);
    // Counts and parameters are taken before anything is overwritten, since the change logs below
    // compare old with new; taken later, both sides would be equal.
    const auto countsBefore = _ecosystemAnalyzer->CollectCurrentItemNums(items);
    const auto before = _userManager->Parameter;
    // An answer without parameters throws here, before any user data have changed.
    const auto& after = result.UserParameter.value();

    _userManager->Parameter = after;
    if (result.UserItem) _userItems->AddAndUpdate(*result.UserItem);
    if (result.UserQuickDig) _userQuickDigs->Update(*result.UserQuickDig);

    _commonUserPropertiesSetter->UpdateAssetsInfo(after);
    if (const auto menu = CurrentMarketplace()) _ecosystemAnalyzer->SendShop(*menu, option.ItemModel, after);
    _ecosystemAnalyzer->SendItemChangeLog(items, countsBefore, reason);
    if (before) _ecosystemAnalyzer->SendUserPropertyItemChangeLog(*before, after, reason);
    _commonUserPropertiesSetter->SetIsAdsBlocker(after.IsEnableAdSkip(_timeProvider->TimeOffset()));

    // MarketplaceModule clears its whole list on each registration, so an empty answer must not
    // reach it, or the counters would be emptied. This comes last so that CurrentMarketplace above
    // still works on the menus the purchase was made from.
    if (!result.AddShops.empty()) _marketplaceSetter->RegisterShopItem(result.AddShops);
    if (!result.AddTrades.empty()) _marketplaceSetter->RegisterTradeItem(result.AddTrades);
}

Task<> MarketplaceListUseCase::ExtendInventory(EnumPurchaseInventoryType purchaseInventoryType,
                                               CancellationToken token) {
    const auto answer =
        co_await _shopRemoteLogic->ShopPurchaseInventoryExtensionPost(purchaseInventoryType, token);
    // The parameters come first, because the refresh reads the purchased counts from the player.
    _userManager->Parameter = answer.UserParameter;
    _marketplaceSetter->UpdateInventoryExtensionItem();
}

// Room

auto MarketplaceInventoryObtainConfirmUseCase::GetCurrentDiamond() const -> Diamonds {
    // Throws while no player parameters are set.
    const auto& player = _userManager->Parameter.value();
    return {player.FreeDiamond, player.PaidDiamond};
}

int MarketplaceInventoryObtainConfirmUseCase::GetCurrentInventoryCount(
    EnumPurchaseInventoryType inventoryType) const {
    return _inventoryLimit.Of(inventoryType);
}
int MarketplaceInventoryObtainConfirmUseCase::GetMaxInventoryCount(
    EnumPurchaseInventoryType inventoryType) const {
    return _inventoryLimit.WithAllExtensions(inventoryType);
}

}  // namespace game::usecases
