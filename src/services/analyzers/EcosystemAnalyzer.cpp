/*
 * Reports how the player's characters, ornaments, items and currencies come and go, and what he
 * buys. Characters and ornaments share templates that count the traded copies by kind and work out
 * the earlier number from what the stores hold now, so these calls belong after the stores have
 * changed. Items go by counts instead: CollectCurrentItemNums before the change, then
 * SendItemChangeLog with its result after it.
 */
#include "services/analyzers/EcosystemAnalyzer.h"

#include <algorithm>

#include "data/records/User.h"
#include "data/records/UserCharacter.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserItems.h"
#include "data/view/MarketplaceModels.h"
#include "services/analytics/ThinkingEngineAgent.h"
#include "services/analyzers/LogHelpers.h"
#include "services/analyzers/ShopLogHelper.h"

namespace game::services {

namespace {

// What characters and ornaments have in common for their events.
struct CharacterTrade {
    using Helper = CharacterLogHelper;
    // Prefix of the event names and of their keys: "chara" makes chara_get, chara_id and
    // chara_num_after.
    static constexpr const char* Name = "chara";
    static auto& Owned() { return data::UserDataManager::GetInstance()->UserCharacterData; }
};
struct OrnamentTrade {
    using Helper = OrnamentLogHelper;
    static constexpr const char* Name = "ornament";
    static auto& Owned() { return data::UserDataManager::GetInstance()->UserOrnamentData; }
};

// The kinds in a list, in the order in which they first come.
struct TradedKind {
    std::string id;
    // Copies in the list given to CountKinds.
    int traded = 0;
    int held = 0;  // by the player now
};

template <class Trade, class Copy>
std::vector<TradedKind> CountKinds(const std::vector<Copy>& copies) {
    std::vector<TradedKind> kinds;
    std::unordered_map<std::string, size_t> places;
    for (const auto& copy : copies) {
        // The size of kinds is the place a new kind is about to get. For a known id try_emplace
        // changes nothing and returns the old place. The list a, b, a puts a at 0 and b at 1, then
        // finds a again, which leaves 2 and 1 traded.
        const auto [place, isNew] = places.try_emplace(copy.GetMasterId(), kinds.size());
        if (isNew) kinds.push_back({copy.GetMasterId()});
        ++kinds[place->second].traded;
    }
    // With nothing traded, the walk through all that the player owns is spared.
    if (kinds.empty()) return kinds;
    // Counts each owned copy of a traded kind and passes over the other kinds.
    for (const auto& owned : Trade::Owned().GetAll()) {
        const auto place = places.find(owned->GetMasterId());
        if (place != places.end()) ++kinds[place->second].held;
    }
    return kinds;
}

template <class Trade, class Copy>
void SendGet(ThinkingEngineAgent& agent, const std::vector<Copy>& copies, EcosystemChangeReason reason) {
    const std::string name = Trade::Name;
    const auto kinds = CountKinds<Trade>(copies);
    // One event for each copy, as each has its own talents, but with the numbers of its kind: two
    // copies gained with five now held make two events, both with 3 before and 5 after.
    for (const auto& copy : copies) {
        // The search can't fail, because kinds was built from these same copies.
        const auto& kind = *std::ranges::find(kinds, copy.GetMasterId(), &TradedKind::id);
        agent.Track(name + "_get", {{name + "_id", kind.id},
                                    {name + "_change_reason", EnumText(reason)},
                                    {name + "_info", Value::List{Trade::Helper::AddTalentLog({}, copy)}},
                                    {name + "_num_after", kind.held},
                                    {name + "_num_before", kind.held - kind.traded}});
    }
}

// One event for each kind, not for each copy. The copies must already be gone from the store: two
// consumed with three left give 5 before and 3 after.
template <class Trade, class Copy>
void SendConsume(ThinkingEngineAgent& agent, const std::vector<Copy>& copies, EcosystemChangeReason reason) {
    const std::string name = Trade::Name;
    for (const auto& kind : CountKinds<Trade>(copies)) {
        agent.Track(name + "_consume", {{name + "_id", kind.id},
                                        {name + "_change_reason", EnumText(reason)},
                                        {name + "_num_after", kind.held},
                                        {name + "_num_before", kind.held + kind.traded}});
    }
}

// The type comes ready made because the callers treat a missing one differently: a gain sends
// empty text, a consumption sends what OrNull makes of it.
PropertyMap ItemLog(const data::UserItem& item, Value type, int64_t before, int64_t after,
                    EcosystemChangeReason reason) {
    return {{"item_id", item.ItemId},
            {"item_type", std::move(type)},
            {"item_change_reason", EnumText(reason)},
            {"item_num_after", after},
            {"item_num_before", before}};
}

}  // namespace

void EcosystemAnalyzer::SendCharaGet(const Characters& characters, EcosystemChangeReason reason) {
    AnalyticsExceptionExtension::TryCatch([&] { SendGet<CharacterTrade>(EventAgent(), characters, reason); });
}
void EcosystemAnalyzer::SendOrnamentGet(const Ornaments& ornaments, EcosystemChangeReason reason) {
    AnalyticsExceptionExtension::TryCatch([&] { SendGet<OrnamentTrade>(EventAgent(), ornaments, reason); });
}
void EcosystemAnalyzer::SendCharaConsume(const Characters& characters, EcosystemChangeReason reason) {
    AnalyticsExceptionExtension::TryCatch(
        [&] { SendConsume<CharacterTrade>(EventAgent(), characters, reason); });
}
void EcosystemAnalyzer::SendOrnamentConsume(const Ornaments& ornaments, EcosystemChangeReason reason) {
    AnalyticsExceptionExtension::TryCatch(
        [&] { SendConsume<OrnamentTrade>(EventAgent(), ornaments, reason); });
}

void EcosystemAnalyzer::SendItemGet(const data::UserItem& item, int64_t before, int64_t after,
                                    EcosystemChangeReason reason) {
    Send("item_get", ItemLog(item, item.ItemType ? EnumText(*item.ItemType) : "", before, after, reason));
}
void EcosystemAnalyzer::SendItemConsume(const data::UserItem& item, int64_t before, int64_t after,
                                        EcosystemChangeReason reason) {
    Send("item_consume", ItemLog(item, OrNull(item.ItemType), before, after, reason));
}
void EcosystemAnalyzer::SendChange(const data::UserItem& item, int64_t before, int64_t after,
                                   EcosystemChangeReason reason) {
    // Equal counts send nothing. From 10 to 15 is a gain and from 15 to 10 a consumption, so at
    // most one of the two is sent.
    if (before < after) SendItemGet(item, before, after, reason);
    if (after < before) SendItemConsume(item, before, after, reason);
}

void EcosystemAnalyzer::SendShop(const data::MarketplaceModel& shopModel,
                                 const data::UserMarketplaceItemModel& marketItem,
                                 const data::UserParameter& userParameter) {
    Send("shop", [&] {
        // Has to come first, as an item id that it sets takes precedence over the name of the
        // pass.
        auto map = ShopLogHelper::CreateShopLog(shopModel, marketItem, userParameter);
        const auto& product = marketItem.MarketplaceItem;
        // A pass that also grants items reports these.
        if (product.IsValidAdSkipPass() && !map.Contains("purchased_item_id"))
            map["purchased_item_id"] = product.IsThirtyDaysAdSkipPass ? "ads_skip" : "ads_skip_2";
        return map;
    });
}

void EcosystemAnalyzer::SendUserPropertyItemChangeLog(const data::UserParameter& before,
                                                      const data::UserParameter& after,
                                                      EcosystemChangeReason reason) {
    AnalyticsExceptionExtension::TryCatch([&] {
        // Each currency is compared by itself, so a payment with free and paid diamonds sends two
        // events. The item record supplies only id and type; the counts are those of the two
        // parameters.
        const auto check = [&](const char* itemId, int64_t first, int64_t second) {
            SendChange(*_userItems->GetByItemId(itemId), first, second, reason);
        };
        check("Item_00_free_dia", before.FreeDiamond, after.FreeDiamond);
        check("Item_01_paid_dia", before.PaidDiamond, after.PaidDiamond);
        check("Item_02_coin", before.Money, after.Money);
    });
}

void EcosystemAnalyzer::SendItemChangeLog(const Items& items, const BeforeItemNums& beforeItemNums,
                                          EcosystemChangeReason reason) {
    for (const auto& item : items) {
        // Left out here as in CollectCurrentItemNums, which stores no earlier count for such an
        // item.
        if (item.IsUserParameter()) continue;
        const auto before = beforeItemNums.BeforeNums.find(item.ItemId);
        // An item without an earlier count is taken as new: ItemNum 4 is sent as a gain from 0 to
        // 4. ItemNum must therefore be the number held after the change, not the amount gained.
        SendChange(item, before == beforeItemNums.BeforeNums.end() ? 0 : before->second, item.ItemNum,
                   reason);
    }
}

// Call this before the change is applied, since it reads the counts the player holds at this
// moment.
IEcosystemAnalyzer::BeforeItemNums EcosystemAnalyzer::CollectCurrentItemNums(const Items& targetItems) {
    // Declared outside the block, so that the counts gathered so far can be returned even if the
    // block ends early.
    BeforeItemNums nums;
    AnalyticsExceptionExtension::TryCatch([&] {
        for (const auto& item : targetItems) {
            if (item.IsUserParameter()) continue;
            const auto owned = _userItems->GetByItemId(item.ItemId);
            // An item listed twice is stored once.
            nums.BeforeNums.try_emplace(owned->ItemId, owned->ItemNum);
        }
    });
    return nums;
}

}  // namespace game::services
