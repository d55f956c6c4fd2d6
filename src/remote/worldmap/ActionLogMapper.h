#pragma once

#include "platform/container/Inject.h"
#include "remote/worldmap/ActionLogModels.h"

namespace game::data {
class MstCharacters;
class MstEventHarvestFestivalItemDrop;
class MstEventSummaries;
class MstItems;
class MstMainDungeons;
class MstOrnaments;
class MstWorldMapAreas;
struct ActionLogGetActionLogPostDefaultResponse;
struct UserActionLog;
struct WorldMapArea;
}  // namespace game::data

namespace game::remote {

struct ILogAdventureSharableRewardQuestModel;

// Texts that the harvest festival replaces.
struct IHarvestFestivalGetter {
    virtual ~IHarvestFestivalGetter() = default;
    virtual std::string GetReplaceText(const std::string& itemId, const std::string& textKey) = 0;
};

// Says which section of the loaded world map lies at a place; an empty text for none.
struct IWorldMapSectionFinder {
    virtual ~IWorldMapSectionFinder() = default;
    virtual std::string FindSectionId(float x, float z) = 0;
};

// Makes the lines of the adventure log from the server's records and the master data. A part of the object
// that a container makes.
class ActionLogMapper {
public:
    ActionLogGetActionLogPostDefaultModel MapActionLogGetActionLogPostDefaultModel(
        const data::ActionLogGetActionLogPostDefaultResponse& from) const;

private:
    using Line = std::shared_ptr<ILogAdventureModel>;

    Line MapLine(const data::UserActionLog& log) const;  // none for kinds that aren't shown
    Line MapQuest(const data::UserActionLog& log) const;
    ILogAdventureSharableRewardQuestModel QuestOf(const data::UserActionLog& log,
                                                  std::string categoryName) const;
    std::string FindEventItem(const data::UserActionLog& log) const;  // that a festival's quest was about
    const data::WorldMapArea* FindArea(const std::string& areaId) const;

    Inject<data::MstWorldMapAreas> _areas;
    Inject<data::MstCharacters> _characters;
    Inject<data::MstOrnaments> _ornaments;
    Inject<data::MstItems> _items;
    Inject<data::MstMainDungeons> _mainDungeons;
    Inject<data::MstEventSummaries> _eventSummaries;
    Inject<data::MstEventHarvestFestivalItemDrop> _harvestFestivalItemDrops;
    Inject<IHarvestFestivalGetter> _harvestFestival{Optional};
    Inject<IWorldMapSectionFinder> _sections{Optional};
};

}  // namespace game::remote
