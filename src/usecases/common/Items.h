#pragma once

#include "data/records/Enumerations.h"
#include "data/user/PlayerGetters.h"
#include "data/view/MarketplaceModels.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"

namespace game::data {
class MstCharacters;
class MstConst;
class MstItems;
class MstOrnaments;
class UserItems;
}  // namespace game::data

// What lists, headers and detail windows ask about any item.
namespace game::usecases {

// Both are empty for what nobody knows.
class ItemIconNameGetter final : public Object {
public:
    std::string GetItemIconName(data::EnumItemType itemType, const std::string& itemId) const;
    // As it arrives: golden when the row of that id says so.
    std::string GetItemIconName(data::EnumItemType itemType, const std::string& itemId,
                                const std::string& deliveryParameterId) const;
    std::string GetItemLocalizeName(data::EnumItemType itemType, const std::string& itemId) const;

private:
    template <class Ask>
    std::string OfRow(data::EnumItemType itemType, const std::string& itemId, Ask&& ask) const;

    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstItems> _mstItems;
};
using IItemIconNameGetter = ItemIconNameGetter;

// How many the player has at the moment of asking. All diamonds count as one kind.
class ItemNumGetter final : public Object, public Implements<data::IItemNumGetter> {
public:
    int64_t GetItemNum(const std::string& itemId) const override;
    std::shared_ptr<const data::IItemNum> Create(const std::string& itemId) const override;

private:
    Inject<data::MstItems> _mstItems;
    Inject<data::UserItems> _userItems;
};

// The largest count that screens show; no limit for most kinds.
class ItemLimitCountGetter final : public Object {
public:
    int64_t GetLimitCount(data::EnumItemType itemType) const;
    int64_t GetLimitCount(data::PriceType priceType) const;

private:
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::usecases
