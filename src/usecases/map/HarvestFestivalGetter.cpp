/*
 * Finds the item that a harvest festival adds to a dungeon, and the titles, texts and bonus rates
 * that go with it. The lookups by dungeon first settle a time, an area and a section, then end in
 * the overload that takes these three, which goes from the event to the drop to the item. The text
 * lookups go the other way, from an item to its event, and end in Localization.
 */
#include "usecases/map/HarvestFestivalGetter.h"

#include "data/master/EventAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/EventRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/OwnedCopies.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/map/WorldMapAreaController.h"

namespace game::usecases {

using data::Item;
using data::UserDungeon;

const Item* HarvestFestivalGetter::GetEventItem(const DateTimeOffset& date, const std::string& areaId,
                                                const std::string& sectionId) const {
    const auto* event = _mstEventSummaries->Get(date, data::EnumEventSummaryType::Harvest);
    if (!event || event->IsEmpty()) return nullptr;
    const auto* item = _mstItems->Get(_itemDrops->GetDropItemId(event->Id, areaId, sectionId));
    // An item that is empty or has no icon is turned into null, so callers have one case to check.
    return item && !item->IsEmpty() && !item->IconId.empty() ? item : nullptr;
}

std::string HarvestFestivalGetter::AreaAt(const Vector3& position) const {
    // The area list is optional; without it, or when it finds no area, the id is empty. The call
    // also updates the list's current area, so this const method has an effect outside the class.
    const auto area = _worldMapAreaList ? _worldMapAreaList->UpdateCurrentWorldMapArea(position) : nullptr;
    return area ? area->WorldMapAreaId() : "";
}

const Item* HarvestFestivalGetter::GetEventItem(const UserDungeon& userDungeon) const {
    if (userDungeon.Type() != data::EnumDungeonType::LotCoinQuest) return nullptr;
    const Vector3 position = userDungeon.VPosition();
    // Stands before the check of the creation time, so the current area is updated even if null is
    // returned below.
    const auto areaId = AreaAt(position);
    if (!userDungeon.IsValidCreatedAt()) return nullptr;
    return GetEventItem(userDungeon.CreatedAt(), areaId, world::SectionController::GetID(position));
}

// Unlike the overload without a time, this one accepts any type of dungeon.
const Item* HarvestFestivalGetter::GetEventItem(const UserDungeon& userDungeon,
                                                const DateTimeOffset& time) const {
    const Vector3 position = userDungeon.VPosition();
    const auto& areaId = userDungeon.WorldMapAreaId;
    const auto& sectionId = userDungeon.WorldMapSectionId;
    // The ids stored with the dungeon come first, and the position only fills in for an empty one.
    // The current area is therefore left alone when the dungeon knows its area.
    return GetEventItem(time, areaId.empty() ? AreaAt(position) : areaId,
                        sectionId.empty() ? world::SectionController::GetID(position) : sectionId);
}

std::string HarvestFestivalGetter::GetEventItemModelName(const UserDungeon& userDungeon) const {
    const auto* item = GetEventItem(userDungeon);
    return item ? item->ModelName : "";
}

double HarvestFestivalGetter::GetTotalEventItemBonusRate(const std::string& eventSummaryId,
                                                         const data::UserFormation& userFormation) const {
    std::vector<data::UserCharacter> members;
    for (const auto& placement : userFormation.CharacterPlacements()) {
        // Placements whose id finds no character are left out of the bonus.
        if (const auto character = _userCharacters->Get(placement.TargetUniqueId))
            members.push_back(*character);
    }
    return _specialCharacters->GetItemCountBonusRate(members, _timeProvider->TimeOffset(), eventSummaryId);
}

std::string HarvestFestivalGetter::GetEventDungeonTitle(const UserDungeon& userDungeon,
                                                        const std::string& itemId,
                                                        const std::string& localizeTextId) const {
    if (userDungeon.Type() == data::EnumDungeonType::LotCoinQuest && _itemDrops->IsEventItem(itemId)) {
        // An empty replacement falls through to the dungeon's own text.
        if (auto title = ReplaceText(itemId, localizeTextId); !title.empty()) return title;
    }
    return userDungeon.GetLocalizeText();
}

std::string HarvestFestivalGetter::ReplaceText(const std::string& itemId, const std::string& textKey) const {
    const auto* drop = _itemDrops->GetByItemId(itemId);
    // Without a drop row for the item there is no event to ask, so the key is looked up unchanged.
    return Localization::Get(drop ? _textReplacements->GetReplaceTextId(drop->EventSummaryId, textKey)
                                  : textKey);
}
std::string HarvestFestivalGetter::GetReplaceText(const std::string& itemId, const std::string& textKey) {
    return ReplaceText(itemId, textKey);
}

}  // namespace game::usecases
