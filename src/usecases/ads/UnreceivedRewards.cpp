/*
 * Keeps the list of watched but unrewarded ads to one entry per type, and turns a kept Shop entry
 * into its reward. Restore reads the list and RestoreOldShopIAARewards the single old record; both
 * hand a copy to Obtain, which asks the server, stores the new wallet and items, and then empties
 * the stores through Forget. Analytics and shop updates follow only after that.
 */
#include "usecases/ads/UnreceivedRewards.h"

#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "platform/record/Records.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"

namespace game::usecases {

RECORDS(IAAUnreceivedRewardsData, IAAUnreceivedRewardsDataList)

const IAAUnreceivedRewardsData* IAAUnreceivedRewardsDataList::GetUnreceivedRewardsData(
    EnumAdRewardType type) const {
    // AdRewardType is optional, and an entry without one matches no type. The pointer returned
    // leads into the vector, so it is good only until the list changes or dies.
    const auto found =
        std::ranges::find(_unreceivedRewardsDatas, type, &IAAUnreceivedRewardsData::AdRewardType);
    return found != _unreceivedRewardsDatas.end() ? &*found : nullptr;
}

void IAAUnreceivedRewardsDataList::SetUnreceivedRewardsData(EnumAdRewardType type,
                                                            IAAUnreceivedRewardsData data) {
    // Removing first is what keeps the type unique: a second Shop entry replaces the first instead
    // of joining it.
    Clear(type);
    // The argument wins over whatever type the data carried, so that the lookup and Clear find the
    // entry under it.
    data.AdRewardType = type;
    _unreceivedRewardsDatas.push_back(std::move(data));
}

void IAAUnreceivedRewardsDataList::Clear(EnumAdRewardType type) {
    std::erase_if(_unreceivedRewardsDatas, [type](const auto& data) { return data.AdRewardType == type; });
}

Task<IAARestoreShopRewards::Restored> IAARestoreShopRewards::Restore(CancellationToken token) {
    const auto list = _list->Load();
    const auto* entry = list.GetUnreceivedRewardsData(EnumAdRewardType::Shop);
    if (!entry) co_return Restored();
    co_return co_await Obtain(*entry, token);
}

Task<IAARestoreShopRewards::Restored> IAARestoreShopRewards::RestoreOldShopIAARewards(
    CancellationToken token) {
    const auto record = _oldRecord->Load();
    // An empty record has no type, which also differs from Shop, so it ends here without a
    // request.
    if (record.AdRewardType != EnumAdRewardType::Shop) co_return Restored();
    co_return co_await Obtain(record, token);
}

Task<IAARestoreShopRewards::Restored> IAARestoreShopRewards::Obtain(IAAUnreceivedRewardsData data,
                                                                    CancellationToken token) {
    // The lookup inserts an empty text when the key is missing, which is why data is a copy of its
    // own and not const.
    const auto& productId = data.OptionalData[IAAUnreceivedRewardsData::ShopProductId];
    if (productId.empty()) {  // there is nothing to ask for, today or later
        Forget();
        co_return Restored();
    }
    data::UserMarketplaceItemModel item;
    item.MarketplaceItem.MarketplaceItemId = productId;
    item.MarketplaceItem.PriceValue = data::PriceValue::Create(0, data::PriceType::Ad);
    item.MarketplaceItem.EndDate = DateTimeOffset::MaxValue;
    // If this throws, Forget isn't reached and the entry stays for another try.
    const auto result = co_await _marketplaceObtainExecutor->ObtainIAAProduct(
        MarketplaceObtainOption::CreateWithAd(item, productId, data.VerificationId, data.VerificationDigest,
                                              false),
        token);

    const auto& after = Needed(result.UserParameter);
    // The old wallet is taken out in the same step that stores the new one, because the change log
    // below needs both.
    const auto before = std::exchange(data::UserManager::GetInstance()->Parameter, after);
    if (result.UserItem) _userItems->AddAndUpdate(*result.UserItem);
    Forget();  // whatever fails from here on, the reward has come

    _commonUserPropertiesSetter->UpdateAssetsInfo(after);
    _ecosystemAnalyzer->SendShop(
        data::MarketplaceModel::CreateForShop({}, {}, data::EnumShopCategoryType::Pack), item, after);
    // Without an earlier wallet there is nothing to compare, so no change is logged.
    if (before)
        _ecosystemAnalyzer->SendUserPropertyItemChangeLog(*before, after,
                                                          services::EcosystemChangeReason::Ads);
    if (!result.AddShops.empty()) _marketplaceSetter->RegisterShopItem(result.AddShops);
    if (!result.AddTrades.empty()) _marketplaceSetter->RegisterTradeItem(result.AddTrades);
    co_return Restored{result.AddPresentNum, _displayObtainInfoTranslator->TranslateToObtainItemEntryModels(
                                                 result.DisplayObtainInfos)};
}

// Both stores are emptied, whichever the reward came from, so that neither restore method asks for
// it again. In the list just the Shop entry goes; other types stay.
void IAARestoreShopRewards::Forget() {
    _list->Edit([](auto& list) { list.Clear(EnumAdRewardType::Shop); });
    _oldRecord->Edit([](auto& record) { record.ClearAll(); });
}

}  // namespace game::usecases
