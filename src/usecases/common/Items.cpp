/*
 * Answers questions about an item from its type and id: which icon and name it has, how many the
 * player holds and how high a count may be shown. Icons and names come from one of three master
 * tables, chosen by the type the caller passes. Counts come from the player's parameter record or
 * from his item list, chosen by the type in the item's own row. Nothing is cached here, so an
 * answer follows the data of the moment.
 */
#include "usecases/common/Items.h"

#include <limits>

#include "data/master/MasterAccessors.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/PictureBookRows.h"
#include "data/user/UserItems.h"
#include "data/user/UserManager.h"

namespace game::usecases {

using data::EnumItemType;

// The tables have rows of different types, so the question comes as a generic callable. A type
// other than Character or Ornament is looked up among the items.
template <class Ask>
std::string ItemIconNameGetter::OfRow(EnumItemType itemType, const std::string& itemId, Ask&& ask) const {
    // A missing row ends here as an empty string, so ask can count on a real row.
    const auto answer = [&](const auto* row) { return row ? ask(*row) : std::string(); };
    if (itemType == EnumItemType::Character) return answer(_mstCharacters->Get(itemId));
    if (itemType == EnumItemType::Ornament) return answer(_mstOrnaments->Get(itemId));
    return answer(_mstItems->Get(itemId));
}

std::string ItemIconNameGetter::GetItemIconName(EnumItemType itemType, const std::string& itemId) const {
    return OfRow(itemType, itemId, [](const auto& row) { return row.IconName(); });
}

std::string ItemIconNameGetter::GetItemIconName(EnumItemType itemType, const std::string& itemId,
                                                const std::string& deliveryParameterId) const {
    // The && keeps the delivery row from being looked up for anything but an ornament.
    const bool isGolden =
        itemType == EnumItemType::Ornament &&
        data::Master<data::VignetteDeliveryParameterMasterData>().Get(deliveryParameterId)->ColorFlag;
    return isGolden ? _mstOrnaments->Get(itemId)->ColorModelName : GetItemIconName(itemType, itemId);
}

std::string ItemIconNameGetter::GetItemLocalizeName(EnumItemType itemType, const std::string& itemId) const {
    return OfRow(itemType, itemId, [](const auto& row) { return row.LocalizeName(); });
}

int64_t ItemNumGetter::GetItemNum(const std::string& itemId) const {
    const auto* row = _mstItems->Get(itemId);
    if (!row) return 0;
    const auto userManager = data::UserManager::GetInstance();
    // Without a parameter record the counts are those of a default one.
    const auto parameter = userManager->Parameter.value_or(data::UserParameter());
    // An item without a type counts as a ticket, which falls to the default branch and so to the
    // item list.
    switch (row->ItemType.value_or(EnumItemType::Ticket)) {
        case EnumItemType::FreeDiamond:
        case EnumItemType::PaidDiamond:
            // Adding up the answers for the free and the paid kind would count the diamonds twice.
            return parameter.AllDiamond();
        case EnumItemType::Coin:
            return parameter.Money;
        case EnumItemType::Stamina:
            return parameter.Stamina;
        default:
            return _userItems->GetByItemId(itemId)->ItemNum;
    }
}

std::shared_ptr<const data::IItemNum> ItemNumGetter::Create(const std::string& itemId) const {
    // The handle keeps the getter and the id, not a number: Num() counts anew at each call and
    // gives 0 when the getter is null.
    struct ItemNum final : data::IItemNum {
        Ptr<const ItemNumGetter> getter;
        std::string itemId;
        int64_t Num() const override { return getter ? getter->GetItemNum(itemId) : 0; }
    };
    auto itemNum = std::make_shared<ItemNum>();
    itemNum->getter = this;
    itemNum->itemId = itemId;
    return itemNum;
}

int64_t ItemLimitCountGetter::GetLimitCount(EnumItemType itemType) const {
    switch (itemType) {
        case EnumItemType::FreeDiamond:
        case EnumItemType::PaidDiamond:
            return _mstConst->GetValueLong("DISPLAY_LIMIT_DIAMOND");
        case EnumItemType::Coin:
            return _mstConst->GetValueLong("DISPLAY_LIMIT_COIN");
        case EnumItemType::SurveyMedal:
            return _mstConst->GetValueLong("DISPLAY_LIMIT_SURVEY_MEDAL");
        case EnumItemType::GachaTicket:
            return _mstConst->GetValueLong("DISPLAY_LIMIT_GACHA_TICKET");
        default:
            return std::numeric_limits<int64_t>::max();
    }
}

// Prices share the limits of the matching item kinds, so the constants are named in one place.
int64_t ItemLimitCountGetter::GetLimitCount(data::PriceType priceType) const {
    switch (priceType) {
        case data::PriceType::PaidDiamond:
        case data::PriceType::FreeDiamond:
            return GetLimitCount(EnumItemType::FreeDiamond);
        case data::PriceType::Coin:
            return GetLimitCount(EnumItemType::Coin);
        default:
            return std::numeric_limits<int64_t>::max();
    }
}

}  // namespace game::usecases
