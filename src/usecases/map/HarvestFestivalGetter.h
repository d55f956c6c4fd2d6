#pragma once

#include "data/records/UserDungeon.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "remote/worldmap/ActionLogMapper.h"

namespace game::data {
class MstEventHarvestFestivalSpecialCharacters;
class MstEventLocalizeTextReplacements;
class UserCharacters;
struct UserFormation;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::world {
class WorldMapAreaList;
}

namespace game::usecases {

// During a harvest festival quests drop an item of the event, and are called after it.
class HarvestFestivalGetter final : public Object, public Implements<remote::IHarvestFestivalGetter> {
public:
    // None without a festival there, and for an item without an icon.
    const data::Item* GetEventItem(const DateTimeOffset& date, const std::string& areaId,
                                   const std::string& sectionId) const;
    // Of a quest for coins, as it was when the quest appeared. Makes its area the current one.
    const data::Item* GetEventItem(const data::UserDungeon& userDungeon) const;
    const data::Item* GetEventItem(const data::UserDungeon& userDungeon, const DateTimeOffset& time) const;
    std::string GetEventItemModelName(const data::UserDungeon& userDungeon) const;  // or empty

    double GetTotalEventItemBonusRate(const std::string& eventSummaryId,
                                      const data::UserFormation& userFormation) const;  // 1 without a bonus
    std::string GetEventDungeonTitle(const data::UserDungeon& userDungeon, const std::string& itemId,
                                     const std::string& localizeTextId) const;
    std::string GetReplaceText(const std::string& itemId, const std::string& textKey) override;

private:
    std::string ReplaceText(const std::string& itemId, const std::string& textKey) const;
    std::string AreaAt(const Vector3& position) const;

    Inject<data::MstItems> _mstItems;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::MstEventHarvestFestivalItemDrop> _itemDrops;
    Inject<data::MstEventHarvestFestivalSpecialCharacters> _specialCharacters;
    Inject<data::MstEventLocalizeTextReplacements> _textReplacements;
    Inject<data::UserCharacters> _userCharacters;
    Inject<world::WorldMapAreaList> _worldMapAreaList{Optional};
    Inject<net::ITimeProvider> _timeProvider;
};
using IHarvestFestivalGetter = HarvestFestivalGetter;

}  // namespace game::usecases
