/*
 * Builds the property map that logs one shop purchase. The rewards are split into characters,
 * ornaments and items; for each group the matching user store is counted and three parallel lists
 * are written. The price is then logged as a balance after and before the payment, the latter
 * worked out by adding the cost back. All steps write into one map, and a group or price type with
 * nothing to log leaves its keys out.
 */
#include "services/analyzers/ShopLogHelper.h"

#include <set>

#include "data/user/UserDataManager.h"
#include "data/view/MarketplaceModels.h"
#include "services/analyzers/LogHelpers.h"

namespace game::services {

namespace {

using Reward = data::MarketplaceObtainItemEntryModel;
using Rewards = std::vector<const Reward*>;

// The second argument is a pointer to a member function, such as &Reward::IsItem. The result
// points into the given vector, which must therefore outlive it and stay unchanged.
template <class Matches>
Rewards SelectRewards(const std::vector<Reward>& rewards, Matches matches) {
    Rewards selected;
    for (const auto& reward : rewards) {
        if ((reward.*matches)()) selected.push_back(&reward);
    }
    return selected;
}

// How many the player has of each kind, among the very copies that the rewards gave.
template <class Copies, class KindOf, class CountOf>
std::unordered_map<std::string, int64_t> CountHeld(const Rewards& rewards, const Copies& copies,
                                                   KindOf kindOf, CountOf countOf) {
    std::set<std::string> uniqueIds;
    for (const auto* reward : rewards) uniqueIds.insert(reward->UniqueId());
    std::unordered_map<std::string, int64_t> held;
    for (const auto& copy : copies) {
        // Copies are picked by their own Id but summed by kind. With a countOf that returns 1, two
        // matching copies of one kind give 2, and a copy that no reward names adds nothing.
        if (uniqueIds.contains(copy->Id)) held[std::invoke(kindOf, *copy)] += countOf(*copy);
    }
    return held;
}

// The count before is as wide as the number that it was made of: copies are counted in 32 bits.
void PutPurchased(PropertyMap& map, const std::string& name, const Rewards& rewards,
                  const std::unordered_map<std::string, int64_t>& held, bool isCountedByCopy,
                  bool isKindNamed) {
    if (rewards.empty()) return;
    // Entry i of each list belongs to the same reward, so the three must be filled in step.
    Value::List ids, after, before;
    for (const auto* reward : rewards) {
        // A kind without a matching copy counts as 0. With a count of 2 and an ItemCount of 3, the
        // reward puts 5 into after and 2 into before.
        const auto found = held.find(reward->MasterId());
        const int64_t count = found == held.end() ? 0 : found->second;
        ids.push_back(isKindNamed ? reward->MasterId() : reward->UniqueId());
        after.push_back(count + reward->ItemCount);
        before.push_back(isCountedByCopy ? Value(static_cast<int>(count)) : Value(count));
    }
    map["purchased_" + name + "_id"] = std::move(ids);
    map["purchased_" + name + "_num_after"] = std::move(after);
    map["purchased_" + name + "_num_before"] = std::move(before);
}

std::string ShopCategory(const data::MarketplaceModel& shop) {
    // Any type other than Shop is logged as Trade, and a shop without a category gets an empty
    // text.
    if (shop.Type != data::MarketplaceType::Shop) return "Trade";
    return shop.ShopCategoryType ? EnumText(*shop.ShopCategoryType) : "";
}

// The balance is read as it stands after the payment, so the one before is rebuilt from the cost:
// 70 left after paying 30 gives 100.
void PutConsumed(PropertyMap& map, const data::PriceValue& price, const data::UserParameter& wallet) {
    // Coins and items keep the id of the price; the two diamond cases replace it with a fixed one.
    std::string id = price.ItemId;
    int64_t after = 0;
    switch (price.Type) {
        case data::PriceType::PaidDiamond:
            id = "Item_01_paid_dia";
            after = wallet.PaidDiamond;
            break;
        case data::PriceType::FreeDiamond:
            id = "Item_00_free_dia";
            after = wallet.FreeDiamond;
            break;
        case data::PriceType::Coin:
            after = wallet.Money;
            break;
        case data::PriceType::Item:
            // Sums over all entries with this id, so an item spread over several is counted whole,
            // and one that is used up gives 0.
            for (const auto& item : data::UserDataManager::GetInstance()->UserItemData.GetAll()) {
                if (item->ItemId == id) after += item->ItemNum;
            }
            break;
        case data::PriceType::None:
        case data::PriceType::Money:
        case data::PriceType::Ad:
            // Returns before the map is touched, so these prices add no keys at all.
            return;
    }
    map["cunsumed_item_id"] = id;
    map["cunsumed_item_num_after"] = after;
    map["cunsumed_item_num_before"] = after + price.CostValue;
}

}  // namespace

PropertyMap ShopLogHelper::CreateShopLog(const data::MarketplaceModel& shopModel,
                                         const data::UserMarketplaceItemModel& marketItem,
                                         const data::UserParameter& userParameter) {
    const auto& product = marketItem.MarketplaceItem;
    const auto stores = data::UserDataManager::GetInstance();
    const auto one = [](const auto&) { return 1; };

    PropertyMap map{{"shop_category", ShopCategory(shopModel)}};
    const auto characters = SelectRewards(product.Rewards, &Reward::IsCharacter);
    // The two flags at the end are isCountedByCopy and isKindNamed. Characters are listed by
    // master id, ornaments and items by unique id.
    PutPurchased(
        map, "chara", characters,
        CountHeld(characters, stores->UserCharacterData.GetAll(), &data::UserCharacter::CharacterId, one),
        true, true);
    const auto ornaments = SelectRewards(product.Rewards, &Reward::IsOrnament);
    PutPurchased(
        map, "ornament", ornaments,
        CountHeld(ornaments, stores->UserOrnamentData.GetAll(), &data::UserOrnament::OrnamentId, one), true,
        false);
    const auto items = SelectRewards(product.Rewards, &Reward::IsItem);
    PutPurchased(map, "item", items,
                 CountHeld(items, stores->UserItemData.GetAll(), &data::UserItem::ItemId,
                           [](const data::UserItem& item) { return item.ItemNum; }),
                 false, false);
    PutConsumed(map, product.PriceValue, userParameter);
    map["discount"] = product.LimitSaleType != data::EnumLimitSaleType::None;
    return map;
}

}  // namespace game::services
